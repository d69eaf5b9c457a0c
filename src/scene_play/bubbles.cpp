/*
 * Shows bubbles beside figures and passes taps and drops on them to whoever speaks. BubbleManager
 * keeps two pools, main and side, each with the bubbles in use by the figure's id and a queue of
 * free ones. Show takes a bubble, ties it to the figure and sets its tip; Hide plays the exit, and
 * a delayed call then gives the bubble back. Until that call it still belongs to its figure, so a
 * new tip in the meantime can take it over.
 */
#include "scene_play/bubbles.h"

#include "content_tables/bubble_tips.h"
#include "content_tables/items.h"
#include "engine/names/register.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/launch.h"
#include "presentation/tap_effects.h"
#include "scene_play/drop_slots.h"
#include "tool_core/scene/find_objects.h"
#include "tool_core/tables/log_switch.h"
#include "tool_core/tools.h"

using engine::Vec2, QvTool::QvAnim;

// ---- one bubble -----------------------------------------------------------------------------------------------------

void Bubble::Show(const std::string& tipName, bool isStay) {
    object().SetActive(true);
    curTipName = tipName;
    PlayTip();
    isStay ? PlayAnim() : PlayOnce();
    // A hide may still be waiting. Without this it would give the bubble back to the pool while it
    // shows the new tip.
    engine::CancelCalls(*this, "HideDone");
}
Ref<engine::SpriteRenderer> Bubble::Picture() const {
    return animTip ? animTip->object().GetBelow<engine::SpriteRenderer>(engine::Search::All) : nullptr;
}
/// The icon of the item that is called so, else the tip's picture. Both move in their own way, unless the tip has one.
void Bubble::PlayTip() {
    if (!animTip || curTipName.empty()) return;
    auto* item = StaticCollection::GetModel(curTipName);
    if (auto picture = Picture()) {
        picture->sprite = item ? item->Sprite() : engine::Load<engine::Sprite>("tips/" + curTipName);
        if (!picture->sprite) engine::LogError("a bubble has neither an item nor a picture tips/" + curTipName, follow);
    }
    // A state named after the tip wins. Otherwise an item's icon plays "Item" and a plain picture
    // "Picture".
    bool movesItself = animTip->anim && animTip->anim->HasState(curTipName);
    animTip->Play(movesItself ? curTipName : item ? "Item" : "Picture");
}
void Bubble::ShowBubble() {
    object().SetActive(true);
    PlayAnim();
}

void Bubble::Play(const std::string& name) {
    // While the bubble is off, the name isn't noted either, so Resume goes on with the animation
    // from before.
    if (!object().Active()) return;
    if (anim && name != curAnimName) anim->Play(name);
    curAnimName = name;
}

void Bubble::HideAnim() {
    Play("BubbleExit");
    LogSwitch("BubbleLog").Of(object(), "{} --- Bubble Hide", object().name);
}
void Bubble::HideAnim(std::function<void()> done) {
    HideAnim();
    // A second hide replaces the first one's callback and starts the wait again, so one call comes
    // at the end.
    onHideDone = std::move(done);
    engine::CancelCalls(*this, "HideDone");
    engine::CallLater(*this, "HideDone", 1);
}
void Bubble::HideDone() {
    // Emptied before the call, so that it can't run twice and may itself set a new one.
    if (auto done = std::exchange(onHideDone, nullptr)) done();
}

/// Only its paper leans to the other side: what it shows stays as it was drawn.
void Bubble::SetScale(float scale) {
    // A scale of -1.5 gives -1.5 across and 1.5 upwards. The picture is then mirrored as well, and
    // the two turns cancel out.
    object().SetLocalScale({scale, std::abs(scale), 0});
    if (auto picture = Picture()) picture->mirrored = scale < 0;
}

void Bubble::SetUpDefaults() {
    anim = object().Get<QvAnim>();
    // The bubble's own animator is anim, so the tip's is sought from the children down; the first
    // one found stays.
    for (auto& child : object().Children())
        if (!animTip) animTip = child->GetBelow<QvAnim>(engine::Search::All);
}

/// Animators forget what they played while they were off.
void Bubble::OnEnable() {
    // Runs later, when the bubble may be gone, hence the Ref and the check.
    engine::world.AfterHooks([bubble = Ref<Bubble>(*this)] {
        if (bubble) bubble->Resume();
    });
}
void Bubble::Resume() {
    PlayTip();
    // An exit isn't played again: a bubble switched on anew would vanish at once.
    if (anim && !curAnimName.empty() && curAnimName != "BubbleExit") anim->Play(curAnimName);
}

