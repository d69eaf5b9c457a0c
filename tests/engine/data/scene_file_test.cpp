/*
 * Turns small scene texts and asset files into live objects and checks the outcome: which objects,
 * parts, references and wired calls come out, and which complaints are made. A Stage takes either
 * the scene text itself or the name of a scene that a Content has put beside it, so the Content
 * must come first. Complaints gather in the stage until TakeErrors hands them over. Witness parts
 * note what happens to them in one shared log, which Witness::Take empties; a call that drops its
 * result clears away the noise of setting up. The world is shared too, so searches in it see
 * whatever scenes are live.
 */
#include <fmt/format.h>

#include "engine/data/scenes.h"

#include "engine/data/assets.h"
#include "engine/names/call.h"
#include "engine/names/register.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/image.h"
#include "tests/content.h"
#include "tests/engine/witness.h"
#include "tests/stage.h"

using engine::world;

// A reference or wired call that points inside the copied box moves to the matching object of the
// copy, while one that points outside keeps its old target. Listeners added in code stay behind
// with the original.
TEST(Copies, PointIntoThemselvesAndKeepTheScenesWiringOnly) {
    Stage stage(R"([{"name": "Outside", "parts": ["Witness"]},
        {"name": "Box", "parts": [{"Witness": {"friends": ["Inside", "Outside"],
            "rung": [{"on": "Inside", "call": "Count", "with": [3]}], "counted": [{"on": "Outside", "call": "Count"}]}}],
         "children": [{"name": "Inside", "parts": ["Witness"]}]}])");
    int heard = 0;
    auto& box = stage.Get<Witness>("Box");
    // This listener belongs to the original box alone. Were it copied along, raising the twin's
    // event would count here and heard would not stay 0.
    box.rung.Add(box, [&] { heard++; });

    Object& copy = world.Copy(stage["Box"]);
    copy.name = "Copy";
    // The new name shows up in the log and tells the copied child from the one it was copied from.
    copy.Children()[0]->name = "Copied inside";
    auto twin = copy.Get<Witness>();
    EXPECT_EQ(twin->friends[0], copy.Children()[0]->Get<Witness>());
    EXPECT_EQ(twin->friends[1], stage["Outside"].Get<Witness>());
    Witness::Take();
    twin->rung.Raise();
    // The two events differ in where the number comes from: rung was wired with a fixed 3 and
    // passes that on, while counted has no fixed value and passes on the 7 it is raised with.
    twin->counted.Raise(7);
    EXPECT_EQ(Witness::Take(), "Copied inside count 3, Outside count 7");
    EXPECT_EQ(heard, 0);
}

// A mistake costs just the piece it stands in. Reading goes on behind it, so one pass tells of ten
// mistakes in ten lines.
TEST(SceneFiles, NameEveryMistakeAndGoOn) {
    Stage stage(R"([{"name": "A", "colour": 1, "at": {"x": 1, "hight": 2},
        "parts": ["Nobody", {"Witness": {"shape": 2, "friends": ["A", "Z"], "notesPhysics": "yes",
            "rung": [{"on": "A", "cal": "Sing"}, {"on": "A", "call": "Count", "with": [1, 2]},
                     {"on": "A", "call": "Cuont"}]}},
            {"engine.Canvas": {"kind": 7}}]}])");
    // The lines come in the order of the text. A path names an entry by its index and, where it
    // has one, its name, so "stage[0 A]" is the first object and is called A. The misspelt key in
    // rung[0] gives one complaint about the key and no second one about the call that is lost with
    // it.
    EXPECT_EQ(stage.TakeErrors(),
              (std::vector<std::string>{
                  "stage[0 A].colour: engine.Object has no such field",
                  "stage[0 A].at.hight: no such field",
                  "stage[0 A].parts[0].Nobody: no such type",
                  "stage[0 A].parts[1].Witness.shape: Witness has no such field",
                  "stage[0 A].parts[1].Witness.friends[1]: no object is named Z",
                  "stage[0 A].parts[1].Witness.notesPhysics: unexpected \"yes\"",
                  "stage[0 A].parts[1].Witness.rung[0].cal: no such field",
                  "stage[0 A].parts[1].Witness.rung[1].with: A has no operation Count with 2 arguments",
                  "stage[0 A].parts[1].Witness.rung[2]: A has no operation Cuont",
                  "stage[0 A].parts[2].engine.Canvas.kind: no enumerator 7",
              }));
    // The good half of the list is kept: A is found although Z beside it is not, and an object may
    // name itself.
    EXPECT_EQ(stage.Get<Witness>("A").friends[0], stage["A"].Get<Witness>());
}

