#pragma once
#include "achievements/achievement_checks.h"
#include "engine/text/text.h"
#include "engine/ui/image.h"
#include "engine/ui/selectable.h"
#include "front_end/collection_pages.h"

namespace GameFlow {

/// One thing of the collection book, large: its picture, its words, and the story that some have to tell.
class UIIllustrationPopPanel : public Component {
public:
    Ref<engine::Text> txtDesc, txtNum, txtName;
    Ref<Object> goUnlock, goLock;
    Ref<engine::Image> imgIcon, imgIconEff;
    Ref<engine::Image> imgNameBoxUnlcok, imgNameBoxLcok;
    Ref<Object> goLockNormal, goLockHidden;
    Ref<engine::Image> imgShape;
    Ref<UIIllustrationItem> item;
    Ref<Object> goCollectAll;  ///< Nothing is missing of it.
    Ref<engine::Toggle> toggleStory;
    Ref<Object> goTurnsPage, goCloses;           ///< The face of OK: with a story it turns to it and back.
    Ref<AchievementReadedItemStory> achChecker;  ///< Hears of each story that is read for the first time.

    void Refresh(const RefCollection&);
    void OnClickStory(bool show);
    void OnClickOK();
    void OnClickClosePanel();

private:
    void CountAsRead();
    RefCollection collection;
    bool IsUnlock = false, IsHidden = false, HasStory = false, showStory = false;
    DESCRIBE(UIIllustrationPopPanel, (Component),
             (txtDesc, txtNum, txtName, goUnlock, goLock, imgIcon, imgIconEff, imgNameBoxUnlcok, imgNameBoxLcok,
              goLockNormal, goLockHidden, imgShape, item, goCollectAll, toggleStory, goTurnsPage, goCloses, achChecker,
              OnClickStory, OnClickOK, OnClickClosePanel))
};

}  // namespace GameFlow
