/*
 * Plays short picture sequences on a UI image and on a sprite in the world, and compares what is
 * shown after each frame with a written film. Film does the stepping for both: it notes the
 * picture before the first step and after each one until the player stops. Beyond that, the image
 * player is turned by hand and given overlong frames, and the frame animator is checked for what
 * it leaves on its target between clips.
 */
#include "animation/frame_animators.h"
#include "animation/image_frame_players.h"
#include "tests/stage.h"

using namespace QvTool;
using namespace GameFlow;

/// What it shows, in every frame until it has come to its end.
static std::string Film(Stage& stage, const std::function<std::string()>& shown, const std::function<bool()>& plays) {
    std::string film = shown();
    // The limit of 20 frames ends the loop even for a player that never stops; its film then comes
    // out too long and the comparison fails.
    for (int frame = 0; frame < 20 && plays(); frame++) {
        stage.Step(0.1f);
        film += " " + shown();
    }
    return film;
}

// The player starts disabled, so listeners can be added before anything plays. Its isLoop is on,
// yet PlayOnce and PlayReverse(false) have to end all the same.
static const char* leaves = R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Top", "parts": [
    {"engine.Image": {"sprite": "ui/heart"}},
    {"GameFlow.ImgFramePlayer_Event": {"enabled": false, "playOnEnable": true, "isLoop": true, "hideOnPlayDone": true,
        "sprites": ["ui/leaf", "ui/petal", "ui/dot"]}}]}]}])";

// Forward play leaves the heart up until the first change, so the leaf is never seen; reverse play
// puts up the last picture at once.
TEST(ImageFramePlayers, ShowEachPictureForItsTime) {
    struct {
        void (*play)(ImgFramePlayer&);
        const char* film;
    } const cases[] = {
        {[](ImgFramePlayer& top) { top.PlayOnce(); }, "ui/heart ui/heart ui/petal ui/petal ui/dot ui/dot ui/dot"},
        {[](ImgFramePlayer& top) { top.PlayReverse(false); }, "ui/dot ui/dot ui/petal ui/petal ui/leaf"},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.film);
        Stage stage(leaves);
        auto& top = stage.Get<ImgFramePlayer_Event>("Canvas/Top");
        auto& image = *top.image;
        std::string log;
        top.eventOnPlay.Add({}, [&] { log += "play "; });
        top.eventOnPause.Add({}, [&] { log += "pause "; });
        top.eventOnPlayDone.Add({}, [&] { log += "done"; });
        one.play(top);
        EXPECT_EQ(Film(
                      stage, [&] { return image.sprite->name; }, [&] { return top.isPlaying(); }),
                  one.film);
        EXPECT_EQ(log, "play pause done");
        EXPECT_FALSE(image.Enabled());
        EXPECT_TRUE(top.Enabled());
    }
}

TEST(ImageFramePlayers, CatchUpAPictureAFrameAndLeafByHand) {
    Stage stage(leaves);
    auto& top = stage.Get<ImgFramePlayer>("Canvas/Top");
    auto shown = [&] { return top.image->sprite->name; };
    top.DoPreSprite();
    EXPECT_EQ(shown(), "ui/dot");
    top.DoNextSprite();
    EXPECT_EQ(shown(), "ui/leaf");
    top.Play(true);
    // Half a second is enough for two pictures, but one frame turns only one; the time left over
    // turns the next after a mere 0.01 s.
    stage.Step(0.5f);
    EXPECT_EQ(shown(), "ui/petal");
    stage.Step(0.01f);
    EXPECT_EQ(shown(), "ui/dot");
    top.frameTime = 0.05f;
    stage.Step(0.01f);
    EXPECT_EQ(shown(), "ui/leaf");
}

class FrameAnimators : public testing::Test {
protected:
    static FrameAnimData Frame(const char* sprite, int lenght) {
        FrameAnimData frame;
        frame.sprite = engine::Load<engine::Sprite>(sprite);
        frame.lenght = lenght;
        return frame;
    }
    std::string Play(const FrameAnimClip& clip) {
        animator.Play(&clip, false);
        return Film(
            stage, [&] { return candle.Get<engine::SpriteRenderer>()->sprite->name; },
            [&] { return animator.IsPlaying(); });
    }
    Stage stage{R"([{"name": "Candle", "at": [2, 0], "parts": [
        {"engine.SpriteRenderer": {"sprite": "ui/heart"}}, "QvTool.SpriteRendererFrameAnimator"]}])"};
    Object& candle = stage["Candle"];
    SpriteRendererFrameAnimator& animator = stage.Get<SpriteRendererFrameAnimator>("Candle");
};

TEST_F(FrameAnimators, ShowEachPictureForAsLongAsItSays) {
    FrameAnimClip two{"two", 5, {Frame("ui/leaf", 1), Frame("ui/petal", 3)}}, one{"one", 5, {Frame("ui/dot", 1)}};
    // Lengths count in units of 1/5 s: (1 + 3) / 5 = 0.8 s, which is eight steps of 0.1 s after
    // the first look.
    EXPECT_FLOAT_EQ(two.TotalTime(), 0.8f);
    EXPECT_EQ(Play(two), "ui/leaf ui/leaf ui/petal ui/petal ui/petal ui/petal ui/petal ui/petal ui/petal");
    EXPECT_EQ(Play(one), "ui/dot ui/dot ui/dot");
}

TEST_F(FrameAnimators, LeaveTheirTargetWhereItStoodToTheNextClip) {
    auto moved = Frame("ui/leaf", 1);
    using enum FrameAnimDataEnum;
    // These flags name no picture, so the heart stays up although the frame carries a leaf.
    moved.flags = {Pos, Rot, Scale, Color};
    moved.positon = {7, 7, 0};
    moved.rotation = 30;
    moved.scale = {2, 3};
    moved.color = {1, 0, 0, 1};
    FrameAnimClip jump{"jump", 5, {moved}}, rest{"rest", 5, {Frame("ui/dot", 1)}};
    EXPECT_EQ(Play(jump), "ui/heart ui/heart ui/heart");
    EXPECT_EQ(candle.LocalPosition(), (Vec3{7, 7, 0}));
    EXPECT_EQ(candle.LocalAngles().z, 30);
    EXPECT_EQ(candle.LocalScale(), (Vec3{2, 3, 0}));
    EXPECT_EQ(candle.Get<engine::SpriteRenderer>()->colour, (Colour{1, 0, 0, 1}));
    // Starting another clip puts back position, angle and scale as they were before jump; the end
    // of jump itself does not.
    Play(rest);
    EXPECT_EQ(candle.LocalPosition(), (Vec3{2, 0, 0}));
    EXPECT_EQ(candle.LocalAngles().z, 0);
    EXPECT_EQ(candle.LocalScale(), (Vec3{1, 1, 1}));
}
