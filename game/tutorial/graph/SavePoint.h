// Runs the tutorial of its scene, on the object "TutorialSystem": decides whether it plays at all, moves control from
// node to node, and records it as done. While one plays, commands wait on the device, so that a tutorial which is given
// up half way leaves no half step behind.
#pragma once

#include "base/Container.h"
#include "base/DateTime.h"
#include "engine/core/Behaviour.h"
#include "game/tutorial/graph/TutorialNodes.h"
#include "sharedlogic/modules/TutorialModule.h"

#include <sstream>

class CommandProcessor;
namespace engine {
class AudioSource;
}
namespace TavrinLib::UI {
class Gui;
}

class SavePoint : public engine::Behaviour {
public:
    using functionCall = std::function<void()>;
    static constexpr uint8_t StepFinished = 10, EventFired = 11; // commands of `NodeControl`
    static constexpr int EveryPath = -1;

    List<Ref<tutorial::Node>> nodes;
    bool oneTimeTutorial = false;
    int tutorialChapter = 0;
    TutorialType tutorialId = TutorialType::battle; // `campaign` is a mission's briefing, which is never recorded
    bool doGlobalEventsAnyway = false;              // also when it is skipped
    Event<> alternateEvent;                         // in place of a one-time tutorial that is done
    List<String> variableKeys, variableValues;
    Ref<engine::AudioSource> audioSource;
    String CurrentNodeName = ""; // of the last logged step

    const Ref<tutorial::Node>& startNode() const { return _startNode; }
    String TutorialName() const { return String(EnumText(tutorialId)); }

    void Reactivate();
    void NodeControl(uint8_t command, tutorial::Node& source, tutorial::Node* target = nullptr);
    void HideAllDialogues(int path, float delay);
    void TriggerEvent(const String& eventName);
    void UnloadScene(); // of a tutorial in the dock, which has its name

    void RegisterThisStep(); // starts the clock that `LogTime` reports
    void LogTime();

    bool IsTutorialDone() const;
    void WriteTutorialDone();
    void UnsetTutorialDone();

    template <class T> bool SetVariable(const String& key, const T& value) { return Store(key, Format("{}", value)); }
    template <class T> T GetVariable(const String& key) const { // throws when the text is no such value
        String text = Stored(key);
        if constexpr (std::is_same_v<T, String>) {
            return text;
        } else {
            T value;
            std::istringstream in(text.ToLower().Std());
            if (!(in >> std::boolalpha >> value) || in.peek() != EOF)
                throw FormatError(Format("The variable {} holds \"{}\"", key, text).Std());
            return value;
        }
    }

protected:
    void OnStarted() override { StartUp(); }
    void OnQuit() override { _holdsSyncing = false; }
    void OnDestroyed() override;

private:
    void StartUp();
    bool IsBriefing() const { return tutorialId == TutorialType::campaign; }
    bool IsSkipped();
    void Play();
    void StartGlobalEvents(int firstPath);
    void Start(tutorial::Node& node, int path);
    void HideBefore(const tutorial::Node& target, int path);
    engine::Routine FunctionCall(functionCall call, float delay);
    engine::Routine DeactivateWithDelay(Ref<tutorial::Dialogue> dialogue, float delay);
    bool Store(const String& key, const String& text); // true for a new key
    String Stored(const String& key) const;

    Service<TutorialModule> _tutorialModule;
    Service<TavrinLib::UI::Gui> _gui;
    Service<CommandProcessor> _commandProcessor;
    Ref<tutorial::Node> _startNode;
    String registerNodeName = "";
    std::optional<DateTime> StepStartTime;
    bool _holdsSyncing = false;
};
