// Settings of this device that the profile does not carry, kept in "settings.data". A damaged file is set aside, and
// the defaults count.
#pragma once

#include "base/Event.h"
#include "base/List.h"

template <class T> class GameSetting {
public:
    GameSetting(T value, std::vector<T> allowed, std::function<void()> save)
        : _value(value), _allowed(std::move(allowed)), _save(std::move(save)) {}

    Event<> OnSettingApplied;
    T AppliedValue() const { return _value; }
    bool IsAllowed(T value) const { return std::find(_allowed.begin(), _allowed.end(), value) != _allowed.end(); }
    // Refuses values that are none of the choices; the present one changes nothing.
    void Apply(T value) {
        if (value == _value || !IsAllowed(value)) return;
        _value = value;
        _save();
        OnSettingApplied();
    }

private:
    T _value;
    std::vector<T> _allowed;
    std::function<void()> _save;
};

class GameSettings {
public:
    static GameSettings& Settings(); // read on first use

    GameSetting<int> GraphicsLevel; // 0 to 2, the richness of the scenery
    GameSetting<int> QualityLevel;  // 0 to 3, the sharpness of the picture: see GraphicsController

private:
    GameSettings(int graphicsLevel, int qualityLevel);
    static GameSettings Load();
    void Save() const;
};
