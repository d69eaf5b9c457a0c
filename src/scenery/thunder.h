#pragma once
#include "audio/sound_requests.h"
#include "content_tables/items.h"
#include "engine/animation/animator.h"
#include "scenery/tester_entries.h"

/// Thunder wakes what sleeps in the ground, and the White Tiger, who must be given the right thing to eat.

/// What is said there. One a scene.
class JZDialog : public TesterEntries {
public:
    static inline Ref<JZDialog> instance;
    Ref<engine::Animator> anim;  ///< With the state "Show"; it may be switched off until then.
    QvTool::SoundReference soundRef;

    static void Show();
    void PlayAnim();
    void OnCreate() override { instance = *this; }
    DESCRIBE(JZDialog, (TesterEntries), (anim, soundRef, Show, PlayAnim))
};

/// Shows something as long as the player owns one of some items.
class JZItemTip : public TesterEntries {
public:
    Ref<Object> goFX;
    bool has = false;
    std::vector<std::string> ids;

    void Refresh();
    void InvokeShow();
    void OnItemChange(ModelCollection*, const std::string&) { Refresh(); }
    void OnFirstFrame() override;
    DESCRIBE(JZItemTip, (TesterEntries), (goFX, has, ids, Refresh, InvokeShow))
};

/// The eater. Scenes and clips call what it does.
class JZScript : public TesterEntries {
public:
    Ref<engine::Animator> anim;     ///< With the state "jingzhe@eat".
    Ref<Object> bubble, popYaotou;  ///< What it wants, and how it shakes its head when it got something else.
    Ref<Object> seGameobject;

    void PlayDialog() { JZDialog::Show(); }
    void ShakeCam();
    void ShowFlash();
    void EatOther();
    void ShowPop();
    void HidePop();
    void HideUI_v4();
    DESCRIBE(JZScript, (TesterEntries),
             (anim, bubble, popYaotou, seGameobject, PlayDialog, ShakeCam, ShowFlash, EatOther, ShowPop, HidePop,
              HideUI_v4))
};
