/*
 * Gathers small helpers for objects, texts, vectors, particles and fades. Most are single steps on
 * what they are given, but delayed switching and fades go on after the call returns, by way of the
 * launchers and the time count. Their callbacks therefore keep copies of what they need. The fades
 * build on each other: the delayed one starts the plain one, which hands a setter for the alpha to
 * the general Fade.
 */
#include "tool_core/extensions.h"

#include <fmt/format.h>

#include "engine/data/log.h"
#include "engine/data/packing.h"
#include "engine/maths/interpolate.h"
#include "engine/maths/numbers.h"
#include "engine/render/particles.h"
#include "engine/render/sprite_renderer.h"
#include "tool_core/time/game_clock.h"
#include "tool_core/time/launchers.h"
#include "tool_core/tools.h"

using engine::Particles;

namespace QvTool::QvExtension {

// ---- switching ------------------------------------------------------------------------------------------------------

void SetActiveSafe(Object& object, bool isActive) {
    // Does nothing if the state is already right, which spares a needless switch.
    if (object.Active() != isActive) object.SetActive(isActive);
}

// `shown` is the caller's own reference and is updated here. The old object goes off before the
// new one comes on; an empty `next` just hides the old one. If both are the same, nothing is
// switched, even if that object is off.
void ShowInstead(Ref<Object>& shown, Ref<Object> next) {
    if (next == shown) return;
    if (shown) SetActiveSafe(*shown, false);
    shown = next;
    if (shown) SetActiveSafe(*shown, true);
}

// The state is compared now, not after the delay: if it already fits, nothing is launched,
// whatever happens to the object meanwhile. The object must exist at the call.
void SetActive(Ref<Object> object, bool isActive, float delay, bool isIgnoreTime) {
    if (object->Active() == isActive) return;
    LaunchAfterWait(object, delay, isIgnoreTime, [object, isActive] {
        // It may have been destroyed during the wait.
        if (object) object->SetActive(isActive);
    });
}

// ---- objects --------------------------------------------------------------------------------------------------------

Ref<Object> AddSceneObject(Ref<Object> parent, Ref<Object> prb, bool isChangeLayer, bool isPreSize) {
    return QvTools::AddGameObj(parent, prb, isChangeLayer, isPreSize);
}

Ref<Object> Clone(Ref<Object> object, bool isChangeLayer, bool isPreSize) {
    auto copy = AddSceneObject(object->Parent(), object, isChangeLayer, isPreSize);
    // Position and rotation are copied by hand after the object is added; size is left to
    // AddSceneObject and `isPreSize`.
    copy->SetLocalPosition(object->LocalPosition());
    copy->SetLocalRotation(object->LocalRotation());
    return copy;
}

void ResetLocal(Object& object) {
    object.SetLocalPosition({});
    object.SetLocalAngles({});
    object.SetLocalScale({1, 1, 1});
}

Vec3 TransformPoint(const Object& t, const Object& child) {
    // Outside `t` the child's own scene position is the answer. This test also guards the loop
    // below, which would otherwise climb past the topmost parent without meeting `t`.
    if (!child.IsWithin(t)) return child.Position();
    Vec3 sum;
    // Adds up local positions from the child to just below `t`: 1 inside a parent at 2 makes 3,
    // which `t` then turns into a scene position.
    for (auto* object = &child; object != &t; object = object->Parent()) sum += object->LocalPosition();
    return t.ToScene(sum);
}

std::vector<Ref<Object>> GetChildren(const Object& parent) { return parent.ChildList(); }

std::string GetHiearachyInfo(Ref<Object> object) {
    if (!object) return "Null GameObject";
    auto info = object->name;
    // Goes from the object upwards, as in "Leaf -> Branch -> Tree".
    for (auto* above = object->Parent(); above; above = above->Parent()) info += " -> " + above->name;
    return info;
}

// ---- texts ----------------------------------------------------------------------------------------------------------

std::string AddlineToText(const std::string& text) { return text + "\n"; }

static std::string ChangeFirst(std::string text, int (*change)(int)) {
    // `toupper` and `tolower` are undefined for negative values, which bytes beyond ASCII can be
    // as plain `char`; hence the cast. Only the first byte is changed.
    if (!text.empty()) text[0] = char(change(static_cast<unsigned char>(text[0])));
    return text;
}
std::string FirstLetterToUpper(std::string text) { return ChangeFirst(std::move(text), std::toupper); }
std::string FirstLetterToLower(std::string text) { return ChangeFirst(std::move(text), std::tolower); }

int ToInt(const std::string& text) {
    if (auto value = engine::ParseNumber<int>(text)) return *value;
    engine::LogError("parse int error : " + text);
    // A result of 0 can mean bad text as well as a real zero; only the error line tells them
    // apart.
    return 0;
}

std::string ToHtmlColor(const std::string& text, const std::string& code) {
    return "<color=" + code + ">" + text + "</color>";
}

std::string ToHtmlColor(const std::string& text, Colour colour) {
    // Clamping keeps each part within two hex digits. 0.5 becomes 127.5, rounds to 128 and is
    // written as 80.
    auto byte = [](float part) { return int(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)); };
    return ToHtmlColor(
        text, fmt::format("#{:02X}{:02X}{:02X}{:02X}", byte(colour.r), byte(colour.g), byte(colour.b), byte(colour.a)));
}

