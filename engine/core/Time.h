// The clocks. Game time is scaled and stands still at `Scale` 0; real time is neither scaled nor capped. Only `Scale`
// and `TargetRate` are for others to write.
#pragma once

namespace engine {

struct Time {
    static inline float Delta = 0; // length of this frame, at most 1/6 s of real time; in physics callbacks `Step`
    static inline float Game = 0;  // seconds since the start
    static inline float RealDelta = 0;
    static inline float Real = 0;
    static inline float Scale = 1;
    static constexpr float Step = 1.f / 60;
    static inline float StepTime = 0; // the physics clock
    static inline int StepCount = 0;
    static inline int FrameNumber = 0;
    static inline int TargetRate = 30; // frames a second; -1: the display's
    static inline float SinceSceneLoad = 0;

private:
    friend class App;
    friend class Frame;
    friend class RoutineRunner;
    friend class Scenes;
    static void Advance(double realSeconds);
    static void Reset();
    static inline double _game = 0, _real = 0, _stepsDue = 0, _sceneLoaded = 0; // sums, too fine for floats
};

} // namespace engine
