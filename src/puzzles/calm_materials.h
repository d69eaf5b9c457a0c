#pragma once
#include "engine/render/sprite_renderer.h"
#include "tool_core/scene/singleton.h"

namespace QvTool {
class UIPopupWindowPanel;
}

namespace GameFlow {

class FlipGameMatItemBase;

/// Spares phones the moving parts of a scene that nobody looks at: behind windows, and while the scene opens, pictures
/// wear a plain material instead of their own. Wire the end of the last window to a FlipGameFieldCloseEvent.
class FlipGameMatCtrl : public Singleton<FlipGameMatCtrl> {
public:
    std::vector<Ref<FlipGameMatItemBase>> arrayItems;  ///< By default all below it.
    bool replaceDefault = false;                       ///< The plain material is worn.
    std::shared_ptr<engine::Material> defaultMat;      ///< None: pictures as they are.

    bool CurReplaceDefault() const { return replaceDefault; }
    void SetCurReplaceDefault(bool);
    bool IsDiableEffect() const { return replaceDefault; }
    static bool EnablePlatform();
    void OnPanelChange(Ref<QvTool::UIPopupWindowPanel> pre, Ref<QvTool::UIPopupWindowPanel> cur);
    void OnClosePanelAndFieldDone();

    void SetUpDefaults() override;
    void OnFirstFrame() override;
    DESCRIBE(FlipGameMatCtrl, (Singleton<FlipGameMatCtrl>), (arrayItems, replaceDefault, defaultMat))
};

/// Something that wears its own material from SetToEffectMat on, which the scene calls, say as it opens.
class FlipGameMatItemBase : public Component {
public:
    std::shared_ptr<engine::Material> effectMaterial;
    bool curIsEffect = false;
    bool needSetToEffect = false;  ///< Once the plain one has served.
    bool isRecord = false;

    void Record();
    void SetToDefaultMat(std::shared_ptr<engine::Material>);
    void SetToEffectMat();
    virtual void ResetToEffectState();

protected:
    virtual void OnRecord() {}  ///< Before the first change.
    virtual void OnSetMat(std::shared_ptr<engine::Material>) = 0;

private:
    void Wear(bool effect, std::shared_ptr<engine::Material>);
    DESCRIBE(FlipGameMatItemBase, (Component), (effectMaterial, curIsEffect, needSetToEffect, isRecord, SetToEffectMat))
};

class FlipGameMatItem : public FlipGameMatItemBase {
public:
    Ref<engine::SpriteRenderer> sprRen;
    void SetUpDefaults() override { sprRen = object().Get<engine::SpriteRenderer>(); }

protected:
    void OnSetMat(std::shared_ptr<engine::Material>) override;
    DESCRIBE(FlipGameMatItem, (FlipGameMatItemBase), (sprRen))
};

/// The same for several pictures.
class FlipGameMatArrayItem : public FlipGameMatItemBase {
public:
    std::vector<Ref<engine::SpriteRenderer>> renderers;

protected:
    void OnSetMat(std::shared_ptr<engine::Material>) override;
    DESCRIBE(FlipGameMatArrayItem, (FlipGameMatItemBase), (renderers))
};

/// Tells that nothing covers the scene any more.
class FlipGameFieldCloseEvent : public Component {
public:
    void OnFieldDone();
    DESCRIBE(FlipGameFieldCloseEvent, (Component), (OnFieldDone))
};

}  // namespace GameFlow
