// One frame: the order in which everything runs. The engine's other folders plug their part in with a hook of static
// storage, so that the loop needs none of them:
//
//     static const engine::Frame::Hook simulate(engine::Step::Simulate, &StepWorld);
#pragma once

#include "base/Event.h"

namespace engine {

enum class Step : uint8_t {
    Input,        // 1  keys, touches and mouse are fixed for the frame
                  // 2  pending OnStarted
                  // 3  posted work, then Frame::OnIncoming
    Simulate,     // 4  after OnPhysicsStep, up to ten times: simulation, trigger and collision callbacks
    Pointers,     // 5  pointer, drag and focus events
                  // 6  OnFrame    7  routines
    Motion,       // 8  tweens, clips, animators
                  // 9  OnLateFrame
    Layout,       // 10 layout and text of the interface
    Particles,    // 11 particles, trails
    Sounds,       //    sound positions
    Cameras,      //    cameras with their callbacks
    Interface,    //    canvases above all camera output
    Overlay,      //    OnOverlay
    DebugWindows, //
    Present,      //    the picture goes to the window; the first place where it is complete
                  // 12 routines that wait for EndOfFrame
    AfterFrame,   //    checks of the finished frame
                  // 13 destructions, then scene changes
    Saving,       //    preferences and the like
    Count,
};

class Frame {
public:
    static Event<> OnIncoming; // rooms and sockets dispatch here

    class Hook {
    public:
        Hook(Step step, void (*call)(), int order = 0); // lower orders first
    };

    // Runs a whole frame that lasts `seconds`. An exception of a hook is logged and the frame goes on.
    static void Run(double seconds);
    static bool IsRunning();  // false between frames
    static float StepShare(); // how much of the next physics step has passed in this frame, 0 to 1

private:
    static void RunPhysics();
};

// A folder of the engine that has to be set up and taken down with the application. Headless tests start and stop it
// many times in one process: `stop` must leave nothing behind.
class AppPart {
public:
    // Lower orders start first and stop last. Platform and window come at -10, others at 0.
    AppPart(const char* name, void (*start)(), void (*stop)(), int order = 0);
};

} // namespace engine
