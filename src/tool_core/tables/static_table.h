#pragma once
#include <algorithm>
#include <deque>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/names/type.h"
#include "tool_core/by_name.h"
#include "tool_core/enum_tools.h"

/// Gives a row a getter for each of these columns: TEXT_COLUMNS(Name, Name_en) reads "name" and "name_en".
#define TEXT_COLUMNS(...) BOOST_DESCRIBE_PP_FOR_EACH(TEXT_COLUMN, ~, __VA_ARGS__)
#define TEXT_COLUMN(unused, Getter)                          \
    std::string_view Getter() const {                        \
        static constexpr QvTool::ColumnName column(#Getter); \
        return GetStr(column.text);                          \
    }

namespace QvTool {

/// A getter's name with a small first letter.
struct ColumnName {
    char text[16] = {};
    consteval explicit ColumnName(std::string_view getter) {
        std::ranges::copy(getter, text);
        text[0] += 'a' - 'A';
    }
};

/// A read-only grid of texts: one row for each content id, one column for each name. Made on first use, kept for the
/// run. Texts stay where they are for ever, so views of them may be kept.
class StaticJsonBase {
public:
    virtual ~StaticJsonBase() = default;

    int GetIdxByTemplateID(std::string_view id) const;  ///< -1 where there is none.
    virtual int GetIdxByKey(std::string_view keyName) const;
    virtual void ReadData();  ///< From the text asset "Json/" + full name of the table.
    virtual void ReadData(
        const std::string& json);  ///< {"row id": {"column": "cell", ...}, ...}; a row "-1" is left out.
    virtual std::string Print() const;
    virtual std::string_view GetStr(std::string_view id, std::string_view title) const { return GetValue(id, title); }
    virtual int GetInt(std::string_view id, std::string_view title) const;  ///< -1 for an empty cell.
    virtual float GetFloat(std::string_view id, std::string_view title) const;
    virtual std::string_view GetValue(std::string_view id, std::string_view title) const;

    int Count() const { return int(ids.size()); }
    const std::vector<std::string_view>& allID() const { return ids; }
    int Rows() const { return columns.empty() ? 0 : int(cells.size() / columns.size()); }
    int Columns() const { return int(columns.size()); }
    std::string_view Cell(int row, int column) const { return cells.at(std::size_t(row * Columns() + column)); }
    std::string PrintExcelLog() const;

    static StaticJsonBase* GetJsonData(std::string_view name) { return ByName<StaticJsonBase>::Get(name); }
    std::string PrintText() const;

protected:
    /// Fills the table from a file of content/tables, or from all files of a folder there, one after another. They are
    /// compiled in. The id is no column of its own.
    void ReadCompiled(std::string_view name);
    void AddKeys(std::vector<std::string_view> names);  ///< Begins the table anew with these columns.
    void AddRow(std::string_view id, std::vector<std::string_view> row);
    virtual const engine::Type& type() const = 0;

private:
    void AddFile(std::string_view text);
    std::vector<std::string_view> Split(std::string_view line);
    std::string_view Keep(std::string text) { return kept.emplace_back(std::move(text)); }

    std::vector<std::string_view> cells, columns, ids;
    std::unordered_map<std::string_view, int> indexById, indexByKey;
    std::deque<std::string> kept;  // texts that aren't compiled in as they are
};

/// One row of a table: knows its id and asks the table for its cells.
class ModelRow {
public:
    explicit ModelRow(std::string_view id) : templateID(id) {}
    virtual ~ModelRow() = default;
    std::string_view templateID;
    virtual void SetTemplateID(std::string_view id) { templateID = id; }

    virtual int GetInt(std::string_view name) const { return GetStaticData().GetInt(templateID, name); }
    virtual float GetFloat(std::string_view name) const { return GetStaticData().GetFloat(templateID, name); }
    virtual std::string_view GetStr(std::string_view name) const { return GetStaticData().GetStr(templateID, name); }
    virtual const StaticJsonBase& GetStaticData() const = 0;
    std::string_view operator[](std::string_view name) const { return GetStr(name); }
};

}  // namespace QvTool

/// The one table of a class: `class StaticHint : public StaticJson<StaticHint>`.
template<class T>
class StaticJson : public QvTool::StaticJsonBase {
public:
    StaticJson() { static_cast<void>(isKnown); }  // so that it is set as the program starts
    static T& instance() {
        static T& table = Fill();
        if (!table.isBegun) {
            table.isBegun = true;
            table.Init();
        }
        return table;
    }
    virtual void Init() {}  ///< Once, right after the table was filled; it may ask for the table.

protected:
    const engine::Type& type() const override { return engine::Type::Of<T>(); }

private:
    static inline const bool isKnown = QvTool::ByName<QvTool::StaticJsonBase>::Add(
        EnumTools::FullName<T>(), []() -> QvTool::StaticJsonBase& { return instance(); });
    static T& Fill() {
        static T table;
        table.ReadData();
        return table;
    }
    bool isBegun = false;
};

/// A row of the table T.
template<class T>
class ModelBase : public QvTool::ModelRow {
public:
    explicit ModelBase(std::string_view id = {}) : ModelRow(id) {}
    static T& datas() { return T::instance(); }
    const QvTool::StaticJsonBase& GetStaticData() const override { return datas(); }
};

/// A table that hands out its rows as objects. They live as long as it does.
template<class T, class Row>
class ModelTable : public StaticJson<T> {
public:
    /// None, and no word in the log, for an id without a row.
    static Row* GetModel(std::string_view id) {
        int place = T::instance().GetIdxByTemplateID(id);
        return place < 0 ? nullptr : &T::instance().models[std::size_t(place)];
    }
    void Init() override {
        for (auto id : this->allID()) models.emplace_back(id);
    }

protected:
    std::vector<Row> models;
};
