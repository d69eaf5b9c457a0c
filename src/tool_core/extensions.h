#pragma once
#include <concepts>
#include <functional>
#include <string>

#include "engine/maths/colour.h"
#include "engine/object/layer_mask.h"
#include "engine/object/object.h"

namespace engine {
class SpriteRenderer;
class Particles;
class Drawable;
class SortingGroup;
class SortingLayer;
enum class LogLevel;
}  // namespace engine

/// Small operations on objects, texts and vectors that everybody needs.
namespace QvTool::QvExtension {

using engine::Vec2, engine::Vec3, engine::Colour, engine::LayerMask;

inline Object& ObjectOf(Object& object) { return object; }
inline Object& ObjectOf(Component& part) { return part.object(); }

// ---- switching ------------------------------------------------------------------------------------------------------

/// Writes the object's own switch, whatever its ancestors are, and only on a difference: no hook runs twice.
void SetActiveSafe(Object&, bool isActive);
template<class T>
void SetActive(const Ref<T>& one, bool active) {
    SetActiveSafe(ObjectOf(*one), active);
}
void ShowInstead(Ref<Object>& shown, Ref<Object> next);  ///< Switches one off, the other on; either may be none.
/// After a delay, if its switch differs now. Real seconds, or the engine's scaled time.
void SetActive(Ref<Object>, bool isActive, float delay, bool isIgnoreTime);

// ---- objects --------------------------------------------------------------------------------------------------------

Ref<Object> AddSceneObject(Ref<Object> parent, Ref<Object> prb, bool isChangeLayer = true, bool isPreSize = false);
inline Ref<Object> AddGameObject(Ref<Object> parent, Ref<Object> prb, bool isChangeLayer = true,
                                 bool isPreSize = false) {
    return AddSceneObject(parent, prb, isChangeLayer, isPreSize);
}
Ref<Object> Clone(Ref<Object>, bool isChangeLayer = true, bool isPreSize = true);  ///< A sibling in the same place.
void ResetLocal(Object&);
Vec3 TransformPoint(const Object& t, const Object& child);  ///< Sums the local positions between the two.
std::vector<Ref<Object>> GetChildren(const Object& parent);
template<class T>
void SetPosition(const Ref<T>& one, Vec3 position) {
    if (one) ObjectOf(*one).SetPosition(position);
}
std::string GetHiearachyInfo(Ref<Object>);  ///< Its own name, then those of its ancestors.

// ---- texts ----------------------------------------------------------------------------------------------------------

std::string AddlineToText(const std::string&);
std::string FirstLetterToUpper(std::string);  ///< The whole text where it is one letter.
std::string FirstLetterToLower(std::string);
int ToInt(const std::string&);  ///< 0, with an error line, if it is no number.
std::string ToHtmlColor(const std::string& text, const std::string& colorCode);
std::string ToHtmlColor(const std::string& text, Colour);
std::string ToHtmlColor(const std::string& text, engine::LogLevel);
inline std::string InsertTextColor(const std::string& text, const std::string& code) { return ToHtmlColor(text, code); }
std::string Zip(const std::string&);    ///< Compressed, as plain letters.
std::string Unzip(const std::string&);  ///< Throws where the text was not made by Zip.
inline std::string CompressString(const std::string& text) { return Zip(text); }
inline std::string DecompressString(const std::string& text) { return Unzip(text); }
template<class T>
constexpr bool IsValueType() {  ///< Numbers, choices and plain records; not texts, lists, objects and components.
    return std::is_trivially_copyable_v<T>;
}

// ---- vectors, layers, rectangles ------------------------------------------------------------------------------------

inline Vec3 ToVec3(Vec2 v) { return v; }
inline Vec2 ToVec2(Vec3 v) { return v.xy(); }
Vec2 RoundToDecimal(Vec2, int count);
Vec3 RoundToDecimal(Vec3, int count);
bool IsNaN(Vec2);
bool IsNaN(Vec3);
float GetDirectionAngle(Vec2 direction);  ///< In degrees from +x, counter-clockwise, in [0, 360).
bool Contains(LayerMask mask, std::same_as<int> auto layer) { return mask.Contains(layer); }
inline bool Contains(LayerMask mask, const Object& object) { return mask.Contains(object.layer); }
inline bool Contains(LayerMask mask, const Component& part) { return Contains(mask, part.object()); }
bool Equal(const engine::SortingLayer&, const engine::SortingLayer&);
bool Equal(const engine::SortingLayer&, const engine::Drawable&);  ///< Whether it is drawn on that layer.
bool Equal(const engine::SortingLayer&, const engine::SortingGroup&);

// ---- particles ------------------------------------------------------------------------------------------------------

void SetEmit(engine::Particles&, bool isEmit);  ///< The living ones go on.
void SetStartRotationX(engine::Particles&, float degrees);
void SetStartRotationY(engine::Particles&, float degrees);
void SetStartRotationZ(engine::Particles&, float degrees);
void SetStartSizeX(engine::Particles&, float size);
void SetStartSizeY(engine::Particles&, float size);
void SetStartSizeZ(engine::Particles&, float size);

// ---- fades ----------------------------------------------------------------------------------------------------------

/// Leads a value over a time of the game clock or (without `ignoreTime`) of the engine's scaled clock; ends with the
/// owner. With `overrideScript` it takes over what already runs for the owner.
struct FadeTime {
    float time = 0;
    bool ignoreTime = true, overrideScript = false;
};
void Fade(Ref<Component> owner, float from, float to, FadeTime, std::function<void(float)> set,
          std::function<void()> done);

void SetAlpha(engine::SpriteRenderer&, float a);
/// From where it is.
void FadeTo(Ref<engine::SpriteRenderer>, float alpha, float time, bool ignoreTime = true, bool active = false,
            std::function<void()> fadeDone = {});
void FadeTo(Ref<engine::SpriteRenderer>, float alpha, float time, float delay, bool ignoreTime = true,
            bool activeAfterDelay = false, std::function<void()> fadeDone = {});

}  // namespace QvTool::QvExtension