void Bubble::OnLateUpdate() {
    // Done late in the frame, after the usual updates have moved the speaker, so the bubble
    // doesn't trail behind. It takes over his position but not his turn or size.
    if (follow) object().SetPosition(follow->Position() + offser);
}

/// Bubbles follow a child that stands beside the speaker's head.
Ref<Object> Bubble::Speaker() const { return follow ? follow->Parent() : nullptr; }

/// Whoever speaks is tapped where a hand could touch him, too: what waits for its time stays shut.
void BubblePaper::OnPointerClick() {
    auto speaker = bubble->Speaker();
    if (!speaker) return;
    // The first shape that is on and has an InputBridge gets the tap, and the search ends there.
    // Papers are passed over, or a bubble below the speaker could tap itself.
    for (auto& shape : speaker->GetAllBelow<engine::Collider>()) {
        auto touched = shape->object().Get<InputBridge>();
        if (touched && shape->IsOn() && !shape->object().Get<BubblePaper>()) return touched->OnClick();
    }
}

std::vector<Ref<InputBase>> BubblePaper::Takers() const {
    auto speaker = bubble->Speaker();
    auto takers = speaker ? speaker->GetAllBelow<InputBase>() : std::vector<Ref<InputBase>>();
    // What remains is certain to be a DropHandler, which the casts to a reference in HandleDrop
    // and IsOffered rely on. Papers are left out, or a drop could be handed round in a circle.
    std::erase_if(takers, [](auto& one) {
        return !dynamic_cast<engine::DropHandler*>(one.Get()) || dynamic_cast<BubblePaper*>(one.Get());
    });
    return takers;
}

void BubblePaper::HandleDrop(engine::PointerEvent& event) {
    // Each taker gets the drop, and one may remove another while handling it, so each is tested
    // just before its turn.
    for (auto& taker : Takers())
        if (taker) dynamic_cast<engine::DropHandler&>(*taker).HandleDrop(event);
}
void BubblePaper::HandlePointerDown(engine::PointerEvent& event) {
    for (auto& taker : Takers())
        if (auto* slot = dynamic_cast<ItemSlot*>(taker.Get())) slot->HandlePointerDown(event);
}

void BubblePaper::Refuse() {
    // Unlike a drop, a refusal is answered once, by the first taker that can. If none can, the
    // effect plays at the bubble.
    for (auto& taker : Takers())
        if (auto* refuser = dynamic_cast<GameInput::Refuser*>(taker.Get())) return refuser->Refuse();
    FX_TapEffectCtrl::Refuse(object(), object().Position());
}

bool BubblePaper::IsOffered() const {
    auto isOffered = [](auto& taker) { return dynamic_cast<engine::DropHandler&>(*taker).IsOffered(); };
    return std::ranges::any_of(Takers(), isOffered);
}

void WishDots::OnLateUpdate() {
    // A tip without an entry has no wishes, and all dots go off. Wishes beyond the number of
    // children get no dot.
    auto wish = wishes.find(bubble->CurTipName());
    std::size_t count = wish == wishes.end() ? 0 : wish->second.size();
    for (std::size_t i = 0; auto& dot : object().Children()) {
        dot->SetActive(i < count);
        if (i < count) {
            // Centres the row: three dots stand at -distance, 0 and distance, two at half a
            // distance to either side. The first child of a dot is its mark for a wish that is
            // reached, so a dot needs one.
            dot->SetLocalPosition({(float(i) - float(count - 1) / 2) * distance, 0, 0});
            dot->Children().front()->SetActive(wish->second[i].IsReached());
        }
        i++;
    }
}

// ---- all bubbles ----------------------------------------------------------------------------------------------------

void BubbleManager::Init() {
    for (auto id : StaticBubbleTip::instance().allID())
        pictures.push_back(
            engine::Load<engine::Sprite>(fmt::format("tips/{}", StaticBubbleTip::GetModel(id)->AnimName())));
}

