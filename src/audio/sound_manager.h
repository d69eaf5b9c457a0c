#pragma once
#include <map>
#include <optional>

#include "audio/voices.h"
#include "engine/data/assets.h"
#include "tool_core/pools/component_pool.h"
#include "tool_core/tables/data_table.h"
#include "tool_core/time/game_clock.h"

namespace QvTool {

struct ParamsSoundPlay;

/// A name for several sounds, one of which plays by chance.
struct RandomSound {
    std::string name;
    std::vector<std::string> sounds;
    std::string GetRandom(const std::string& avoid) const;  ///< Another than that, as long as there is one.
};
BOOST_DESCRIBE_STRUCT(RandomSound, (), (name, sounds))

/// Random groups that every scene knows beside its own: what templates need, wherever they are opened.
class SharedSounds : public engine::DataAsset {
public:
    static constexpr const char* PATH = "SharedSounds";
    std::vector<RandomSound> poolSounds;
    DESCRIBE(SharedSounds, (engine::DataAsset), (poolSounds))
};

/// The sound of a scene: the player's volumes, which are kept, its effects and its music.
///     SoundManager::PlaySound("Door");
///     auto brook = SoundManager::PlayLoopSound("PondWater", {.follow = pond, .fadeIn = 2});
///     if (brook) brook->FadeOut(2);
/// What plays a sound gives its voice, or none. Where a scene has no manager, nothing happens.
class SoundManager : public Singleton<SoundManager> {
public:
    using Voice = Ref<SoundPlay>;
    using Name = const std::string&;
    static inline const std::string DefaultGroupName = "None";

    /// A group of voices with a pattern of its own.
    struct AduioTemplate {
        std::string groupName;
        Ref<SoundPlay> templateVoice;  ///< In scenes: "template".
        void Walk(engine::Archive&);
    };
    using TableAduioTemplate = DataTable<AduioTemplate>;

    bool playMusicOnAwake = false;  ///< Begins with the first piece.
    /// Asked for by the names of their files. Effects that aren't listed are read when they are first played.
    std::vector<AudioClip> sounds, musics;
    std::vector<RandomSound> poolSounds;
    Ref<SoundPlay> prbSoundTemplate;  ///< The pattern of all other voices; none: a plain one.
    TableAduioTemplate tableTemplate;

    // ---- volumes: the master is a ceiling for the other two ----

    static float masterVolume();
    static float soundVolume();
    static float musicVolume();
    static float RealSoundVolume();  ///< As the player has set it, whatever the master says.
    static float RealMusicVolume();
    static void SetMasterVolume(float);
    static void SetSoundVolume(float);
    static void SetMusicVolume(float);
    static void SaveVolume();  ///< Also done when the scene ends.
    static void SaveSoundVolume();
    static void SaveMusicVolume();
    void LoadVolume();

    static inline StaticEvent<float> eventOnMasterVolume, eventOnSoundVolume, eventOnMusicVolume;

    /// How far panels and scenes have lowered effects and music.
    static inline float externalSoundPercent = 1, externalMusicPercent = 1;
    static float ExternalSoundVolume() { return soundVolume() * externalSoundPercent; }  ///< The effects level.
    static float ExternalMusicVolume() { return musicVolume() * externalMusicPercent; }

    // ---- effects ----

    static Voice PlaySound(Name clipName, const SoundOptions& = {}, Name group = DefaultGroupName);
    static Voice PlaySound(AudioClip, const SoundOptions& = {}, Name group = DefaultGroupName);
    /// By a share of the effects level, and from a random group if that is wanted.
    static Voice PlaySound(std::same_as<bool> auto usePool, Name name, float volumePercent, SoundOptions options = {}) {
        options.share = volumePercent;
        return usePool ? PlayRangeSound(name, options) : PlaySound(name, options);
    }
    static Voice PlaySound(ParamsSoundPlay&);
    /// A source of the scene; from now on it follows the effects level.
    static void PlaySound(Ref<engine::AudioSource>, float volumePercent);
    static Voice PlayRangeSound(Name randomGroup, const SoundOptions& = {}, Name group = DefaultGroupName);
    static Voice PlayRangeSound(ParamsSoundPlay&);
    /// A clip, or where there is none of that name, a member of the random group.
    static Voice PlaySoundCommon(Name, const SoundOptions& = {}, Name group = DefaultGroupName);

    // Until they are stopped.
    static Voice PlayLoopSound(Name clipName, const SoundOptions& = {}, Name group = DefaultGroupName);
    static Voice PlayLoopSound(AudioClip, const SoundOptions& = {}, Name group = DefaultGroupName);
    static Voice PlayLoopRangeSound(Name randomGroup, const SoundOptions& = {}, Name group = DefaultGroupName);

    static void StopSound(Name clipName, bool allOfName = false);  ///< The first one of that clip, or all.
    static void FadeOutSound(Name clipName, float time, bool allOfName = false);
    static Voice GetCurrentSoundPlay(Name clipName);

