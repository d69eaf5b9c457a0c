#pragma once
#include "tool_core/records/saved_record.h"

namespace QvTool {

/// Values by id, in the order in which they came; a new one takes the place that was freed last.
/// As text: "rose:2,oak:1".
template<class V>
class SavedMap {
public:
    SavedMap() = default;
    explicit SavedMap(std::string_view text);
    std::string Text() const;

    bool Has(std::string_view id) const { return Place(id) < places.size(); }
    V Get(std::string_view id) const { return Has(id) ? places[Place(id)].second : V{}; }
    void Set(std::string_view id, V value);  ///< Without an id there is no entry.
    void Remove(std::string_view id);
    int IndexOf(std::string_view id) const;  ///< -1 where there is none.

private:
    std::size_t Place(std::string_view id) const;   // past the end where there is none
    std::vector<std::pair<std::string, V>> places;  // a free one has no id
    std::vector<std::size_t> freed;                 // the latest last
};

/// Ids in the order in which they came. As text: "rose,oak".
class SavedList : public std::vector<std::string> {
public:
    SavedList() = default;
    explicit SavedList(std::string_view text);
    std::string Text() const;

    bool Has(std::string_view id) const { return std::ranges::find(*this, id) != end(); }
    bool AddOnce(std::string_view id);  ///< False where it is there already.
};

/// A record whose fields have types: `Field<int> Score{*this, ED_PlantData::Score};`
/// One that many sources use is compiled in its own: `extern template class` below it, `template class` there.
template<class T, class E>
class TypedRecord : public LocalData<T, E> {
    using Base = LocalData<T, E>;

public:
    /// Reads and writes the field's text.
    template<class V>
    class Field {
    public:
        Field(TypedRecord& record, E key) : record(record), key(key) {}
        V Get() const {
            if constexpr (std::is_same_v<V, int>)
                return record.GetInt(key);
            else if constexpr (std::is_same_v<V, float>)
                return record.GetFloat(key);
            else
                return record.GetData(key);
        }
        operator V() const { return Get(); }
        Field& operator=(const V& value) {
            record.SetData(key, fmt::format("{}", value));
            return *this;
        }

    private:
        TypedRecord& record;
        E key;
    };

    /// A map or list, read from the field's text on first use. From then on it is the truth, until a new text comes in;
    /// saving the record writes it back.
    template<class V>
    class Parsed;

    std::string SaveData() override {
        OnSaveData();
        return Base::SaveData();
    }
    void OnSaveData() override {
        for (auto* field : parsed) field->WriteBack();
    }
    using Base::SetData;
    void SetData(E key, std::string value) override {
        for (auto* field : parsed)
            if (field->key == key) field->Drop();
        Base::SetData(key, std::move(value));
    }

protected:
    void Forget() override {
        for (auto* field : parsed) field->Drop();
        Base::Forget();
    }

private:
    struct ParsedBase {
        explicit ParsedBase(E key) : key(key) {}
        const E key;
        virtual void Drop() = 0;
        virtual void WriteBack() = 0;
    };
    std::vector<ParsedBase*> parsed;
};

template<class T, class E>
template<class V>
class TypedRecord<T, E>::Parsed : ParsedBase {
public:
    Parsed(TypedRecord& record, E key) : ParsedBase(key), record(record) { record.parsed.push_back(this); }
    V& operator*() {
        if (!value) value = V(record.GetData(this->key));
        return *value;
    }
    V* operator->() { return &**this; }

private:
    void Drop() override { value.reset(); }
    void WriteBack() override {
        auto text = value ? value->Text() : "";
        if (!value || text == record.GetData(this->key)) return;  // no news: whoever hears of a save may save, too
        auto kept = std::move(value);                             // writing the text drops it
        record.SetData(this->key, text);
        if (!value) value = std::move(kept);  // else a listener has changed it meanwhile
    }
    TypedRecord& record;
    std::optional<V> value;
};

}  // namespace QvTool
