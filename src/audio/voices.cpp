/*
 * Runs one voice from the start of a sound to its end. Begin hands out the reference, then Play,
 * PlayLoop or PlayLoopRange stores the options, sets up the source and starts a routine that
 * carries the sound through fades, clips and pauses. What is heard is a share times the effects
 * level, and Hear is where both meet, so fades and changes of the level don't disturb each other.
 * A timed or single sound ends itself in Stop; a loop goes on until Stop or FadeOut is called.
 */
#include "audio/voices.h"

#include "audio/sound_manager.h"
#include "engine/data/log.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "engine/ui/canvas.h"
#include "tool_core/time/game_clock.h"

namespace QvTool {

using engine::AudioSource, engine::UIRect, engine::Vec2, engine::Vec3;

float SoundPlay::ClipLenght() const {
    auto clip = audioSource()->clip;
    return clip ? clip->length : 0;
}
std::string SoundPlay::SoundName() const {
    auto clip = audioSource()->clip;
    return clip ? clip->name : "null";
}
std::string SoundPlay::AudioClipName() const {
    auto clip = audioSource()->clip;
    return clip ? clip->name : "";
}

// ---- playing --------------------------------------------------------------------------------------------------------

Ref<SoundPlay> SoundPlay::Begin(const std::string& group) {
    groupName = group;
    // The fresh id makes references to an earlier sound on this voice read as none.
    return {this, sound.emplace().id()};
}

void SoundPlay::Play(AudioClip clip, const SoundOptions& wanted) {
    if (!clip) return Stop();
    isLoopSound = false;
    bool repeats = wanted.playTime > 0;
    // Read before the clip is moved away below. A clip of 3 seconds with a playTime of 10 repeats
    // on the source, and its course takes 10 seconds.
    float total = repeats ? wanted.playTime : clip->length;
    SetParams(std::move(clip), wanted, repeats);
    audioSource()->Play();
    StartRoutine(Once(total));
}

void SoundPlay::PlayLoop(AudioClip clip, const SoundOptions& wanted) {
    if (!clip) return Stop();
    isLoopSound = true;
    // A random group always goes in rounds, because each one draws a clip. Otherwise both bounds
    // must be above 0: with 0 and 5 the source simply repeats without pauses.
    bool inRounds = !loopRangeName.empty() || (wanted.pauseMin > 0 && wanted.pauseMax > 0);
    SetParams(std::move(clip), wanted, !inRounds);
    StartRoutine(Loop());
}

void SoundPlay::PlayLoopRange(const std::string& randomGroup, const SoundOptions& wanted) {
    // Must be set before PlayLoop, which chooses rounds by it. Stop clears it, so a later plain
    // loop doesn't draw from this group.
    loopRangeName = randomGroup;
    PlayLoop(SoundManager::GetRangeClip(randomGroup, ""), wanted);
}

void SoundPlay::SetParams(AudioClip clip, SoundOptions wanted, bool loops) {
    options = wanted;
    InitVolume();
    Prepare(std::move(clip), loops);
}

void SoundPlay::Prepare(AudioClip clip, bool loops) {
    auto source = audioSource();
    source->Stop();
    source->clip = std::move(clip);
    source->loops = loops;
    Hear(options.fadeIn > 0 ? 0 : percent);
    SetFollower(options.follow);
}

void SoundPlay::ResetParams() { Prepare(audioSource()->clip, audioSource()->loops); }

void SoundPlay::InitVolume() {
    level = SoundManager::ExternalSoundVolume();
    // A share goes before a volume. At a level of 0.6, a volume of 0.3 becomes a share of 0.5, and
    // 0.9 becomes 1.5, which is cut to 1. A level of 0 is caught before the division.
    float wanted = options.volume == 0 ? 1 : level == 0 ? 0 : options.volume / level;
    percent = std::min(options.share.value_or(wanted), 1.0f);
}

/// The voice is free before its listeners run: they may start the next sound on it.
void SoundPlay::Stop() {
    isRealVolume = false;
    loopRangeName.clear();
    options.follow = nullptr;
    audioSource()->Stop();
    StopCurRoutine();
    // Taken out first, so a listener that starts another sound here can add its own without having
    // it run or lost with these.
    auto finished = std::exchange(eventFinish, {});
    if (sound) SoundManager::AddToGC({this, sound->id()});
    sound.reset();
    for (auto& listener : finished) engine::Guard(listener, *this);
}

void SoundPlay::FadeOut(float time) {
    if (!object().ActiveInScene()) return;
    if (time <= 0 || !Enabled()) return Stop();
    StopCurRoutine();
    Component::Stop(curFadeRoutine);
    isLoopSound = false;  // or a panel's fade of all loops would take over
    // With these values Once has nothing to wait for: after FadeOut(2) it waits 2 - 2 - 0 seconds
    // and begins to fade at once.
    options.fadeIn = 0;
    options.fadeOut = time;
    StartRoutine(Once(time));
}

// ---- courses --------------------------------------------------------------------------------------------------------

void SoundPlay::StartRoutine(Routine routine) {
    if (object().ActiveInScene())
        playRoutine = Start(std::move(routine));
    else
        engine::LogWarning("the sound of " + object().name + " can't run: the object is inactive", object());
}

void SoundPlay::StopCurRoutine() {
    // The number is cleared as well, so a later call can't refer to a course that is over.
    Component::Stop(std::exchange(playRoutine, 0));
    isWaitDisable = false;
}
void SoundPlay::StopSetDisable() {
    if (isWaitDisable) StopCurRoutine();
}
// Rounds begins with the pause, not the clip. A course that still runs isn't ended here; call
// StopCurRoutine before.
void SoundPlay::LoopSinglePlay() { StartRoutine(Rounds()); }

/// Fades follow the game clock; the clip itself ends when the loudspeakers say so.
Routine SoundPlay::Once(float total) {
    // Marks a course that ends in Stop, which is how StopSetDisable tells it from a loop.
    isWaitDisable = true;
    co_await FadeIn();
    // The fades are part of the total: 10 seconds with a fade-in of 1 and a fade-out of 2 leave 7
    // to wait. A result below 0 means no wait.
    co_await Wait(total - options.fadeOut - options.fadeIn);
    if (options.fadeOut > 0) co_await Fade(0, options.fadeOut);
    co_await UntilDone();
    Stop();
}

Routine SoundPlay::Loop() {
    audioSource()->Play();
    co_await FadeIn();
    // A repeating source needs no further steps, so the course ends here while the sound goes on.
    if (audioSource()->loops) co_return;
    co_await UntilDone();
    co_await Rounds();
}

Routine SoundPlay::Rounds() {
    while (true) {
        if (!loopRangeName.empty()) audioSource()->clip = SoundManager::GetRangeClip(loopRangeName, AudioClipName());
        if (options.pauseMax > 0) co_await Wait(engine::random.Range(options.pauseMin, options.pauseMax));
        audioSource()->Play();
        // Without a pause, a clip that doesn't count as playing would otherwise keep this loop
        // turning within a single frame.
        co_await NextFrame();  // also where no loudspeaker is free
        co_await UntilDone();
    }
}

Routine SoundPlay::FadeIn() {
    if (options.fadeIn > 0) co_await Fade(percent, options.fadeIn);
}

Routine SoundPlay::Wait(float seconds) {
    for (; seconds > 0; seconds -= QvTime::deltaTime()) co_await NextFrame();
}

Routine SoundPlay::UntilDone() {
    while (!audioSource()->loops && audioSource()->IsPlaying()) co_await NextFrame();
}

// ---- volume ---------------------------------------------------------------------------------------------------------

void SoundPlay::Hear(float share) {
    heard = std::min(share, 1.0f);
    audioSource()->volume = heard * level;
}

void SoundPlay::OnMainVolume(float effectsLevel) {
    if (isRealVolume) return;
    level = effectsLevel;
    // The share stays and the level changes: at a share of 0.5, a level going from 0.8 to 0.4
    // takes the source from 0.4 to 0.2.
    Hear(heard);
}

// Leaves `percent` alone, so FadeToSetting can still return to the earlier setting.
// SetVolumeExternal and SetVolumeReal replace it.
void SoundPlay::SetVolume(float wanted) { Hear(SoundManager::ShareOf(wanted, level)); }

void SoundPlay::SetVolumeExternal(float share) {
    isRealVolume = false;
    level = SoundManager::ExternalSoundVolume();
    Hear(percent = share);
}

void SoundPlay::SetVolumeReal(float share) {
    isRealVolume = true;
    level = SoundManager::soundVolume();
    Hear(percent = share);
}

void SoundPlay::FadeToVolume(float target, float time) { FadeToShare(SoundManager::ShareOf(target, level), time); }
void SoundPlay::FadeToPercent(float share, float time) { FadeToShare(percent * share, time); }
void SoundPlay::FadeToSetting(float time) { FadeToShare(percent, time); }

void SoundPlay::FadeToShare(float share, float time) {
    if (!object().ActiveInScene()) return;
    Component::Stop(curFadeRoutine);
    // Fade does nothing when its time is 0, so that case sets the share directly.
    if (time > 0)
        curFadeRoutine = Start(Fade(share, time));
    else
        Hear(share);
}

Routine SoundPlay::Fade(float share, float total) {
    // Starts from what is heard now, so a fade that replaces another goes on without a jump.
    float from = heard;
    for (float time = 0; time < total;) {
        time += QvTime::deltaTime();
        Hear(engine::Lerp(from, share, time / total));
        co_await NextFrame();
    }
}

// ---- place ----------------------------------------------------------------------------------------------------------

void SoundPlay::SetFollower(Ref<Object> target) {
    options.follow = target;
    audioSource()->blend = target ? 1 : 0;
    object().SetPosition(target ? target->Position() : SoundManager::AudioListenerPos());
}

void SoundPlay::OnUpdate() {
    // When the target is gone, the voice stays at its last position.
    if (options.follow) object().SetPosition(options.follow->Position());
}

void SoundPlay::SetPosition(Ref<UIRect> area) { Place(*audioSource(), area); }

void SoundPlay::Place(AudioSource& source, Ref<UIRect> area) {
    using engine::Canvas;
    source.blend = 1;
    auto canvas = area->object().GetAbove<Canvas>();
    if (!canvas) {
        engine::LogInfo("GetPosition Error rectTranform canvas is null", area);
        return source.object().SetPosition(area->object().Position());
    }
    auto middle = Canvas::ToScreen(canvas->object(), canvas->object().Position());
    auto offset = Canvas::ToScreen(area->object(), area->object().Position()) - middle;
    // The middle's distance from the screen's origin serves as the measure. With the middle at
    // (960, 540), about 1101 long, an area 480 to the right and a maxDistance of 5 land about 2.2
    // from the listener; a corner lands at the full 5.
    auto distance = Length(offset) / Length(middle) * source.maxDistance;
    source.object().SetPosition({SoundManager::AudioListenerPos().xy() + Normalised(offset) * distance, 0});
}

void SoundPlay::SetPosition(Vec3 direction, float share) {
    auto source = audioSource();
    source->blend = 1;
    // A follow target would overwrite this position at the next update.
    object().SetPosition(SoundManager::AudioListenerPos() + Normalised(direction) * share * source->maxDistance);
}

void SoundPlay::SetAudioTo3D() { SetAudioTo3D(*audioSource()); }
void SoundPlay::SetAudioTo3D(AudioSource& source) {
    source.minDistance = 0.5f;
    // Place and SetPosition scale by this distance, so set it before them.
    source.maxDistance = 5;
    source.bypassEffects = true;
    source.blend = 1;
}

REGISTER(QvTool::SoundPlay)

}  // namespace QvTool
