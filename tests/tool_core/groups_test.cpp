/*
 * Runs small scenes, written as JSON text and loaded by Stage, through calls that address objects
 * by a name instead of by reference. Group calls go to the members present when the call is made;
 * some leave a value behind that a later member picks up, and the tests fix which do. Some effects
 * show at once and others after a stage.Step(), so the steps between a call and its check matter.
 * The last test turns to finding single objects by name.
 */
#include "tool_core/scene/groups.h"

#include "engine/names/register.h"
#include "fsm_actions/machine_groups.h"
#include "presentation/sprite_alpha.h"
#include "tests/content.h"
#include "tests/stage.h"
#include "tool_core/scene/find_objects.h"
#include "tool_core/scene/sprite_groups.h"

using engine::SpriteRenderer, engine::world;
using QvTool::QvGroup, QvTool::QvGroupFsm;

namespace Garden {
// Declares no fields of its own: markName and Find come from the base. REGISTER lets scene text
// name it as Garden.Field.
struct Field : QvGlobalBase<Field> {
    DESCRIBE(Field, (QvGlobalBase<Field>), ())
};
REGISTER(Garden::Field)
}  // namespace Garden

/// Objects called A, B, C..., each with that part.
static std::string Row(int count, const std::string& part) {
    // The part is pasted in as it stands, so a caller may pass several, separated by commas.
    std::string row;
    for (int i = 0; i < count; i++)
        row += fmt::format("{}{{\"name\": \"{}\", \"parts\": [{}]}}", i ? "," : "", char('A' + i), part);
    return "[" + row + "]";
}

TEST(Groups, SwitchThoseWhoBelongToThemWhenTheCallBegins) {
    Stage stage(Row(5, R"({"QvTool.QvGroup": {"groupName": "G"}})"));
    auto active = [&] { return QvGroup::FindObjs("G").size(); };
    QvGroup::SetActive("G", false, 2, 4);
    // Of five members two or three are switched off, as the upper bound 4 is excluded, which
    // leaves three or two.
    EXPECT_TRUE(active() == 2 || active() == 3);
    QvGroup::SetActive("G", false);
    EXPECT_EQ(active(), 0u);
    QvGroup::SetActive("G", true);  // they have left
    EXPECT_EQ(active(), 0u);

    stage["A"].SetActive(true);
    stage["B"].SetActive(true);
    // C is still switched off and so outside the group; it is reached as the target of A.
    stage.Get<QvGroup>("A").goTarget = stage["C"];
    QvGroup::SetActive("G", true);
    EXPECT_TRUE(stage["C"].Active());
    QvGroup::DestroyTargetAndGroup("G");
    // The references are taken before the step, after which they tell whether the objects still
    // exist. A loses just its group part, while the target goes as a whole.
    auto a = Ref(stage["A"]), c = Ref(stage["C"]);
    stage.Step();
    EXPECT_TRUE(a);
    EXPECT_FALSE(a->Get<QvGroup>());
    EXPECT_FALSE(c);
}

