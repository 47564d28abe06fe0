// Leads a guided missile around what lies between it and its target: it puts nodes beyond the corners of the obstacle
// and aims the missile at one of them. The missile adds it to itself; it is idle until it is given a target.
#pragma once

#include "engine/core/Behaviour.h"

class AdvancedMissile;

class CreateAvoidNode : public engine::Behaviour {
public:
    void SetParamator(float distance, float interval, float switchDistance, bool isDrawRoute);
    void SetTarget(const Ref<engine::Object>& target) { this->target = target; }
    void Initialize(); // removes its nodes

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void Steer();
    void SurroundObstacle(const Bounds& obstacle);
    bool ChooseRoute(Vec3 aim);
    void DrawRoute() const;

    float distanceBetweenObstacle = 0; // of the nodes from the corners
    float createInterval = 0;          // seconds after which they are placed anew
    float interval = 0;                // their age
    bool isDrawRoute = false;
    bool isCreate = false; // they were placed in the last pass
    Ref<engine::Object> target;
    Ref<AdvancedMissile> advancedMissile;
    Ref<engine::Object> parentNode; // of the nodes of all missiles
    std::vector<Ref<engine::Object>> nodes, routeList;
};
