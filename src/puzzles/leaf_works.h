#pragma once
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "puzzles/leaf_crafts.h"
#include "tool_core/tables/data_table.h"
#include "ui/click_events.h"
#include "ui/view_keeper.h"

/// Leaf pictures that players make themselves: two palettes beside an empty sheet.
namespace Puzzle {

/// A leaf in a palette. A drag takes a copy to the sheet, or scrolls the palette, if that goes its way.
class LeafCraftsItemInputListener_Scroll : public Component,
                                           public engine::BeginDragHandler,
                                           public engine::DragHandler,
                                           public engine::EndDragHandler,
                                           public engine::PointerClickHandler,
                                           public engine::SelectHandler,
                                           public engine::SubmitHandler {
public:
    Ref<engine::ScrollView> scrollRect;
    Ref<Object> prbItem;      ///< The template of the leaf.
    Ref<engine::Image> icon;  ///< Shows it.

    void Init(Ref<engine::ScrollView>, Ref<Object> leaf);
    void PickUp();  ///< By keys or gamepad: the copy goes with the cursor.

    void HandleBeginDrag(engine::PointerEvent&) override;
    void HandleDrag(engine::PointerEvent&) override;
    void HandleEndDrag(engine::PointerEvent&) override;
    void HandlePointerClick(engine::PointerEvent&) override;
    void HandleSelect(engine::PointerEvent&) override;
    void HandleSubmit(engine::PointerEvent&) override { PickUp(); }

private:
    LeafCraftsItem& AddItem() const;
    bool isDragingScroll = false;
    DESCRIBE(LeafCraftsItemInputListener_Scroll, (Component), (icon, scrollRect))
};

/// For authors only: a card of a shelf.
class LeafCraftsFreeConfig : public Component {
    QvTool::MonoPool<engine::Image> poolImage;
    Ref<engine::Image> imgSelect;
    DESCRIBE(LeafCraftsFreeConfig, (Component), (poolImage, imgSelect))
};

/// The empty sheet at the end of the shelf.
class UIBtnLeafCraftsFreeAdd : public QvTool::QvCanvasScrollItem {
    Ref<QvTool::ClickHandler> clickHander;  // for authors only
    DESCRIBE(UIBtnLeafCraftsFreeAdd, (QvTool::QvCanvasScrollItem), (clickHander))
};

class LeafCraftsFreeCtrl : public Works {
public:
    struct ElementConfig {
        Ref<Object> prbItem;
        DESCRIBE(ElementConfig, (), (prbItem))
    };
    using TableConfig = QvTool::DataTable<ElementConfig>;

    TableConfig configs, configs2;  ///< The leaves of both palettes. Pictures know them by their sprites.
    Ref<engine::ScrollView> scrollLeft, scrollRight;
    Ref<LeafCraftsItemInputListener_Scroll> offered;  ///< The pattern of what lies in a palette.
    // For authors only: the shelf has parts of its own.
    Ref<engine::LinearLayout> horLayoutGroup;
    Ref<engine::ScrollView> scrollRect;
    QvTool::MonoPool<LeafCraftsFreeConfig> configPool;
    std::vector<Ref<engine::Image>> allRayImages;
    Ref<QvTool::ScrollRectViewKeeper> viewKeeperLeft, viewKeeperRight;

    Ref<Object> goBtnSelect, goBtnPlace, goBtnPickUp, goBtnCancel;  ///< What the buttons of a gamepad do now,
    Ref<Object> goDragLays, goKeyLays, goDragTurns;                 ///< and what other hands can do.
    static inline Ref<LeafCraftsFreeCtrl> instance;

    void DoRecentScrollItem();  ///< A gamepad goes on in the palette beside the cursor, with the nearest leaf.
    void OnCreate() override { instance = *this; }
    void OnFirstFrame() override;
    void OnUpdate() override;

protected:
    Writing HowWritten() const override { return {'@', '|', 1, true}; }
    QvTool::SavedList& Texts() const override { return *PuzzleData::instance().LeafCrafts; }
    Ref<Object> TemplateOf(const std::string& name) const override;
    bool Lies(const Object& leaf) const override {
        return leaf.Get<LeafCraftsItem>() != LeafCraftsCtrl::curPickupItem();
    }
    void Settle() override { LeafCraftsCtrl::instance()->LetGo(); }
    void LetGo() override;
    void OnPlace() override;

private:
    void Fill(const TableConfig&, Ref<engine::ScrollView>);
    void RefreshButton();
    void ChooseKeys();
    DESCRIBE(LeafCraftsFreeCtrl, (Works),
             (configs, configs2, scrollLeft, scrollRight, offered, horLayoutGroup, scrollRect, configPool, allRayImages,
              viewKeeperLeft, viewKeeperRight, goBtnSelect, goBtnPlace, goBtnPickUp, goBtnCancel, goDragLays, goKeyLays,
              goDragTurns))
};

}  // namespace Puzzle
