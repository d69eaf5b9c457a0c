/*
 * Makes pictures lean, sway, scroll or show one cell of a sheet. SkewedImage shifts its corners by
 * four edge values and paints them as two triangles; SkewTweener hands one of those edges to its
 * tweener, and SkewTweenAnim picks new ends for it when a sway has returned. The scrolling
 * components set copied materials in OnFirstFrame, then move the offsets in OnUpdate.
 */
#include "ui/lively_pictures.h"

#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "engine/render/draw_list.h"
#include "tool_core/time/game_clock.h"
#include "tool_core/tools.h"
#include "tool_core/ui_extensions.h"

namespace QvTool {

using engine::Vec2;

// ---- leaves in the wind ---------------------------------------------------------------------------------------------

std::array<Vec2, 4> SkewedImage::Corners() const {
    auto area = Area().Local();
    auto low = area.Low(), high = low + area.Size();
    // An area from (0, 0) to (100, 50) with `top` 10 and the rest 0 gives (0, 0), (10, 50), (110,
    // 50), (100, 0): only the upper edge has moved.
    return {Vec2{low.x - buttom, low.y - left}, Vec2{low.x + top, high.y - left}, Vec2{high.x + top, high.y + right},
            Vec2{high.x - buttom, low.y + right}};
}

void SkewedImage::Paint(engine::DrawList& list, const engine::Colour& painted) const {
    auto uv = material.Get().PartOf(sprite.get());
    auto pictured = engine::Quad::Picture(uv);
    auto corners = Corners();
    std::vector<engine::Vertex> mesh;
    for (std::size_t i = 0; i < corners.size(); i++)
        mesh.push_back({object().ToScene({corners[i].x, corners[i].y, 0}).xy(), pictured[i], engine::Bytes(painted)});
    onPaint.Raise(mesh);
    // Two triangles that share the diagonal from the lower left to the upper right corner; the
    // indices rely on the order of Corners.
    static constexpr std::uint32_t triangles[] = {0, 1, 2, 2, 3, 0};
    list.Add(sprite ? sprite->Page() : 0, mesh, triangles, {Grey()});
}

// Gives a reference, so that Read and Write reach the same edge by one choice.
float& SkewTweener::Edge(SkewedImage& image) const {
    switch (skewType) {
        case SkewType::Buttom:
            return image.buttom;
        case SkewType::Left:
            return image.left;
        case SkewType::Right:
            return image.right;
        default:
            return image.top;
    }
}

void SkewTweenAnim::OnFirstFrame() {
    mTweener = object().Get<SkewTweener>();
    if (!mTweener) return;
    SetTweener(sourceAnim);
    // The sway has to run back as well, since Check hangs on the end of the way back.
    mTweener->tweenParams.style = QvTweenStyle::PingPong;
    mTweener->onReverseFinished.Add(*this, [this] { Check(); });
}

void SkewTweenAnim::Check() {
    // Chance decides only while the calm sway runs. After a gust the test is skipped, so the next
    // return always leads back to `sourceAnim`.
    if (!curIsNext && !QvTools::OddsByFloat(percnetToNext)) return;
    curIsNext = !curIsNext;
    Launch(curIsNext ? percentAnim : sourceAnim);
}

void SkewTweenAnim::SetTweener(const AnimParam& sway) {
    mTweener->from = sway.rangeFrom.GetValue();
    mTweener->to = sway.rangeTo.GetValue();
    mTweener->tweenParams.duration = sway.rangeDuration.GetValue();
    // A curve without keys leaves the tweener with the one it had.
    if (!sway.curve.Keys().empty()) mTweener->tweenParams.animationCurve = sway.curve;
}

/// While it sways on, its ends move to where the next sway has them.
void SkewTweenAnim::Launch(const AnimParam& sway) {
    float from = mTweener->from, to = mTweener->to;
    SetTweener(sway);
    if (switchTime <= 0) return;
    // SetTweener has already written the new ends; this puts the old ones back and keeps the new
    // as goals. Going from -10 to -18, `from` is -14 halfway through `switchTime`. Duration and
    // curve change at once.
    float nextFrom = std::exchange(mTweener->from, from), nextTo = std::exchange(mTweener->to, to);
    StaticQvTimeCount::DoQvTimeCount(*this, switchTime, [=, this](float elapsed, float total) {
        if (!mTweener) return;
        float part = engine::Fraction(elapsed, total);
        mTweener->from = engine::Lerp(from, nextFrom, part);
        mTweener->to = engine::Lerp(to, nextTo, part);
    });
}

// ---- outlines -------------------------------------------------------------------------------------------------------

bool UIPolygonImage::IsHit(Vec2 screenPoint) const {
    // Looked up at the first hit test and kept; while there is no collider, nothing is hit and
    // each test looks again.
    if (!polygon) polygon = object().Get<engine::PolygonCollider>();
    return polygon && polygon->Contains(Area().PointAt(screenPoint).xy());
}

// ---- brooks ---------------------------------------------------------------------------------------------------------

void UIImageAutoUV::OnFirstFrame() {
    if (!image) return;
    // A copy of its own, so that scrolling doesn't shift other pictures that use the same
    // material.
    tmpMat = image->material.Get().Copy();
    image->material.Set(tmpMat);
}
void UIImageAutoUV::OnUpdate() {
    if (tmpMat) tmpMat->offset += Vec2{speedX, speedY} * engine::now.delta;
}

}  // namespace QvTool

