#pragma once
#include <string>
#include <vector>

#include "engine/maths/curve.h"
#include "engine/object/object.h"
#include "tool_core/extensions.h"

/// Making and arranging objects, chances and choices, rounding, sprite sheets, files.
namespace QvTools {

using engine::Vec2;

// ---- objects --------------------------------------------------------------------------------------------------------

// Own code copies a template by AddGameObj, or by AddChild where it wants a component of it, and a thing that stands in
// the scene by Clone. AddSceneObject, AddGameObject and AddChildByClone are older names of the same.

/// A copy at the parent's origin, not turned, at scale 1 or the template's own. Without a parent the copy stays just as
/// the template is.
Ref<Object> AddGameObj(Ref<Object> parent, Ref<Object> prb, bool changeLayer = true, bool keepLocalScale = false);
Ref<Object> AddGameObj(Ref<Object> parent);  ///< A new empty one.
template<class T>
Ref<T> AddChild(Ref<Object> parent, Ref<T> prb, bool isChangeLayer = true, bool isPreSize = false) {
    return AddGameObj(parent, prb->object(), isChangeLayer, isPreSize)->template Get<T>();
}
/// The same, but for `isPosAndRot` false it keeps the template's place and turn.
template<class T>
Ref<T> AddChild(Ref<Object> parent, Ref<T> prb, bool isChangeLayer, bool isPosAndRot, bool isPreSize) {
    auto child = AddChild(parent, prb, isChangeLayer, isPreSize);
    if (isPosAndRot) return child;
    child->object().SetLocalPosition(prb->object().LocalPosition());
    child->object().SetLocalRotation(prb->object().LocalRotation());
    return child;
}
/// A sibling in the same place.
template<class T>
Ref<T> AddChildByClone(Ref<T> prb, bool changeLayer = true, bool keepLocalScale = false) {
    return QvTool::QvExtension::Clone(prb->object(), changeLayer, keepLocalScale)->template Get<T>();
}
void SetLayer(Object&, int layer);                                     ///< With all descendants.
void DestroyChildren(Ref<Object> parent);                              ///< At once.
void SetChildrenToCenter(Object& parent, bool onlyActiveObj = false);  ///< Their middle comes to the parent's origin.
template<class T>
Ref<T> FindInParents(Ref<Object> object) {
    return object ? object->GetAbove<T>() : nullptr;
}

// ---- chances and choices --------------------------------------------------------------------------------------------

bool OddsByFloat(float odds);                        ///< Out of 100.
bool OddsByPercent(float percent);                   ///< Out of 1.
int Odds(const std::vector<float>& odds);            ///< An index, each as likely as its weight.
int RangeNoRepeat(int min, int max, int& preRange);  ///< In [min, max), and not the one before if there is another.
std::vector<int> GenerateRandomIndexList(int listCount, int count);  ///< Each pick halves the chance of that index.
template<class T>
std::vector<int> GenerateRandomIndexList(const std::vector<T>& list, int count) {
    return GenerateRandomIndexList(int(list.size()), count);
}

// ---- numbers --------------------------------------------------------------------------------------------------------

float RoundToDecimal(float param, int count);  ///< Halves go to the even neighbour.
Vec2 CalcSpriteScale(int sumRow, int sumCol);  ///< Of one cell of a sprite sheet.
Vec2 CalcSpriteOffsetInGridFromLeftTop(int sr, int sc, int cr, int cc);
inline Vec2 CalcSpriteOffset(int sr, int sc, int cr, int cc) {
    return CalcSpriteOffsetInGridFromLeftTop(sr, sc, cr, cc);
}
float GetCenterForMaxDis(const std::vector<float>& list, int& index);  ///< The middle of the largest rising step.
engine::CurveKey Lerp(const engine::CurveKey& from, const engine::CurveKey& to, float t);

// ---- texts, lists and files -----------------------------------------------------------------------------------------

std::string GetPath(std::string path = "");  ///< Relative to the data folder, with slashes.
template<class T>
void AddRange(std::vector<T>& per, std::vector<T> more) {
    per.insert(per.end(), more.begin(), more.end());
}
bool HasFile(const std::string& path);
bool HasDir(const std::string& path);
void CreateDir(const std::string& path);  ///< With its parents.

}  // namespace QvTools

namespace QvTool::QvExtension {

using QvTools::AddChild;
/// A sibling in the same place, and in the same size.
template<class T>
Ref<T> Clone(const Ref<T>& prb, bool isChangeLayer = true, bool isPreSize = true) {
    return QvTools::AddChildByClone(prb, isChangeLayer, isPreSize);
}

}  // namespace QvTool::QvExtension
