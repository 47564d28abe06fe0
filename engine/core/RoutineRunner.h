// Inside of the engine: runs routines and late calls, and ends them with their components.
#pragma once

#include "engine/core/Component.h"

namespace engine {

class RoutineRunner {
public:
    static Running Start(Component& host, Routine routine);
    static Running CallLater(Component& host, float seconds, std::function<void()> call, float every);
    static void StopAll(Component& host);     // routines, not late calls
    static void OwnerSlept(Component& owner); // its object was deactivated
    static void OwnerEnded(Component& owner); // it is being destroyed
    static void RunWaiting();                 // step 7
    static void RunEndOfFrame();              // step 12
    static void Clear();

    static void Wait(Routine::Handle waiting, waits::Wait wait);
    static void WaitFor(Routine::Handle waiting, Routine::Handle inner);
    static void WaitFor(Ending& ending);
    static void WaitFor(Running running);
    static void GoOn(Ending& ending);
    static void Stop(Running running);
    static bool IsDone(Running running);

private:
    struct Run;
    static Run* Find(Running running);
    static Run& Take(Component& host, uint32_t& slot);
    static void Resume(uint32_t slot);
    static void Finish(uint32_t slot);
    static void Break(uint32_t slot, Routine::Handle ended);
};

} // namespace engine
