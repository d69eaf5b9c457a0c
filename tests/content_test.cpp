// What scene authors write is looked up here, before anybody plays: in the running game a wrong name shows only when
// its moment comes.
#include "content_tables/hints.h"
#include "content_tables/items.h"
#include "content_tables/missions.h"
#include "content_tables/poems.h"
#include "content_tables/resource_assets.h"
#include "engine/animation/animator.h"
#include "engine/data/assets.h"
#include "engine/data/files.h"
#include "engine/data/reader.h"
#include "engine/data/scenes.h"
#include "engine/machine/machine.h"
#include "engine/names/register.h"
#include "presentation/animation_player.h"
#include "presentation/animators.h"
#include "scene_play/count_item.h"
#include "scene_play/flow_behaviour.h"
#include "scene_play/flow_collect_item.h"
#include "scene_play/flow_conditions.h"
#include "scene_play/missions.h"
#include "tests/stage.h"

using engine::Json, engine::Reader;

TEST(GameContent, IsReadWithoutAComplaint) {
    Stage stage;  // fails for every line that names a mistake
    for (auto& name : engine::ContentNames("", ".json")) {
        // The names come without the ending that was asked for, so "x.template.json" is seen here
        // as "x.template". The kind of a file is told by what remains at its end.
        if (name.ends_with(".template")) engine::LoadTemplate(name);
        if (name.ends_with(".asset")) engine::Load<engine::DataAsset>(name + ".json");
        if (name.starts_with("scenes/") && name.ends_with(".scene"))  // elsewhere lie parts of scenes
            engine::ReadObjects(name, *engine::ReadContent(name + ".json"), engine::world.NewScene(name, false));
    }
}

/// Of two fields with one name, only the last counts.
TEST(GameContent, GivesEachFieldOnce) {
    for (auto& file : engine::ContentNames("", ".json")) {
        // Used as a stack: the last entry belongs to the innermost object, so equal names in an
        // outer and an inner object don't clash.
        std::vector<std::vector<std::string>> open;  // the names in each object that is being read
        // The parser calls this while it reads, which is the only chance to see both names, since
        // the finished object keeps one of them. Returning true keeps the value that was read.
        auto look = [&](int, Json::parse_event_t event, Json& json) {
            if (event == Json::parse_event_t::object_start) open.emplace_back();
            if (event == Json::parse_event_t::key) open.back().push_back(json);
            if (event != Json::parse_event_t::object_end) return true;
            // Sorting brings equal names side by side, where adjacent_find sees them. It reports
            // the first such pair of an object; the start of the object's text helps to find the
            // place.
            std::ranges::sort(open.back());
            auto twice = std::ranges::adjacent_find(open.back());
            if (twice != open.back().end())
                ADD_FAILURE() << file << ".json has twice " << *twice << " in " << json.dump().substr(0, 80);
            open.pop_back();
            return true;
        };
        // The two flags make a broken file come back as discarded instead of throwing, and let
        // files contain comments.
        EXPECT_FALSE(Json::parse(*engine::ReadContent(file + ".json"), look, false, true).is_discarded()) << file;
    }
}

// ---- names in files -------------------------------------------------------------------------------------------------

struct Text {
    Reader& reader;     ///< Stands at it.
    std::string field;  ///< The name under which it stands, also as one of a list.
    const Json& record;
    std::string type;  ///< The name under which the record stands.
    std::string text() const { return reader.Now().get<std::string>(); }
};
using SeeText = std::function<void(const Text&)>;

// Walks down from where the reader stands. A list hands on its own field name and record, an
// object becomes the record of its members and its field name becomes their type. So {"PM_X":
// {"markId": ["a", "b"]}} calls `see` twice, with field "markId" and type "PM_X". Each Enter needs
// its Leave, or later errors would be reported at the wrong place.
static void EachText(Reader& reader, const std::string& field, const Json& record, const std::string& type,
                     const SeeText& see) {
    auto& here = reader.Now();
    if (here.is_string()) see({reader, field, record, type});
    for (std::size_t i = 0; here.is_array() && i < here.size(); i++) {
        reader.Enter(i);
        EachText(reader, field, record, type, see);
        reader.Leave();
    }
    if (!here.is_object()) return;
    for (auto& [name, value] : here.items()) {
        reader.Enter(name);
        EachText(reader, name, here, field, see);
        reader.Leave();
    }
}

