// What the two timers of mission scenes share: a value that moves by one each second of game time, and tells listed
// objects through their handlers "OnTimeTick" (with the value) and "TimeExpired".
#pragma once

#include "game/battle/hud/HudParts.h"

class SecondsTimer : public engine::Behaviour {
public:
    enum class TimerOptionsEnum { Decrement, Increment };
    enum class TimerDisplayOptionsEnum { Standart, RedLabelOnCriticalPeriod };
    friend constexpr const char* EnumList(TimerOptionsEnum) { return "Decrement, Increment"; }
    friend constexpr const char* EnumList(TimerDisplayOptionsEnum) { return "Standart, RedLabelOnCriticalPeriod"; }

    static constexpr const char* TimeExpired = "TimeExpired";
    static constexpr const char* OnTimeTick = "OnTimeTick";
    static constexpr int TickPeriod = 1, TickedCriticalPeriod = 10;

    bool StrartOnStop = true; // cleared, the timer stops before its next wait
    bool StartOnPlay = false;
    float DurationTime = 0;
    TimerOptionsEnum TimerOptions = TimerOptionsEnum::Decrement;
    TimerDisplayOptionsEnum TimerDisplayOptions = TimerDisplayOptionsEnum::Standart;
    std::vector<Ref<engine::Object>> TickCallback, OnTimeExpired;
    Ref<engine::SoundClip> CriticalTickSound;
    bool TimerIsGoing = false;

    void StartTimer(float duration, TimerOptionsEnum option); // a running timer goes on with the new values
    String GetTime() const { return ComputeStringWithTime(DurationTime); }
    static String ComputeStringWithTime(float TotalSeconds); // "02:05"; hours are dropped

protected:
    void OnStarted() override;
    void OnDisabled() override;
    virtual void OnCountedDown(bool critical) {}
    virtual void OnTicked(bool critical) {}
    virtual void OnExpired() {}
    static void Play(const Ref<engine::SoundClip>& clip); // through the main camera's source, if there is one

private:
    engine::Routine Run();
};
