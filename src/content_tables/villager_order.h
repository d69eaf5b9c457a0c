#pragma once
#include "engine/names/describe.h"
#include "tool_core/tables/static_table.h"

class StaticHumanOrder;

/// A part of a villager's figure: head, basket, bucket.
class ModelHumanOrder : public ModelBase<StaticHumanOrder> {
public:
    using ModelBase::ModelBase;
    int Order() const { return GetInt("order"); }
    int Kind() const { return GetInt("kind"); }
    bool IsSpriteRenderer() const { return Kind() == 1; }  ///< Drawn as a picture, not as particles.
};

/// In which order the parts of a villager are drawn.
class StaticHumanOrder : public ModelTable<StaticHumanOrder, ModelHumanOrder> {
public:
    void ReadData() override { ReadCompiled("villager_order"); }
    DESCRIBE(StaticHumanOrder, (), ())
};