// Clapper has no part that could answer Count, but a copy may still add a Witness to it, so a
// template lets that call pass. Cuont is an operation of nothing known here, so it is an error
// already in the template.
TEST(SceneFiles, ATemplateCallsWhatItsCopiesMayAdd) {
    Content content{{"bell.template.json", R"({"name": "Bell", "children": [{"name": "Clapper"}],
        "parts": [{"Witness": {"rung": [{"on": "Clapper", "call": "Count"}, {"on": "Clapper", "call": "Cuont"}]}}]})"}};
    // The copy adds nothing to Clapper, and still the first call brings no complaint. The second
    // is told of once, under the template's file name and not under the stage's.
    Stage stage(R"([{"from": "bell"}])");
    EXPECT_EQ(stage.TakeErrors(),
              std::vector<std::string>{"bell.template.json.parts[0].Witness.rung[1]: Clapper has no operation Cuont"});
}

// An object made from a template starts with what the template says and then takes the fields of
// its own entry on top. A # behind the template's name picks one child to be made by itself.
TEST(SceneFiles, MakeManyThingsFromOneTemplate) {
    Content content{
        {"leaf.template.json", R"({"name": "Leaf", "scale": 2, "parts": [{"Witness": {"friends": ["Vein"]}}],
                                               "children": [{"name": "Vein", "parts": ["Witness"]}]})"},
        {"scenes/Tree.scene.json", R"([{"name": "First", "from": "leaf.template", "at": [3, 4],
                                                     "parts": [{"Witness": {"notesPhysics": true}}]},
                                                    {"name": "Second", "from": "leaf.template#Vein"}])"}};
    Stage stage("Tree");
    auto& first = stage["First"];
    EXPECT_EQ(first.Position(), engine::Vec3(3, 4));
    // A scale given as one number goes to x and y and leaves z at 1, so 2 becomes (2, 2, 1).
    EXPECT_EQ(first.LocalScale(), engine::Vec3(2, 2, 1));
    // The Witness in the scene's entry changes the one from the template and adds none, so there
    // is still one part.
    ASSERT_EQ(first.Components().size(), 1u);
    EXPECT_TRUE(first.Get<Witness>()->notesPhysics);
    // The template names Vein as a friend, and First must get the Vein below itself, not the
    // template's own.
    EXPECT_EQ(first.Get<Witness>()->friends[0], first.Children()[0]->Get<Witness>());
    // The three are First, the Vein below it, and Second, which is a Vein without a Leaf.
    EXPECT_EQ(world.FindAll<Witness>().size(), 3u);  // templates are in no search
}

// Children in an entry are matched by name with those of the template: a match is changed, and one
// without a match is added. A slash in a reference leads down into what a template brought along.
TEST(SceneFiles, NameAndChangeWhatLiesInsideATemplate) {
    Content content{{"frame.template.json", R"({"name": "Frame", "children": [
            {"name": "Skip", "parts": ["Witness"], "children": [{"name": "Sign", "parts": ["Witness"]}]}]})"},
                    {"scenes/Room.scene.json", R"([
            {"from": "frame", "name": "Window", "children": [
                {"name": "Skip", "at": [3, 4], "parts": [{"Witness": {"notesPhysics": true}}],
                 "children": [{"name": "Sign", "active": false}, {"name": "Sign"}]}]},
            {"name": "Hand", "parts": [{"Witness": {"friends": ["Window/Skip", "Window/Skip/Sign", "Window/Nothing"]}}]},
            {"from": "frame.template#Skip", "name": "Post", "places": [[1, 2], [5, 6, 0.5]]}])"}};
    Stage stage("Room");
    auto& skip = stage["Window/Skip"];
    // The entry's Skip was matched with the template's, so Window has one child and not two.
    EXPECT_EQ(stage["Window"].Children().size(), 1u);
    EXPECT_EQ(skip.Position(), engine::Vec3(3, 4));
    EXPECT_TRUE(skip.Get<Witness>()->notesPhysics);
    ASSERT_EQ(skip.Children().size(), 2u);  // two signs in the file: the template's and another
    // The first Sign entry went to the template's sign and switched it off; the second found that
    // one taken and made a new sign behind it.
    EXPECT_FALSE(skip.Children()[0]->Active());
    auto& friends = stage.Get<Witness>("Hand").friends;
    EXPECT_EQ(friends[0], skip.Get<Witness>());
    EXPECT_EQ(friends[1], skip.Children()[0]->Get<Witness>());
    // The two good paths are silent. The third is told of with the whole path as it was written,
    // so it can be searched for in the scene.
    EXPECT_EQ(stage.TakeErrors(),
              std::vector<std::string>{
                  "scenes/Room.scene.json[1 Hand].parts[0].Witness.friends[2]: no object is named Window/Nothing"});

    // Each entry in places makes a root of its own with the same name. The third number is the
    // scale: [5, 6, 0.5] gives "5 6 0.5", and [1, 2] keeps the scale of 1.
    std::string posts;
    for (auto& root : world.ActiveScene().roots)
        if (root->name == "Post")
            posts += fmt::format("{} {} {}, ", root->Position().x, root->Position().y, root->Scale().x);
    EXPECT_EQ(posts, "1 2 1, 5 6 0.5, ");
}

