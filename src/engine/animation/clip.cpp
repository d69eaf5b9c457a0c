#include "engine/animation/clip.h"

#include "engine/data/reader.h"
#include "engine/maths/colour.h"
#include "engine/names/call.h"
#include "engine/names/register.h"

namespace engine {

static std::shared_ptr<void> ReadClip(const std::string& path) {
    auto root = ReadJson(path);
    if (!root) return nullptr;
    auto clip = std::make_shared<AnimationClip>();
    auto start = path.find('/') + 1;
    clip->name = path.substr(start, path.find(".clip.json") - start);
    Reader(path, *root).Fill(clip.get(), TypeOf<AnimationClip>());
    return clip;
}
static const bool known = AddAssetKind(typeid(AnimationClip), {"clips/", {".clip.json"}, ReadClip, false});

// ---- what a track writes --------------------------------------------------------------------------------------------

namespace {

/// Finds the number, truth or other value that a path such as "colour.a" means inside a field.
class Finder : public Archive {
public:
    explicit Finder(std::string_view p) : path(p) {}
    using Archive::Enter, Archive::Value;
    void Value(float& v) override { number = Here() ? &v : number; }
    void Value(int& v) override { whole = Here() ? &v : whole; }
    void Value(bool& v) override { truth = Here() ? &v : truth; }
    void Value(std::string& v) override { text = Here() ? &v : text; }
    void Value(Colour& colour) override {
        float* parts[] = {&colour.r, &colour.g, &colour.b, &colour.a};
        if (auto part = std::string_view("rgba").find(path); path.size() == 1 && part != std::string_view::npos)
            number = parts[part];
    }
    bool Enter(std::string_view member, std::size_t) override {
        if (path != member && !path.starts_with(std::string(member) + ".")) return false;
        taken.push_back(path);
        path.remove_prefix(std::min(path.size(), member.size() + 1));
        return true;
    }
    void Leave() override {
        path = taken.back();
        taken.pop_back();
    }
    float* number = nullptr;
    int* whole = nullptr;
    bool* truth = nullptr;
    std::string* text = nullptr;

private:
    bool Here() const { return path.empty(); }
    std::string_view path;
    std::vector<std::string_view> taken;
};

/// Puts an authored value into a field of any type: texts become assets and members of enumerations.
class Giver : public Archive {
public:
    explicit Giver(const std::any& v) : value(v) {}
    using Archive::Value;
    void Value(bool& v) override { Give(v); }
    void Value(int& v) override { Give(v); }
    void Value(std::string& v) override { Give(v); }
    void Value(float& v) override {
        if (auto* whole = std::any_cast<int>(&value))
            v = float(*whole);
        else
            Give(v);
    }
    std::shared_ptr<void> Asset(std::shared_ptr<void> old, const std::type_info& kind) override {
        auto* name = std::any_cast<std::string>(&value);
        return name ? LoadAsset(kind, *name) : old;
    }

private:
    template<class T>
    void Give(T& v) {
        if (auto* given = std::any_cast<T>(&value)) v = *given;
    }
    const std::any& value;
};

using Part = void (*)(Object&, float);
const std::pair<std::string_view, std::pair<Part, float (*)(const Object&)>> ownParts[] = {
    {"x",
     {[](Object& o, float v) {
          auto p = o.LocalPosition();
          o.SetLocalPosition({v, p.y, p.z});
      },
      [](const Object& o) { return o.LocalPosition().x; }}},
    {"y",
     {[](Object& o, float v) {
          auto p = o.LocalPosition();
          o.SetLocalPosition({p.x, v, p.z});
      },
      [](const Object& o) { return o.LocalPosition().y; }}},
    {"z",
     {[](Object& o, float v) {
          auto p = o.LocalPosition();
          o.SetLocalPosition({p.x, p.y, v});
      },
      [](const Object& o) { return o.LocalPosition().z; }}},
    {"angle", {[](Object& o, float v) { o.SetLocalAngle(v); }, [](const Object& o) { return o.LocalAngles().z; }}},
    {"scale",
     {[](Object& o, float v) { o.SetLocalScale({v, v, 1}); }, [](const Object& o) { return o.LocalScale().x; }}},
    {"scale.x",
     {[](Object& o, float v) {
          auto s = o.LocalScale();
          o.SetLocalScale({v, s.y, s.z});
      },
      [](const Object& o) { return o.LocalScale().x; }}},
    {"scale.y",
     {[](Object& o, float v) {
          auto s = o.LocalScale();
          o.SetLocalScale({s.x, v, s.z});
      },
      [](const Object& o) { return o.LocalScale().y; }}},
};

}  // namespace

struct ClipPlayer::Track {
    const Curve* curve = nullptr;                             // numbers...
    const std::vector<AnimationClip::Step>* steps = nullptr;  // ...or values at moments
    Ref<Object> object;
    const std::pair<Part, float (*)(const Object&)>* own = nullptr;
    bool isActive = false;
    Ref<Component> component;
    float* number = nullptr;  // inside the component
    const Member* field = nullptr;
    int lastStep = -1;