std::string ToHtmlColor(const std::string& text, engine::LogLevel level) {
    // Info stays without a tag; levels other than Info and Warning share the second code.
    if (level == engine::LogLevel::Info) return text;
    return ToHtmlColor(text, std::string(level == engine::LogLevel::Warning ? "#c89621" : "#e5262a"));
}

/// The count of bytes, little end first, then the gzip stream; all of it as Base64.
std::string Zip(const std::string& text) {
    auto size = std::uint32_t(text.size());
    std::string packed;
    // A text of 300 bytes starts with 44, 1, 0, 0, since 300 is 1 * 256 + 44. Unzip reads the same
    // order.
    for (int shift = 0; shift < 32; shift += 8) packed += char(size >> shift & 0xFF);
    return engine::ToBase64(packed + engine::Gzip(text));
}

std::string Unzip(const std::string& text) {
    // Always throws, so the lines after each check may rely on what was checked.
    auto fail = [](const std::string& why) { throw std::invalid_argument("no zip text: " + why); };
    auto packed = engine::FromBase64(text);
    // Four bytes of length and at least one of the stream.
    if (!packed || packed->size() < 5) fail("too short or no Base64");
    std::uint32_t size = 0;
    // Without the cast to unsigned, a byte such as 0xC8 could widen to a negative number and fill
    // the higher bits with ones.
    for (int i = 0; i < 4; i++) size |= std::uint32_t(static_cast<unsigned char>((*packed)[i])) << 8 * i;
    // Read as a signed 32-bit number, a length with its top bit set would be negative, so 2 GiB
    // and more are refused.
    if (size >> 31) fail("a negative length");
    std::string why;
    auto unpacked = engine::Gunzip(std::string_view(*packed).substr(4), size, &why);
    if (!unpacked) fail(why);
    return *unpacked;
}

// ---- vectors --------------------------------------------------------------------------------------------------------

Vec2 RoundToDecimal(Vec2 v, int count) {
    return {QvTools::RoundToDecimal(v.x, count), QvTools::RoundToDecimal(v.y, count)};
}
Vec3 RoundToDecimal(Vec3 v, int count) {
    return {QvTools::RoundToDecimal(v.x, count), QvTools::RoundToDecimal(v.y, count),
            QvTools::RoundToDecimal(v.z, count)};
}
bool IsNaN(Vec2 v) { return std::isnan(v.x) || std::isnan(v.y); }
bool IsNaN(Vec3 v) { return IsNaN(v.xy()) || std::isnan(v.z); }

