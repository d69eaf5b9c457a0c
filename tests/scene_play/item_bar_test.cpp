/*
 * Plays the item bar as a player would, by mouse, keys, finger and gamepad, and checks what is
 * then held, owned and shown. Each test builds its own Bar, which loads the scene, gives the items
 * through ItemManager and waits until they lie still. The helpers press, let frames run, release
 * and let frames run again, so that a press and its release fall into different frames. Results
 * are read from the bar, from the hand and from the counts in CollectionData, and these have to
 * agree.
 */
#include "scene_play/item_bar.h"

#include "input/cursor.h"
#include "presentation/tap_effects.h"
#include "scene_play/drag_and_drop.h"
#include "scene_play/drop_slots.h"
#include "scene_play/gamepad_shortcuts.h"
#include "tests/stage.h"
#include "ui/popup_windows.h"

using engine::Platform, engine::Vec2;
using GameFlow::ItemManager;

/// A field that wants a rake, with a scarecrow in front of it, and the game's own bar. Windows are 1920 x 1080, the
/// field lies in the middle.
static const std::string field = R"([
    {"name": "Camera", "tag": "MainCamera", "at": [0, 0, -10], "parts": [{"engine.Camera": {"size": 5.4}}, "engine.SceneHitTester"]},
    {"name": "Season", "parts": ["FlowManager", "GameFlow.ItemManager", "QvTool.SoundManager", "GameInput.GamePlaySwitch"]},
    {"name": "Field", "parts": ["engine.BoxCollider", {"Flow_OnDropItem": {"iteminfo": {"collectionId": "Rake"}}}]},
    {"name": "Scarecrow", "layer": 24, "at": [0, 0, -1], "parts": [{"engine.BoxCollider": {"size": [3, 1.5]}}, "ClickTrigger"]},
    {"name": "Taps", "parts": [{"FX_TapEffectCtrl": {"refusal": {"layerMask": [24], "poolItems": {"item01": "No"}}}}],
     "children": [{"name": "No", "active": false, "parts": [{"GameFlow.FX_TapEffectItem": {"activeTime": 1}}]}]},
    {"name": "Pot", "at": [-3, 0], "parts": ["engine.BoxCollider", {"DragTrigger": {"mGroup": 7}}]},
    {"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"from": "templates/item-bar"}, {"from": "templates/popup-windows"}]}])";

// Holds the stage and a reference to the bar in it. The stage has to be declared first: members
// are built in order, and the reference is looked up in it. Once a test has destroyed "Item bar",
// the reference must not be touched any more.
struct Bar {
    Stage stage;
    UIItemCtrl& bar = stage.Get<UIItemCtrl>("Item bar");
    // Id of a thing that is used up in the moment it is collected; a test sets it before it gives
    // that thing.
    std::string usedAtOnce;
    // In pixels. The camera shows 10.8 units on 1080 pixels, so a unit is 100 of them: the middle
    // is the field at (0, 0), and the pot at x = -3 is found at 960 - 300 = 660. The meadow is
    // where a drop finds no taker.
    static constexpr Vec2 meadow{300, 800}, middle{960, 540};

    // The order counts: the mouse and the managers come first, then the listener, then the bar is
    // shown, and only then are the items given, one after the other, so their order in the list is
    // their order in the bar.
    explicit Bar(std::vector<std::string> items, Platform platform = Platform::Desktop) : stage(field, platform) {
        stage.Mouse();
        GameInput::GameInputManager::instance();
        if (platform == Platform::Desktop) QvTool::CursorManager::instance();
        ItemManager::eventOnCollect.Add({}, [this](auto* model, auto) {  // before the bar hears of it
            if (model->templateID == usedAtOnce) ItemManager::instance()->UseItem(usedAtOnce, false);
        });
        UIGameElement::Show();
        stage.Step(0.02f);
        for (auto& item : items) Give(item);
        // The items need time to grow and to slide into place; without the wait, At() would tell
        // places that are still changing.
        Wait(1);
    }
    // Runs whole steps of 0.05 seconds, 20 to the second: 0.5 makes 10 steps, and a rest shorter
    // than a step is dropped.
    void Wait(float seconds) { stage.Step(0.05f, int(seconds * 20)); }
    void Give(const std::string& item) { ItemManager::instance()->AddCollectItem(ItemInfo(item), false); }
    int Owned(const std::string& item) { return CollectionData::instance().GetItemCount(item); }

    // Where the item is right now. A place kept from before is stale once the strip has scrolled,
    // so tests that scroll ask again.
    Vec2 At(const std::string& item) { return stage[item + " in the bar"].Position().xy(); }
    void Click(Vec2 at) {
        stage.Mouse().Press(at);
        stage.Step(0.02f, 3);
        stage.Mouse().Release();
        stage.Step(0.02f, 3);
    }
    void Drag(Vec2 from, Vec2 to) {
        stage.Drag(from, to);
        stage.Step(0.02f, 3);
    }
    // Unlike the mouse, a finger has no place between touches, so the release is told where it
    // happens too.
    void Tap(Vec2 at) {
        stage.Touch().Press(at);
        stage.Step(0.02f, 2);
        stage.Touch().Release(at);
        stage.Step(0.02f, 4);
    }
    void Key(const char* name) {
        stage.Keyboard().Press(name);
        stage.Step(0.02f);
        stage.Keyboard().Release(name);
        stage.Step(0.02f, 2);
    }
    void Pad(const char* name) {
        stage.Pad().Press(name);
        stage.Step(0.02f);
        stage.Pad().Release(name);
        stage.Step(0.02f, 2);
    }

    // Id of the bar's thing in the hand, or an empty text. It speaks of the bar's things alone:
    // while something from a DragTrigger is held this is empty, though Hand::Held() may not be.
    std::string Held() { return UIItem::lastItem() ? std::string(UIItem::lastItem()->model->templateID) : ""; }
    // More than an empty hand: the bar has to be in sight again too, unless it has nothing to
    // show. The cursor is asked only if there is one, as the constructor calls for it on the
    // desktop only.
    void ExpectEmptyHand() {
        EXPECT_FALSE(GameInput::Hand::Held());
        EXPECT_TRUE(bar.CurIsEnter() || bar.ShownItems().empty());
        if (auto cursor = QvTool::CursorManager::LastInstance) EXPECT_NE(cursor->LastState(), "PickUp");
    }
};

// Walks through the ways to take a thing and give it back, in one long session, so that each step
// also starts from what the one before has left behind. The rake may be used up only by the very
// last drag.
TEST(ItemBar, GivesAndTakesBackByMouse) {
    Bar play({"Rake", "Egg"});
    auto rake = play.At("Rake"), egg = play.At("Egg");

    play.Click(rake);
    EXPECT_EQ(play.Held(), "Rake");
    EXPECT_TRUE(play.stage["Item words"].Active());
    play.stage.Mouse().Move({500, 700});
    play.stage.Step(0.02f, 2);
    EXPECT_FALSE(play.stage["Item words"].Active()) << "they might lie where it is needed";
    // What is carried sits exactly at the pointer, with no offset from where it was gripped.
    EXPECT_EQ(play.bar.curPickupItem()->object().Position().xy(), Vec2(500, 700));
    // Changes the rake for the egg, the second thing. Its words show anew, until the view moves.
    play.Key("2");
    EXPECT_TRUE(play.stage["Item words"].Active());
    play.stage["Camera"].SetPosition({3, 0, -10});
    play.stage.Step(0.02f, 2);
    EXPECT_FALSE(play.stage["Item words"].Active()) << "with keys the view moves, not the thing";
    play.stage["Camera"].SetPosition({0, 0, -10});
    // The key has already put the egg into the hand, so the first click gives it back and the
    // second takes it again. Had it not been held, two clicks would have left the hand empty, as
    // they do with the rake below.
    play.Click(egg);
    play.Click(egg);  // the player holds what he clicked last
    EXPECT_EQ(play.Held(), "Egg");
    play.Click(Bar::meadow);
    play.ExpectEmptyHand();

    play.Click(rake);
    play.Click(rake);
    play.ExpectEmptyHand();

    play.Drag(rake, Bar::meadow);
    play.ExpectEmptyHand();
    play.Click(rake);
    play.stage.Mouse().Press(Bar::meadow, 1);  // the right button cancels
    play.stage.Step(0.02f, 2);
    play.stage.Mouse().Release(1);
    play.ExpectEmptyHand();
    EXPECT_EQ(play.Owned("Rake"), 1);

    // Dragged by hand instead of with Drag(), because a key and the right button have to come in
    // while the left one is still down.
    auto mouse = play.stage.Mouse();
    mouse.Press(rake);
    // Each move gets a frame of its own, since the step runs before it; the step after the loop is
    // for the last one.
    for (auto at : {Vec2(960, 300), Vec2(960, 400), Bar::middle}) play.stage.Step(0.02f), mouse.Move(at);
    play.stage.Step(0.02f);
    // A thing taken by a click gave way to this key earlier; one that is being dragged doesn't.
    play.Key("2");  // the hand is full
    EXPECT_EQ(play.Held(), "Rake");
    mouse.Press(Bar::middle, 1);  // also what is dragged
    play.stage.Step(0.02f, 2);
    mouse.Release(1);
    // The left button is still down here. Moving on with it must not pick the cancelled rake up
    // again.
    mouse.Move(Bar::middle + Vec2(5, 0));
    play.stage.Step(0.02f, 2);
    play.ExpectEmptyHand();
    play.Key("2");
    mouse.Move(Bar::middle);
    play.stage.Step(0.02f, 2);
    EXPECT_EQ(play.Held(), "Egg");  // what was cancelled doesn't empty the hand again
    // This ends the press that began on the rake, now with the egg in the hand. The field wants no
    // egg, so the hand is emptied and the egg stays owned: it is the one thing still shown at the
    // end.
    mouse.Release();
    play.stage.Step(0.02f, 3);
    play.ExpectEmptyHand();
    EXPECT_EQ(play.Owned("Rake"), 1);

    play.Drag(rake, Bar::middle);
    EXPECT_EQ(play.Owned("Rake"), 0);
    play.ExpectEmptyHand();
    EXPECT_EQ(play.bar.ShownItems().size(), 1);
}

// Has the rake used on the field in eight ways, each at two places, which makes 16 rounds with a
// new Bar for each. Whatever the way, the rake must be gone and the hand empty.
TEST(ItemBar, IsUsedByEveryDevice) {
    const char* devices[] = {"click",   "drag",          "key", "finger", "finger's drag", "drag on a touch screen",
                             "gamepad", "gamepad's drag"};
    const Vec2 places[] = {Bar::middle, Bar::middle + Vec2(80, 0)};  // on the field, and half over it
    // Half of i picks the device and its remainder the place: i = 5 is devices[2], the key, at
    // places[1], 80 pixels beside the middle.
    for (int i = 0; i < int(std::size(devices) * std::size(places)); i++) {
        std::string device = devices[i / 2];
        auto place = places[i % 2];
        SCOPED_TRACE(fmt::format("{} at {}", device, place.x));
        // True for "finger" and "finger's drag" only. "drag on a touch screen" also uses a finger,
        // but on the desktop, where the bar behaves differently.
        bool isPhone = device.starts_with("finger");
        Bar play({"Egg", "Rake"}, isPhone ? Platform::Phone : Platform::Desktop);
        auto rake = play.At("Rake");
        if (device == "click") play.Click(rake), play.Click(place);
        if (device == "drag") play.Drag(rake, place);
        // Keys count from 1 in the order of the bar. The egg was given first, so the rake is 2.
        if (device == "key") play.Key("2"), play.Click(place);
        if (device == "finger") {
            play.Tap(rake);
            EXPECT_EQ(play.Held(), "Rake");
            // On a phone the bar withdraws as soon as something is held.
            EXPECT_FALSE(play.bar.CurIsEnter());
            play.Wait(3);
            auto words = play.stage.Get<engine::UIRect>("Item words").Corners()[2];
            EXPECT_LT(words.y, 210) << "they take the place of the bar: above it they might hide a wish";
            play.Tap(place);
        }
        if (device == "finger's drag" || device == "drag on a touch screen") {
            auto finger = play.stage.Touch();
            finger.Press(rake);
            // Half a second passes before each move, so this is a slow drag straight up out of the
            // bar, and it has to be taken for one all the same.
            for (float y : {300.0f, 400.0f, 540.0f}) play.stage.Step(0.05f, 10), finger.Move({960, y});
            play.stage.Step(0.05f);
            EXPECT_EQ(play.bar.CurIsEnter(), !isPhone);  // it makes room
            finger.Release(place);
            play.stage.Step(0.02f, 3);
        }
        if (device == "gamepad") {
            // The cursor waits over the field before anything is taken, as the directional pad
            // chooses items without moving it.
            GameInput::CursorCtrl::SetCursorPos(place);
            // The first press takes the egg, the second the rake, and the third finds nothing
            // further. If it went round, the egg would be held.
            play.Pad("dpad/right"), play.Pad("dpad/right"), play.Pad("dpad/right");
            EXPECT_EQ(play.Held(), "Rake");  // it doesn't go round
            play.Pad("buttonSouth");
        }
        if (device == "gamepad's drag") {
            // The mouse brings the cursor onto the rake, and the gamepad then takes it over at
            // that spot.
            play.stage.Mouse().Move(rake);
            play.stage.Step(0.02f);
            play.Pad("buttonNorth");  // from now on the cursor is the gamepad's
            auto pad = play.stage.Pad();
            pad.Press("buttonSouth");
            play.stage.Step(0.02f);
            // Pushing the stick with the button down is what makes it a drag. After that the
            // cursor can be set straight to its goal.
            pad.LeftStick({0, 1});
            play.stage.Step(0.02f, 3);
            GameInput::CursorCtrl::SetCursorPos(place);
            play.stage.Step(0.02f);
            EXPECT_EQ(play.Held(), "Rake");
            // The stick is let go before the button, so that the cursor doesn't wander on from the
            // place while the drop is handled.
            pad.LeftStick({});
            pad.Release("buttonSouth");
            play.stage.Step(0.02f, 3);
        }
        EXPECT_EQ(play.Owned("Rake"), 0);
        play.ExpectEmptyHand();
    }
}

// Some places take a thing without using it up and leave it with the player. It must then still be
// held, and a later click beside the field must put it back.
TEST(ItemBar, GoesOnWithWhatStaysInTheHand) {
    for (std::string device : {"mouse", "gamepad", "finger"}) {
        SCOPED_TRACE(device);
        bool isPhone = device == "finger";
        Bar play({"Rake"}, isPhone ? Platform::Phone : Platform::Desktop);
        auto& place = play.stage.Get<Flow_OnDropItem>("Field");
        place.dontUse = place.staysInHand = true;
        // The gamepad's round has no finger, so there it gives the thing back with a mouse click.
        auto touch = [&](Vec2 at) { isPhone ? play.Tap(at) : play.Click(at); };
        if (device == "gamepad") {
            GameInput::CursorCtrl::SetCursorPos(Bar::middle);
            play.Pad("dpad/right"), play.Pad("buttonSouth");
        } else {
            touch(play.At("Rake")), touch(Bar::middle);
        }
        EXPECT_EQ(play.Held(), "Rake");
        // Not equal means opposite here: on the desktop the bar has to be in sight, on the phone
        // it must not be.
        EXPECT_NE(play.bar.CurIsEnter(), isPhone) << "there it alone stays in sight";
        touch(Bar::meadow);
        play.ExpectEmptyHand();
    }
}

// What is carried grows while it is over somebody who would take it, and shrinks back to exactly
// the same size when it has left him.
TEST(ItemBar, ShowsOverWhomSomethingMayBeLetGo) {
    Bar play({"Rake"});
    auto mouse = play.stage.Mouse();
    mouse.Press(play.At("Rake"));
    // Comes to the place in two moves, the first ending 60 pixels beside it, so that the pointer
    // really moves onto it. Then it reads the scale of the carried picture, which is an object
    // apart from the item in the bar.
    auto sizeAt = [&](Vec2 at) {
        for (auto way : {Vec2(0, -60), Vec2()}) play.stage.Step(0.02f), mouse.Move(at + way);
        play.stage.Step(0.02f, 2);
        return play.stage["Rake in the bar, carried"].LocalScale().x;
    };
    float usual = sizeAt(Bar::meadow);
    EXPECT_GT(sizeAt(Bar::middle), usual);
    EXPECT_EQ(sizeAt(Bar::meadow), usual);
    mouse.Release();
    play.stage.Step(0.02f, 3);
}

// A wrong thing let go over the scarecrow, who stands before the field, brings up the sign of
// refusal, once for a drag and once for a click. The right thing, or a drop on the meadow, brings
// none.
TEST(ItemBar, HearsANoFromWhoeverWantsSomethingElse) {
    Bar play({"Egg", "Rake"});
    int touched = 0;
    // The scarecrow is on layer 24, the one the refusal is set up for, and it can be clicked as
    // well. Letting go over it must not count as such a click.
    play.stage.Get<ClickTrigger>("Scarecrow").eventOnClick.Add({}, [&] { touched++; });
    // Counts the signs in sight, leaving out those switched off, such as the pattern they are made
    // from. Only then does it wait 1.2 seconds, longer than the 1 second a sign lives, so that the
    // next count starts from none.
    auto noes = [&] {
        auto shown = engine::world.FindAll<GameFlow::FX_TapEffectItem>();
        auto count = std::ranges::count_if(shown, [](auto& one) { return one->object().Active(); });
        play.Wait(1.2f);
        return count;
    };
    play.Drag(play.At("Egg"), Bar::middle);
    EXPECT_EQ(noes(), 1);
    play.Click(play.At("Egg"));
    play.Click(Bar::middle);
    EXPECT_EQ(noes(), 1);
    EXPECT_EQ(touched, 0) << "nobody refuses and is happy";
    play.ExpectEmptyHand();
    play.Drag(play.At("Egg"), Bar::meadow);
    play.Drag(play.At("Rake"), Bar::middle);
    EXPECT_EQ(noes(), 0);
    EXPECT_EQ(play.Owned("Rake"), 0);
}

// Seven things make a page of six and a page of one. The number keys count within the page that is
// open, and turning the page gives back what is held.
TEST(ItemBar, HasPagesOfSixForTheKeyboard) {
    Bar play({"Papercut", "Rake", "MudCow", "Chicken", "Pear", "Egg", "Bucket"});
    EXPECT_EQ(play.bar.GetTotalTabCount(), 2);
    EXPECT_EQ(play.bar.CurTabIndex(), 1) << "what comes is seen";
    EXPECT_EQ(play.stage.Get<engine::UIRect>("Item strip").Size().x, 218) << "a page of one thing is as wide as one";
    play.Click(play.stage["Items before"].Position().xy());
    EXPECT_EQ(play.bar.CurTabIndex(), 0);
    EXPECT_TRUE(play.stage["Items behind"].Active());
    EXPECT_EQ(play.stage.Get<engine::UIRect>("Item strip").Size().x, 973.5f);
    auto& slots = play.stage["Item slots"];
    float first = slots.Position().x;
    // On the first page the second thing is the rake; on the second page the same key finds
    // nothing, and 1 means the bucket.
    play.Key("2");
    EXPECT_EQ(play.Held(), "Rake");
    play.Key("tab");
    play.ExpectEmptyHand();
    // Turning the page slides the whole row of slots 906 pixels to the left; going back has to
    // restore the exact old position.
    EXPECT_EQ(slots.Position().x, first - 906);
    play.Key("2");
    EXPECT_EQ(play.Held(), "");
    play.Key("1");
    EXPECT_EQ(play.Held(), "Bucket");
    // Six things are left, which fit on one page. The bar goes back to it by itself and lets go of
    // the bucket that was held.
    ItemManager::instance()->UseItem(ItemInfo("Bucket"), false);  // the page is empty now
    EXPECT_EQ(play.bar.CurTabIndex(), 0);
    EXPECT_EQ(slots.Position().x, first);
    play.ExpectEmptyHand();
}

// New things are added at the end and used ones leave from there, so what the player has already
// seen must not shift.
TEST(ItemBar, KeepsThingsInTheirPlaces) {
    Bar play({"Rake", "Egg"});
    auto rake = play.At("Rake"), egg = play.At("Egg");
    play.Give("Pear");
    play.Wait(1);
    EXPECT_EQ(play.At("Rake"), rake);
    EXPECT_EQ(play.At("Egg"), egg);
    ItemManager::instance()->UseItem(ItemInfo("Pear"), false);
    play.Wait(1);
    EXPECT_EQ(play.At("Egg"), egg);

    // The pear had the third place before it was used. The token has it now, and the pear comes
    // fourth.
    play.Give("YaToken");
    play.Give("Pear");
    play.Wait(1);
    EXPECT_EQ(play.At("Egg"), egg);
    EXPECT_EQ(play.bar.ShownItems()[2]->model->templateID, "YaToken");
    EXPECT_EQ(play.bar.ShownItems()[3]->model->templateID, "Pear") << "also what he has had before comes to the end";
}

// While the game runs, a thing found again stands last. A bar built later from the saved data puts
// it where it was first found: the bucket goes from fourth back to second.
TEST(ItemBar, IsAsThePlayerCameToItsThingsAfterANewStart) {
    Bar play({"Pear", "Bucket", "Rake", "Egg"});
    ItemManager::instance()->UseItem(ItemInfo("Bucket"), false);
    play.Wait(1);
    play.Give("Bucket");
    play.Wait(1);
    // The ids are views into the models, not copies, so they are compared at once while the bar
    // still has its items.
    auto shown = [](UIItemCtrl& bar) {
        std::vector<std::string_view> ids;
        for (auto& item : bar.ShownItems()) ids.push_back(item->model->templateID);
        return ids;
    };
    EXPECT_EQ(shown(play.bar).back(), "Bucket");
    CollectionData::instance().SaveData();
    QvTool::LocalTools::ForgetAll();
    auto bar = QvTools::AddGameObj(play.stage["Canvas"], engine::LoadTemplate("templates/item-bar.template"));
    play.Wait(1);
    EXPECT_EQ(shown(*bar->Get<UIItemCtrl>()), (std::vector<std::string_view>{"Pear", "Bucket", "Rake", "Egg"}));
}

// Each call puts its thing before the others, so the last one asked for leads: first the egg, then
// the bucket ahead of it. The torch isn't owned and changes nothing. The page turns to where they
// are.
TEST(ItemBar, PutsFirstWhatAGameAsksFor) {
    Bar play({"Papercut", "Rake", "MudCow", "Chicken", "Pear", "Egg", "Bucket"});
    EXPECT_EQ(play.bar.CurTabIndex(), 1);
    for (auto* item : {"Egg", "Bucket", "Torch"}) play.bar.PutFirst(item);
    EXPECT_EQ(play.bar.CurTabIndex(), 0);
    EXPECT_EQ(play.bar.ShownItems()[0]->model->templateID, "Bucket");
    EXPECT_EQ(play.bar.ShownItems()[1]->model->templateID, "Egg");
    // Undoes the requests: the thing found first leads again.
    play.bar.PutInOrder();
    EXPECT_EQ(play.bar.ShownItems()[0]->model->templateID, "Papercut");
}

// Fingers and gamepads get no pages: nine things lie in one long row that scrolls. An arrow is
// there only if something is hidden on its side.
TEST(ItemBar, IsOneStripForFingersAndGamepads) {
    const std::vector<std::string> many{"Papercut", "Rake",   "MudCow", "Chicken", "Pear",
                                        "Egg",      "Bucket", "Torch",  "Lollipop"};
    {
        // The inner block ends the phone's stage before the desktop's is built, so that the two
        // never live side by side.
        Bar play(many, Platform::Phone);
        auto &left = play.stage["Items before"], &right = play.stage["Items behind"];
        EXPECT_TRUE(left.Active() && !right.Active());  // the last found is in sight
        play.Tap(left.Position().xy());
        play.Wait(1);
        EXPECT_TRUE(right.Active() && !left.Active());
        auto finger = play.stage.Touch();
        auto from = play.At("Pear");
        finger.Press(from);
        // 120 pixels sideways and only 3 down is a push at the strip, not a wish to take the pear:
        // the row follows and the hand stays empty.
        for (float x : {20.0f, 60.0f, 120.0f}) play.stage.Step(0.02f), finger.Move(from - Vec2(x, 3));
        play.stage.Step(0.02f);
        finger.Release(from - Vec2(120, 3));
        play.stage.Step(0.02f, 3);
        EXPECT_LT(play.At("Pear").x, from.x - 50);
        EXPECT_TRUE(left.Active());
        play.ExpectEmptyHand();

        // Asked for anew, because the push has moved the rake. The finger begins almost level, at
        // 60 to 10, and ends 200 pixels up, which has to turn the scrolling into a drag.
        from = play.At("Rake");  // sideways at first, then out of the strip
        finger.Press(from);
        for (Vec2 way : {Vec2(60, 10), Vec2(200, 60), Vec2(300, 200)}) play.stage.Step(0.02f), finger.Move(from + way);
        play.stage.Step(0.02f, 2);
        EXPECT_EQ(play.Held(), "Rake");
        finger.Release(Bar::meadow);
        play.Wait(1);
        play.ExpectEmptyHand();

        play.Tap(right.Position().xy());
        play.Wait(1);
        EXPECT_TRUE(left.Active() && !right.Active());
        play.Tap(play.At("Lollipop"));
        EXPECT_EQ(play.Held(), "Lollipop");
    }
    Bar play(many);
    // Ten presses for nine things: the last one is reached and kept, and the row has scrolled
    // until it lies at the mark for the rightmost item, give or take 2 pixels.
    for (int i = 0; i < 10; i++) play.Pad("dpad/right");
    EXPECT_EQ(play.Held(), "Lollipop");
    EXPECT_NEAR(play.At("Lollipop").x, play.stage["Rightmost item"].Position().x, 2);
}

// Follows the bar from empty to filled and back. It stays away while it has nothing to show, yet
// counts one page even then.
TEST(ItemBar, ListsOnlyWhatIsThere) {
    Bar play({});
    EXPECT_FALSE(play.bar.CurIsEnter());
    EXPECT_EQ(play.bar.GetTotalTabCount(), 1);

    // The listener uses the bucket before the bar is told of it, so the bar hears of a thing that
    // is no longer there and must not list it.
    play.usedAtOnce = "Bucket";
    play.Give("Bucket");
    EXPECT_TRUE(play.bar.ShownItems().empty());
    play.Give("Seed");
    auto& seed = play.stage.Get<engine::UIRect>("Seed in the bar");
    EXPECT_LT(seed.Size().x, 10);  // it grows in
    play.Wait(0.5f);
    EXPECT_EQ(seed.Size(), UIItemCtrl::ItemSize);
    EXPECT_TRUE(play.bar.CurIsEnter());
    // A second seed joins the first one's entry: it isn't animated again, and only the number
    // changes.
    play.Give("Seed");
    EXPECT_EQ(seed.Size(), UIItemCtrl::ItemSize);
    EXPECT_EQ(play.stage.Get<UIItem>("Seed in the bar").txtCount->text, "x2");

    play.Click(play.At("Seed"));
    // Takes the seed away while it is held: the hand has to be emptied and, with nothing left, the
    // bar has to go.
    ItemManager::instance()->ClearItem("Seed");
    play.Wait(0.5f);
    play.ExpectEmptyHand();
    EXPECT_TRUE(play.bar.ShownItems().empty());
    EXPECT_FALSE(play.bar.CurIsEnter());

    // Giving back needs a use before it. The first call finds none; after the egg has been used,
    // the same call brings it and the bar back.
    ItemManager::instance()->RecoverUsedItem("Egg", "");  // none was used
    CollectionData::instance().AddItem("Egg");
    ItemManager::instance()->UseItem("Egg", false);
    ItemManager::instance()->RecoverUsedItem("Egg", "");
    play.stage.Step();
    EXPECT_TRUE(play.bar.CurIsEnter());
    // Such a thing never lay in the bar, so the egg remains the only one shown.
    ItemManager::instance()->UseStaticItem("S_Potherb");
    EXPECT_EQ(play.bar.ShownItems().size(), 1);
}

// With this helper in the scene the bar stays away, and a button of the gamepad held down takes
// the thing out for the player.
TEST(ItemBar, MakesRoomForThreeButtonsOfTheGamepad) {
    Bar play({"Egg", "Rake"});
    auto& kitchen = engine::world.NewObject("Kitchen");
    auto& buttons = kitchen.Add<GameFlow::M62GamePadSupport>();
    buttons.itemIdMtowel = "Rake";
    play.stage.Step(0.02f);
    EXPECT_FALSE(play.bar.CurIsEnter());
    play.stage.Pad().Press("buttonNorth");
    play.stage.Step(0.02f);
    GameInput::CursorCtrl::SetCursorPos(Bar::middle);
    EXPECT_EQ(play.Held(), "Rake");
    // The button stays down over the field. The rake is still owned in frames 0 to 5 and used up
    // from frame 6 on, and the bar must not return in between.
    for (int frame = 0; frame < 8; frame++) {
        EXPECT_EQ(play.Owned("Rake"), frame < 6) << frame;
        play.stage.Step(0.02f);
        EXPECT_FALSE(play.bar.CurIsEnter());
    }
    // Switching the helper off has to bring the bar back at once, without a step: the egg is still
    // shown, so the check asks for a bar in sight.
    kitchen.SetActive(false);
    play.ExpectEmptyHand();
}

// The hand is shared by the bar and the things dragged in the scene, and it has to be cleared on a
// change of device, on a forced choice and when the bar itself goes.
TEST(ItemBar, LeavesNothingInTheHand) {
    Bar play({"Rake"});
    play.Key("1");
    play.Pad("buttonNorth");  // another device
    play.ExpectEmptyHand();

    play.stage.Mouse().Move(Bar::meadow);
    play.stage.Step(0.02f, 2);
    // Group 7 is the pot's, so the click on it at x = 660 fills the hand with something that isn't
    // the bar's.
    DragTrigger::Begin(7);
    play.Click({660, 540});
    play.Key("1");  // the pot fills it
    EXPECT_TRUE(DragTrigger::curPickUpItem());
    EXPECT_EQ(play.Held(), "");
    // The key had to respect the full hand; this call pushes the pot's thing out and takes the
    // rake.
    play.bar.ForceSelectItem("Rake");
    EXPECT_FALSE(DragTrigger::curPickUpItem());
    EXPECT_EQ(play.Held(), "Rake");
    play.Click(Bar::meadow);
    play.ExpectEmptyHand();

    play.Pad("dpad/right");
    EXPECT_EQ(play.Held(), "Rake");
    engine::world.Destroy(play.stage["Item bar"]);  // the player goes home with it
    // Asked directly and not through ExpectEmptyHand(), which would read the destroyed bar. The
    // steps after it run the frames in which something could still reach for that bar.
    EXPECT_FALSE(GameInput::Hand::Held());
    play.stage.Step(0.02f, 4);
}

// When the bar is sent away the rake goes back with it, so the click on the field finds an empty
// hand and uses nothing.
TEST(ItemBar, TakesWhatIsHeldAlongWhenTheStoryHidesIt) {
    Bar play({"Rake"});
    play.Click(play.At("Rake"));
    play.bar.ExitItemsAndPickCancel();
    EXPECT_FALSE(play.bar.CurIsEnter());
    play.Click(Bar::middle);
    EXPECT_EQ(play.Owned("Rake"), 1);
    // The hand is checked only now, since the check also wants the bar in sight.
    play.bar.EnterItems();
    play.ExpectEmptyHand();
}

// Has no expectations: it passes if the bar can be destroyed right after a window has opened and
// the next frames still run.
TEST(ItemBar, MayGoRightAfterAWindow) {
    Bar play({"Rake"});
    QvTool::UIPopupWindowCtrl::OpenDialogByPrefab(engine::LoadTemplate("popups/question.template"));
    engine::world.Destroy(play.stage["Item bar"]);
    play.stage.Step(0.02f, 4);
}