    /// False, with an error line, where there is no such thing.
    bool Aim(Object& root, std::string_view path) {
        auto slash = path.find_last_of('/'), name = slash == path.npos ? 0 : slash + 1, dot = path.find('.', name);
        auto* owner = name ? root.Child(path.substr(0, slash)) : &root;
        if (owner && AimAt(*owner, path.substr(name))) return true;  // "Face/SpriteRenderer.colour.a"
        auto* child = dot == path.npos ? nullptr : root.Child(path.substr(0, dot));
        return child && AimAt(*child, path.substr(dot + 1));  // "Body/Arm.angle"
    }

private:
    bool AimAt(Object& target, std::string_view what) {
        object = target;
        isActive = what == "active";
        for (auto& [name, part] : ownParts)
            if (name == what) own = &part;
        if (own || isActive) return true;
        auto dot = what.find('.');
        if (dot == what.npos) return false;
        for (auto& part : target.Components()) {
            if (part->type().ShortName() != what.substr(0, dot)) continue;
            auto path = what.substr(dot + 1);
            field = part->type().FindField(path.substr(0, path.find('.')));
            if (!field) return false;
            component = *part;
            auto inner = path.find('.') == path.npos ? std::string_view() : path.substr(path.find('.') + 1);
            Finder finder(inner);
            field->type->walk(finder, field->in(part.get()));
            number = finder.number;
            return true;
        }
        return false;
    }
};

ClipPlayer::ClipPlayer(std::shared_ptr<const AnimationClip> c, Object& o)
    : events(c->events), clip(std::move(c)), object(o) {
    auto add = [&](const std::string& path, auto aim) {
        auto track = std::make_unique<Track>();
        aim(*track);
        if (track->Aim(o, path))
            tracks.push_back(std::move(track));
        else
            LogError(fmt::format("clip {}: there is nothing called {} on {}", clip->name, path, o.name), o);
    };
    for (auto& [path, curve] : clip->curves) add(path, [&](Track& track) { track.curve = &curve; });
    for (auto& [path, steps] : clip->steps) add(path, [&](Track& track) { track.steps = &steps; });
}
ClipPlayer::~ClipPlayer() = default;

void ClipPlayer::Restart() {
    for (auto& track : tracks) track->lastStep = -1;
}

void ClipPlayer::Write(float time, float weight) {
    for (auto& track : tracks) {
        if (!track->object || (track->component.Given() && !track->component)) continue;
        if (track->curve) {
            float value = track->curve->Evaluate(time);
            auto mixed = [&](float before) { return weight >= 1 ? value : before + (value - before) * weight; };
            if (track->own)
                track->own->first(*track->object, mixed(track->own->second(*track->object)));
            else if (track->isActive)
                track->object->SetActive(value > 0.5f);
            else if (track->number)
                *track->number = mixed(*track->number);
            else if (track->field) {  // a truth or a whole number
                std::any rounded = int(std::lround(value));
                if (track->field->type->id == typeid(bool)) rounded = value > 0.5f;
                Giver giver(rounded);
                track->field->type->walk(giver, track->field->in(track->component.Get()));
            }
            continue;
        }
        int step = -1;
        while (step + 1 < int(track->steps->size()) && (*track->steps)[std::size_t(step) + 1].time <= time) step++;
        if (step < 0 || std::exchange(track->lastStep, step) == step) continue;
        auto& value = (*track->steps)[std::size_t(step)].value;
        if (track->isActive) track->object->SetActive(std::any_cast<bool>(value));
        if (!track->field) continue;
        Giver giver(value);
        track->field->type->walk(giver, track->field->in(track->component.Get()));
    }
}

void ClipPlayer::Fire(float from, float to, bool includingStart) {
    auto passed = [&](float time) { return (includingStart ? time >= from : time > from) && time <= to; };
    auto present = events;  // an event may add or remove others
    for (auto& event : present)
        if (passed(event.time) && object && std::ranges::count(events, event)) CallAll(object, event.call, event.with);
    if (passed(clip->length) && object && !callAtEnd.empty()) CallAll(object, std::string(callAtEnd));
}

}  // namespace engine
