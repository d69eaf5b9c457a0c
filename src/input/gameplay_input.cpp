#include "input/gameplay_input.h"

#include "engine/names/register.h"
#include "engine/reset.h"
#include "engine/ui/navigation.h"
#include "progress/journey.h"

namespace GameInput {

REGISTER(GameInput::GamePlayInput)
REGISTER(GameInput::GamePlaySwitch)

/// On an object of a scene that is no season, but is played like one: these keys are the scene's own, and come back
/// after every window that has had others.
///     {"GameInput.SceneKeys": {"inputType": "Puzzle_Cursor"}}
class SceneKeys : public GamePlaySwitch {
public:
    static inline Ref<SceneKeys> current;
    void OnEnable() override {
        current = *this;
        GamePlaySwitch::OnEnable();
    }
    DESCRIBE(SceneKeys, (GamePlaySwitch), ())
};
REGISTER(GameInput::SceneKeys)

static std::shared_ptr<GamePlayMap> controls;
static std::optional<GamePlayInputType> present;  // none until the first switch, which therefore always applies
static std::vector<GamePlayInputType> navTypes;   // those to go back to, the present one last
static const bool UNNAMED = engine::AtReset([] {
    controls.reset();
    present.reset();
    navTypes.clear();
    SceneKeys::current = {};
});

/// By type; those behind the last one have none.
static const std::vector<std::string_view> mapsOf[] = {{"Camera", "Cursor", "GamePlayButton", "ItemCtrl"},
                                                       {"Pause"},
                                                       {"Puzzle"},
                                                       {"Cursor", "ItemCtrl", "Puzzle"},
                                                       {"Illustration"},
                                                       {"Cursor", "Puzzle"}};

void GamePlayInput::Init() {
    controls = engine::Load<GamePlayMap>("input/GamePlayMap");
    if (!controls) return engine::LogError("input/GamePlayMap is missing or damaged");
    engine::navigation.cursor = {controls, &controls->Cursor()};
    Journey::onSyncLoadStart.Add(*this, [] { controls->Disable(); });
    Journey::onSceneLoadDone.Add(*this, [] {
        present.reset();  // the maps are off, whatever the type was
        DoDefault();
    });
    DoDefault();
}

void GamePlayInput::SwitchAction(GamePlayInputType type) {
    Load();
    if (type == present || !controls) return;
    present = type;
    auto place = std::size_t(type);
    for (auto& map : controls->maps)
        SetEnable(map, place < std::size(mapsOf) && std::ranges::count(mapsOf[place], map.name));
}

void GamePlayInput::DoDefault() {
    if (SceneKeys::current && SceneKeys::current->IsOn()) return SwitchAction(SceneKeys::current->inputType);
    SwitchAction(Journey::CurSceneIsSeason ? GamePlayInputType::GamePlay : GamePlayInputType::Menu);
}

void GamePlayInput::NavigateAction(GamePlayInputType type) {
    SwitchAction(type);
    navTypes.push_back(type);
}

void GamePlayInput::BackNavigateAction() {
    if (!navTypes.empty()) navTypes.pop_back();
    navTypes.empty() ? DoDefault() : SwitchAction(navTypes.back());
}

void GamePlayInput::SetEnable(engine::ActionMap& map, bool enable) { enable ? map.Enable() : map.Disable(); }

GamePlayInputType GamePlayInput::curInputType() { return present.value_or(GamePlayInputType::GamePlay); }

bool GamePlayInput::HasItem() {
    return curInputType() == GamePlayInputType::GamePlay || curInputType() == GamePlayInputType::Puzzle_Item;
}

engine::Vec2 GamePlayInput::GetMoveValue() { return controls ? ActCursor()["Move"].Value() : engine::Vec2(); }

std::shared_ptr<GamePlayMap> GamePlayInput::Controls() { return controls; }
GamePlayMap& GamePlayInput::Maps() { return controls ? *controls : throw engine::MissingReference(); }

}  // namespace GameInput