    /// Everything else falls silent; the music goes on when the sound has ended.
    static Voice PlayAndPauseMusic(ParamsSoundPlay&);
    void StopAllAndPauseMusic();

    // Sources of the scene that follow the effects level.
    static void AddSource(Ref<engine::AudioSource>);
    static void RemoveSource(Ref<engine::AudioSource>);
    static std::vector<Ref<engine::AudioSource>> ExistingSource();
    static void SetExistingSource(const std::vector<Ref<engine::AudioSource>>&);  ///< These and no others.
    static void RefreshSoundVolume(float level);  ///< Voices and sources keep their shares of it.
    static float ShareOf(float volume, float level);

    AudioClip FindSound(Name clipName);
    AudioClip GetSound(Name clipName);  ///< The same, with a warning where there is none.
    AudioClip GetRange(Name randomGroup, Name avoid);
    static AudioClip GetRangeClip(Name randomGroup, Name avoid);

    Voice GetSoundPlay(Name group);
    MonoPool<SoundPlay>& GetPool(Name group);
    static void AddToGC(Voice);  ///< Its sound has ended.
    void AddToGCImpl(Voice);

    // ---- music ----

    static void PlayMusic(Name, bool loop);
    static void PauseMusic();
    static void ContinueMusic();
    static void StopMusic();
    static void RefreshMusicVolume(float);
    void PauseCurMusic();
    void ContinueCurMusic();
    void StopCurMusic();
    Ref<engine::AudioSource> currentMusic() const { return music01; }
    AudioClip GetMusic(Name) const;

    // ---- fades: the share counts at once, the sound follows ----

    static void FadeMusic(float time, float share, bool pauseWhenDone = false);
    static void FadeInMusic(Name, float time, bool loop);  ///< Begins that piece.
    static void FadeInMusic(float time);                   ///< Brings back the present one.
    static void FadeSoundVolume(float time, float share);

    // Panels over panels lower the sound step by step, and give it back in the same steps.
    static void NavigateFadeMusic(float time, float share, bool pauseWhenDone = false);
    static void BackFadeMusicVolume(float time = -1);  ///< -1: as long as it took to lower it.
    static void NavigateFadeSound(float time, float share);
    static void BackFadeSoundVolume(float time = -1);

    // Lowers what surrounds the player, and brings it back.
    static void FadeVolumeWith2DLoop(float percent, float time);
    static void FadeToSettingWith2DLoop(float time);

    // ---- the player's ears ----

    static Ref<engine::AudioListener> audioListener() { return engine::AudioListener::Current(); }
    static engine::Vec3 AudioListenerPos();

    void Init() override;
    void OnDestroy() override;

private:
    struct NavigateFadeData {
        float fadeTime, percent;
        bool isPauseMusic;
    };
    struct Follower {
        Ref<engine::AudioSource> source;
        float level, share;  // its volume is that share of the effects level
    };
    /// Without an error line where a scene has none.
    static Ref<SoundManager> Present() { return HasInstance() ? instance() : nullptr; }
    static Voice Give(Name group, const std::function<void(SoundPlay&)>& play);
    std::vector<Voice> Playing(Name clipName) const;
    void Follow(Ref<engine::AudioSource>, float share);
    bool StartMusic(Name, bool loop, bool silent);
    void FadeMusicLevel(float time, bool pauseWhenDone);

    float mMasterVolume = 1, mSoundVolume = 1, mMusicVolume = 0.5f;
    std::optional<std::map<std::string, AudioClip>> mDictSound;
    Ref<engine::AudioSource> music01;
    std::vector<Voice> existingAudios, fadeing2dLoopAudios;
    std::vector<Follower> existingSource;
    MonoPool<SoundPlay> defaultPool;
    std::map<std::string, MonoPool<SoundPlay>> DictPool;
    std::vector<NavigateFadeData> listNavigateMusicValue, listNavigateVolumeValue;
    QvTimeCount musicFade, soundFade;
    bool pausesAfterFade = false;
    float heardSoundPercent = 1;  // on its way to externalSoundPercent
    DESCRIBE(SoundManager, (Singleton<SoundManager>),
             (mMasterVolume, mSoundVolume, mMusicVolume, playMusicOnAwake, sounds, musics, poolSounds, prbSoundTemplate,
              tableTemplate, LoadVolume, StopAllAndPauseMusic, PauseCurMusic, ContinueCurMusic, StopCurMusic,
              AddToGCImpl))
};

/// Lowers the music while a panel is open. Each panel holds one, and gives back only what it took.
struct NavigateFadeMusicAction {
    float fadeTime = 2.5f, percent = 0.5f;
    bool pauseOnFadeDone = false;
    bool isFadeOn = false;
    bool PlayForward();   ///< False if it has already.
    bool PlayBackward();  ///< False if there is nothing to give back.
};
BOOST_DESCRIBE_STRUCT(NavigateFadeMusicAction, (), (fadeTime, percent, pauseOnFadeDone, isFadeOn))

}  // namespace QvTool
