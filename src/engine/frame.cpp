/*
 * Advances the game by one frame in a fixed order. The clocks come first, because later steps read
 * the shared `now`; physics borrows that clock for its own steps and gives it back before updates,
 * animation and drawing. Destruction and saving come last, after the routines of the frame's end.
 */
#include "engine/frame.h"

#include "engine/animation/animator.h"
#include "engine/application/application.h"
#include "engine/audio/device.h"
#include "engine/data/scenes.h"
#include "engine/data/store.h"
#include "engine/input/step.h"
#include "engine/object/world.h"
#include "engine/physics/bodies.h"
#include "engine/physics/contacts.h"
#include "engine/render/renderer.h"
#include "engine/time/due.h"
#include "engine/ui/layout.h"
#include "engine/ui/navigation.h"
#include "engine/ui/pointers.h"

namespace engine {

static void ReadClocks(Deltas deltas) {
    now.frame++;
    // A negative time scale acts as 0: the scaled clock stops rather than runs backwards.
    now.delta = deltas.scaled * std::max(now.timeScale, 0.0f);
    now.unscaledDelta = deltas.unscaled;
    now.scaled += now.delta;
    now.unscaled += deltas.unscaled;
    now.real += deltas.real;
}

static void MoveAndMeet() {
    MoveBodies(now.delta);
    FindContacts();
}

/// As many steps as fit into the scaled time that has passed. Inside a step, the scaled clock is that of the step.
static void StepPhysics() {
    // Kept because the loop overwrites `now`. With a step of 0.02, 1.00 already stepped and the
    // frame at 1.05, it steps to 1.02 and 1.04, which leaves ShowBodies half a step.
    auto frame = now;
    while (now.stepped + Clocks::physicsStep <= frame.scaled) {
        now.stepped += Clocks::physicsStep;
        now.scaled = now.stepped;
        now.delta = Clocks::physicsStep;
        world.RunPhysics();
        if (physicsSteps == PhysicsSteps::Fixed) MoveAndMeet();
    }
    now.scaled = frame.scaled;
    now.delta = frame.delta;
    if (physicsSteps == PhysicsSteps::EachFrame) MoveAndMeet();
    if (physicsSteps == PhysicsSteps::Fixed) ShowBodies(float((now.scaled - now.stepped) / Clocks::physicsStep));
}

void RunFrame(Deltas deltas) {
    ReadClocks(deltas);
    TakePosted();
    audio->Step(deltas.real);
    ActivateLoadedScenes();
    application->TakeEvents();
    world.RunFirstFrames();
    StepInput();
    StepNavigation();
    StepPointers();
    StepPhysics();
    RunDue();
    world.RunUpdates();
    world.RunRoutines(Moment::Frame);
    StepAnimators();
    world.RunLateUpdates();
    RebuildLayouts();
    // The lower bound of 1 avoids a modulo by zero. An interval of 3 draws frames 3, 6 and so on,
    // and a due capture draws in between.
    if (now.frame % std::uint64_t(std::max(1, application->drawInterval)) == 0 || application->CaptureIsDue())
        DrawFrame();
    application->WriteCaptures();
    world.RunRoutines(Moment::EndOfFrame);
    RunLaunched(Moment::EndOfFrame);
    world.DestroyDue();
    world.FreeDestroyed();
    store.Save();
}

}  // namespace engine
