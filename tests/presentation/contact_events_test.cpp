/*
 * Checks which contacts a goal reports while a ball passes through it, chosen by tag or layer and
 * by the phase of the contact. Each step adds a dash to a string and the listener turns it into an
 * x, so the string shows in which step the event came.
 */
#include "presentation/contact_events.h"

#include "tests/stage.h"

TEST(Contacts, AreToldByTagAndLayer) {
    struct {
        const char *event, *fields;
        bool isTrigger;
        // Widths of 1 and 2 overlap while the centres are less than 1.5 apart: of the places 3, 1,
        // 0, 2 and 3 the second enters, the third stays and the fourth leaves. A tag has to match
        // as a whole, so "Bal" hears nothing, while one fitting layer of the list is enough.
        const char* heard;
    } cases[] = {
        {"OnTrigger2DEvent", R"("targetTag": "Ball")", true, "-x---"},
        {"OnTrigger2DEvent", R"("targetTag": "Ball", "triggerType": "Stay")", true, "--x--"},
        {"OnTrigger2DEvent", R"("targetTag": "Ball", "triggerType": "Exit")", true, "---x-"},
        {"OnTrigger2DEvent", R"("targetTag": "Bal")", true, "-----"},
        {"OnTrigger2DEvent", R"("targetTag": "Ball")", false, "-----"},
        {"OnCollision2DEvent", R"("condition": "Layer", "targetLayer": [3, 5])", false, "-x---"},
        {"OnCollision2DEvent", R"("condition": "Layer", "targetLayer": [4])", false, "-----"},
        {"OnTriggerEvent", R"("targetTag": "Ball")", true, "-x---"},
        {"OnCollisionEvent", R"("targetTag": "Ball", "triggerType": "Exit")", false, "---x-"},
    };
    for (auto& one : cases) {
        Stage stage(
            R"([{"name": "Ball", "tag": "Ball", "layer": 5, "parts": [{"engine.BoxCollider": {"size": [1, 1]}}]},
            {"name": "Goal", "parts": [{"engine.BoxCollider": {"size": [2, 2], "isTrigger": )" +
            std::string(one.isTrigger ? "true" : "false") + R"(}}, {"QvTool.)" + one.event + R"(": {)" + one.fields +
            "}}]}]");
        // Physics has to run in each frame, or a place could go by without its contact being seen.
        engine::physicsSteps = engine::PhysicsSteps::EachFrame;
        std::string heard;
        stage.Get<QvTool::OnColliderEventBase>("Goal").onEvent.Add({}, [&] { heard.back() = 'x'; });
        for (float x : {3.0f, 1.0f, 0.0f, 2.0f, 3.0f}) {
            stage["Ball"].SetPosition({x, 0});
            // The dash goes in before the step, because the listener overwrites the last
            // character.
            heard += '-';
            stage.Step();
        }
        EXPECT_EQ(heard, one.heard) << one.event << one.fields;
    }
}
