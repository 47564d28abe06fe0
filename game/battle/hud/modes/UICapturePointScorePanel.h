// Shows a small flag for every capture zone that has an owner, in the row of the player's team or of the other.
#pragma once

#include "base/Map.h"
#include "engine/core/Behaviour.h"

class CapturePoint;

class UICapturePointScorePanel : public engine::Behaviour {
protected:
    void OnFrame() override;

private:
    engine::Object& GetIconFor(const Ref<CapturePoint>& point);

    Ref<engine::Object> _controlPointIconPrefab;
    Ref<engine::Transform> _enemyControlPointsRoot, _alliedControlPointsRoot;
    Map<Ref<CapturePoint>, Ref<engine::Object>> _controlPointToIconMapping;
};