TEST(Groups, TellLateMembersTheStateOfTheirMachines) {
    Content content{{"machines/gate.machine.json",
                     R"({"start": "Closed", "vars": {"float": {"speed": 1}}, "states": {"Closed": {}, "Open": {}}})"}};
    Stage stage(Row(
        3, R"({"engine.Machine": {"file": "gate", "keepState": true}}, {"QvTool.QvGroupFsm": {"groupName": "G"}})"));
    auto state = [&](const char* name) { return stage.Get<engine::Machine>(name).ActiveState(); };
    stage["C"].SetActive(false);
    stage.Step();
    QvGroupFsm::CallState("G", "Open");
    QvGroupFsm::SetFloatVar("G", "speed", 3);
    EXPECT_EQ(state("B"), "Open");
    EXPECT_EQ(state("C"), "");
    stage["C"].SetActive(true);
    // The last state called is handed to C as it joins, but the variable isn't: its speed stays at
    // the file's 1 while A has 3.
    EXPECT_EQ(state("C"), "Open");
    EXPECT_EQ(*stage.Get<engine::Machine>("A").Find<float>("speed"), 3);
    EXPECT_EQ(*stage.Get<engine::Machine>("C").Find<float>("speed"), 1);

    for (auto* name : {"A", "B", "C"}) stage[name].SetActive(false);
    QvGroupFsm::CallState("G", "Closed");  // nobody is there, but the group is known
    stage["B"].SetActive(true);
    EXPECT_EQ(state("B"), "Closed");

    QvGroupFsm::CallState("Nobody", "Open");  // not remembered for a name that was never used
    auto& late = world.NewObject("Late");
    // Switched off while it is put together, so that it joins the group with its name and machine
    // already set.
    late.SetActive(false);
    late.Add<engine::Machine>().file = "gate";
    late.Add<QvGroupFsm>().groupName = "Nobody";
    late.Get<QvGroupFsm>()->fsm = late.Get<engine::Machine>();
    late.SetActive(true);
    stage.Step();
    EXPECT_EQ(state("Late"), "Closed");
}

TEST(Groups, FadeTheirPicturesTogether) {
    QvTool::QvGroupSpriteRenderer::SetAlpha("Sky", 0.5f);  // forgotten by the reset
    Stage stage(
        R"([{"name": "Cloud", "active": false, "parts": ["engine.SpriteRenderer", {"QvTool.QvGroupSpriteRenderer_GetAlpha": {"groupName": "Sky"}}]},
        {"name": "Tree", "parts": ["QvTool.SprRendersAlphaCtrl", {"QvTool.QvGroupSprRendersAlphaCtrl": {"groupName": "Wood"}}],
         "children": [{"name": "Crown", "active": false, "parts": ["engine.SpriteRenderer"]}]},
        {"name": "Driver", "parts": [{"QvTool.QvGroupSprRendersAlphaCtrl_SetAlpha": {"groupName": "Wood"}}]}])");
    QvTool::QvGroupSpriteRenderer::SetAlpha("Sky", 0.25f);
    stage["Cloud"].SetActive(true);
    EXPECT_EQ(stage.Get<SpriteRenderer>("Cloud").colour.a, 0.25f);

    stage.Step();
    // Crown is switched off, yet the fade set on its parent reaches it.
    auto& crown = stage.Get<SpriteRenderer>("Crown");
    QvTool::QvGroupSprRendersAlphaCtrl::SetAlpha("Wood", 0.75f);
    EXPECT_EQ(crown.colour.a, 0.75f);
    // A changed field takes effect with the next step, whereas the group call above acts at once.
    stage.Get<QvTool::SprRendersAlphaCtrl>("Tree").alpha = 0.5f;
    stage.Step();
    EXPECT_EQ(crown.colour.a, 0.5f);
    stage.Get<QvTool::GroupAlphaDriver>("Driver").alpha = 0;
    stage.Step();
    EXPECT_EQ(crown.colour.a, 0);
}

TEST(Registries, FindByTheNameThatIsWornNow) {
    Stage stage(Row(2, R"({"Garden.Field": {"markName": "rice"}}, {"QvFindObj": {"findName": "field"}})"));
    EXPECT_EQ(Garden::Field::Find("rice"), stage["A"].Get<Garden::Field>());
    // Both objects bear the name "rice": the search gives A first, and B once A is renamed. A is
    // still found while switched off.
    stage.Get<Garden::Field>("A").markName = "tea";
    stage["A"].SetActive(false);
    EXPECT_EQ(Garden::Field::Find("rice"), stage["B"].Get<Garden::Field>());
    EXPECT_EQ(Garden::Field::Find("tea"), stage["A"].Get<Garden::Field>());

    EXPECT_EQ(QvFindObj::GetObj("field"), Ref(stage["A"]));
    world.Destroy(stage["B"]);
    EXPECT_FALSE(QvFindObj::GetObj("field"));  // whoever wore the name, it is free now
}