void BubbleManager::Show(Pool& pool, Ref<Object> whom, const std::string& tipName, Vec2 offset, float scale) {
    auto* tip = StaticBubbleTip::GetModel(tipName);
    // Tested before the pool is touched, because the lookup below makes an empty entry for a new
    // figure.
    if (!tip) return engine::LogError("Bubble config is null! please add to excel id:" + tipName, whom);
    auto& bubble = pool.inUse[whom.id()];
    // The same tip again changes nothing, not even offset or scale. A different one goes into the
    // bubble the figure already has.
    if (bubble && bubble->CurTipName() == tip->AnimName()) return;
    if (!bubble) {
        bubble = Take(pool);
        bubble->SetFollow(whom);
    }
    bubble->SetOffser(offset.x, offset.y);
    // A figure mirrored by a negative scale has its bubble on the other side, so the paper is
    // turned with it.
    bubble->SetScale(whom->LocalScale().x < 0 ? -scale : scale);
    bubble->isOfStory = tip->Kind() == 0;
    bubble->Show(std::string(tip->AnimName()), true);
    LogSwitch("flowTipLog").Of(whom, "Bubble Manager - Show {}", tipName);
}

Ref<Bubble> BubbleManager::Take(Pool& pool) {
    // Bubbles are made when none is free, and the one that has been free longest is used first.
    if (pool.free.empty())
        return &pool == &main ? QvTool::QvExtension::Clone(preBubble) : QvTools::AddChild(object(), preBubble_Side);
    auto bubble = pool.free.front();
    pool.free.pop_front();
    return bubble;
}

void BubbleManager::Hide(Pool& pool, Ref<Object> whom) {
    auto used = pool.inUse.find(whom.id());
    if (used == pool.inUse.end()) return;
    used->second->HideAnim([manager = Ref<BubbleManager>(*this), &pool, whom, bubble = used->second] {
        // The pool is part of the manager, so the reference to it holds only while the manager
        // lives; this has to be tested first. The bubble is captured by value because erase
        // removes the map's own entry.
        if (!manager) return;
        bubble->SetFollow({});
        pool.free.push_back(bubble);
        pool.inUse.erase(whom.id());
    });
}

void BubbleManager::ShowBubble(Ref<Object> whom, const std::string& tipName, Vec2 offset, float scale) {
    if (auto manager = instance()) manager->Show(manager->main, whom, tipName, offset, scale);
}
void BubbleManager::HideBubble(Ref<Object> whom) {
    if (auto manager = instance()) manager->Hide(manager->main, whom);
}
void BubbleManager::ShowBubble_Side(Ref<Object> whom, const std::string& tipName, Vec2 offset, float scale) {
    if (auto manager = instance()) manager->Show(manager->side, whom, tipName, offset, scale);
}
void BubbleManager::HideBubble_Side(Ref<Object> whom) {
    if (auto manager = instance()) manager->Hide(manager->side, whom);
}

std::vector<Ref<Object>> BubbleManager::Wishes(bool ofStory) {
    std::vector<Ref<Object>> wishes;
    if (!HasInstance()) return wishes;
    // Side bubbles don't count. A bubble playing its exit is still in use and is listed, but not
    // one whose speaker is gone.
    for (auto& [whom, bubble] : instance()->main.inUse)
        if (bubble->isOfStory == ofStory && bubble->follow && bubble->animTip)
            wishes.push_back(bubble->animTip->object());
    return wishes;
}

// ---- for scene authors ----------------------------------------------------------------------------------------------

void BubblePlay::Play() {
    if (BubbleManager::HasInstance()) BubbleManager::ShowBubble(object(), bubbleName);
}

void GameFlow::BubbleSetInfo::SetUpDefaults() { bubble = object().GetBelow<Bubble>(engine::Search::All); }
void GameFlow::BubbleSetInfo::OnCreate() {
    auto named = followName.empty() ? nullptr : QvFindObj::GetTransform(followName);
    // A name that is found in the scene goes before target; one that isn't falls back to it. Such
    // a bubble belongs to the scene and is in neither pool.
    auto whom = named ? named : target;
    if (!bubble || !whom) return;
    bubble->SetFollow(whom);
    bubble->SetScale(scale);
    bubble->SetOffser(offser.x, offser.y);
}

REGISTER(Bubble)
REGISTER(BubblePaper)
REGISTER(WishDots)
REGISTER(BubbleManager)
REGISTER(BubblePlay)
REGISTER(GameFlow::BubbleSetInfo)
