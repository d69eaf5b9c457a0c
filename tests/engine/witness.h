#pragma once
#include "engine/object/component.h"

/// Writes down every hook that the engine calls on it: "Lamp create, Lamp enable, ...".
class Witness : public Component {
public:
    static inline std::string log;
    static std::string Take() { return std::exchange(log, {}); }

    std::string doing;  ///< "HOOK: DEED" carries out a deed inside that hook, as "create: off".
    std::vector<Ref<Witness>> friends;
    Event<> rung;
    Event<int> counted;

    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnFirstFrame() override { Note("first"); }
    void OnUpdate() override { Note("update"); }
    void OnLateUpdate() override { Note("late"); }
    void OnPhysics() override {
        if (notesPhysics) Note("physics");
    }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }
    void Ring() { Note("ring"); }
    void Count(int n) { Note("count " + std::to_string(n)); }
    void Say(const std::string& word) { Note(word); }
    bool notesPhysics = false;

private:
    void Note(const std::string& hook);
    DESCRIBE(Witness, (Component), (doing, friends, rung, counted, notesPhysics, Ring, Count, Say))
};
