/*
 * Plays effects from clip names, random groups or sources of the scene, plays one piece of music
 * at a time, and keeps the player's volumes in the store. A clip name goes through FindSound to a
 * clip, and Give then takes a voice from the group's pool; existingAudios lists that voice until
 * AddToGC takes it back. Levels travel separately: the volume setters store a value, work out the
 * resulting level and push it to voices, following sources and music01. Init has to run before
 * anything plays, since it sets the pools' patterns and makes music01.
 */
#include "audio/sound_manager.h"

#include "engine/application/application.h"
#include "engine/data/log.h"
#include "engine/data/store.h"
#include "engine/names/register.h"

namespace QvTool {

using engine::AudioSource, engine::store;
using Voice = SoundManager::Voice;

std::string RandomSound::GetRandom(const std::string& avoid) const {
    // With {"a", "b"} and "a" to avoid, only "b" is left to choose from. With {"a"} nothing is
    // left, so the whole list serves again and "a" repeats. A group without sounds gives an empty
    // name.
    auto others = sounds;
    std::erase(others, avoid);
    auto& choice = others.empty() ? sounds : others;
    return choice.empty() ? "" : QvExtension::GetRandom(choice);
}

void SoundManager::AduioTemplate::Walk(engine::Archive& archive) {
    WalkMembers(archive, engine::Named{"groupName", groupName}, engine::Named{"template", templateVoice});
}

void SoundManager::Init() {
    // Comes first, since StartMusic below reads the loaded volumes.
    LoadVolume();
    engine::onPause.Add(*this, [] { SaveVolume(); });
    if (!prbSoundTemplate) prbSoundTemplate = engine::world.NewObject("SoundPlay", &object()).Add<SoundPlay>();
    defaultPool.item01 = prbSoundTemplate;
    if (tableTemplate)
        for (auto& row : *tableTemplate.Rows) DictPool[row.groupName].item01 = row.templateVoice;
    music01 = engine::world.NewObject("Music", &object()).Add<AudioSource>();
    if (playMusicOnAwake && !musics.empty() && musics[0]) StartMusic(musics[0]->name, true, false);
}

void SoundManager::OnDestroy() {
    if (Present().id() != id()) return;  // a second one in the scene, which never counted
    SaveVolume();
    // Both are static and outlive this manager, so without the reset the next scene would begin
    // with the sound still lowered.
    externalSoundPercent = externalMusicPercent = 1;
}

engine::Vec3 SoundManager::AudioListenerPos() {
    auto listener = audioListener();
    return listener ? listener->object().Position() : engine::Vec3{};
}

// ---- volumes --------------------------------------------------------------------------------------------------------

static constexpr auto masterKey = "Qv_MasterVolume", soundKey = "Qv_SoundVolume", musicKey = "Qv_MusicVolume";

float SoundManager::masterVolume() {
    auto manager = instance();
    return manager ? manager->mMasterVolume : 0;
}
float SoundManager::RealSoundVolume() {
    auto manager = instance();
    return manager ? manager->mSoundVolume : 0;
}
float SoundManager::RealMusicVolume() {
    auto manager = instance();
    return manager ? manager->mMusicVolume : 0;
}
// The lower of the two counts, not their product: effects at 0.8 under a master of 0.5 give 0.5,
// and under a master of 0.9 still 0.8.
float SoundManager::soundVolume() { return std::min(RealSoundVolume(), masterVolume()); }
float SoundManager::musicVolume() { return std::min(RealMusicVolume(), masterVolume()); }

void SoundManager::SetMasterVolume(float value) {
    auto manager = instance();
    value = std::clamp(value, 0.0f, 1.0f);
    // exchange stores the new value and gives back the old one, so an unchanged value ends here
    // without refreshes or events. Storing must come before the refreshes, whose levels are read
    // from the members again.
    if (!manager || std::exchange(manager->mMasterVolume, value) == value) return;
    RefreshSoundVolume(ExternalSoundVolume());
    RefreshMusicVolume(ExternalMusicVolume());
    eventOnMasterVolume.Raise(value);
    // Listeners get the player's own settings, not the capped ones: with music at 0.8, a master
    // lowered to 0.5 still raises 0.8 here.
    eventOnMusicVolume.Raise(RealMusicVolume());
    eventOnSoundVolume.Raise(RealSoundVolume());
}

void SoundManager::SetSoundVolume(float value) {
    auto manager = instance();
    value = std::clamp(value, 0.0f, 1.0f);
    if (!manager || std::exchange(manager->mSoundVolume, value) == value) return;
    RefreshSoundVolume(ExternalSoundVolume());
    eventOnSoundVolume.Raise(value);
}

void SoundManager::SetMusicVolume(float value) {
    auto manager = instance();
    value = std::clamp(value, 0.0f, 1.0f);
    if (!manager || std::exchange(manager->mMusicVolume, value) == value) return;
    RefreshMusicVolume(ExternalMusicVolume());
    eventOnMusicVolume.Raise(value);
}

void SoundManager::LoadVolume() {
    mSoundVolume = store.GetFloat(soundKey, mSoundVolume);
    mMusicVolume = store.GetFloat(musicKey, mMusicVolume);
    mMasterVolume = store.GetFloat(masterKey, mMasterVolume);
}

void SoundManager::SaveVolume() {
    if (auto manager = instance()) store.SetFloat(masterKey, manager->mMasterVolume);
    SaveMusicVolume();
    SaveSoundVolume();
}
void SoundManager::SaveMusicVolume() {
    if (auto manager = instance()) store.SetFloat(musicKey, manager->mMusicVolume);
}
void SoundManager::SaveSoundVolume() {
    if (auto manager = instance()) store.SetFloat(soundKey, manager->mSoundVolume);
}

// ---- sources that follow the effects level --------------------------------------------------------------------------

void SoundManager::RefreshSoundVolume(float level) {
    auto manager = instance();
    if (!manager) return;
    for (auto& voice : manager->existingAudios)
        if (voice) voice->OnMainVolume(level);
    for (auto& [source, before, share] : manager->existingSource) {
        if (!source) continue;
        // A volume other than the one written last gets a new share, measured against the old
        // level. Level 0.8 and share 0.5 had given 0.4; if the volume is now 0.2, the share
        // becomes 0.25, and a new level of 0.4 gives 0.1. At level 0 the share is kept, so the
        // source comes back when the level rises.
        if (source->volume != before * share) share = ShareOf(source->volume, before);  // somebody has set it since
        source->volume = level * share;
        before = level;
    }
}

/// Where the level is 0, a volume counts as one of the full level.
float SoundManager::ShareOf(float volume, float level) { return level > 0 ? volume / level : volume; }

// Callers must pass a source that isn't empty and isn't listed yet: neither is checked here, and
// two entries would both write its volume. The share is capped at 1, so that no source begins
// above the effects level.
void SoundManager::Follow(Ref<AudioSource> source, float share) {
    existingSource.push_back({source, ExternalSoundVolume(), std::min(share, 1.0f)});
    source->volume = existingSource.back().level * existingSource.back().share;
}

// The share comes from the present volume, so joining changes nothing unless the source was above
// the level: 0.4 at level 0.8 is share 0.5 and stays 0.4, but 1 at level 0.5 is capped and drops
// to 0.5.
void SoundManager::AddSource(Ref<AudioSource> source) {
    auto manager = instance();
    if (manager && source && !std::ranges::count(manager->existingSource, source, &Follower::source))
        manager->Follow(source, ShareOf(source->volume, ExternalSoundVolume()));
}

void SoundManager::RemoveSource(Ref<AudioSource> source) {
    if (auto manager = instance())
        std::erase_if(manager->existingSource, [&](auto& one) { return one.source == source; });
}

std::vector<Ref<AudioSource>> SoundManager::ExistingSource() {
    std::vector<Ref<AudioSource>> sources;
    if (auto manager = instance())
        for (auto& one : manager->existingSource) sources.push_back(one.source);
    return sources;
}
// Sources left out stop following and keep the volume they had last. The others go through
// AddSource, which passes over empty ones and repeats.
void SoundManager::SetExistingSource(const std::vector<Ref<AudioSource>>& sources) {
    if (auto manager = instance()) manager->existingSource.clear();
    for (auto& source : sources) AddSource(source);
}

void SoundManager::PlaySound(Ref<AudioSource> source, float volumePercent) {
    auto manager = instance();
    // A share of 0 leaves the source as it is; it doesn't stop one that is playing.
    if (!source || volumePercent == 0 || !manager) return;
    RemoveSource(source);  // this share counts from now on
    manager->Follow(source, volumePercent);
    source->Play();
}

// ---- clips ----------------------------------------------------------------------------------------------------------

AudioClip SoundManager::FindSound(Name clipName) {
    if (!mDictSound) {
        mDictSound.emplace();
        for (std::size_t i = 0; i < sounds.size(); i++) {
            if (!sounds[i]) continue;
            // Of two clips with one name the first keeps its place, so the later one can't be
            // reached by name.
            auto [known, isNew] = mDictSound->try_emplace(sounds[i]->name, sounds[i]);
            if (isNew) continue;
            engine::LogWarning(fmt::format("Has some name bwteen sounds: {} current index {} - has index {}",
                                           known->first, i, QvExtension::IndexOf(sounds, known->second)),
                               object());
        }
    }
    // An unknown name gets an empty entry here. If Load finds nothing either, the entry stays
    // empty and the next request tries to load again.
    auto& clip = (*mDictSound)[clipName];
    if (!clip) clip = engine::Load<engine::Clip>(clipName);  // kept from now on, as those of the list
    return clip;
}

AudioClip SoundManager::GetSound(Name clipName) {
    auto clip = FindSound(clipName);
    if (!clip) engine::LogWarning("Don't found sound of name " + clipName);
    return clip;
}

AudioClip SoundManager::GetRange(Name randomGroup, Name avoid) {
    auto shared = engine::Load<SharedSounds>(SharedSounds::PATH);
    for (auto* groups : {&poolSounds, shared ? &shared->poolSounds : nullptr}) {
        if (!groups) continue;
        auto group = std::ranges::find(*groups, randomGroup, &RandomSound::name);
        if (group == groups->end()) continue;
        // The scene's own groups are searched first and hide shared ones of the same name, even
        // when the scene's group has no sounds.
        auto member = group->GetRandom(avoid);
        return member.empty() ? nullptr : GetSound(member);
    }
    return nullptr;
}
AudioClip SoundManager::GetRangeClip(Name randomGroup, Name avoid) {
    auto manager = instance();
    return manager ? manager->GetRange(randomGroup, avoid) : nullptr;
}

// ---- voices ---------------------------------------------------------------------------------------------------------

MonoPool<SoundPlay>& SoundManager::GetPool(Name group) {
    auto found = DictPool.find(group);
    return found == DictPool.end() ? defaultPool : found->second;
}

Voice SoundManager::GetSoundPlay(Name group) {
    auto free = GetPool(group).GetNextItem();
    return free ? existingAudios.emplace_back(free->Begin(group)) : nullptr;
}

void SoundManager::AddToGC(Voice voice) {
    if (auto manager = Present()) manager->AddToGCImpl(voice);
}
void SoundManager::AddToGCImpl(Voice voice) {
    // A voice that is no longer in the list isn't hidden again, so handing it in twice does no
    // more than once. Its group name leads back to the pool it was taken from.
    if (std::erase(existingAudios, voice)) GetPool(voice->groupName).HideItem(*voice);
}

/// None if it couldn't play after all.
Voice SoundManager::Give(Name group, const std::function<void(SoundPlay&)>& play) {
    auto manager = instance();
    if (!manager) return {};
    auto voice = manager->GetSoundPlay(group);
    if (voice)
        play(*voice);
    else
        engine::LogWarning(" sound exceed limit count   ");
    return voice;
}

// ---- effects --------------------------------------------------------------------------------------------------------

Voice SoundManager::PlaySound(Name clipName, const SoundOptions& options, Name group) {
    auto manager = clipName.empty() ? nullptr : instance();
    return manager ? PlaySound(manager->GetSound(clipName), options, group) : nullptr;
}

Voice SoundManager::PlaySound(AudioClip clip, const SoundOptions& options, Name group) {
    if (!clip) return {};
    return Give(group, [&](SoundPlay& voice) { voice.Play(clip, options); });
}

Voice SoundManager::PlayRangeSound(Name randomGroup, const SoundOptions& options, Name group) {
    if (randomGroup.empty()) return {};
    return PlaySound(GetRangeClip(randomGroup, ""), options, group);
}

Voice SoundManager::PlaySoundCommon(Name name, const SoundOptions& options, Name group) {
    auto manager = name.empty() ? nullptr : instance();
    if (!manager) return {};
    return manager->FindSound(name) ? PlaySound(name, options) : PlayRangeSound(name, options, group);
}

Voice SoundManager::PlayLoopSound(Name clipName, const SoundOptions& options, Name group) {
    auto manager = clipName.empty() ? nullptr : instance();
    return manager ? PlayLoopSound(manager->GetSound(clipName), options, group) : nullptr;
}

Voice SoundManager::PlayLoopSound(AudioClip clip, const SoundOptions& options, Name group) {
    if (!clip) return {};
    return Give(group, [&](SoundPlay& voice) { voice.PlayLoop(clip, options); });
}

Voice SoundManager::PlayLoopRangeSound(Name randomGroup, const SoundOptions& options, Name group) {
    if (randomGroup.empty()) return {};
    // The voice gets the name of the group, where PlayRangeSound picks one clip beforehand. A
    // group that doesn't exist therefore isn't noticed before a voice has been taken.
    return Give(group, [&](SoundPlay& voice) { voice.PlayLoopRange(randomGroup, options); });
}

std::vector<Voice> SoundManager::Playing(Name clipName) const {
    // Works on a copy, so that StopSound and FadeOutSound can go through the result while voices
    // leave existingAudios. The order of starting is kept, so the first one is the oldest.
    auto playing = existingAudios;
    std::erase_if(playing, [&](auto& voice) { return !voice || voice->AudioClipName() != clipName; });
    return playing;
}

Voice SoundManager::GetCurrentSoundPlay(Name clipName) {
    auto manager = instance();
    auto playing = manager ? manager->Playing(clipName) : std::vector<Voice>();
    return playing.empty() ? nullptr : playing.front();
}

void SoundManager::StopSound(Name clipName, bool allOfName) {
    auto manager = instance();
    if (!manager) return;
    for (auto& voice : manager->Playing(clipName)) {
        if (voice) voice->Stop();
        if (!allOfName) return;
    }
}

void SoundManager::FadeOutSound(Name clipName, float time, bool allOfName) {
    auto manager = instance();
    if (!manager) return;
    for (auto& voice : manager->Playing(clipName)) {
        if (voice) voice->FadeOut(time);
        if (!allOfName) return;
    }
    // When only one voice is wanted, the loop returns after the first, so this point is then
    // reached only if none was playing.
    if (!allOfName) engine::LogWarning("Don't found sound and fade out failed, the name is " + clipName);
}

void SoundManager::StopAllAndPauseMusic() {
    for (auto& voice : std::vector(existingAudios))
        if (voice) voice->Stop();
    PauseCurMusic();
}

// ---- music ----------------------------------------------------------------------------------------------------------

AudioClip SoundManager::GetMusic(Name name) const {
    auto found = std::ranges::find_if(musics, [&](auto& clip) { return clip && clip->name == name; });
    return found == musics.end() ? nullptr : *found;
}

void SoundManager::PlayMusic(Name name, bool loop) {
    if (auto manager = instance()) manager->StartMusic(name, loop, false);
}

bool SoundManager::StartMusic(Name name, bool loop, bool silent) {
    auto clip = GetMusic(name);
    if (!clip) {
        engine::LogError("music is null  " + name);
        return false;
    }
    // An unknown name has been turned away above, so a failed request leaves the present music
    // playing. StopCurMusic also empties the clip and must therefore come before the new one is
    // set. With the percent back at 1, the volume below is the full music level.
    externalMusicPercent = 1;
    StopCurMusic();
    music01->clip = clip;
    music01->loops = loop;
    music01->volume = silent ? 0 : std::min(mMusicVolume, mMasterVolume);
    music01->Play();
    music01->object().name = "Music(" + name + ")";
    return true;
}

void SoundManager::RefreshMusicVolume(float volume) {
    auto manager = Present();
    if (manager && manager->music01)
        manager->music01->volume = volume;
    else
        engine::LogInfo("instance or music is null!!");
}

void SoundManager::PauseMusic() {
    if (auto manager = instance()) manager->PauseCurMusic();
}
void SoundManager::ContinueMusic() {
    if (auto manager = instance()) manager->ContinueCurMusic();
}
void SoundManager::StopMusic() {
    if (auto manager = instance()) manager->StopCurMusic();
}

void SoundManager::PauseCurMusic() {
    if (music01) music01->Pause();
}
void SoundManager::ContinueCurMusic() {
    pausesAfterFade = false;
    // Only paused music can go on: PauseCurMusic leaves the clip in place, while StopCurMusic
    // empties it.
    if (music01 && music01->clip && !music01->IsPlaying()) music01->Play();
}
void SoundManager::StopCurMusic() {
    musicFade.DestroyThis();
    pausesAfterFade = false;
    if (!music01) return;
    music01->Stop();
    music01->clip = nullptr;
}

REGISTER(QvTool::SharedSounds)
REGISTER(QvTool::SoundManager)
ALIAS(SoundManager, "AddToGC", AddToGCImpl)

}  // namespace QvTool
