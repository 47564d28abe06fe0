#include "game/tutorial/graph/SavePoint.h"

#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "engine/sound/AudioSource.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/launch/ConnectAndJoinRandom.h"
#include "game/battle/match/GameModeHelper.h"
#include "game/core/EventManager.h"
#include "game/core/PlayerPrefsExtended.h"
#include "game/kit/framework/Gui.h"
#include "game/kit/framework/UiEmpty.h"
#include "game/services/gameserver/CommandProcessor.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

COMPONENT(SavePoint, FIELD(nodes), FIELD(_startNode), FIELD(oneTimeTutorial), FIELD(tutorialChapter), FIELD(tutorialId),
          FIELD(doGlobalEventsAnyway), EVENT(alternateEvent), FIELD(variableKeys), FIELD(variableValues),
          HANDLER(Reactivate), HANDLER(TriggerEvent), HANDLER(UnloadScene), HANDLER(RegisterThisStep), HANDLER(LogTime),
          HANDLER(WriteTutorialDone), HANDLER(UnsetTutorialDone))

namespace Issue = SharedLogicCommand::TutorialModule;

namespace {
// As stored profiles count them. No shipped tutorial has the second: its materials would be a reward that nothing
// announces.
constexpr int FirstBattleChapter = 1, BasesChapter = 7;

template <class Kind> bool IsExactly(const tutorial::Node& node) { return typeid(node) == typeid(Kind); }
} // namespace

// ---- the start

void SavePoint::Reactivate() {
    SetEnabled(true);
    StartUp();
}

void SavePoint::StartUp() {
    EventManager::Initialize();
    tutorial::Node::Wire(nodes);
    HideAllDialogues(EveryPath, 0);
    if (!audioSource) audioSource = Owner().Add<engine::AudioSource>();
    audioSource->spatial = false;
    _gui->Close<Keldrath::UiEmpty>();
    _gui->ClearSemiBattleScreenIfExists();

    if (!IsSkipped()) return Play();
    if (doGlobalEventsAnyway) return StartGlobalEvents(0);
    if (!IsBriefing() || ConnectAndJoinRandom::CampaignMissionId != "c1_m0_easy") return;
    auto throttle = std::ranges::find_if(nodes, [](const auto& node) { return node->description == "SpeedTutor"; });
    if (throttle != nodes.end()) (*throttle)->StartWorking(*this);
}

bool SavePoint::IsSkipped() {
    if (oneTimeTutorial && IsTutorialDone()) {
        alternateEvent();
        SetEnabled(false);
        Log::Info("This One-Time Tutorial was already done");
        return true;
    }
    // The last mission's id outlives it, and says nothing about the dock's tutorials.
    if (!IsBriefing() || ConnectAndJoinRandom::CampaignMissionId.IsNullOrEmpty()) return false;
    if (GameModeHelper::SkipsBriefing()) return true;
    PlayerPrefsExtended::SetInt(GameModeHelper::BriefingKey(), 1);
    return false;
}

void SavePoint::Play() {
    if (nodes.IsEmpty()) {
        Log::Warning("<b><color=red><size=13>There are no nodes in this Tutorial</size></color></b>\n\r"
                     "Create some by right-clicking the Tutorial Editor Window");
    } else if (!_startNode) {
        Log::Warning("<b><color=red><size=13>No Startnode defined</size></color></b>\n\r"
                     "Right click a Node and choose 'Start here'");
    } else {
        Start(*_startNode, 0);
        _holdsSyncing = !IsBriefing();
        if (_holdsSyncing) _commandProcessor->SetSyncAllowed(false);
    }
    StartGlobalEvents(_startNode ? 1 : 0);
}

void SavePoint::StartGlobalEvents(int firstPath) {
    for (const Ref<tutorial::Node>& node : nodes)
        if (IsExactly<tutorial::EventNode>(*node) && static_cast<tutorial::EventNode&>(*node).IsGlobal())
            Start(*node, firstPath++);
}

void SavePoint::Start(tutorial::Node& node, int path) {
    node.workingPath = path;
    node.StartWorking(*this);
}

// A tutorial that is left early must not keep all later commands from the server.
void SavePoint::OnDestroyed() {
    if (_holdsSyncing && _commandProcessor) _commandProcessor->SetSyncAllowed(true);
    for (const Ref<tutorial::Node>& node : nodes) node->Forget();
}

