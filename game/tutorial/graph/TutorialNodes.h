// The nodes of a tutorial's graph. A step acts and speaks, an event node waits; each then hands control to the runner,
// `SavePoint`. A scene lists where a node leads, one entry for each answer or event, and the runner wires the
// connectors from that:
//
//     <StepNode id="hello" leadsTo="@tapped"><on event="Actions" call="…"/><record field="dialogue" …/></StepNode>
//     <EventNode id="tapped" triggerName="TreeOpened" eventCounter="1" leadsTo="@goodbye"/>
#pragma once

#include "base/Event.h"
#include "base/List.h"
#include "game/tutorial/graph/Dialogue.h"

namespace tutorial {

class Node;

struct Connector {
    Node* homeNode = nullptr;
    std::vector<Connector*> connections; // only the first is followed
};

class Node : public Referable {
public:
    virtual ~Node() = default;

    int workingPath = 0;
    std::vector<Connector> connectors; // two ways in, then the ways out
    float delay = 0;                   // seconds
    uint8_t nodeType = 0;              // bit 0: its time is reported
    String title = "", description = "Description";

    void StartWorking(SavePoint& runner);
    void StopWorking(SavePoint& runner);
    bool IsWorking() const { return _isWorking; }
    bool IsLogged() const { return nodeType & 1; }

    static void Wire(const List<Ref<Node>>& graph);
    void Forget() { leadsTo = {}; } // nodes in a ring would keep each other alive

protected:
    static constexpr size_t WaysIn = 2;

    virtual engine::Routine Work(Ref<SavePoint> runner) = 0;
    virtual size_t FirstExit() const { return WaysIn; }
    virtual void OnStopped() {}
    Node* Behind(size_t connector) const;

    List<Ref<Node>> leadsTo;
    engine::Running workRoutine;
    bool _isWorking = false;
};

class StepNode : public Node {
public:
    Event<> Actions;
    Ref<Dialogue> dialogue = New<Dialogue>();

protected:
    engine::Routine Work(Ref<SavePoint> runner) override;
    size_t FirstExit() const override { return WaysIn + HasAnswers(); }

private:
    bool HasAnswers() const { return dialogue->selectedDialogueID() != 0 && dialogue->buttonCount() > 0; }
};

class EventNode : public Node {
public:
    List<String> triggerName;
    List<int> eventCounter; // how many of each it takes
    bool forEver = false;   // listens on after it has fired

    void EventReceiver(const String& eventName);
    bool IsGlobal() const; // nothing leads here: it listens from the start
    String EventsToString() const;

protected:
    engine::Routine Work(Ref<SavePoint> runner) override;
    void OnStopped() override;

private:
    static constexpr int NoneFired = -1;
    void StartCounting();

    std::vector<int> counterHits;
    int eventResult = NoneFired;
};

// An author's remarks on a graph.
struct TutorialAsset : Referable {
    String customDescription = "";
    List<String> NodeDescriptions;
};

} // namespace tutorial
