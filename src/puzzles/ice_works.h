#pragma once
#include "puzzles/place_ice.h"

namespace Puzzle {

/// Towers of ice that players build themselves, of all blocks that there are.
class PlaceIceFreeMaps : public Works {
public:
    Ref<PlaceIceCtrl> ctrl;
    Ref<Object> goTake, goMove, goDrop;  ///< Each shows while the player can do that with a block.

    void OnUpdate() override;

protected:
    Writing HowWritten() const override { return {'|', '@', 2, false}; }
    QvTool::SavedList& Texts() const override { return *PuzzleData::instance().PlaceIceData; }
    Ref<Object> TemplateOf(const std::string& name) const override;
    bool CanSave() const override { return !ctrl->curPlaceItem; }
    bool Lies(const Object& block) const override {
        return !ctrl->curPlaceItem || &ctrl->curPlaceItem->object() != &block;
    }
    void Settle() override { ctrl->EndFall(); }
    void LetGo() override { ctrl->EndTower(); }
    void OnLaid(Object& block) override { block.Get<PlaceIceItem>()->DoStatic(); }
    void OnPlace() override;

private:
    DESCRIBE(PlaceIceFreeMaps, (Works), (ctrl, goTake, goMove, goDrop))
};

}  // namespace Puzzle