// A bare name doesn't reach into a template, but the complaint offers the path that does. That
// path begins at Nest, where the template begins, and not at Reeds, which belongs to the scene.
// The second object has no name, so its place is plain "stage[1]".
TEST(SceneFiles, TellWhereSomethingInATemplateLies) {
    Content content{{"nest.template.json",
                     R"({"name": "Nest", "children": [{"name": "Duckling", "children": [{"name": "Wing"}]}]})"}};
    Stage stage(
        R"([{"name": "Reeds", "children": [{"from": "nest"}]}, {"parts": [{"Witness": {"friends": ["Wing"]}}]}])");
    EXPECT_EQ(stage.TakeErrors(),
              std::vector<std::string>{"stage[1].parts[0].Witness.friends[0]: no object is named Wing, did you mean "
                                       "Nest/Duckling/Wing?"});
}

// The short field "sprite" makes a SpriteRenderer in the open and an Image below a canvas.
TEST(SceneFiles, GiveAThingAPictureInAWord) {
    Stage stage(
        R"([{"name": "Well", "sprite": "spring/well"}, {"name": "Menu", "parts": ["engine.Canvas"], "children": [
        {"name": "Arrow", "sprite": "ui/arrow"},
        {"from": "puzzles/card", "children": [{"name": "Picture", "sprite": "flip/carp"}, {"name": "Levels", "sprite": "none"}]}]}])");
    auto sprite = [](const char* name) { return engine::Load<engine::Sprite>(name); };
    EXPECT_EQ(stage.Get<engine::SpriteRenderer>("Well").sprite, sprite("spring/well"));
    EXPECT_EQ(stage.Get<engine::Image>("Arrow").sprite, sprite("ui/arrow"));
    // The card already has an Image on its Picture. The short field must change that one, since a
    // second Image would leave the template's settings on the wrong one.
    auto pictures = stage["Picture"].GetAll<engine::Image>();
    ASSERT_EQ(pictures.size(), 1u);
    EXPECT_EQ(pictures[0]->sprite, sprite("flip/carp"));
    EXPECT_TRUE(pictures[0]->keepsShape) << "as in the template";
    // An entry without a name goes by its template in the path, hence "children[1 puzzles/card]".
    EXPECT_EQ(
        stage.TakeErrors(),
        std::vector<std::string>{"stage[1 Menu].children[1 puzzles/card].children[1 Levels].sprite: can't load none"});
}

// A list of calls in the scene replaces the template's list as a whole. Were the two joined, "A
// count 3" would be noted beside "A ring". A call without "on" goes to the object that it is
// written in.
TEST(SceneFiles, WireACallAnewInPlaceOfThatOfTheTemplate) {
    Content content{
        {"bell.template.json",
         R"({"name": "Bell", "parts": [{"Witness": {"rung": [{"on": "Bell", "call": "Count", "with": [3]}]}}]})"},
        {"scenes/Tower.scene.json",
         R"([{"from": "bell.template", "name": "A", "parts": [{"Witness": {"rung": [{"call": "Ring"}]}}]},
                         {"from": "bell.template", "name": "B", "parts": [{"Witness": {"rung": [
                              {"call": "Say", "with": ["ding"]}]}}]}])"}};
    Stage stage("Tower");
    Witness::Take();
    stage.Get<Witness>("A").rung.Raise();
    stage.Get<Witness>("B").rung.Raise();
    EXPECT_EQ(Witness::Take(), "A ring, B ding");
}

// A part that passes on its stroke, so that bells can be wired in a ring. Hum is there to be
// called without raising anything.
struct Bell : Component {
    Event<> rung;
    int strokes = 0;
    // The stroke is counted before the event is raised, so it is counted even when the calls
    // behind it lead back here.
    void Strike() { strokes++, rung.Raise(); }
    void Hum() {}
    DESCRIBE(Bell, (Component), (rung, Strike, Hum))
};
REGISTER(Bell)

