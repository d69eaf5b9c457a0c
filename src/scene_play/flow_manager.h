#pragma once
#include "progress/flow_data.h"
#include "tool_core/scene/singleton.h"

class Flow_CollectItem;

/// Every season scene has one: what happens there is stored within five seconds, and when the player pauses, quits or
/// leaves.
class FlowManager : public Singleton<FlowManager> {
public:
    Season editorSeason = Season::Spring;               ///< For authors only.
    bool skipFirstEnter = false;                        ///< The season begins without its preface.
    std::string prelogId;                               ///< The mission of its prologue.
    std::vector<Ref<Flow_CollectItem>> countDownItems;  ///< Things that ripen.
    static inline bool needSaveScene = false;           ///< The player's progress here is not yet stored.

    static Season CurSeason() { return FlowData::CurSeason; }
    static void SaveSceneData() { needSaveScene = true; }
    static void SceneDataSaved() { needSaveScene = false; }

    void SaveCameraInfo();
    void SaveData();
    void SetAndSave();  ///< Now.
    void BackToMenu();
    bool IsPrelogFlow() const;
    void AddCollectionCoundDown(Ref<Flow_CollectItem>);
    void RemoveCollectionCoundDown(Ref<Flow_CollectItem>);

    void Init() override;
    void OnEnable() override { Start(StoreNews()); }
    void OnPause() override { SetAndSave(); }
    void OnQuit() override { SetAndSave(); }
    void OnDestroy() override { SetAndSave(); }

private:
    Routine StoreNews();
    Season season = Season::Spring;
    DESCRIBE(FlowManager, (Singleton<FlowManager>),
             (editorSeason, skipFirstEnter, prelogId, countDownItems, SaveCameraInfo, SaveData, SetAndSave, BackToMenu))
};
