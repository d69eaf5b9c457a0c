/*
 * Plays tunes on the keys of an instrument and checks the notes that the player gives back. Load
 * comes first: it sets curInstrConfig, on which the checks depend, and lays out the keys.
 * OnClickDoStart hands over to the machine, which calls RestartStepDone; StepShow then runs the
 * tune as a routine that opens input at its end. Presses by pointer, keyboard or gamepad meet in
 * InstrPlayingCtrl::OnClick, which judges a note and has the tune repeated or the next one begun.
 * An instrument without tunes just sounds.
 */
#include "puzzles/instr_playing.h"

#include "audio/sound_manager.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "fsm_actions/state_machines.h"
#include "input/cursor.h"
#include "localisation/language.h"
#include "progress/journey.h"

using namespace QvTool::QvExtension;

namespace Puzzle {

class TapOpenInstrPlaying : public TapOpenPanelBase<InstrPlayingCtrl> {
public:
    engine::Asset<SObj_InstrPlaying> levelConfig;
    void OnClickOpenPanel() override { curPanel->Load(levelConfig, Finish()); }
    DESCRIBE(TapOpenInstrPlaying, (TapOpenPanelBase<InstrPlayingCtrl>), (levelConfig))
};

REGISTER(Puzzle::SObj_InstrPlayingStep)
REGISTER(Puzzle::SObj_InstrPlaying)
REGISTER(Puzzle::InstrPlayingItem)
REGISTER(Puzzle::InstrPlayingItem_Pro)
REGISTER(Puzzle::InstrPlayingNode)
REGISTER(Puzzle::InstrPlayingCtrl)
REGISTER(Puzzle::TapOpenInstrPlaying)

// ---- instruments and tunes ------------------------------------------------------------------------------------------

std::string InstrPlayingData::LocalName() const { return std::string(QvSystem::StaticLanguage::GetTxt(text)); }

std::string SObj_InstrPlayingStep::GetElementName(int index) const {
    return Has(index) ? stepConfig.elements[std::size_t(index)].dataName : "";
}
void SObj_InstrPlayingStep::SetElementName(int index, const std::string& name) {
    if (Has(index)) stepConfig.elements[std::size_t(index)].dataName = name;
}

InstrPlayingData SObj_InstrPlaying::Datas::GetData(const std::string& name) const {
    auto found = std::ranges::find(datas, name, &InstrPlayingData::name);
    return found == datas.end() ? InstrPlayingData() : *found;
}
std::string SObj_InstrPlaying::Datas::GetRandomDataName() { return GetRandom(datas, preIndex).name; }

engine::Asset<SObj_InstrPlayingStep> SObj_InstrPlaying::GetStep(int index) {
    // Drawn once and then kept: the tune that is played and the notes that are checked both come
    // from here and have to agree.
    if (realLevelConfigs.empty()) InitRealLevelConfigs();
    return realLevelConfigs.at(std::size_t(index));
}

void SObj_InstrPlaying::InitRealLevelConfigs() {
    realLevelConfigs = levelConfig;
    if (!useRamdomConfig) return;
    for (auto& step : realLevelConfigs) {
        // The copied list still points to the steps of levelConfig. Without a clone the random
        // names would be written into those; distanceTime is kept, and with it the rhythm.
        step = std::make_shared<SObj_InstrPlayingStep>(*step);
        for (auto& note : step->stepConfig.elements) note.dataName = datas.GetRandomDataName();
    }
}

// ---- a key and a note -----------------------------------------------------------------------------------------------

/// A free lute keeps its keys while the player tries another language.
void InstrPlayingItem::OnCreate() {
    QvSystem::StaticLanguage::eventOnChange.Add(*this, [this] { SetText(txtName, data.LocalName()); });
}

void InstrPlayingItem::Init(const InstrPlayingData& ofKey) {
    data = ofKey;
    SetText(txtName, data.LocalName());
    SetText(txtKey, data.key);
}

void InstrPlayingItem::OnClick() {
    // A key that was refused, because input is closed, doesn't light up either.
    if (InstrPlayingCtrl::instance()->OnClick(*this)) Shine();
}

void InstrPlayingItem::Shine() {
    if (!imgPressEff) return;
    StaticQvTimeCount::DoQvTimeCount(
        imgPressEff, 0.5f, [this](float now, float sum) { SetColor(1 - engine::Fraction(now, sum)); }, true);
}

void InstrPlayingItem_Pro::Init(const InstrPlayingData& ofKey) {
    InstrPlayingItem::Init(ofKey);
    // With 7 keys in a row, the key at sibling index 8 gets picture 1. Both lists need a picture
    // for every row, or at() throws.
    auto row = std::size_t(object().SiblingIndex() / rowCount);
    imgBase->sprite = sprsBase.at(row);
    imgPressEff->sprite = sprEffect.at(row);
}

void InstrPlayingNode::Refresh(const InstrPlayingData& data, bool isCorrect) {
    SetActiveSafe(*correct, isCorrect);
    SetActiveSafe(*wrong, !isCorrect);
    SetText(txtTitle, data.LocalName());
}
void InstrPlayingNode::ShowGiven() { SetActiveSafe(*given, true); }
// Runs on disabling too, so a node that is shown again starts blank.
void InstrPlayingNode::ResetInfo() {
    for (auto& mark : {given, correct, wrong}) SetActiveSafe(*mark, false);
    SetText(txtTitle, "");
}

// ---- keyboard and gamepad -------------------------------------------------------------------------------------------

void InstrPlayingCtrl::SetUpDefaults() {
    PuzzlePanel::SetUpDefaults();
    fsmCtrl = object().Get<engine::Machine>();
    levelSL = object().GetBelow<QvTool::SignalLightCtrl>(engine::Search::All);
}

/// Most keys that play a note mean something else on other panels: help, back, the selected button. Here they don't.
void InstrPlayingCtrl::OnCreate() {
    PuzzlePanel::OnCreate();
    // The |= keeps a claim that another listener has made. A press bound to a note counts as taken
    // even when the key stays silent.
    engine::takesPress.Add(*this, [this](const engine::Control& control, bool& taken) {
        taken |= IsOn() && inputState() && TakeNote(control);
    });
}

bool InstrPlayingCtrl::TakeNote(const engine::Control& control) {
    for (std::string note : {"Do", "Re", "Mi", "Fa", "So", "La", "Si"})
        for (auto* row : {"_T", "", "_B"}) {
            // Builds names such as Pipa_Do_T, Pipa_Do and Pipa_Do_B; what follows Pipa_ is also
            // the name of the key in dictAllItem.
            if (!InputAct()["Pipa_" + note + row].IsBoundTo(control)) continue;
            bool isNorth = InputAct()["NorthBtnPress"].IsBoundTo(control);
            GameInput::GameInputManager::CustomCheck();  // no action tells which device this is
            // A gamepad on a free lute drops the row of the binding and takes the chosen one.
            IsFree() && IsGamepad() ? DoTapKeyWithFree(note) : DoTapKey(note + row);
            // The press is claimed as a note, so its second meaning is carried out here.
            if (isNorth) OnBtnNorth();
            return true;
        }
    return false;
}

void InstrPlayingCtrl::DoTapKey(const std::string& name) {
    if (auto key = dictAllItem.find(name); key != dictAllItem.end()) key->second->OnClick();
}
void InstrPlayingCtrl::DoTapKeyWithFree(std::string name) {
    // Row 0 of rowYTarget turns Do into Do_T, row 2 into Do_B; otherwise the plain name stands.
    int row = IndexOf(rowYTarget, mRowY);
    DoTapKey(name + (row == 0 ? "_T" : row == 2 ? "_B" : ""));
}

void InstrPlayingCtrl::OnBtnNorth() {
    if (IsFree()) return;
    for (auto& button : {goBtnStart, goBtnAgain})
        if (button && button->ActiveInScene()) return OnPointerClickHandle(button);
}

void InstrPlayingCtrl::OnGamepad() {
    GameInput::CursorCtrl::HideCursorWithGamePad();
    SetCurRowY(mRowYDefault);
}
void InstrPlayingCtrl::OnKeyboardMouse() { ShowCursor(); }
void InstrPlayingCtrl::OnDisable() {
    PuzzlePanel::OnDisable();
    if (Journey::CurSceneIsSeason && IsGamepad()) ShowCursor();
}

void InstrPlayingCtrl::SetCurRowY(Ref<Object> row) {
    if (!IsGamepad() || !IsFree() || !row || row == mRowY) return;
    mRowY = row;
    if (!goGamePadTip) return;
    auto place = goGamePadTip->Position();
    goGamePadTip->SetPosition({place.x, row->Position().y, place.z});
}
void InstrPlayingCtrl::StepRow(int by) {
    int count = int(rowYTarget.size());
    // Adding count keeps the remainder from going negative: up from row 0 of 3 is (0 - 1 + 3) % 3
    // = 2.
    if (count) SetCurRowY(rowYTarget[std::size_t((IndexOf(rowYTarget, mRowY) + by + count) % count)]);
}

void InstrPlayingCtrl::OnNavigateUp() {
    if (IsFree()) return StepRow(-1);
    for (auto& ear : {goBtnAgain, goBtnOnceMore})
        if (ear && ear->ActiveInScene()) return OnPointerClickHandle(ear);
}
void InstrPlayingCtrl::OnNavigateLeft() {
    if (scriptBtnHelp && inputState() && !IsGamepad()) scriptBtnHelp->OnClickHelp();
}

void InstrPlayingCtrl::SetSelect() { SetToSelection(itemPool.item01); }

// ---- the game -------------------------------------------------------------------------------------------------------

void InstrPlayingCtrl::Load(engine::Asset<SObj_InstrPlaying> config, Finished finished) {
    // Opening the same free lute again leaves everything as it is; one with tunes starts over from
    // the first.
    if (config == curInstrConfig && IsFree()) return;
    curInstrConfig = std::move(config);
    onComplete = std::move(finished);
    curStep = 0;
    isPlaying = false;
    ShowTip("IP_tip_idle");
    HideNode();
    itemPool.HideAll();
    dictAllItem.clear();
    for (auto& data : curInstrConfig->datas.datas) {
        // The size of the map is the next place in the pool. That needs a cleared map and unique
        // names, as a repeated one wouldn't move it on.
        auto key = itemPool.GetItem(int(dictAllItem.size()));
        key->Init(data);
        dictAllItem[data.name] = key;
    }
    if (levelSL) levelSL->InitCount(curInstrConfig->StepCount());
    SetCurWrongStep(0);
}

engine::Asset<SObj_InstrPlayingStep> InstrPlayingCtrl::curStepData() const {
    return curStep < curInstrConfig->StepCount() ? curInstrConfig->GetStep(curStep) : nullptr;
}

bool InstrPlayingCtrl::OnClick(const InstrPlayingItem& key) {
    if (!canInput()) return false;
    QvTool::SoundManager::PlaySound(key.data.clip);
    if (!isPlaying || IsFree()) return true;
    PM_Extensions::SetState(fsmCtrl, "OnPlayerInput");
    // Has to precede IsCorrect and the node: curPlayerIndex is the size minus one, so the first
    // note gives index 0.
    listPlayerInput.push_back(key.data.name);
    SetText(txtTip, "");
    bool isCorrect = IsCorrect(key);
    nodePool.GetItem(curPlayerIndex())->Refresh(key.data, isCorrect);
    isCorrect ? DoCorrect() : DoWrong();
    return true;
}

bool InstrPlayingCtrl::IsCorrect(const InstrPlayingItem& key) const {
    return key.data.name == curStepData()->GetElementName(curPlayerIndex());
}

void InstrPlayingCtrl::DoCorrect() {
    ShowTip("IP_tip_correct");
    // A wrong note restarts the tune, so a full list means that all of it was right. Of 3 notes,
    // the first two return here with input still open.
    if (int(listPlayerInput.size()) < curStepData()->Count()) return;
    Busy();
    if (levelSL) levelSL->LightOn(curStep);
    // Raised after the light, which needs the index of the tune just played.
    if (++curStep < curInstrConfig->StepCount())
        PM_Extensions::SetState(fsmCtrl, "CorrectNext");
    else
        DoFinished();
}

void InstrPlayingCtrl::DoWrong() {
    ShowTip("IP_tip_wrong");
    FadeInText();
    Busy();
    // Counts on across tunes; Load sets it back.
    SetCurWrongStep(mStep + 1);
    PM_Extensions::SetState(fsmCtrl, "RestartStep");
}

void InstrPlayingCtrl::DoFinished() {
    EndDemonstration();  // the player may skip it
    PM_Extensions::SetState(fsmCtrl, "Rest");
    PuzzlePanel::DoFinished();
}

void InstrPlayingCtrl::SetCurWrongStep(int count) {
    // The new count is stored in any case; ShowSkipAfter hears of it if it differs and the lute
    // isn't free.
    if (std::exchange(mStep, count) != count && !IsFree()) ShowSkipAfter(skipWithStep, mStep);
}

void InstrPlayingCtrl::OnClickDoStart() {
    isPlaying = true;
    Busy();
    PM_Extensions::SetState(fsmCtrl, "GameStart");
}
void InstrPlayingCtrl::OnClickListen() {
    if (!inputState()) return;
    PM_Extensions::SetState(fsmCtrl, "ListenAgain");
    RestartStepDone();
}
void InstrPlayingCtrl::RestartStepDone() {
    // Clears the notes given so far, so the repeated tune is judged from its first note.
    HideNode();
    StepShow();
}

// ---- the tune is played ---------------------------------------------------------------------------------------------

void InstrPlayingCtrl::StepShow() {
    ShowTip("IP_tip_listen");
    Busy();
    // A tune still running is stopped first, or two would sound together.
    EndDemonstration();
    if (!doFinished() && !IsCloseing()) demonstration = Start(DoStepShow());
}

Routine InstrPlayingCtrl::DoStepShow() {
    auto step = curStepData();
    for (int i = 0; i < step->Count(); i++) {
        auto& note = step->stepConfig.elements[std::size_t(i)];
        // Gaps of 0, 0.9 and 0.45 put the notes at 0, 0.9 and 1.35 seconds; a later note with a
        // gap of 0 sounds together with the one before.
        if (note.distanceTime > 0) co_await Seconds(note.distanceTime);
        QvTool::SoundManager::PlaySound(curInstrConfig->GetData(note.dataName).clip);
        nodePool.GetItem(i)->ShowGiven();
        // Shine is called directly: OnClick would be refused while input is closed.
        if (auto key = dictAllItem.find(note.dataName); key != dictAllItem.end()) key->second->Shine();
    }
    co_await Seconds(0.7f);  // the last note fades
    PM_Extensions::SetState(fsmCtrl, "StepShowDone");
    // Input opens here, after the last note, so the player can't play into the tune.
    Ready();
    ShowTip("IP_tip_action");
}

void InstrPlayingCtrl::HideNode() {
    listPlayerInput.clear();
    nodePool.HideAll();
}

void InstrPlayingCtrl::ShowTip(const char* key) { SetText(txtTip, std::string(QvSystem::StaticLanguage::GetTxt(key))); }
void InstrPlayingCtrl::FadeInText() { FadeTo(txtTip, 0.5f, 1); }
void InstrPlayingCtrl::FadeOutText() { FadeTo(txtTip, 0.5f, 0); }

}  // namespace Puzzle