// Degrees from the x axis towards the y axis, never negative. Directions along an axis are
// answered exactly, without rounding from `atan2`; a zero vector gives 0.
float GetDirectionAngle(Vec2 direction) {
    if (direction.y == 0) return direction.x < 0 ? 180 : 0;
    if (direction.x == 0) return direction.y < 0 ? 270 : 90;
    float angle = engine::Degrees(std::atan2(direction.y, direction.x));
    // `atan2` gives negative angles below the x axis: (1, -1) is -45 and becomes 315.
    return angle < 0 ? angle + 360 : angle;
}

bool Equal(const engine::SortingLayer& layer, const engine::SortingLayer& other) { return layer == other; }
bool Equal(const engine::SortingLayer& layer, const engine::Drawable& one) { return layer == one.sortingLayer; }
bool Equal(const engine::SortingLayer& layer, const engine::SortingGroup& one) { return layer == one.sortingLayer; }

// ---- particles ------------------------------------------------------------------------------------------------------

void SetEmit(Particles& particles, bool isEmit) { particles.emission = isEmit; }
// Angles come in degrees, but the particles keep radians.
void SetStartRotationX(Particles& particles, float angle) { particles.rotation.x = engine::Radians(angle); }
void SetStartRotationY(Particles& particles, float angle) { particles.rotation.y = engine::Radians(angle); }
void SetStartRotationZ(Particles& particles, float angle) { particles.rotation.z = engine::Radians(angle); }
void SetStartSizeX(Particles& particles, float size) { particles.size.x = size; }
void SetStartSizeY(Particles& particles, float size) { particles.size.y = size; }
void SetStartSizeZ(Particles& particles, float size) { particles.size.z = size; }

// ---- fades ----------------------------------------------------------------------------------------------------------

void Fade(Ref<Component> owner, float from, float to, FadeTime how, std::function<void(float)> set,
          std::function<void()> done) {
    // Without a duration the end value is set and `done` called before Fade returns, so callers
    // must be ready for that.
    if (how.time <= 0) {
        set(to);
        if (done) done();
        return;
    }
    // Copies everything, as the steps run after Fade has returned.
    auto step = [=](float elapsed, float total) {
        set(engine::Lerp(from, to, engine::Fraction(elapsed, total)));
        // `done` needs a step whose elapsed time equals the total exactly, so the count has to
        // finish on precisely that value.
        if (elapsed == total && done) done();
    };
    StaticQvTimeCount::DoQvTimeCount(owner, how.time, step, how.overrideScript, how.ignoreTime);
}

void SetAlpha(engine::SpriteRenderer& sr, float a) { sr.colour.a = a; }

void FadeTo(Ref<engine::SpriteRenderer> sr, float alpha, float time, bool ignoreTime, bool active,
            std::function<void()> fadeDone) {
    // Switched on before the fade starts. The fade begins at the present alpha, so one begun
    // halfway through another goes on without a jump.
    if (active) SetActiveSafe(sr->object(), true);
    Fade(sr, sr->colour.a, alpha, {time, ignoreTime}, [sr](float a) { SetAlpha(*sr, a); }, std::move(fadeDone));
}

void FadeTo(Ref<engine::SpriteRenderer> sr, float alpha, float time, float delay, bool ignoreTime,
            bool activeAfterDelay, std::function<void()> fadeDone) {
    if (delay <= 0) return FadeTo(sr, alpha, time, ignoreTime, activeAfterDelay, std::move(fadeDone));
    // The starting alpha is read when the wait is over, not at the call. If the renderer is gone
    // by then, nothing fades and `fadeDone` isn't called.
    LaunchAfterWait(sr, delay, ignoreTime, [=] {
        if (sr) FadeTo(sr, alpha, time, ignoreTime, activeAfterDelay, fadeDone);
    });
}

}  // namespace QvTool::QvExtension
