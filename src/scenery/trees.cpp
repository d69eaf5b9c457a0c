/*
 * Makes trees wave, by taps or by themselves. The tap classes restart the state "TapWave"
 * directly, while AniTreeCtrller runs an endless routine that raises and lowers "CanWave". Missing
 * animators are looked up on the first frame where a default exists.
 */
#include "scenery/trees.h"

#include "animation/animator_routines.h"
#include "engine/data/random.h"
#include "engine/names/register.h"
#include "engine/render/sprite_renderer.h"
#include "presentation/picture_colliders.h"

using engine::Animator;

void AniTreePump::SetUpDefaults() {
    treeAnimator = object().GetAbove<Animator>();
    // A collider that is already there is kept; without a picture no outline is made.
    if (object().Get<engine::SpriteRenderer>() && !object().Get<engine::Collider>()) GeneralPolygon();
}
void AniTreePump::OnFirstFrame() {
    if (!treeAnimator) treeAnimator = object().GetAbove<Animator>();
}
void AniTreePump::GeneralPolygon() {
    if (auto shape = QvTool::AdjustPolygonCollider2D::AddPolygon(object(), 0.5f, 6.5f, 0)) shape->isTrigger = true;
}

void AniBorderTreePump::OnPointerClick() {
    // Both rows must be set, or neither waves.
    if (!forrest1 || !forrest2) return;
    forrest1->Play("TapWave", 0, 0);
    forrest2->Play("TapWave", 0, 0);
}

void AniTreeCtrller::OnFirstFrame() {
    if (!treeAnimator) SetUpDefaults();
    Start(Sway());
}

Routine AniTreeCtrller::Sway() {
    // Random start and speed keep neighbouring trees from swaying in step.
    co_await Seconds(engine::random.Range(0.0f, 1.0f));
    if (!treeAnimator) co_return;
    treeAnimator->speed = engine::random.Range(0.9f, 1.1f);
    treeAnimator->Play("Idle");
    while (treeAnimator) {
        co_await Seconds(float(engine::random.Range(3, 11)));
        // The animator may vanish during any wait, so it is tested after each one. A roll of 50 or
        // less skips this round, and `continue` leads back to the loop's own test.
        if (!treeAnimator || engine::random.Range(0, 100) <= 50) continue;
        treeAnimator->SetBool("CanWave", true);
        // "CanWave" stays true until this wait ends, then falls so that the tree can go back to
        // idling.
        co_await Zuv::Extensions::AnimatorExtension::CheckAndGetCurrentAnimationTime(treeAnimator);
        if (treeAnimator) treeAnimator->SetBool("CanWave", false);
    }
}

REGISTER(AniTreePump)
REGISTER(AniBorderTreePump)
REGISTER(AniTreeCtrller)