/// Every text of the game's data.
static void EachText(const SeeText& see) {
    for (auto& name : engine::ContentNames("", ".json"))
        if (auto root = engine::ReadJson(name + ".json")) {
            Reader reader(name + ".json", *root);
            EachText(reader, "", *root, "", see);
        }
}

// Goes through the data twice, because a file may ask for a mark that is set only in a file read
// later. The first round gathers what is said and what can be heard, the second looks up each name
// and reports the unknown ones where they stand.
TEST(GameContent, NamesOnlyWhatThereIs) {
    Stage stage;
    std::set<std::string> said, sounds;  // what conditions can wait for; what can be heard
    auto isAsked = [](const Text& one) {
        auto& record = one.record;
        // Only the last argument of such a call is a question. With ["a", "b"], "b" must be set by
        // somebody, while "a" itself counts as said.
        if (one.field == "with" && record.value("call", "").ends_with("SceneState"))
            return record["with"].back() == one.text();  // the light only looks whether the night was seen
        // The presence of these fields decides, not their value: a record with "isMark": false
        // asks too. Within such a record only markId and countKey are questions.
        bool asks = record.contains("conditionType") || record.contains("isMark") || record.contains("isCountKey") ||
                    one.type.starts_with("PM_CheckMark");
        return asks && (one.field == "markId" || one.field == "countKey");
    };
    // Sounds are named without their top folder, so "sounds/a/b" is known as "a/b".
    for (auto& name : engine::ContentNames("sounds", ".ogg")) sounds.insert(name.substr(name.find('/') + 1));
    EachText([&](const Text& one) {
        // Whatever is not a question counts as said, under whichever field it stands. A question
        // must be left out, or it would answer itself.
        if (!isAsked(one)) said.insert(one.text());
        if (one.field == "name" && one.record.contains("sounds")) sounds.insert(one.text());  // a random group
    });
    // These are added by hand because code sets them, so the walk through the data need not meet
    // them.
    for (auto* byCode : {"Sapling1", "Sapling2", "Sapling3", "SaplingFinish_1", "SaplingFinish_2", "SaplingFinish_3",
                         "Spring_Drop_Token", "Summer_Drop_Token", "Fall_Drop_Token", "Winter_Drop_Token"})
        said.insert(byCode);

    using Knows = std::function<bool(const std::string&)>;
    // The lookups return pointers, which become false when null, that is, when the table has no
    // such id.
    Knows isMission = [](auto& id) { return StaticMission::GetModel(id); };
    Knows isItem = [](auto& id) { return StaticCollection::GetModel(id); };
    Knows isSound = [&](auto& name) { return sounds.contains(name); };
    // The keys are field names. Names in other fields are not looked up, so a new field that
    // refers to one of these tables needs a line here.
    const std::map<std::string, Knows> whoKnows{{"missionId", isMission},
                                                {"sideMissionId", isMission},
                                                {"itemId", isItem},
                                                {"collectionId", isItem},
                                                {"tokenId", isItem},
                                                {"soundName", isSound},
                                                {"sounds", isSound},
                                                {"hintId", [](auto& id) { return StaticHint::GetModel(id); }},
                                                {"poetryId", [](auto& id) { return StaticPoetry::GetModel(id); }},
                                                {"sceneName", engine::SceneExists}};
    EachText([&](const Text& one) {
        auto name = one.text();
        // The value of a variable is known only in the running game, so it can't be looked up
        // here.
        if (name.empty() || name.starts_with('$')) return;  // none, or a variable
        if (isAsked(one) && !said.contains(name)) one.reader.Error("nobody sets " + name);
        auto known = whoKnows.find(one.field);
        if (known != whoKnows.end() && !known->second(name)) one.reader.Error("there is no " + name);
    });
}

TEST(GameContent, TablesAreWhole) {
    Stage stage;
    // Cells are one more than the tabs between them, so empty cells count too: "a", a tab and
    // another tab make three.
    auto cells = [](std::string_view line) { return 1 + std::ranges::count(line, '\t'); };
    for (auto& name : engine::ContentNames("tables", ".tsv")) {
        std::istringstream table(*engine::ReadContent(name + ".tsv"));
        std::string heading, row;
        std::getline(table, heading);
        for (int line = 2; std::getline(table, row); line++)
            EXPECT_EQ(cells(row), cells(heading)) << "cells in " << name << ".tsv:" << line;
    }
}

