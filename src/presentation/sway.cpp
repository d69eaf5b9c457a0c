/*
 * Gives pictures materials that sway, with the wave drawn at random or read from another material.
 * Single plants wear a copy of sourceMat from their first frame and get the original back when
 * they are destroyed; groups and trees draw one wave and write it into a copy for each picture.
 * Meadows go through MatInstanceCtrl, whose pool hands the same copy to every later picture with
 * the same source and sprite. In all of them a Wave carries the two numbers, and WriteTo and Of
 * are the only places that know their shader names.
 */
#include "presentation/sway.h"

#include "engine/data/log.h"
#include "engine/data/random.h"
#include "engine/names/register.h"
#include "tool_core/tables/global_params.h"

using engine::Material, engine::SpriteRenderer;

void Wave::WriteTo(engine::ShaderValues& values) const {
    values.floats["_Horizontal"] = horizontal;
    values.floats["_UpdateSpeed"] = speed;
}
// A material without a speed reads as 1, so it still moves at the normal pace.
Wave Wave::Of(const engine::ShaderValues& values) {
    return {values.GetFloat("_Horizontal"), values.GetFloat("_UpdateSpeed", 1)};
}

// Two draws from the shared engine::random, horizontal first. Swapping them would give other waves
// for the same run of random numbers.
static Wave WaveBetween(float horizontalMin, float horizontalMax, float speedMin, float speedMax) {
    float horizontal = engine::random.Range(horizontalMin, horizontalMax);
    return {horizontal, engine::random.Range(speedMin, speedMax)};
}
// The body stands in this source file, so it is instantiated only for the bases used here. A call
// from elsewhere with another Base would not link.
template<class Base>
Wave Waving<Base>::DrawWave() const {
    return WaveBetween(horIniMin, horInitMax, upspdIniMin, upspdIniMax);
}

// ---- one picture ----------------------------------------------------------------------------------------------------

void SprInstanceMat::FindSpr() {
    if (!spr) spr = object().Get<SpriteRenderer>();
}
void SprInstanceMat::SetUpDefaults() {
    FindSpr();
    if (spr) sourceMat = spr->material.Shared();
}
void SprInstanceMat::SetSprMat(std::shared_ptr<Material> material) {
    if (spr && material) spr->material.Set(material);
}
void SprInstanceMat::OnFirstFrame() {
    FindSpr();
    if (!sourceMat) return;
    // The copy has to be on the picture before ResetMat, which writes into the material that the
    // picture wears; set afterwards, it would wipe out the wave.
    SetSprMat(GetMaterial());
    ResetMat();
}
// SetSprMat is virtual, so a class with a second picture hands the source back to both. Without a
// sourceMat nothing was replaced, and nothing is put back.
void SprInstanceMat::OnDestroy() {
    if (sourceMat) SetSprMat(sourceMat);
}

void PlantWaveView::WarnOfMissing() const {
    engine::LogWarning(object().name + " spriteRenderer or material is null , check params", object());
}
void PlantWaveView::ResetMat() {
    if (!spr) return WarnOfMissing();
    DrawWave().WriteTo(spr->material.Own());
}

namespace GameFlow {

void PlantWaveView2::SetSprMat(std::shared_ptr<Material> material) {
    PlantWaveView::SetSprMat(material);
    if (spr2) spr2->material.Set(material);
}
void PlantWaveView2::ResetMat() {
    PlantWaveView::ResetMat();
    if (!spr || !spr2) return WarnOfMissing();
    // Reads back what the base has just written instead of drawing again: a second draw would put
    // the two pictures out of step.
    Wave::Of(spr->material.Get()).WriteTo(spr2->material.Own());
}

}  // namespace GameFlow

// ---- several --------------------------------------------------------------------------------------------------------

static void Sway(Ref<SpriteRenderer> picture, const std::shared_ptr<Material>& source, const Wave& wave) {
    if (!picture || !source) return;
    // Copied from the source each time, not from what the picture wears, so calling ResetMat again
    // starts clean and earlier changes to the worn copy are dropped.
    auto material = source->Copy();
    wave.WriteTo(*material);
    picture->material.Set(material);
}