void SavePoint::UnloadScene() { engine::Scenes::Unload(TutorialName()); }
void SavePoint::TriggerEvent(const String& eventName) { EventManager::TriggerEvent(eventName); }

// ---- from node to node

void SavePoint::NodeControl(uint8_t command, tutorial::Node& source, tutorial::Node* target) {
    int path = source.workingPath;
    if (command == StepFinished) {
        if (!target) return HideAllDialogues(path, 0);
        HideBefore(*target, path);
        Start(*target, path);
    } else if (command == EventFired && target) {
        HideBefore(*target, EveryPath);
        if (target->IsWorking()) return;
        for (const Ref<tutorial::Node>& node : nodes)
            if (node.TryGet() != &source && node->workingPath == path) node->StopWorking(*this);
        HideAllDialogues(path, 0);
        Start(*target, path);
    }
}

// Dialogues stay until the next step acts, and while an event is waited for.
void SavePoint::HideBefore(const tutorial::Node& target, int path) {
    if (!IsExactly<tutorial::StepNode>(target)) return;
    if (target.delay == 0) return HideAllDialogues(path, 0);
    StartRoutine(FunctionCall([this, path] { HideAllDialogues(path, 0); }, target.delay));
}

void SavePoint::HideAllDialogues(int path, float delay) {
    for (const Ref<tutorial::Node>& node : nodes) {
        if (!IsExactly<tutorial::StepNode>(*node) || (path != EveryPath && node->workingPath != path)) continue;
        const Ref<tutorial::Dialogue>& dialogue = static_cast<tutorial::StepNode&>(*node).dialogue;
        if (delay > 0)
            StartRoutine(DeactivateWithDelay(dialogue, delay));
        else
            dialogue->SetActive(false);
    }
}

engine::Routine SavePoint::FunctionCall(functionCall call, float delay) {
    co_await engine::Seconds(delay * engine::Time::Scale);
    call();
}

engine::Routine SavePoint::DeactivateWithDelay(Ref<tutorial::Dialogue> dialogue, float delay) {
    co_await engine::Seconds(delay);
    dialogue->SetActive(false);
}

// ---- what is recorded

void SavePoint::RegisterThisStep() {
    registerNodeName = CurrentNodeName;
    StepStartTime = DateTime::UtcNow();
}

void SavePoint::LogTime() {
    if (IsBriefing() || !StepStartTime) return;
    double seconds = (DateTime::UtcNow() - *std::exchange(StepStartTime, {})).TotalSeconds();
    Keldrath::GameStatistics::OnTutorialStep(TutorialName(), registerNodeName, Format("{}", seconds));
}

bool SavePoint::IsTutorialDone() const { return !IsBriefing() && _tutorialModule->IsTutorialCompleted(tutorialId); }

void SavePoint::WriteTutorialDone() {
    if (IsBriefing()) return;
    if (_tutorialModule->CurrentChapter() == tutorialChapter) {
        if (tutorialChapter == FirstBattleChapter) Issue::SetFirstBattleFinished();
        if (tutorialChapter == BasesChapter) {
            Issue::SetNeedBasesTutorial(false);
            Issue::GivePlayerTutorialMaterial();
        }
        Issue::SetChapter(tutorialChapter + 1);
    }
    bool isTraining = tutorialId == TutorialType::battle;
    if (isTraining && !IsTutorialDone()) Issue::SetIsFirstAfterBattleTutorial(true);
    Issue::CompleteTutorialByIdSL(TutorialName());
    if (isTraining && _tutorialModule->IsFirstAfterBattleTutorial())
        SharedLogicCommand::FirstUserExperienceModule::ShowHints();
    _holdsSyncing = false;
    _commandProcessor->SetSyncAllowed(true);
    engine::Time::Scale = 1;
}

void SavePoint::UnsetTutorialDone() {
    if (IsBriefing()) return;
    if (_tutorialModule->CurrentChapter() == tutorialChapter)
        Issue::SetChapter(tutorialChapter == FirstBattleChapter ? -1 : tutorialChapter - 1);
    Issue::ResetTutorialByIdSL(TutorialName());
}

// ---- variables

bool SavePoint::Store(const String& key, const String& text) {
    int place = variableKeys.IndexOf(key);
    if (place >= 0) {
        variableValues[place] = text;
    } else {
        variableKeys.Add(key);
        variableValues.Add(text);
    }
    return place < 0;
}

String SavePoint::Stored(const String& key) const {
    int place = variableKeys.IndexOf(key);
    return place >= 0 ? variableValues[place] : String("");
}