void UIImageOffset::OnFirstFrame() {
    if (imgs.empty()) return SetEnabled(false);
    for (auto& image : imgs)
        if (image) image->material.Set(image->material.Get().Copy());
}
void UIImageOffset::OnUpdate() {
    if (changeSpeed == engine::Vec2{}) return;
    float time = ignoreTimeScale ? QvTime::deltaTime() : engine::now.delta;
    for (auto& image : imgs)
        if (image) image->material.Own().offset += changeSpeed * time;
}

// ---- sheets and frames ----------------------------------------------------------------------------------------------

engine::Vec2 UIImageSlice::CalcOffset(int sr, int sc, int cr, int cc) {
    // Cells count from 1: with `sr` 4, `cr` 3 starts at 2/4 = 0.5. The row numbers go with x, as
    // in xTiling.
    return {float(cr - 1) / float(sr), float(cc - 1) / float(sc)};
}
engine::Vec2 UIImageSlice::CalcOffsetFromLeftTop(int sr, int sc, int cr, int cc) {
    return QvTools::CalcSpriteOffsetInGridFromLeftTop(sr, sc, cr, cc);
}
void UIImageSlice::Refersh() {
    if (!image) return;
    auto offset = CalcOffsetFromLeftTop(sumRow, sumCol, curRow, curCol);
    QvTool::QvExtension::SetImageOffserAndScale(*image, offset, {xTiling(), yTiling()});
}

void ImageFrameCtrl::SetUpDefaults() {
    animator = object().Get<engine::Animator>();
    imgs = object().GetAllBelow<engine::Image>(engine::Search::All);
}
void ImageFrameCtrl::PlayAnim() {
    for (auto& image : imgs)
        if (image) image->SetEnabled(true);
    animator->SetEnabled(true);
}
void ImageFrameCtrl::HideAll() {
    StopAnim();
    for (auto& image : imgs)
        if (image) image->SetEnabled(false);
}
void ImageFrameCtrl::SetSprite(int index, std::shared_ptr<engine::Sprite> sprite) {
    // An index outside the list is ignored.
    if (index >= 0 && index < int(imgs.size())) imgs[std::size_t(index)]->sprite = std::move(sprite);
}

REGISTER(QvTool::SkewedImage)
REGISTER(QvTool::SkewTweener)
REGISTER(QvTool::SkewTweenAnim)
REGISTER(QvTool::UIPolygonImage)
REGISTER(QvTool::UIImageAutoUV)
REGISTER(UIImageOffset)
REGISTER(UIImageSlice)
REGISTER(ImageFrameCtrl)