void MultiWaveView::ResetMat() {
    if (sprites.empty()) return;
    // Drawn once, before the loop, since a draw for each picture would break the common rhythm.
    auto wave = DrawWave();
    for (auto& one : sprites) Sway(one, sourceMat, wave);
    engine::LogInfo("Multi wave view set done!");
}
void TreeWaveView::ResetMat() {
    auto wave = DrawWave();
    Sway(season1Spr, sourceMat, wave);
    Sway(season2Spr, sourceMat, wave);
}

// ---- a value --------------------------------------------------------------------------------------------------------

void Ef_SetSprRenMatFloat::SetParam(float wanted) {
    param = wanted;
    // std::exchange stores the new value in mPar and returns the old one, so a write happens only
    // on a change. If a clip puts param from 0 to 0.3, the next late update finds 0 in mPar and
    // writes; the one after finds 0.3 and does nothing.
    if (std::exchange(mPar, param) != param) SetParam();
}
void Ef_SetSprRenMatFloat::SetParam() {
    if (sr) sr->material.Own().floats[paramName] = param;
}

// ---- a meadow -------------------------------------------------------------------------------------------------------

namespace GameFlow {

bool MatInstanceCtrl::UseOnEditor() { return GlobalParams::GetInt("PlantWaveEditor") != 0; }

void MatInstanceCtrl::SetPlantWaveMaterial(Renderer picture, Material source, float horIniMin, float horInitMax,
                                           float upspdIniMin, float upspdIniMax) {
    instance()->SetWaveMat(picture, source, horIniMin, horInitMax, upspdIniMin, upspdIniMax);
}
void MatInstanceCtrl::SetPlantWaveMaterial(Renderer picture, Material source, Material target) {
    instance()->SetWaveMat(picture, source, target);
}

// The ranges count only for the picture that creates an entry; on a hit in the pool they are
// ignored. The number is the list's size before the entry is added, so a source called Grass gives
// Grass_0, then Grass_1 if no other entry came between.
void MatInstanceCtrl::SetWaveMat(Renderer picture, Material source, float horIniMin, float horInitMax,
                                 float upspdIniMin, float upspdIniMax) {
    if (!picture || !source || TakesPooled(picture, source)) return;
    auto number = curWaveMatPoolList.size();
    auto& entry = curWaveMatPoolList.emplace_back(source, horIniMin, horInitMax, upspdIniMin, upspdIniMax);
    entry.SetMat(*picture, WaveBetween(horIniMin, horInitMax, upspdIniMin, upspdIniMax));
    entry.shareMat->name = source->name + "_" + std::to_string(number);
    engine::LogInfo("新建了一个材质： " + entry.shareMat->name);
}
void MatInstanceCtrl::SetWaveMat(Renderer picture, Material source, Material target) {
    if (!picture || !source || !target || TakesPooled(picture, source)) return;
    auto& entry = curWaveMatPoolList.emplace_back(source);
    entry.SetMat(*picture, Wave::Of(*target));
    entry.shareMat->name = target->name + "Copy";
}

bool MatInstanceCtrl::TakesPooled(Renderer picture, const Material& source) const {
    // Compares pointers, not contents: two materials with equal values still get an entry each.
    // Entries are not removed here, so the list keeps its sources, sprites and copies alive.
    auto found = std::ranges::find_if(
        curWaveMatPoolList, [&](auto& entry) { return entry.sourceMat == source && entry.sprite == picture->sprite; });
    if (found == curWaveMatPoolList.end()) return false;
    picture->material.Set(found->GetMat());
    return true;
}

// The wave goes into props, which only the first picture receives; shareMat stays a plain copy of
// the source. Setting sprite here completes the key by which TakesPooled finds the entry.
void MatInstanceCtrl::WaveMatPool::SetMat(engine::SpriteRenderer& first, const Wave& wave) {
    sprite = first.sprite;
    shareMat = sourceMat->Copy();
    props.textures["_MainTex"] = sprite;
    wave.WriteTo(props);
    first.values = props;
    first.material.Set(shareMat);
}

REGISTER(GameFlow::PlantWaveView2)
REGISTER(GameFlow::MatInstanceCtrl)

}  // namespace GameFlow

REGISTER(SprInstanceMat)
REGISTER(PlantWaveView)
REGISTER(MultiWaveView)
REGISTER(TreeWaveView)
REGISTER(Ef_SetSprRenMatFloat)
