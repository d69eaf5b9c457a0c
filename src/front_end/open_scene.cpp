/*
 * Opens a scene directly, keeping the journey's state in step when its name is a season's, and
 * marks a season as open in the parameter tables.
 */
#include "front_end/open_scene.h"

#include <boost/describe/enum_from_string.hpp>

#include "engine/names/register.h"
#include "front_end/scene_loader.h"
#include "progress/flow_data.h"
#include "tool_core/tables/global_params.h"

static void SkipPreface() {
    auto& progress = FlowData::instance();
    if (progress.IsFirstEnter()) progress.SetTipIndex(FlowData::Preface_);
}

std::shared_ptr<engine::SceneLoad> OpenScene(const std::string& name) {
    if (!engine::SceneIsSound(name)) throw std::runtime_error("the scene " + name + " is missing or damaged");
    auto load = engine::LoadScene(name, engine::LoadMode::Single);
    // enum_from_string writes CurSeason only when the name matches a season; for another scene it
    // returns false and leaves CurSeason as it was.
    Journey::CurSceneIsSeason = boost::describe::enum_from_string(name.c_str(), FlowData::CurSeason);
    if (!Journey::CurSceneIsSeason) return load;
    LoadingManager::EditorSetScene(name);
    load->completed.Add({}, SkipPreface);
    return load;
}

void OpenSeason(Season season) {
    auto params = GlobalParams::instance();
    auto name = engine::EnumName(season);
    for (auto& text : params->stringParams)
        if (text.name == name) text.value = name;
    // Season "Winter" sets the number "WinterOpen" to 1 and lets the text "Winter" name the scene.
    for (auto& number : params->intParams)
        if (number.name == name + "Open") number.value = 1;
    params->Init();
}
