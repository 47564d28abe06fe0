// The way back to the main thread for workers: what they post runs in step 3 of the next frame, in posting order.
#pragma once

#include "base/Event.h"

namespace engine {

class MainThread {
public:
    // Any thread. With an owner the call is dropped when that one is gone by then.
    static void Post(std::function<void()> call);
    static void Post(std::function<void()> call, WeakRef<const Referable> owner);
    static bool IsCurrent();

private:
    friend class Frame;
    friend class App;
    static void RunPosted();
    static void Claim(); // the calling thread is the main one from now on
    static void Drop();
};

} // namespace engine