TEST(SceneFiles, MayWireThingsThatRingEachOther) {
    // Hand strikes A, and A strikes B. B would strike A again while A is still ringing, twice, and
    // both calls are dropped. A then goes on to C, which strikes D. The calls to Hum on the
    // ringing bell itself are no loop, as Hum raises nothing.
    Stage stage(
        R"([{"name": "A", "parts": [{"Bell": {"rung": [{"on": "A", "call": "Hum"}, {"on": "B", "call": "Strike"}, {"on": "C", "call": "Strike"}]}}]},
        {"name": "B", "parts": [{"Bell": {"rung": [{"on": "B", "call": "Hum"}, {"on": "A", "call": "Strike"}, {"on": "A", "call": "Strike"}]}}]},
        {"name": "C", "parts": [{"Bell": {"rung": [{"on": "D", "call": "Strike"}]}}]}, {"name": "D", "parts": ["Bell"]},
        {"name": "Hand", "parts": [{"Bell": {"rung": [{"on": "A", "call": "Strike"}]}}]}])");
    // The second round shows that the first left no bell marked as ringing: D gets its stroke
    // again, and the complaint comes anew, once a round although B tries twice.
    for (int round = 1; round <= 2; round++) {
        stage.Get<Bell>("Hand").Strike();
        EXPECT_EQ(stage.TakeErrors(), std::vector<std::string>{"wired calls lead back to themselves: Strike"});
        EXPECT_EQ(stage.Get<Bell>("D").strokes, round) << "what comes after the loop goes on";
    }
}

TEST(SceneFiles, NameTheTextThatIsDamaged) {
    Stage stage;
    // Three kinds of damage: brackets that are not closed, a number beyond the range of a double,
    // and a byte that can't occur in UTF-8. Each must end in one complaint that begins with the
    // name given to the text, and not in an exception.
    for (auto* text : {"[{", "[1e999]", "[\"\xFF\"]"}) {
        EXPECT_FALSE(engine::ReadObjects("moon", text, world.ActiveScene()));
        auto errors = stage.TakeErrors();
        ASSERT_EQ(errors.size(), 1u) << text;
        EXPECT_TRUE(errors[0].starts_with("moon:")) << errors[0];
    }
}

// Needs makes a Witness come along with an Echo, before the scene text has described one.
struct Echo : Component {
    using Needs = std::tuple<Witness>;
    DESCRIBE(Echo, (Component), ())
};
REGISTER(Echo)

TEST(SceneFiles, DescribeAPartThatAnotherOneNeeded) {
    Stage stage(
        R"([{"name": "A", "parts": ["Echo", {"Witness": {"doing": "first"}}, {"Witness": {"doing": "second"}}]}])");
    // The first description goes to the Witness that Echo brought along, and the second makes
    // another. Were the needed one passed over, there would be three.
    auto all = stage["A"].GetAll<Witness>();
    ASSERT_EQ(all.size(), 2u);
    EXPECT_EQ(all[0]->doing + " " + all[1]->doing, "first second");
}

// Holds the next page by a shared pointer, so two pages that name each other keep each other alive
// until one link is cut.
struct Page : engine::DataAsset {
    std::shared_ptr<Page> next;
    DESCRIBE(Page, (engine::DataAsset), (next))
};
REGISTER(Page)

TEST(Assets, ComplainOnceAboutADamagedFile) {
    Content content{{"torn.asset.json", "{"}};
    Stage stage;
    // The failure is remembered, so the later loads return nothing without a further complaint.
    for (int use = 0; use < 3; use++) EXPECT_FALSE(engine::Load<engine::DataAsset>("torn"));
    // The name is longer than common file systems allow. It has to count as not found, without an
    // exception and without adding to the one error below.
    EXPECT_FALSE(engine::Load<engine::DataAsset>(std::string(300, 'a'))) << "no file can be called that";
    EXPECT_EQ(stage.TakeErrors().size(), 1u);
}

TEST(Assets, MayNameEachOtherButHoldNoCopyOfThemselves) {
    Content content{{"one.asset.json", R"({"Page": {"next": "two"}})"},
                    {"two.asset.json", R"({"Page": {"next": "one"}})"},
                    {"doll.template.json", R"({"name": "Doll", "children": [{"from": "doll.template"}]})"},
                    {"tale.scene.json", R"([{"name": "Tale", "children": [{"include": "tale"}]}])"}};
    Stage stage;
    auto one = engine::Load<Page>("one");
    // Going around the ring leads back to the very same object, so a page that is named again is
    // shared and not read anew.
    EXPECT_EQ(one->next->next, one);
    one->next->next.reset();  // nobody else would end the ring
    // The template still loads although it asks for a copy of itself; that inner copy would have
    // no end.
    EXPECT_TRUE(engine::LoadTemplate("doll.template"));
    EXPECT_EQ(stage.TakeErrors().size(), 2u);  // what, and where
    engine::ReadObjects("book", R"([{"include": "tale"}, {"include": "tale"}])", world.NewScene("Book"));
    EXPECT_EQ(stage.TakeErrors().size(), 2u);  // once in each
}

