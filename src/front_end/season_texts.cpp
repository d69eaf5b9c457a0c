// The poems of the seasons, for canvases and machines.
#include "content_tables/poems.h"
#include "engine/machine/field.h"
#include "engine/names/register.h"
#include "engine/text/text.h"
#include "fsm_actions/state_machines.h"
#include "ui/verse.h"

/// Shows one of spring's poems, once, a while after it has been switched on.
class UIPoetryViewer : public Component {
public:
    Ref<UIGridText> txtContent;      ///< The poem in the player's language, with its signature,
    Ref<engine::Text> txtEnContent;  ///< and in English.
    Ref<engine::Text> txtTitle;
    Ref<engine::Machine> fsm;  ///< "ShowText" brings the title and the poem into sight; "HideText".
    float delay = 0;
    Ref<engine::CanvasGroup> cgTitle, cgContent;
    bool isShow = false;

    void OnEnable() override {
        if (!isShow) Start(ShowLater());
    }
    void ShowText() {
        modelPoetry = StaticPoetry::GetRandomModelBySceneName(Season::Spring);
        if (!modelPoetry) return;
        if (txtContent) {
            txtContent->SetText(modelPoetry->GetRandomWriterAndPoetry(curPoetryIndex));
            PM_Extensions::SetState(fsm, "ShowText");
        }
        if (txtEnContent) txtEnContent->text = GetPoetryEn();
    }
    void HideText() { PM_Extensions::SetState(fsm, "HideText"); }
    std::string GetPoetryEn() const { return modelPoetry ? modelPoetry->GetWriterAndPoetry_En(curPoetryIndex) : ""; }

private:
    Routine ShowLater() {
        co_await engine::Seconds(delay);
        for (auto& group : {cgTitle, cgContent})
            if (group) group->alpha = 0;
        ShowText();
        isShow = true;
    }
    ModelPoetry* modelPoetry = nullptr;
    int curPoetryIndex = 0;
    DESCRIBE(UIPoetryViewer, (Component),
             (txtContent, txtEnContent, txtTitle, fsm, delay, cgTitle, cgContent, isShow, ShowText, HideText))
};
REGISTER(UIPoetryViewer)

namespace GameFlow {

/// Shows one of the poems about a season or the year, another one each time.
class UIPoetrySeasonViewer : public Component {
public:
    Ref<engine::Text> txtTitle, txtPoetry, txtWriter;
    int preGroup = -1;  ///< Shown last.

    void RefreshWithGroup(int group) {  ///< 0 is the year, 1 spring.
        preGroup = group;
        auto* row =
            group == 0 ? StaticPoetrySeason::GetModel_All() : StaticPoetrySeason::GetModelBySeason(Season(group));
        if (row) RefreshWithModel(*row);
    }
    void RefreshWithModel(const ModelPoetrySeason& row) {
        if (txtTitle) txtTitle->text = row.TitleLocal();
        auto poem = row.GetRandomPoetry();
        if (txtPoetry) txtPoetry->text = poem;
        if (!txtWriter) return;
        for (auto [one, writer] :
             {std::pair(row.PoetryLocal1(), row.WriterLocall()), std::pair(row.PoetryLocal2(), row.WriterLocal2()),
              std::pair(row.PoetryLocal3(), row.WriterLocal3())})
            if (one == poem) txtWriter->text = writer;
    }
    void OnEnable() override {
        if (preGroup != -1) RefreshWithGroup(preGroup);
    }
    DESCRIBE(UIPoetrySeasonViewer, (Component), (txtTitle, txtPoetry, txtWriter, preGroup, RefreshWithGroup))
};
REGISTER(GameFlow::UIPoetrySeasonViewer)

}  // namespace GameFlow

/// Stores what opens the present season: its title, and the words about it.
class PM_GetPrefacePoetry : public engine::AtOnce {
public:
    engine::Field<std::string> storeTitle, storeContent;
    void Do() override {
        if (auto* row = StaticPoetryPreface::GetCurSeasonModel()) Store(*row);
    }

protected:
    virtual void Store(const ModelPoetryPreface& row) { Store(row.TitleLocal(), row.PoetryLocal()); }
    void Store(std::string_view title, std::string_view content) {
        storeTitle.Set(std::string(title));
        storeContent.Set(std::string(content));
    }
    DESCRIBE(PM_GetPrefacePoetry, (AtOnce), (storeTitle, storeContent))
};
REGISTER(PM_GetPrefacePoetry)

/// The same in Chinese, to stand beside a translation.
class PM_GetPrefacePoetryOtherCn : public PM_GetPrefacePoetry {
    void Store(const ModelPoetryPreface& row) override { PM_GetPrefacePoetry::Store(row.Title(), row.Poetry_encn()); }
    DESCRIBE(PM_GetPrefacePoetryOtherCn, (PM_GetPrefacePoetry), ())
};
REGISTER(PM_GetPrefacePoetryOtherCn)
