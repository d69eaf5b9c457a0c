/*
 * Turns a list of sprites by a timer and shows them on an image. OnUpdate collects time and moves
 * the index; SetCurIndex hands the sprite to OnSetSprite, and SetPlaying tells the subclass of
 * starts and stops. Stepping by hand goes by the sprite on the image and leaves the index alone.
 */
#include "animation/image_frame_players.h"

#include "engine/data/random.h"
#include "engine/names/register.h"
#include "tool_core/lists.h"
#include "tool_core/time/game_clock.h"

namespace GameFlow {

float ImgFrameBase::Delta() const { return ignoreTimeScale ? QvTime::deltaTime() : engine::now.delta; }

void ImgFrameBase::SetSprite(std::vector<std::shared_ptr<Sprite>> list, bool setToFirst) {
    sprites = std::move(list);
    if (setToFirst && !sprites.empty()) OnSetSprite(sprites.front());
}

// ---- playing --------------------------------------------------------------------------------------------------------

void ImgFrameBase::Play(bool loop) {
    isLoop = loop;
    if (!sprites.empty()) SetEnabled(true);  // first: its hook may begin a play of its own
    SetCurIndex(0);
    if (sprites.empty()) return;
    isReverse = false;
    frameParam = 0;
    SetPlaying(true);
}

void ImgFrameBase::PlayReverse(bool loop) {
    isLoop = loop;
    if (sprites.empty()) return;
    SetEnabled(true);
    SetCurIndex(int(sprites.size()) - 1);
    isReverse = true;
    SetPlaying(true);
}

void ImgFrameBase::Stop() {
    SetPlaying(false);
    SetEnabled(false);
}

void ImgFrameBase::PlayDone() {
    // First, so that OnPlayOnceDone may start a new play. On an ImgFramePlayer, OnPlayPause
    // therefore comes before it.
    SetPlaying(false);
    OnPlayOnceDone();
}

void ImgFrameBase::OnUpdate() {
    if (!mPlaying) return;
    frameParam += Delta();
    if (frameParam < frameTime) return;
    // The rest is kept: 0.5 seconds at a frameTime of 0.2 leave 0.3, enough for another turn in
    // the next update.
    frameParam -= frameTime;
    SetCurIndex(mIndex + (isReverse ? -1 : 1));
    // Three sprites run 0, 1, 2, 3 forwards, and the step to 3 gives the last one its full time.
    // Backwards they run 2, 1, 0, and the play is over as soon as the first shows.
    if (!isLoop && mIndex == (isReverse ? 0 : int(sprites.size()))) PlayDone();
}

void ImgFrameBase::SetCurIndex(int index) {
    int count = int(sprites.size());
    // Only a loop wraps. Otherwise an index outside the list is stored, but sets no sprite.
    if (isLoop && count > 0) index = index >= count ? 0 : index < 0 ? count - 1 : index;
    if (std::exchange(mIndex, index) == index) return;
    if (index >= 0 && index < count) OnSetSprite(sprites[std::size_t(index)]);
}

// ---- on an image ----------------------------------------------------------------------------------------------------

void ImgFramePlayer::SetPlaying(bool playing) {
    // Only a real change passes, so a repeated Play or Stop does not call the hooks again.
    if (playing == isPlaying()) return;
    ImgFrameBase::SetPlaying(playing);
    if (image && (playing || hideOnPlayDone)) image->SetEnabled(playing);
    playing ? OnPlay() : OnPlayPause();
}

void ImgFramePlayer::OnSetSprite(const std::shared_ptr<Sprite>& sprite) {
    if (!image) return;
    image->sprite = sprite;
    if (keepNativeSize) image->SetNativeSize();
}

void ImgFramePlayer::ResetToStart() {
    SetCurIndex(0);
    // It may have been hidden by hideOnPlayDone.
    if (image) image->SetEnabled(true);
}

void ImgFramePlayer::Turn(int pages) {
    if (!image || sprites.empty()) return;
    int count = int(sprites.size()), shown = QvTool::QvExtension::IndexOf(sprites, image->sprite);
    // For a sprite that is not in the list, -1 leads forwards to the first. Backwards it must
    // count as 0, or a list of 4 would give 2 instead of the last, 3.
    if (shown < 0 && pages < 0) shown = 0;
    OnSetSprite(sprites[std::size_t((shown + pages + count) % count)]);
}

void ImgFramePlayer_RandomTime::SetRandomTime() { frameTime = engine::random.Range(minTime, maxTime); }

REGISTER(GameFlow::ImgFramePlayer)
REGISTER(GameFlow::ImgFramePlayer_Event)
REGISTER(GameFlow::ImgFramePlayer_RandomTime)

}  // namespace GameFlow