// ---- movements ------------------------------------------------------------------------------------------------------

static void EachClip(const std::function<void(const engine::AnimationClip&)>& see) {
    for (auto& name : engine::ContentNames("clips", ".clip.json"))
        see(*engine::Load<engine::AnimationClip>(name.substr(name.find('/') + 1)));
}

/// A curve that jumps swings on beyond its keys, unless both have flat tangents.
TEST(GameContent, MirrorsNothingThatShouldVanish) {
    Stage stage;
    EachClip([](auto& clip) {
        for (auto& [path, curve] : clip.curves) {
            if (path.find(".scale") == path.npos) continue;
            // A key below zero means that the mirrored picture is wanted, so the whole curve is
            // left out.
            if (std::ranges::any_of(curve.Keys(), [](auto& key) { return key.value < 0; })) continue;  // it turns round
            // Starting at 0 makes only values below zero count. The curve is sampled every
            // hundredth of a second: a dip to -0.05 between keys 1 and 0 fails, while rounding
            // within a thousandth passes.
            float least = 0;
            for (float time = 0; time < curve.Length(); time += 0.01f) least = std::min(least, curve.Evaluate(time));
            EXPECT_GT(least, -0.001f) << clip.name << ": " << path;
        }
    });
}

TEST(GameContent, CanBeTouchedAsSoonAsItIsSeen) {
    Stage stage;
    EachClip([](auto& clip) {
        for (auto& [path, alpha] : clip.curves) {
            auto end = path.rfind(".alpha");
            // Pairs the two curves by the path before their endings. Where a clip moves only the
            // alpha, or the curve is none of alpha, there is nothing to compare and the loop below
            // doesn't start.
            auto touch = end == path.npos ? clip.curves.end() : clip.curves.find(path.substr(0, end) + ".takesPointer");
            for (float time = 0; touch != clip.curves.end() && time < clip.length; time += 0.05f)
                EXPECT_TRUE(alpha.Evaluate(time) < 0.9f || touch->second.Evaluate(time) > 0.5f)
                    << clip.name << ": " << path << " at " << time;
        }
    });
}

// ---- what is asked of objects ---------------------------------------------------------------------------------------

static bool Hears(const engine::Machine& machine, const std::string& event) {
    auto root = engine::ReadJson("machines/" + machine.file + ".machine.json");
    return root && std::ranges::any_of((*root)["states"], [&](const Json& state) {
               return state.contains("on") && state["on"].contains(event);
           });
}

// Finds the animator through either kind of player; if both are there, the second one decides.
// Without an animator there are no states to compare with, so nothing is refused.
static bool Plays(const Object& target, const std::string& state) {
    Ref<engine::Animator> animator;
    if (auto player = target.Get<QvTool::QvAnim>()) animator = player->anim;
    if (auto player = target.Get<QvTool::QvAnimatorPlayer>()) animator = player->animator;
    return !animator || animator->HasState(state);
}

/// Why that one can't be told to do so; empty if he can. `text` is what he is told with it, if that is written.
static std::string Refusal(Object& target, const std::string& operation, const std::string& text) {
    auto knows = [&](const engine::Type& type) { return type.FindOperation(operation) != nullptr; };
    // An operation may belong to the object itself or to one of its components, so it is refused
    // only if none of them knows it.
    if (!knows(engine::TypeOf<Object>()) &&
        std::ranges::none_of(target.Components(), [&](auto& part) { return knows(part->type()); }))
        return "has no operation " + operation;
    auto machine = target.Get<engine::Machine>();
    // Without a text only the operation can be judged. This is also how callers pass a value that
    // is known only at run time.
    if (text.empty()) return {};
    if (operation == "Play" && !Plays(target, text)) return "has no animation " + text;
    // If there is no machine, the state or event can't be checked, and knowing the operation is
    // enough.
    if (operation == "SetState" && machine && !machine->HasState(text)) return "has no state " + text;
    if (operation == "Send" && machine && !Hears(*machine, text)) return "doesn't hear " + text;
    return {};
}

/// What that one can't do without; empty if it has all.
static std::string Lacks(const Component& part) {
    if (auto* wish = dynamic_cast<const Flow_Behaviour*>(&part); wish && !wish->targetBubble)
        for (auto& step : wish->behaviours)
            if (step.action.actionType == ActionType::ShowBubble) return "its bubbles need a targetBubble";
    if (auto* step = dynamic_cast<const Flow_MultiConditions*>(&part); step && step->endConditions.empty())
        return "without endConditions it has ended from the start";
    return {};
}

