// The icons that a panel keeps over the objectives of a match, one for each, made when it is first seen.
#pragma once

#include "base/Map.h"
#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/render/Camera.h"
#include "engine/ui/canvas/CanvasScaler.h"
#include "game/battle/hud/frame/KeepClear.h"
#include "game/battle/vessels/bars/HealthbarRoot.h"
#include "game/core/Utilities.h"

template <class Point, class Icon> class PointMarkers {
public:
    // `fill(point, icon)` shows a point's state and says whether its icon is wanted. Icons of points that are gone or
    // behind the camera are hidden.
    void Update(const Ref<Icon>& iconTemplate, engine::Object& panel, auto fill) {
        for (const auto& [point, marker] : _pointToIconMapping)
            if (!point || !point->Owner().IsActiveInHierarchy()) marker.icon->Owner().SetActive(false);
        Ref<engine::Camera> camera = Utilities::GetCamera();
        if (!camera) return;
        for (const Ref<Point>& point : Point::Instances) {
            Marker& marker = GetMarkerFor(point, iconTemplate, panel);
            Icon& icon = *marker.icon;
            Vec3 onScreen = camera->WorldToScreen(point->Place().Position());
            bool isShown = fill(*point, icon) && onScreen.z > 0;
            icon.Owner().SetActive(isShown);
            if (isShown) icon.Place().SetPosition(ClearOfOthers(onScreen.XY(), marker.lift));
        }
    }

private:
    struct Marker {
        Ref<Icon> icon;
        float lift = 0; // in units of the canvas
    };

    // It hovers above its point: beside controls, and higher where the name of the player's target stands.
    static Vec3 ClearOfOthers(Vec2 point, float& lift) {
        constexpr Rect Ring{-32, 92, 64, 64};
        constexpr float LiftSpeed = 300;
        const float unit = engine::CanvasScaler::PixelsAUnit();
        const Rect room =
            KeepClear::MovedClear({point.x / unit + Ring.x, point.y / unit + Ring.y, Ring.width, Ring.height});
        const std::optional<Rect>& target = HealthbarRoot::TargetRoom();
        float wanted = target && target->Overlaps(room) ? target->Max().y - room.y : 0;
        lift = engine::MoveTowards(lift, wanted, LiftSpeed * engine::Time::Delta);
        return {(room.x - Ring.x) * unit, point.y + lift * unit, 0};
    }

    Marker& GetMarkerFor(const Ref<Point>& point, const Ref<Icon>& iconTemplate, engine::Object& panel) {
        if (!_pointToIconMapping.Has(point))
            _pointToIconMapping.Add(point, {iconTemplate->Owner().Copy({.parent = &panel})->template Find<Icon>()});
        return _pointToIconMapping.At(point);
    }

    Map<Ref<Point>, Marker> _pointToIconMapping;
};
