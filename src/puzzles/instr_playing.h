#pragma once
#include <map>

#include "engine/machine/machine.h"
#include "engine/ui/image.h"
#include "engine/ui/pointer_event.h"
#include "puzzles/framework/openers.h"
#include "ui/signal_lights.h"

/// A lute. It plays a few notes, and the player plays them after it, tune by tune; or he plays whatever he likes.
namespace Puzzle {

/// A key of an instrument. What it is called goes by the player's language.
struct InstrPlayingData {
    std::string name;  ///< "Do"; with "_T" an octave higher, with "_B" lower.
    QvTool::AudioClip clip;
    std::string text;  ///< Its name in the language table.
    std::string key;   ///< What is printed on it, such as its letter on the keyboard.

    std::string LocalName() const;
    DESCRIBE(InstrPlayingData, (), (name, clip, text, key))
};

struct InstrPlayingLevelElement {
    std::string dataName;    ///< Of the key.
    float distanceTime = 0;  ///< Seconds since the note before.
    DESCRIBE(InstrPlayingLevelElement, (), (dataName, distanceTime))
};

/// A few notes:
///     {"Puzzle.SObj_InstrPlayingStep": {"stepConfig": {"elements": [["So", 0], ["Mi", 0.9], ["So", 0.45]]}}}
class SObj_InstrPlayingStep : public engine::DataAsset {
public:
    struct InstrPlayingLevelStep {
        std::vector<InstrPlayingLevelElement> elements;
        DESCRIBE(InstrPlayingLevelStep, (), (elements))
    } stepConfig;

    int Count() const { return int(stepConfig.elements.size()); }
    std::string GetElementName(int index) const;  ///< Empty beyond the end.
    void SetElementName(int index, const std::string& name);

private:
    bool Has(int index) const { return index >= 0 && index < Count(); }
    DESCRIBE(SObj_InstrPlayingStep, (engine::DataAsset), (stepConfig))
};

/// An instrument, and the tunes that are learned on it. Without any it is free.
class SObj_InstrPlaying : public engine::DataAsset {
public:
    using Steps = std::vector<engine::Asset<SObj_InstrPlayingStep>>;
    struct Datas {
        std::vector<InstrPlayingData> datas;
        int preIndex = -1;  // drawn last

        int Count() const { return int(datas.size()); }
        InstrPlayingData GetData(const std::string& name) const;  ///< An empty one, if there is none.
        std::string GetRandomDataName();
        DESCRIBE(Datas, (), (datas))
    } datas;
    Steps levelConfig;
    bool useRamdomConfig = false;  ///< Other notes in the same rhythm: drawn once, from all keys.

    int StepCount() const { return int(levelConfig.size()); }
    bool IsFree() const { return levelConfig.empty(); }
    InstrPlayingData GetData(const std::string& name) const { return datas.GetData(name); }
    engine::Asset<SObj_InstrPlayingStep> GetStep(int index);

private:
    void InitRealLevelConfigs();
    Steps realLevelConfigs;
    DESCRIBE(SObj_InstrPlaying, (engine::DataAsset), (datas, levelConfig, useRamdomConfig))
};

/// A key to press.
class InstrPlayingItem : public Component, public engine::PointerDownHandler {
public:
    InstrPlayingData data;
    Ref<engine::Text> txtName, txtKey;
    Ref<engine::Image> imgPressEff;  ///< Shines, and fades, whenever it sounds.

    void OnCreate() override;
    virtual void Init(const InstrPlayingData&);
    void OnClick();
    void Shine();
    void SetColor(float alpha) { QvTool::QvExtension::SetAlpha(imgPressEff, alpha); }
    void HandlePointerDown(engine::PointerEvent& event) override {
        if (event.button == 0) OnClick();
    }
    DESCRIBE(InstrPlayingItem, (Component), (txtName, txtKey, imgPressEff))
};

/// The same with other pictures in each row.
class InstrPlayingItem_Pro : public InstrPlayingItem {
public:
    Ref<engine::Image> imgBase;
    int rowCount = 7;  ///< Keys in a row.
    std::vector<std::shared_ptr<engine::Sprite>> sprsBase, sprEffect;

    void Init(const InstrPlayingData&) override;
    DESCRIBE(InstrPlayingItem_Pro, (InstrPlayingItem), (imgBase, rowCount, sprsBase, sprEffect))
};

/// A place for each note of the tune.
class InstrPlayingNode : public Component {
public:
    Ref<Object> given, correct, wrong;  ///< Heard; played rightly or wrongly.
    Ref<engine::Text> txtTitle;

