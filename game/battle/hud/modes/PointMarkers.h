// The icons that a panel keeps over the objectives of a match, one for each, made when it is first seen.
#pragma once

#include "base/Map.h"
#include "engine/render/Camera.h"
#include "engine/ui/canvas/CanvasScaler.h"
#include "game/battle/hud/frame/KeepClear.h"
#include "game/core/Utilities.h"

template <class Point, class Icon> class PointMarkers {
public:
    // `fill(point, icon)` shows a point's state and says whether its icon is wanted. Icons of points that are gone or
    // behind the camera are hidden.
    void Update(const Ref<Icon>& iconTemplate, engine::Object& panel, auto fill) {
        for (const auto& [point, icon] : _pointToIconMapping)
            if (!point || !point->Owner().IsActiveInHierarchy()) icon->Owner().SetActive(false);
        Ref<engine::Camera> camera = Utilities::GetCamera();
        if (!camera) return;
        for (const Ref<Point>& point : Point::Instances) {
            Icon& icon = GetIconFor(point, iconTemplate, panel);
            Vec3 onScreen = camera->WorldToScreen(point->Place().Position());
            bool isShown = fill(*point, icon) && onScreen.z > 0;
            icon.Owner().SetActive(isShown);
            if (isShown) icon.Place().SetPosition(ClearOfControls(onScreen.XY()));
        }
    }

private:
    // It hovers above its point.
    static Vec3 ClearOfControls(Vec2 point) {
        constexpr Rect Marker{-32, 92, 64, 64};
        const float unit = engine::CanvasScaler::PixelsAUnit();
        Rect room(point.x / unit + Marker.x, point.y / unit + Marker.y, Marker.width, Marker.height);
        return {(KeepClear::MovedClear(room).x - Marker.x) * unit, point.y, 0};
    }

    Icon& GetIconFor(const Ref<Point>& point, const Ref<Icon>& iconTemplate, engine::Object& panel) {
        if (!_pointToIconMapping.Has(point))
            _pointToIconMapping.Add(point, iconTemplate->Owner().Copy({.parent = &panel})->template Find<Icon>());
        return *_pointToIconMapping.At(point);
    }

    Map<Ref<Point>, Ref<Icon>> _pointToIconMapping;
};
