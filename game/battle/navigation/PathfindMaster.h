// Runs the bots' path searches on a thread of its own, one for each level. Answers come on the main thread in a later
// frame, in the order asked; in stepped time always in the next frame, so that a seeded battle repeats itself.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/battle/navigation/Pathfinder.h"

class PathfindMaster : public engine::Behaviour {
public:
    using PathfindingJobComplete = ::PathfindingJobComplete;
    PathfindMaster();
    ~PathfindMaster() override;

    static Ref<PathfindMaster> GetInstance() { return _instance; } // none outside a level
    // Returns at once. Whoever may be gone before the answer wraps the callback in `Bound`.
    void RequestPathfind(Node* start, Node* target, PathfindingJobComplete completeCallback);
    void EndThread(); // waits for the running search; what was not delivered is dropped

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    struct Worker;

    static inline Ref<PathfindMaster> _instance;
    std::unique_ptr<Worker> _worker;
    std::vector<Pathfinder> _delivering;
};
