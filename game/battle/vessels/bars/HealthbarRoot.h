// The place of all health bars on the battle's canvas. Keeps them in the order of their distance, the nearest first,
// and clear of each other.
#pragma once

#include "engine/core/Behaviour.h"

class HealthBar;

class HealthbarRoot : public engine::Behaviour {
public:
    void AddHealthBar(const Ref<HealthBar>& bar);
    void RemoveHealthBar(const Ref<HealthBar>& bar); // and destroys its view

protected:
    void OnFrame() override;

private:
    void ShareOutRoom();

    std::vector<Ref<HealthBar>> _healthBars;
    std::vector<Rect> _taken;
};