/// Looks at all that objects ask of each other, by wired calls and by their machines, and at the windows that they
/// open.
class Asked : public engine::Archive {
public:
    // Walks the fields of each component, then the machines, the children and the windows found on
    // the way. What it gathers about missions, counters and items is compared only later, by
    // LookAtSeason and LookForWhatIsMissing.
    void Look(Object& object) {
        // Windows can open each other in a circle, so each object is entered once.
        if (!seen.insert(&object).second) return;
        for (auto& part : object.Components()) {
            place = fmt::format("{}: {}", PathOf(object), part->type().name);
            isFound = part->type().Is(typeid(Flow_CollectItem));
            // These belong to one component and must be cleared before its fields are walked, or
            // the levels of the last one would count for this one.
            levels.reset(), isRandom = false;
            WalkFields(part.get(), part->type());
            // None means that no list of levels was met, which is fine; 0 means that the lists
            // that count were there but empty.
            if (levels == 0u) engine::LogError(place + " has no levels");
            if (auto lack = Lacks(*part); !lack.empty()) engine::LogError(place + ": " + lack);
            if (auto* wish = dynamic_cast<const Flow_Behaviour*>(part.get()); wish && !wish->missionId.empty())
                (wish->isFinishMission ? fulfilled : wishes).emplace(wish->missionId, place);
            if (auto* end = dynamic_cast<const Flow_FinishMission*>(part.get()))
                fulfilled.emplace(end->missionId, place);
            if (auto* counter = dynamic_cast<const CountItem*>(part.get())) {
                counters.insert(counter->key);
                if (counter->addCountOnFinish) counted.emplace(counter->addCountKey, place);
            }
        }
        for (auto& machine : object.GetAll<engine::Machine>()) Look(*machine);
        for (auto& child : object.Children()) Look(*child);
        // The list is taken out before the loop, because looking at a window can add further
        // windows to the member, and that would upset a loop over it.
        for (auto* window : std::exchange(windows, {})) Look(*window);
    }

    /// What the game makes by itself, such as the curtain, stands in an asset.
    void Look(engine::DataAsset& asset) {
        // While this is set, each object that the asset refers to is looked at like a window,
        // whatever the field is called.
        isAsset = true;
        WalkFields(&asset, engine::Type::Of(typeid(asset)));
        isAsset = false;
        for (auto* object : std::exchange(windows, {})) Look(*object);
    }

