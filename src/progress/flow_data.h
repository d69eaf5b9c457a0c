#pragma once
#include "engine/maths/vector.h"
#include "engine/object/component.h"
#include "progress/season.h"
#include "tool_core/records/saved_fields.h"

BOOST_DEFINE_ENUM_CLASS(ED_FlowData, DictTipIndex, DictTiptState, DictCamInfo, LastScene, FourLeafCount,
                        LastIsSelectSeason, FourLeafMarks, SolarTermsStep, SeasonStep)

/// How far the player has come through the year: the chapter of each season, what the menus have unlocked, and where
/// the camera stood. Chapters 0 to 5 are a season's six solar terms.
class FlowData : public QvTool::TypedRecord<FlowData, ED_FlowData> {
    using Key = ED_FlowData;

public:
    static constexpr int DontEnterScene_ = -2, Preface_ = -1, Finished_ = 6;

    static inline Season CurSeason = Season::Spring;  ///< The one being played, or played last in this run.
    static std::string CurSeasonName();

    // Chapters. Seasons go by their names.
    int GetFlowIndex(std::string_view sceneName);
    int GetFlowIndex() { return GetFlowIndex(CurSeasonName()); }
    bool HasFlowIndex(Season season);
    bool IsFirstEnter(std::string_view sceneName) { return GetFlowIndex(sceneName) == DontEnterScene_; }
    bool IsFirstEnter() { return IsFirstEnter(CurSeasonName()); }
    bool IsPrefaceFlow(std::string_view sceneName) { return GetFlowIndex(sceneName) == Preface_; }
    bool IsPrefaceFlow() { return IsPrefaceFlow(CurSeasonName()); }
    bool IsFinishedFlow(std::string_view sceneName) { return GetFlowIndex(sceneName) >= Finished_; }
    bool IsFinishedFlow() { return IsFinishedFlow(CurSeasonName()); }
    bool IsFinishedSeason(Season season);
    void SetTipIndex(const std::string& sceneName, int index);
    void SetTipIndex(int index);  ///< Of the current season; also unlocks what is reached by it.
    void ResetTipIndex(Season season);
    void BeginAnew(Season season);  ///< With its first term; if it was never begun, with its preface.
    StaticEvent<int> onFlowIndex;

    // Whether the buttons and bars of the scene were shown. At first they are hidden.
    int GetGameElementState();
    bool IsHideTip() { return GetGameElementState() == 0; }
    void SetGameElementState(bool isShow);

    // The camera of the current season.
    void SetCameraPos(float x, float y, float z);
    engine::Vec3 GetCameraPos();
    void SetCameraZoom(float zoom);
    float GetCameraZoom();
    engine::Vec2 ParseCameraPosInfo(Season season);  ///< As stored for any season.
    float ParseCameraZoom(Season season);

    // The season played last.
    void SetLastSence(Season season);
    Season GetLastSence();  ///< Spring before the first game.
    bool HasGameData();     ///< A season was played, and this version knows it.
    bool IsPlayerSelectSeason() { return LastIsSelectSeason != 0; }  ///< It was entered from a menu.

    // Four-leaf clovers: one a season.
    void AddFourLeafCount();
    void AddFourLeafCount(Season season);
    void CheckFourLeafCount();  ///< Takes over the plain count of older records.
    int GetFourLeafCount() { return int(FourLeafMarks->size()); }

    // What the menus offer. Solar terms count 1 to 24 over the year.
    static void UnlcckSolarTermsOrSeason(int num);  ///< 1 to 6: a term of the current season; above: the next season.
    static bool IsUnlockSolarTerms(int num);
    static bool CanSelectSeason(Season season);

    std::string GetDefaultValue(Key) const override;
    using TypedRecord::LoadData;
    bool LoadData(const std::string& jsonText) override;

    Parsed<QvTool::SavedMap<int>> DictTipIndex{*this, Key::DictTipIndex}, DictTiptState{*this, Key::DictTiptState};
    Parsed<QvTool::SavedMap<std::string>> DictCamInfo{*this, Key::DictCamInfo};  ///< "SpringPos:1.5|-2,SpringZoom:10"
    Parsed<QvTool::SavedList> FourLeafMarks{*this, Key::FourLeafMarks};
    Field<std::string> LastScene{*this, Key::LastScene};
    Field<int> FourLeafCount{*this, Key::FourLeafCount}, LastIsSelectSeason{*this, Key::LastIsSelectSeason},
        SolarTermsStep{*this, Key::SolarTermsStep}, SeasonStep{*this, Key::SeasonStep};
};
extern template class QvTool::LocalData<FlowData, ED_FlowData>;
extern template class QvTool::TypedRecord<FlowData, ED_FlowData>;