// A scene that is loaded but not allowed to start stands at 0.9 and keeps its objects out of
// searches. Once allowed, it becomes live within the next frame, and sceneLoaded is told before
// the load's own completed.
TEST(Scenes, WaitForTheirActivationAndTellOfIt) {
    Content content{{"scenes/Night.scene.json", R"([{"name": "Moon", "parts": ["Witness"]}])"}};
    Stage stage(R"([{"name": "Sun", "parts": ["Witness"]}])");
    Witness::Take();
    auto load = engine::LoadScene("Night", engine::LoadMode::Additive);
    load->allowActivation = false;
    std::string log;
    engine::sceneLoaded.Add({}, [&](engine::Scene& scene, auto) { log += scene.name + " live, "; });
    load->completed.Add({}, [&] { log += "completed"; });
    stage.Step(0.25f, 2);
    EXPECT_EQ(load->Progress(), 0.9f);
    EXPECT_FALSE(world.FindObject("Moon"));
    load->allowActivation = true;
    // Clears the notes of Sun's waiting frames, so the log below holds one frame and nothing else.
    Witness::Take();
    stage.Step();
    EXPECT_TRUE(load->Done());
    EXPECT_EQ(log, "Night live, completed");
    // Moon is created and started before the updates, so it takes part in the frame that brings it
    // in. The updates of both objects come before the late updates of either.
    EXPECT_EQ(Witness::Take(), "Moon create, Moon enable, Moon first, Sun update, Moon update, Sun late, Moon late");

    bool unloaded = false;
    engine::UnloadScene("Night", [&] { unloaded = true; });
    // The objects are gone at once, while the callback is looked for only after the next frame.
    EXPECT_FALSE(world.FindObject("Moon"));
    stage.Step();
    EXPECT_TRUE(unloaded);

    EXPECT_EQ(engine::LoadScene("Nowhere", engine::LoadMode::Additive), nullptr);
    EXPECT_EQ(stage.TakeErrors().size(), 1u);
}

// The scene is destroyed while its load still waits, once before and once after permission is
// given. Without permission the load stays open, and with it the load completes as failed. Sun
// must live on in both cases, although LoadMode::Single would have put Night in its place.
TEST(Scenes, MayEndWhileTheyWait) {
    Content content{{"scenes/Night.scene.json", R"([{"name": "Moon"}])"}};
    for (bool isAllowedFirst : {false, true}) {
        Stage stage(R"([{"name": "Sun"}])");
        auto load = engine::LoadScene("Night", engine::LoadMode::Single);
        load->allowActivation = false;
        bool completed = false;
        load->completed.Add({}, [&] { completed = true; });
        stage.Step(0.25f, 2);
        load->allowActivation = isAllowedFirst;
        // The waiting scene can be found by name although its objects are not live yet.
        world.DestroyScene(*world.FindScene("Night"));
        stage.Step();
        EXPECT_EQ(completed, isAllowedFirst);
        load->allowActivation = true;
        stage.Step();
        EXPECT_TRUE(completed && load->Failed());
        EXPECT_TRUE(world.FindObject("Sun"));
    }
}

// A reader that calls itself for each bracket would run out of stack at 200,000 of them. The limit
// turns that into an ordinary error.
TEST(SceneFiles, RefuseEndlessBrackets) {
    Content content{
        {"deep.template.json", R"({"name": )" + std::string(200'000, '[') + std::string(200'000, ']') + "}"}};
    Stage stage;
    EXPECT_FALSE(engine::LoadTemplate("deep.template"));
    EXPECT_EQ(stage.TakeErrors()[0], "deep.template.json: more than 1000 levels");
}

// Count takes an int. The 4.0f is not converted, even though it would fit, so one call is noted
// and the other is an error.
TEST(Operations, AreFoundByExactArgumentTypes) {
    Stage stage(R"([{"name": "A", "parts": ["Witness"]}])");
    Witness::Take();
    engine::Call(stage["A"], "Count", {4});
    engine::Call(stage["A"], "Count", {4.0f});
    EXPECT_EQ(Witness::Take(), "A count 4");
    EXPECT_EQ(stage.TakeErrors().size(), 1u);
}
