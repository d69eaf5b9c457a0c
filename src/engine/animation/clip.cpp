/*
 * Reads clips from JSON and plays them on an object through ClipPlayer. Its constructor resolves
 * each path of the clip once into a Track, which aims at a part of an object or at a field of a
 * component. Write then puts the values for a moment through all tracks whose target still exists,
 * and Fire makes the calls that lie in a stretch of time. Finder and Giver walk a field's type
 * along the rest of the path: Finder once, for a direct pointer to a float, and Giver at each
 * write to anything else. Restart belongs before a new run, so that values set at moments are
 * written again.
 */
#include "engine/animation/clip.h"

#include <fmt/format.h>

#include "engine/data/reader.h"
#include "engine/maths/colour.h"
#include "engine/names/call.h"
#include "engine/names/register.h"

namespace engine {

static std::shared_ptr<void> ReadAnimation(const std::string& path) {
    auto root = ReadJson(path);
    if (!root) return nullptr;
    auto clip = std::make_shared<AnimationClip>();
    auto start = path.find('/') + 1;
    // "clips/farmer/wave.clip.json" becomes "farmer/wave", the name by which animators keep their
    // players.
    clip->name = path.substr(start, path.find(".clip.json") - start);
    Reader(path, *root).Fill(clip.get(), TypeOf<AnimationClip>());
    return clip;
}
// It exists for its initialiser, which registers the reader for clips.
static const bool UNNAMED = AddAssetKind(typeid(AnimationClip), {"clips/", {".clip.json"}, ReadAnimation, false});

// ---- what a track writes --------------------------------------------------------------------------------------------

namespace {

/// Goes into a field along a path such as "colour.a", past everything beside it.
class Way : public Archive {
public:
    explicit Way(std::string_view p) : path(p) {}
    using Archive::Enter, Archive::Value;
    // A colour is offered by its parts, so that "colour.a" reaches one float and leaves the other
    // three alone.
    void Value(Colour& colour) override {
        std::pair<std::string_view, float*> parts[] = {
            {"r", &colour.r}, {"g", &colour.g}, {"b", &colour.b}, {"a", &colour.a}};
        for (auto& [name, part] : parts)
            if (Enter(name)) Value(*part), Leave();
    }
    bool Enter(std::string_view member, std::size_t) override {
        // The dot keeps "col" from matching "colour.a". Entering "colour" leaves "a" of it, and
        // entering "a" then leaves nothing, which is the end of the way.
        if (path != member && !path.starts_with(std::string(member) + ".")) return false;
        taken.push_back(path);
        path.remove_prefix(std::min(path.size(), member.size() + 1));
        return true;
    }
    // Elements of lists are refused, so a way cannot lead into a list.
    bool Enter(std::size_t) override { return false; }
    void Leave() override {
        // Each successful Enter needs its Leave, which brings back the path for the members that
        // follow.
        path = taken.back();
        taken.pop_back();
    }

protected:
    bool AtEnd() const { return path.empty(); }

private:
    std::string_view path;
    std::vector<std::string_view> taken;
};

/// Finds the number at the end of the way, so that a curve can write it directly.
class Finder : public Way {
public:
    using Way::Way, Way::Value;
    void Value(float& v) override {
        if (AtEnd()) number = &v;
    }
    // Stays null where the way ends at something other than a float; the track then writes through
    // Giver.
    float* number = nullptr;
};

/// Puts a clip's value there, whatever the type: numbers become truths, texts become assets and members of
/// enumerations.
class Giver : public Way {
public:
    Giver(std::string_view p, const std::any& v) : Way(p), value(v) {}
    using Way::Value;
    void Value(bool& v) override {
        // Exactly 0.5 is still false.
        Give(v, [](float number) { return number > 0.5f; });
    }
    void Value(int& v) override {
        // Rounds to the nearest whole number, halves away from zero: 1.5 gives 2.
        Give(v, [](float number) { return int(std::lround(number)); });
    }
    void Value(float& v) override { Give(v, std::identity()); }
    void Value(std::string& v) override {
        // Only a text is taken; a number leaves the string as it was.
        if (auto* text = std::any_cast<std::string>(&value); text && AtEnd()) v = *text;
    }
    std::shared_ptr<void> Asset(std::shared_ptr<void> old, const std::type_info& kind) override {
        auto* name = std::any_cast<std::string>(&value);
        // Assets off the way, and values that are not texts, get their old asset back, so the walk
        // changes nothing there.
        return name && AtEnd() ? LoadAsset(kind, *name) : old;
    }

private:
    template<class T>
    void Give(T& v, auto&& from) {
        // The walk also passes fields beside the target, and they must stay untouched. At the
        // target its own type is tried first, then float, then int; a value of another type
        // changes nothing.
        if (!AtEnd()) return;
        if (auto* same = std::any_cast<T>(&value))
            v = *same;
        else if (auto* number = std::any_cast<float>(&value))
            v = from(*number);
        else if (auto* whole = std::any_cast<int>(&value))
            v = from(float(*whole));
    }
    // Only a reference: the value must outlive the giver.
    const std::any& value;
};

/// What a clip can move of an object itself.
struct OwnPart {
    std::string_view name;
    float (*read)(const Object&);
    void (*write)(Object&, float);
};

// The getter and setter are template arguments, so the lambdas capture nothing and can become
// plain function pointers. Writing one axis reads the whole vector first, to keep the other two.
template<auto get, auto set, float Vec3::* axis>
constexpr OwnPart Axis(std::string_view name) {
    return {name, [](const Object& o) { return (o.*get)().*axis; },
            [](Object& o, float v) {
                Vec3 all = (o.*get)();
                all.*axis = v;
                (o.*set)(all);
            }};
}

// The names are compared whole, so "scale" and "scale.x" do not get in each other's way. "scale"
// reads x alone but writes x and y alike, with z at 1.
constexpr OwnPart ownParts[] = {
    Axis<&Object::LocalPosition, &Object::SetLocalPosition, &Vec3::x>("x"),
    Axis<&Object::LocalPosition, &Object::SetLocalPosition, &Vec3::y>("y"),
    Axis<&Object::LocalPosition, &Object::SetLocalPosition, &Vec3::z>("z"),
    Axis<&Object::LocalScale, &Object::SetLocalScale, &Vec3::x>("scale.x"),
    Axis<&Object::LocalScale, &Object::SetLocalScale, &Vec3::y>("scale.y"),
    {"scale", [](const Object& o) { return o.LocalScale().x; }, [](Object& o, float v) { o.SetLocalScale({v, v, 1}); }},
    {"angle", [](const Object& o) { return o.LocalAngles().z; }, [](Object& o, float v) { o.SetLocalAngle(v); }},
};

}  // namespace

// Either curve or steps is set before Aim, which then settles the target: own, isActive, or
// component with field.
struct ClipPlayer::Track {
    const Curve* curve = nullptr;                             // numbers...
    const std::vector<AnimationClip::Step>* steps = nullptr;  // ...or values at moments
    Ref<Object> object;
    const OwnPart* own = nullptr;  // of the object itself...
    bool isActive = false;
    Ref<Component> component;  // ...or of a component
    // It points into the component's memory, so it may be used only while the component lives;
    // ClipPlayer::Write asks before each write.
    float* number = nullptr;   // inside the component
    const Member* field = nullptr;
    std::string_view inside;  // the way from the field to the value; a part of the clip's own text
    // The step written last; -1 is none, so the next one is written whichever it is.
    int lastStep = -1;

