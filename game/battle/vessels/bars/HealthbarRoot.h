// The place of all health bars on the battle's canvas. Keeps them in the order of their distance, the nearest first,
// and clear of each other.
#pragma once

#include "engine/core/Behaviour.h"

class HealthBar;

class HealthbarRoot : public engine::Behaviour {
public:
    void AddHealthBar(const Ref<HealthBar>& bar);
    void RemoveHealthBar(const Ref<HealthBar>& bar); // and destroys its view
    // Of the bar over the player's target with its words, in units of the canvas from the lower left; or none.
    static const std::optional<Rect>& TargetRoom() { return _targetRoom; }

protected:
    void OnFrame() override;
    void OnDisabled() override { _targetRoom.reset(); }

private:
    void ShareOutRoom();

    std::vector<Ref<HealthBar>> _healthBars;
    std::vector<Rect> _taken;
    static inline std::optional<Rect> _targetRoom;
};
