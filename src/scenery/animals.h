#pragma once
#include "engine/animation/animator.h"
#include "engine/maths/curve.h"
#include "scene_play/pointer_objects.h"

/// An animal made of parts that move by themselves, each part with an animator of its own. Every animator has the state
/// "Idle"; a tap plays "Tap". Parts that nobody names are looked for below the animal.

/// Shakes its head, flaps an ear and swings its tail, each in its own time.
class AniCowCtrller : public InputBase {
public:
    using Animators = std::vector<Ref<engine::Animator>>;
    using Names = std::vector<std::string>;

    Ref<engine::Animator> headCtrller;  ///< At "Cow_body/Cow_head".
    Ref<engine::Animator> earCtrller;   ///< At "Cow_body/Cow_head/EarCtrller".
    Ref<engine::Animator> tailCtrller;  ///< At "Cow_body/Cow_tail".
    Animators bodyAnimators;            ///< Those that begin to idle together.
    Names headStateList{"Move1", "Move2"}, tailStateList{"Wave"}, earStateList{"Wave1", "Wave2", "Wave3"};
    std::vector<int> earTimeRound{3, 6};  ///< Whole seconds from one flap to the next.

    void OnFirstFrame() override;
    void OnPointerClick() override;

private:
    void MoveParts();
    DESCRIBE(AniCowCtrller, (InputBase),
             (headCtrller, earCtrller, tailCtrller, bodyAnimators, headStateList, tailStateList, earStateList,
              earTimeRound))
};

/// Lifts its head, wrinkles its nose, curls its tail, and from time to time walks to and fro. While it walks, taps
/// don't bother it. All parts have the state "Walk".
class AniPigCtrller : public InputBase {
public:
    using Animators = std::vector<Ref<engine::Animator>>;
    using Names = std::vector<std::string>;

    float walkLength = 0.4f;            ///< How far.
    Ref<engine::Animator> bodyCtrller;  ///< At "Pig_body".
    Ref<engine::Animator> headCtrller;  ///< At "Pig_body/Pig_head".
    Ref<engine::Animator> noseCtrller;  ///< At "Pig_body/Pig_head/Pig_nose".
    Ref<engine::Animator> legCtrller;   ///< At "Pig_body/Leg_Parent".
    Ref<engine::Animator> tailCtrller;  ///< At "Pig_body/Pig_tail".
    engine::Curve walkPath{{{0, 0}, {1, 1}}};
    Animators bodyAnimators;  ///< Those that idle together.
    Names headStateList{"Rise1"}, noseStateList{"Wave1", "Wave2", "Wave3"}, tailStateList{"Wave1"};
    std::vector<int> noseTimeRound{3, 6};    ///< Whole seconds from one wrinkle to the next.
    std::vector<float> walkCoolDown{8, 30};  ///< Seconds from one walk to the next.
    bool faceLeft = false;                   ///< It was drawn looking to the left, and walks there first.
    bool onRight = true;                     ///< It stands at the end where it began.
    bool passFirst = false;                  ///< It has walked before: now it turns first.
    bool isWalking = false;

    float DefineWalkpath() const { return onRight ? walkLength : -walkLength; }

    void OnFirstFrame() override;
    void OnDisable() override;
    void OnPointerClick() override;

private:
    void MoveParts();
    Routine Walks();
    Routine Walk();
    DESCRIBE(AniPigCtrller, (InputBase),
             (walkLength, bodyCtrller, headCtrller, noseCtrller, legCtrller, tailCtrller, walkPath, bodyAnimators,
              headStateList, noseStateList, tailStateList, noseTimeRound, walkCoolDown, faceLeft, onRight, passFirst,
              isWalking))
};