    void Refresh(const InstrPlayingData&, bool isCorrect);
    void ShowGiven();
    void ResetInfo();
    void OnDisable() override { ResetInfo(); }
    DESCRIBE(InstrPlayingNode, (Component), (given, correct, wrong, txtTitle))
};

/// All keys and buttons that have a note only sound, as long as it is open. Its machine leads through the game:
///     "GameStart", "CorrectNext", "RestartStep"  end by calling RestartStepDone: nobody else has the lute play
///     "StepShowDone"                             it has played, and the player's turn begins
///     "OnPlayerInput", "ListenAgain"             he has played a note; he wants to hear it all again
///     "Rest"                                     no more notes are awaited
class InstrPlayingCtrl : public PuzzlePanel<InstrPlayingCtrl> {
public:
    using ItemPool = QvTool::MonoPool<InstrPlayingItem>;
    using NodePool = QvTool::MonoPool<InstrPlayingNode>;

    Ref<engine::Machine> fsmCtrl;
    Ref<engine::Text> txtTip;
    ItemPool itemPool;
    NodePool nodePool;
    Ref<QvTool::SignalLightCtrl> levelSL;    ///< A light for each tune.
    Ref<Object> goBtnStart, goBtnAgain;      ///< North on a gamepad presses the one that shows, if it is no note.
    Ref<Object> goBtnOnceMore;               ///< Stands in for "again" once the player has begun, when north is a note.
    std::vector<Ref<Object>> rowYTarget;     ///< Where the rows lie, from the top. On a free lute a gamepad plays one
    Ref<Object> mRowYDefault, goGamePadTip;  ///< of them, at first this one; the second marks it.
    QvTool::EnableVariable<int> skipWithStep{5};  ///< Wrong notes until one may skip it.

    engine::Asset<SObj_InstrPlaying> curInstrConfig;
    bool isPlaying = false;  ///< The game has begun; before, every key just sounds.
    int curStep = 0;
    std::vector<std::string> listPlayerInput;  ///< Of this tune.

    void Load(engine::Asset<SObj_InstrPlaying>, Finished);
    bool IsFree() const { return curInstrConfig && curInstrConfig->IsFree(); }

    bool OnClick(const InstrPlayingItem&);  ///< Whether the key sounds.
    void DoTapKey(const std::string& name);
    void DoTapKeyWithFree(std::string name);  ///< In the chosen row.

    // For buttons and the machine.
    void OnClickDoStart();
    void OnClickListen();
    void RestartStepDone();
    void OnNavigateUp();  ///< The row above; with a song, all is heard again.
    void OnNavigateDown() { StepRow(1); }
    void OnNavigateLeft();  ///< The help. A gamepad has a button for that.
    void SetSelect();  ///< The keys: nothing leads from there to a button.
    void FadeInText();
    void FadeOutText();

    void SetUpDefaults() override;
    void OnCreate() override;
    void OnDisable() override;
    void OnWindwowDoClose() override { EndDemonstration(); }
    void DoFinished() override;
    void OnGamepad() override;
    void OnKeyboardMouse() override;
    void OnBtnNorth() override;

private:
    int curPlayerIndex() const { return int(listPlayerInput.size()) - 1; }
    engine::Asset<SObj_InstrPlayingStep> curStepData() const;
    bool TakeNote(const engine::Control&);
    bool IsCorrect(const InstrPlayingItem&) const;  ///< The key that was pressed last.
    void DoCorrect();
    void DoWrong();
    void StepShow();
    void EndDemonstration() { Stop(std::exchange(demonstration, 0)); }
    Routine DoStepShow();
    void HideNode();
    void ShowTip(const char* key);
    void SetCurWrongStep(int count);
    void SetCurRowY(Ref<Object> row);
    void StepRow(int by);

    std::map<std::string, Ref<InstrPlayingItem>> dictAllItem;  // by the names of their notes
    Ref<Object> mRowY;
    int mStep = 0;  // wrong notes so far
    engine::RoutineNumber demonstration = 0;
    DESCRIBE(InstrPlayingCtrl, (PuzzlePanel<InstrPlayingCtrl>),
             (fsmCtrl, txtTip, itemPool, nodePool, levelSL, goBtnStart, goBtnAgain, goBtnOnceMore, rowYTarget,
              mRowYDefault, goGamePadTip, skipWithStep, curStep, IsFree, OnClickDoStart, OnClickListen, RestartStepDone,
              OnNavigateUp, OnNavigateDown, OnNavigateLeft, SetSelect, FadeInText, FadeOutText))
};

}  // namespace Puzzle