    /// A season begins with its own prologue, and its bar and book show whatever is found there.
    void LookAtSeason(Season season) {
        // Must follow the look at the season's scene, which fills in the prologue and the items
        // that are judged here.
        auto name = EnumTools::NameOf(season);
        // The prologue is not ended by a component of the scene, so it is entered here as
        // fulfilled. Otherwise it could be reported as a mission that nobody ends.
        fulfilled.emplace(prologue, "FinishPrologue");
        auto* mission = StaticMission::GetModel(prologue);
        if (!mission || mission->GetSeason() != season) engine::LogError(name + "'s prologue can't be " + prologue);
        auto root = engine::ReadJson("ResManager.asset.json");
        // For Spring the key is "collectionSpring". A season without such an entry is accepted as
        // long as its scene gives no items.
        auto file = root->at("ResManager").value("collection" + name, std::string());
        if (file.empty() && !items.empty()) engine::LogError("ResManager.asset.json names no collection" + name);
        auto icons = file.empty() ? nullptr : engine::Load<ResCollection>(file);
        for (auto& [item, where] : items)
            if (icons && !icons->DictRef().contains(item))
                engine::LogError(fmt::format("{}.asset.json has no icon for {} of {}", file, item, where));
    }
    // Must come last: what is counted or wished for in one scene may have its counter or its end
    // in another, so nothing is missing until everything was looked at.
    void LookForWhatIsMissing() {
        for (auto& [key, who] : counted)
            if (!counters.contains(key)) engine::LogError(who + " counts up what isn't there: " + key);
        for (auto& [mission, who] : wishes)
            if (!fulfilled.contains(mission)) engine::LogError(who + ": nobody ends the mission " + mission);
    }
    // The prelogId walked last, which LookAtSeason expects to be that of its own scene.
    std::string prologue;
    std::map<std::string, std::string> items;  ///< That the player can get, and where.

private:
    using Archive::Enter, Archive::Value;
    // Climbs from the type to its bases, so inherited fields are seen too. The walk of a field
    // calls back the overrides below, which learn from `path` in which field they are.
    void WalkFields(void* object, const engine::Type& whole) {
        for (auto* type = &whole; type; type = type->base)
            for (auto& field : type->fields) {
                Enter(field.name);
                field.type->walk(*this, field.in(object));
                Leave();
            }
    }
    bool Enter(std::string_view member, std::size_t) override { return path.emplace_back(member), true; }
    // An element repeats the name of its list, so path.back() still names the field inside a list,
    // and Leave can drop one step in either case.
    bool Enter(std::size_t) override { return path.push_back(path.back()), true; }
    void Leave() override { path.pop_back(); }
    std::size_t List(std::size_t length) override {
        // Several lists add up: 0 and 3 make 3. Which kind counts depends on useRandomLevel, so
        // that field has to be walked before the lists.
        if (path.back() == (isRandom ? "randomLevels" : "levels")) levels = levels.value_or(0) + length;
        return length;
    }
    void Value(bool& is) override {
        if (path.back() == "useRandomLevel") isRandom = is;
        // One stands for "not empty", so the complaint about missing levels stays away whether the
        // lists come before or after this field.
        if (is && path.back().starts_with("isFree")) levels = 1;  // it needs no series
    }
    engine::Entity* Target(engine::Entity* old, const std::type_info&) override {
        static const std::set<std::string_view> opens{"prbPanel", "prefabPanel", "windowRefer"};
        // Kept for the call and its argument, which are walked after it. A reference to something
        // other than an object leaves it empty, and then nothing is checked.
        target = engine::As<Object>(old);
        if (target && (isAsset || opens.contains(path.back()))) windows.push_back(target.Get());
        return old;
    }
    void Value(std::string& text) override {
        // The operation is checked by itself first, since a call may have no text with it. A
        // "with" that follows is checked again together with the operation remembered here.
        if (path.back() == "call") operation = text, Expect("");
        if (path.back() == "with") Expect(text);
        if (path.back() == "prelogId") prologue = text;
        // A collectionId elsewhere may merely mention an item, so only those count that are found,
        // made or exchanged.
        if (path.back() == "collectionId" && !text.empty() && (isFound || IsGiven())) items.emplace(text, place);
    }
    bool IsGiven() const {  // made of others, or taken in exchange
        return std::ranges::any_of(path, [](auto& step) { return step == "composeItem" || step == "targetItems"; });
    }
    void Expect(const std::string& text) {
        if (target) Ends(*target, operation);
        auto refusal = target && !operation.empty() ? Refusal(*target, operation, text) : "";
        // The front of the path is the field of the component in which the call is wired, however
        // deep the call lies.
        if (!refusal.empty())
            engine::LogError(fmt::format("{}.{}: {} {}", place, path.front(), PathOf(*target), refusal));
    }

    // Calling FinishMission on an object ends the missions of the wishes on that object, so they
    // count as fulfilled although no component names them as ended.
    void Ends(const Object& whom, const std::string& call) {
        if (call != "FinishMission") return;
        for (auto& wish : whom.GetAll<Flow_Behaviour>()) fulfilled.emplace(wish->missionId, place);
    }

