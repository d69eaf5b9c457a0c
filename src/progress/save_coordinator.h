#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/time/event.h"

/// Decides when progress reaches the store. Scenes only change records and ask for a save; it happens when the player
/// pauses, quits or leaves the scene.
struct DynamicManager {
    static inline engine::StaticEvent<> eventOnSave;  ///< Something was stored.
    static inline bool NeedSave = false;              ///< The next SaveData writes the player's records.
    static inline engine::StaticEvent<bool&> eventSaving;  ///< Who keeps a record of his own stores it, and says so.
    static void SaveData();
    static void SaveNow();                               ///< The player's records in any case.
    static void SetSaveDirty() { eventOnSave.Raise(); }  ///< After storing a record of one's own.
    static void NewPlayerData();                         ///< A new game.

    /// Brings the services of the whole run into being, over several frames, so that the start never stands still. Once
    /// all is there, it calls nobody back. They stand in front_end/global_services.cpp, above all that they need.
    static void LoadGlobal(std::function<void()> done = {});
    static void LoadMenuScene() { LoadGlobal(); }
    static void DoEvent(const std::string& label);
    static inline engine::StaticEvent<std::string> eventOnLoad;  ///< What it is busy with, and the seconds so far.
    static inline std::vector<std::string> loadSteps;            ///< All that it has told so far, for who comes later.
    static inline bool IsLoadedGlobal = false;
};
