#include "game/tutorial/graph/TutorialNodes.h"

#include "engine/core/Time.h"
#include "engine/sound/AudioSource.h"
#include "game/analytics/GameStatistics.h"
#include "game/core/EventManager.h"
#include "game/tutorial/graph/SavePoint.h"

namespace tutorial {

using namespace engine;

DATA(Node, FIELD(leadsTo), FIELD(delay), FIELD(nodeType), FIELD(title), FIELD(description))
DATA(StepNode, BASE(Node), EVENT(Actions), FIELD(dialogue))
DATA(EventNode, BASE(Node), FIELD(triggerName), FIELD(eventCounter), FIELD(forEver))
DATA(TutorialAsset, FIELD(customDescription), FIELD(NodeDescriptions))

void Node::Wire(const List<Ref<Node>>& graph) {
    for (const Ref<Node>& node : graph)
        node->connectors.assign(node->FirstExit() + node->leadsTo.Count(), {.homeNode = node.TryGet()});
    for (const Ref<Node>& node : graph) {
        size_t exit = node->FirstExit();
        for (const Ref<Node>& next : node->leadsTo) {
            Connector& out = node->connectors[exit++];
            if (!next) continue;
            Connector& in = next->connectors.at(0);
            out.connections.push_back(&in);
            in.connections.push_back(&out);
        }
    }
}

Node* Node::Behind(size_t connector) const {
    if (connector >= connectors.size() || connectors[connector].connections.empty()) return nullptr;
    return connectors[connector].connections.front()->homeNode;
}

void Node::StartWorking(SavePoint& runner) {
    if (IsLogged()) runner.CurrentNodeName = description;
    if (_isWorking) StopWorking(runner);
    _isWorking = true;
    workRoutine = runner.StartRoutine(Work(&runner));
}

void Node::StopWorking(SavePoint& runner) {
    if (IsLogged()) runner.LogTime();
    if (!std::exchange(_isWorking, false)) return;
    workRoutine.Stop();
    OnStopped();
}

// ---- steps

Routine StepNode::Work(Ref<SavePoint> runner) {
    dialogue->buttonResult = Dialogue::Unanswered;
    co_await Seconds(delay * Time::Scale);
    Actions();

    size_t exit = FirstExit();
    if (dialogue->selectedDialogueID() != 0) {
        float timeScale = Time::Scale;
        dialogue->SetActive(true);
        if (dialogue->audioClip) runner->audioSource->PlayOnce(dialogue->audioClip);
        if (HasAnswers()) {
            dialogue->AddButtonListeners();
            co_await Until([this] { return dialogue->buttonResult != Dialogue::Unanswered; });
            dialogue->SetActive(false);
            if (dialogue->pauseGame) Time::Scale = timeScale;
            exit += dialogue->buttonResult;
        }
    }
    Node* next = Behind(exit);
    if (next && next->IsLogged()) runner->LogTime();
    _isWorking = false; // first: the step may lead to itself
    runner->NodeControl(SavePoint::StepFinished, *this, next);
}

// ---- events

void EventNode::StartCounting() {
    counterHits.assign(triggerName.Count(), 0);
    eventResult = NoneFired;
}

Routine EventNode::Work(Ref<SavePoint> runner) {
    StartCounting();
    EventManager::AddListener({this, &EventNode::EventReceiver});
    while (true) {
        co_await Until([this] { return eventResult != NoneFired; });
        Node* target = Behind(WaysIn + eventResult);
        if (forEver) {
            StartCounting();
        } else {
            OnStopped();
            _isWorking = false;
        }
        runner->NodeControl(SavePoint::EventFired, *this, target);
        if (!forEver) break;
    }
    if (IsGlobal()) Keldrath::GameStatistics::OnTutorialStep(runner->TutorialName(), description, "0");
}

void EventNode::OnStopped() { EventManager::RemoveListener({this, &EventNode::EventReceiver}); }

void EventNode::EventReceiver(const String& eventName) {
    for (int i = 0; i < triggerName.Count(); i++) {
        if (triggerName[i] != eventName || ++counterHits[i] < eventCounter[i]) continue;
        eventResult = i;
        return;
    }
}

bool EventNode::IsGlobal() const { return !Behind(0) && !Behind(1); }

String EventNode::EventsToString() const {
    String text = "Event\n\r";
    for (int i = 0; i < std::ssize(counterHits); i++)
        text = text + Format("{}{}: {}", i > 0 ? "\n\r" : "", triggerName[i], counterHits[i]);
    return text;
}

} // namespace tutorial
