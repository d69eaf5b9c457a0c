#include "tool_core/extensions.h"

#include "engine/animation/animator.h"
#include "engine/data/log.h"
#include "engine/data/packing.h"
#include "engine/maths/interpolate.h"
#include "engine/maths/numbers.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/canvas.h"
#include "tool_core/game_clock.h"
#include "tool_core/launchers.h"
#include "tool_core/tools.h"

namespace QvTool::QvExtension {

// ---- switching ------------------------------------------------------------------------------------------------------

void SetActiveSafe(Object& object, bool isActive) {
    if (object.Active() != isActive) object.SetActive(isActive);
}

void SetActive(Ref<Object> object, bool isActive, float delay, bool isIgnoreTime) {
    if (object->Active() == isActive) return;
    LaunchAfterWait(object, delay, isIgnoreTime, [object, isActive] {
        if (object) object->SetActive(isActive);
    });
}

// ---- objects --------------------------------------------------------------------------------------------------------

Ref<Object> AddSceneObject(Ref<Object> parent, Ref<Object> prb, bool isChangeLayer, bool isPreSize) {
    return QvTools::AddGameObj(parent, prb, isChangeLayer, isPreSize);
}

Ref<Object> Clone(Ref<Object> object, bool isChangeLayer, bool isPreSize) {
    auto copy = AddSceneObject(*object->Parent(), object, isChangeLayer, isPreSize);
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
    if (!child.IsWithin(t)) return child.Position();
    Vec3 sum;
    for (auto* object = &child; object != &t; object = object->Parent()) sum += object->LocalPosition();
    return t.ToScene(sum);
}

std::vector<Ref<Object>> GetChildren(const Object& parent) { return parent.ChildList(); }

std::string GetHiearachyInfo(Ref<Object> object) {
    if (!object) return "Null GameObject";
    auto info = object->name;
    for (auto* above = object->Parent(); above; above = above->Parent()) info += " -> " + above->name;
    return info;
}

// ---- texts ----------------------------------------------------------------------------------------------------------

std::string AddlineToText(const std::string& text) { return text + "\n"; }

static std::string ChangeFirst(std::string text, int (*change)(int)) {
    if (!text.empty()) text[0] = char(change(static_cast<unsigned char>(text[0])));
    return text;
}
std::string FirstLetterToUpper(std::string text) { return ChangeFirst(std::move(text), std::toupper); }
std::string FirstLetterToLower(std::string text) { return ChangeFirst(std::move(text), std::tolower); }

int ToInt(const std::string& text) {
    if (auto value = engine::ParseNumber<int>(text)) return *value;
    engine::LogError("parse int error : " + text);
    return 0;
}

std::string ToHtmlColor(const std::string& text, const std::string& code) {
    return "<color=" + code + ">" + text + "</color>";
}

std::string ToHtmlColor(const std::string& text, Colour colour) {
    auto byte = [](float part) { return int(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)); };
    return ToHtmlColor(
        text, fmt::format("#{:02X}{:02X}{:02X}{:02X}", byte(colour.r), byte(colour.g), byte(colour.b), byte(colour.a)));
}

std::string ToHtmlColor(const std::string& text, engine::LogLevel level) {
    if (level == engine::LogLevel::Info) return text;
    return ToHtmlColor(text, std::string(level == engine::LogLevel::Warning ? "#c89621" : "#e5262a"));
}

/// The count of bytes, little end first, then the gzip stream; all of it as Base64.
std::string Zip(const std::string& text) {
    auto size = std::uint32_t(text.size());
    std::string packed;
    for (int shift = 0; shift < 32; shift += 8) packed += char(size >> shift & 0xFF);
    return engine::ToBase64(packed + engine::Gzip(text));
}

std::string Unzip(const std::string& text) {
    auto fail = [](const std::string& why) { throw std::invalid_argument("no zip text: " + why); };
    auto packed = engine::FromBase64(text);
    if (!packed || packed->size() < 5) fail("too short or no Base64");
    std::uint32_t size = 0;
    for (int i = 0; i < 4; i++) size |= std::uint32_t(static_cast<unsigned char>((*packed)[i])) << 8 * i;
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

float GetDirectionAngle(Vec2 direction) {
    if (direction.y == 0) return direction.x < 0 ? 180 : 0;
    if (direction.x == 0) return direction.y < 0 ? 270 : 90;
    float angle = engine::Degrees(std::atan2(direction.y, direction.x));
    return angle < 0 ? angle + 360 : angle;
}

// ---- clips ----------------------------------------------------------------------------------------------------------

engine::ClipPlayer* GetRuntimeClip(engine::Animator& animator, const std::string& clipName) {
    auto* clip = animator.FindClip(clipName);
    if (!clip)
        engine::LogError(
            "Don't find animation name :" + clipName + "\n使用此方法之前，请保证参数为Animator里面的动画名而非状态名",
            animator.object());
    return clip;
}

bool AddFinishEvent(Ref<engine::Animator> animator, const std::string& clipName, const std::string& functionName) {
    auto* clip = GetRuntimeClip(*animator, clipName);
    if (clip) clip->callAtEnd = functionName;
    return clip;
}

void RemoveFinishEvent(Ref<engine::Animator> animator, const std::string& clipName) {
    if (auto* clip = GetRuntimeClip(*animator, clipName)) clip->callAtEnd.clear();
}

// ---- fades ----------------------------------------------------------------------------------------------------------

void SetAlpha(engine::SpriteRenderer& sr, float a) { sr.colour.a = a; }

/// Of anything with a colour.
template<class T>
static void Fade(Ref<T> one, float alpha, float time, bool ignoreTime, std::function<void()> fadeDone) {
    if (time <= 0) {
        one->colour.a = alpha;
        if (fadeDone) fadeDone();
        return;
    }
    auto step = [one, from = one->colour.a, alpha, fadeDone](float elapsed, float total) {
        one->colour.a = from + engine::Fraction(elapsed, total) * (alpha - from);
        if (elapsed == total && fadeDone) fadeDone();
    };
    StaticQvTimeCount::DoQvTimeCount(one, time, step, false, ignoreTime);
}

void FadeTo(Ref<engine::SpriteRenderer> sr, float alpha, float time, bool ignoreTime, bool active,
            std::function<void()> fadeDone) {
    if (active) SetActiveSafe(sr->object(), true);
    Fade(sr, alpha, time, ignoreTime, std::move(fadeDone));
}

void FadeTo(Ref<engine::SpriteRenderer> sr, float alpha, float time, float delay, bool ignoreTime,
            bool activeAfterDelay, std::function<void()> fadeDone) {
    if (delay <= 0) return FadeTo(sr, alpha, time, ignoreTime, activeAfterDelay, std::move(fadeDone));
    LaunchAfterWait(sr, delay, ignoreTime, [=] {
        if (sr) FadeTo(sr, alpha, time, ignoreTime, activeAfterDelay, fadeDone);
    });
}

void SetAlpha(Ref<engine::Graphic> graphic, float alpha) {
    if (graphic) graphic->colour.a = alpha;
}
void FadeTo(Ref<engine::Graphic> graphic, float time, float alpha, std::function<void()> actionDone) {
    if (graphic) Fade(graphic, alpha, time, true, std::move(actionDone));
}

}  // namespace QvTool::QvExtension
