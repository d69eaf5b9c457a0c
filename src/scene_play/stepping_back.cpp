/*
 * Fades the scene's looping sounds and the camera's depth together. Without a camera, only the
 * sounds change.
 */
#include "scene_play/stepping_back.h"

#include "audio/sound_manager.h"
#include "scene_play/scene_camera.h"

void StepBack(float time, float volume, float cameraZ) {
    QvTool::SoundManager::FadeVolumeWith2DLoop(volume, time);
    if (auto camera = RTS_Camera::lastInstance) camera->FadeZPos(time, cameraZ);
}
void ComeBack(float time) {
    QvTool::SoundManager::FadeToSettingWith2DLoop(time);
    if (auto camera = RTS_Camera::lastInstance) camera->ReFadeZPos(time);
}
