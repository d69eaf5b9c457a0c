#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/names/type.h"

namespace QvTool {

/// Rows that a scene author writes into a field. Never set differs from empty; a table made from a list shares it.
template<class T>
class DataTable {
public:
    using RowList = std::shared_ptr<std::vector<T>>;

    DataTable() = default;
    DataTable(RowList rows) : Rows(std::move(rows)) {}
    RowList Rows;

    int Count() const { return int(All().size()); }
    const T& operator[](int index) const { return All().at(std::size_t(index)); }
    T& operator[](int index) { return All().at(std::size_t(index)); }
    explicit operator bool() const { return Rows != nullptr; }
    operator RowList() const { return Rows; }

    /// The first row whose member has that value, or an empty one.
    template<class Member, class V>
    T First(Member member, const V& value) const {
        if (Rows)
            for (auto& row : *Rows)
                if (std::invoke(member, row) == value) return row;
        return T{};
    }

    void Walk(engine::Archive& archive) {
        constexpr auto unset = std::size_t(-1);
        auto count = archive.List(Rows ? Rows->size() : unset);
        if (count == unset) return;
        Rows = std::make_shared<std::vector<T>>(Rows ? *Rows : std::vector<T>());  // a copied component has its own
        Rows->resize(count);
        for (std::size_t i = 0; i < count; i++)
            if (archive.Enter(i)) {
                WalkRow(archive, (*Rows)[i]);
                archive.Leave();
            }
    }

private:
    static void WalkRow(engine::Archive& archive, auto& row) { engine::Walk(archive, row); }
    template<class Class>
    static void WalkRow(engine::Archive& archive, std::shared_ptr<Class>& row) {
        row = row ? std::make_shared<Class>(*row) : std::make_shared<Class>();
        engine::Walk(archive, *row);
    }
    std::vector<T>& All() const { return Rows ? *Rows : throw engine::MissingReference(); }
};

/// The same for rows that are objects, held by reference. Data writes them out like any others.
template<class T>
using ClassTable = DataTable<std::shared_ptr<T>>;

}  // namespace QvTool