    void Look(engine::Machine& machine) {
        machine.HasState("");  // reads its file
        auto file = "machines/" + machine.file + ".machine.json";
        auto root = engine::ReadJson(file);
        if (!root) return;
        Reader reader(file, *root);
        if (!reader.Enter("states")) return;
        for (auto& [name, state] : reader.Now().items()) {
            reader.Enter(name);
            // Each action is judged with the reader standing at it, so that an error names its
            // place in the machine's file.
            reader.Each("do", [&](const engine::Type& type) { Look(reader, type.name, machine); });
            reader.Leave();
        }
    }
    void Look(Reader& action, const std::string& type, engine::Machine& machine) {
        auto& owner = machine.object();
        if (type.starts_with("PM_FinishMission")) {
            auto mission = action.Text("missionId");
            // A mission given as "$x" is replaced by what the variable x of this machine holds
            // now. If there is no such variable, the text stays as written.
            auto* variable = mission.starts_with('$') ? machine.Find<std::string>(mission.substr(1)) : nullptr;
            fulfilled.emplace(variable ? *variable : mission, type);
        }
        auto name = action.Text("target");
        // What a variable or a template stands for appears only in the running game, so such
        // targets are passed over, as is a name that Near doesn't find. No name means the owner
        // itself.
        bool isElsewhere = name.starts_with('$') || name.find(".template") != name.npos;
        auto* whom = isElsewhere ? nullptr : name.empty() ? &owner : owner.Near(name);
        if (!whom) return;
        // Turns a variable into an empty text, for which Refusal judges only the operation.
        auto known = [](std::string text) { return text.starts_with('$') ? std::string() : text; };
        std::string refusal;
        if (type == "engine.PlayAnimation") {
            auto animator = whom->Get<engine::Animator>();
            auto state = known(action.Text("state"));
            // A missing animator is refused even if the state is a variable, since no state could
            // be played then.
            if (!animator || (!state.empty() && !animator->HasState(state))) refusal = "has no animation " + state;
        } else if (type == "PM_CallFSMState") {
            refusal = Refusal(*whom, "SetState", known(action.Text("stateName", "Begin")));
        } else if (type == "engine.Call") {
            Ends(*whom, action.Text("call"));
            auto* with = action.Find("with");
            // Only a single text can be the name of a state, an animation or an event; with other
            // arguments the operation alone is checked.
            bool isText = with && with->size() == 1 && with->front().is_string();
            refusal = Refusal(*whom, action.Text("call"), isText ? known(with->front()) : "");
        }
        if (!refusal.empty()) action.Error(PathOf(*whom) + " " + refusal);
    }

    // Names the object from its root down, as in "Canvas/Bench".
    static std::string PathOf(const Object& object) {
        return object.Parent() ? PathOf(*object.Parent()) + "/" + object.name : object.name;
    }

    std::set<const Object*> seen;
    std::set<std::string> counters;
    std::map<std::string, std::string> counted;            // who wants to count it up
    std::map<std::string, std::string> wishes, fulfilled;  // missions, and who tells of them or ends them
    std::vector<Object*> windows;
    // The field names from the component down to the value being walked; empty between components.
    std::vector<std::string> path;
    // The component being walked, for messages, and the last "call" that was met.
    std::string place, operation;
    Ref<Object> target;
    bool isAsset = false, isFound = false, isRandom = false;
    std::optional<std::size_t> levels;  // in its series; none: it plays none
};

TEST(GameContent, AsksNobodyForWhatHeCantDo) {
    Stage stage;
    Asked asked;
    // Assets and scenes share one Asked, so what an asset's windows fulfil also counts for the
    // missions of the scenes.
    for (auto& name : engine::ContentNames("", ".asset.json"))
        if (auto asset = engine::Load<engine::DataAsset>(name)) asked.Look(*asset);
    for (auto& name : engine::ContentNames("scenes", ".scene.json")) {
        auto& scene = engine::world.NewScene(name, false);
        engine::ReadObjects(name, *engine::ReadContent(name + ".scene.json"), scene);
        // Each season's book answers only for its own scene, so the items start afresh, while
        // missions and counters are kept until the end.
        asked.items.clear();
        for (auto& object : scene.roots) asked.Look(*object);
        Season season{};
        // The last part of the name decides: "scenes/Spring" is a season, and a scene whose name
        // is none gets no such check.
        if (EnumTools::Parse(name.substr(name.rfind('/') + 1), season)) asked.LookAtSeason(season);
    }
    asked.LookForWhatIsMissing();
}

TEST(GameContent, HasTheSixTokensOfEachSeason) {
    Stage stage;
    for (auto season : {Season::Spring, Season::Summer, Season::Fall, Season::Winter}) {
        auto icons = ResManager::GetCollectionData(season);
        if (!icons) continue;  // nobody has begun it
        std::vector<std::string> tokens, shown;
        for (auto id : StaticCollection::instance().allID())
            if (auto& item = *StaticCollection::GetModel(id); item.IsToken() && item.GetSeason() == season)
                tokens.emplace_back(id);
        if (icons->tokenTable)
            for (auto& row : *icons->tokenTable.Rows) shown.push_back(row.name);
        // Compares names and order: a token that is missing, superfluous or swapped fails. Without
        // a tokenTable nothing is shown, which fails as soon as the season has tokens.
        EXPECT_EQ(shown, tokens) << "tokenTable of " << EnumTools::NameOf(season) << "'s Icons.asset.json";
    }
}
