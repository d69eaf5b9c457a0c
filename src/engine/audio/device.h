#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/audio/clip.h"
#include "engine/maths/vector.h"

namespace engine {

class Voice;  // voice.h

/// One playing of a clip. It is dead once that has ended, even if its source plays something else by then.
struct Play {
    int source = -1;
    std::uint32_t number = 0;
    bool operator==(const Play&) const = default;
};

/// How a playing is heard.
struct Hearing {
    float volume = 1;  ///< 0 to 1.
    bool loops = false;
    bool placed = false;  ///< Heard from `position`, in mono; else the same everywhere. Stays as it was at the start.
    Vec3 position{};
    float minDistance = 1;    ///< Full volume up to here,
    float maxDistance = 500;  ///< none from here on, and a straight line between.
};

/// The loudspeakers. Deeds on a dead playing do nothing.
///     auto play = audio->Start(Load<Clip>("Door"), {.volume = 0.5f});
class AudioDevice {
public:
    AudioDevice();
    virtual ~AudioDevice();

    /// Dead from the start if there is no clip, or more sounds than the device can play.
    Play Start(std::shared_ptr<const Clip>, const Hearing& = {});
    void Set(Play, const Hearing&);
    void Pause(Play);
    void Resume(Play);
    void Stop(Play);
    void StopAll();

    bool IsAlive(Play play) const { return Find(play); }
    bool IsPlaying(Play) const;  ///< Alive and not paused.
    float Position(Play) const;  ///< Seconds since the start of the clip; 0 when dead.

    virtual void SetListener(Vec3 position) = 0;

    /// For a time without frames: everything stands still, and then goes on where it was.
    virtual void SetPaused(bool) {}

    virtual bool IsLost() const { return false; }  ///< The machine's sound has ended under it.
    void TakeOver(AudioDevice&);                   ///< What another one plays begins again here.

    /// Once a frame: long clips are read on, and those that have ended die. Only here, so all of a frame agrees.
    void Step(float seconds);

protected:
    virtual std::unique_ptr<Voice> MakeVoice(std::shared_ptr<const Clip>, const Hearing&) = 0;

private:
    struct Source;
    std::vector<std::unique_ptr<Source>> sources;
    Source* Find(Play) const;  // none if it is dead
};

/// Shows no sound to anybody, but its clips take their time and end.
std::unique_ptr<AudioDevice> MakeSilentDevice();

/// The machine's loudspeakers, or the silent device if it has none.
std::unique_ptr<AudioDevice> OpenAudioDevice();

/// Now and then: the machine's sound may end under the game and come back, as when a sound server starts again.
void RenewAudioDevice();

inline std::unique_ptr<AudioDevice> audio = MakeSilentDevice();

}  // namespace engine