    void Write(float time, float weight) {
        if (curve) return WriteNumber(curve->Evaluate(time), weight);
        // The last step at or before the time: with steps at 0 and 1.8, a time of 1 gives step 0.
        // Before the first one it is -1 and nothing is written. The steps must be sorted by time.
        int step = int(std::ranges::upper_bound(*steps, time, {}, &AnimationClip::Step::time) - steps->begin()) - 1;
        // A step is written once when it is reached, whatever the weight, so other code may change
        // the value until the next one.
        if (step >= 0 && std::exchange(lastStep, step) != step) WriteValue((*steps)[std::size_t(step)].value);
    }

    /// False, with an error line, where there is no such thing.
    bool Aim(Object& root, std::string_view path) {
        // A dot may part a component from its field or a child from its own part. The text after
        // the last slash is therefore first tried on the object before that slash, then its
        // beginning as one more child.
        auto slash = path.find_last_of('/'), name = slash == path.npos ? 0 : slash + 1, dot = path.find('.', name);
        auto* owner = name ? root.Child(path.substr(0, slash)) : &root;
        if (owner && AimAt(*owner, path.substr(name))) return true;  // "Face/SpriteRenderer.colour.a"
        auto* child = dot == path.npos ? nullptr : root.Child(path.substr(0, dot));
        return child && AimAt(*child, path.substr(dot + 1));  // "Body/Arm.angle"
    }

private:
    void WriteNumber(float value, float weight) {
        // A weight of 0.25 from 0 towards 10 gives 2.5.
        auto mixed = [&](float before) { return weight >= 1 ? value : before + (value - before) * weight; };
        if (own) {
            float before = own->read(*object);
            // From 350 to 10 the remainder is 20, so before becomes -10 and half the weight gives
            // 0, not 180.
            if (own->name == "angle") before = value - std::remainder(value - before, 360.0f);  // the shorter way round
            own->write(*object, mixed(before));
        } else if (number) {
            *number = mixed(*number);
        } else {
            // Truths, whole numbers and the active switch cannot be mixed, so they take the
            // curve's value at once, even in a fade.
            WriteValue(value);
        }
    }
    void WriteValue(const std::any& value) {
        if (isActive) {
            // The present state is read first, so that a value of an unfit type leaves it as it
            // is. The empty way means that the giver is at its end already.
            bool active = object->Active();
            Giver({}, value).Value(active);
            object->SetActive(active);
        } else if (own) {
            float part = own->read(*object);
            Giver({}, value).Value(part);
            own->write(*object, part);
        } else {
            Giver giver(inside, value);
            field->type->walk(giver, field->in(component.Get()));
        }
    }
    bool AimAt(Object& target, std::string_view what) {
        object = target;
        isActive = what == "active";
        for (auto& part : ownParts)
            if (part.name == what) own = &part;
        if (own || isActive) return true;
        auto dot = what.find('.');
        if (dot == what.npos) return false;
        for (auto& part : target.Components()) {
            // The first component of that type is taken, and the search ends there even if it
            // lacks the field.
            if (part->type().ShortName() != what.substr(0, dot)) continue;
            auto path = what.substr(dot + 1);
            field = part->type().FindField(path.substr(0, path.find('.')));
            if (!field) return false;
            component = *part;
            inside = path.find('.') == path.npos ? std::string_view() : path.substr(path.find('.') + 1);
            // Walked once here, so that a curve on a float needs no walk in each frame.
            Finder finder(inside);
            field->type->walk(finder, field->in(part.get()));
            number = finder.number;
            return true;
        }
        return false;
    }
};

ClipPlayer::ClipPlayer(std::shared_ptr<const AnimationClip> c, Object& o)
    : events(c->events), clip(std::move(c)), object(o) {
    // A path that leads nowhere is logged and left out, and the other tracks still play. The
    // tracks point into the clip's maps, which the player's share of the clip keeps alive.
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
    for (auto& track : tracks)
        if (track->object && !track->component.Gone()) track->Write(time, weight);
}

void ClipPlayer::Fire(float from, float to, bool includingStart) {
    // The start is left out unless asked for, so adjoining stretches share no event: one at 0.5
    // fires from 0.4 to 0.5, but not again from 0.5 to 0.6.
    auto passed = [&](float time) { return (includingStart ? time >= from : time > from) && time <= to; };
    std::vector<ClipEvent> due;  // copies: an event may add or remove others
    std::ranges::copy_if(events, std::back_inserter(due), passed, &ClipEvent::time);
    // Each call may destroy the object or take later events away, so both are looked up again
    // before the next one. Events count as the same by time and call alone.
    for (auto& event : due)
        if (object && std::ranges::count(events, event) &&
            !CallAll(object, event.call, ConstantsFor(object, event.call, event.with, *object)) && !event.optional)
            LogError(fmt::format("clip {}: nothing on {} answers to {}", clip->name, object->name, event.call), object);
    // The name is copied, since the operation called may set callAtEnd anew.
    if (passed(clip->length) && object && !callAtEnd.empty()) CallAll(object, std::string(callAtEnd));
}

}  // namespace engine
