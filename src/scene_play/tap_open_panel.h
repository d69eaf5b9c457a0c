#pragma once
#include "audio/sound_manager.h"
#include "scene_play/pointer_objects.h"

/// A click opens a panel. Meanwhile the music and the sounds of the scene grow quiet, and the view steps back.
class TapOpenPanel : public InputBase {
public:
    Ref<Object> prbPanel;
    bool activeCloseButton = true;
    bool activeCloseBg = false;       ///< A click beside the panel closes it.
    std::string disableOnMarkId;      ///< Once this is marked, it opens nothing any more,
    bool closePanelOnMarkId = false;  ///< and the open panel goes.
    QvTool::NavigateFadeMusicAction navigateFadeMusic;
    float fadeOutPercent = 0.1f;
    float fadeCameraZ = -10;

    float fadeTime() const { return navigateFadeMusic.fadeTime; }
    void OnPointerClick() override;
    void OnFirstFrame() override;

private:
    void OnMark(const std::string& id);
    int markListener = 0;
    DESCRIBE(TapOpenPanel, (InputBase),
             (prbPanel, activeCloseButton, activeCloseBg, disableOnMarkId, closePanelOnMarkId, navigateFadeMusic,
              fadeOutPercent, fadeCameraZ))
};
