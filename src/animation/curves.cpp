/*
 * Loads the shared curve asset on first demand and looks curves up in it by name, type or
 * position. A lookup by type reads byType, which instance() fills along with the asset. After a
 * reset the next call loads and indexes anew.
 */
#include "animation/curves.h"

#include "engine/names/register.h"
#include "engine/reset.h"
#include "tool_core/enum_tools.h"
#include "tool_core/lists.h"

namespace QvTool {

REGISTER(QvTool::QvCurvesObj)

static std::shared_ptr<QvCurvesObj> loaded;
static std::vector<const engine::Curve*> byType;  // looked up once: fades ask in every frame
static const bool UNNAMED = engine::AtReset([] { loaded = nullptr; });

QvCurvesObj* QvCurvesObj::instance() {
    if (loaded) return loaded.get();
    loaded = engine::Load<QvCurvesObj>(PATH);
    byType.clear();
    // A missing curve still adds its null, so that the entries after it keep their places: the
    // lookup by type uses the enum value as the index. The nested instance() returns at once, as
    // loaded is already set.
    if (loaded)
        for (auto type : QvCurves::Curves()) byType.push_back(GetAnimationCurve(EnumTools::NameOf(type)));
    return loaded.get();
}

const engine::Curve* QvCurvesObj::GetAnimationCurve(std::string_view name) {
    if (auto* all = instance())
        for (auto& info : all->infos)
            if (info.name == name) return &info.curve;
    return nullptr;
}

const engine::Curve* QvCurvesObj::GetAnimationCurve(QvCurveType type) {
    auto index = std::size_t(type);
    // instance() must come first, because it fills byType.
    return instance() && index < byType.size() ? byType[index] : nullptr;
}

QvCurvesObj::ObjInfo QvCurvesObj::GetCurveInfo(int index) {
    auto* all = instance();
    return all && index >= 0 && index < int(all->infos.size()) ? all->infos[std::size_t(index)] : ObjInfo{};
}

const std::vector<QvCurveType>& QvCurves::Curves() {
    static const auto all = EnumTools::EnumConvertArray<QvCurveType>();
    return all;
}
QvCurveType QvCurves::GetRandomCurve() { return QvExtension::GetRandom(Curves()); }

}  // namespace QvTool
