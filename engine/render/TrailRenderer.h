// The track that an object leaves behind it, such as a torpedo's wake. Each piece lives for `seconds`.
#pragma once

#include "engine/render/Renderer.h"
#include "engine/render/Ribbon.h"

namespace engine {

class TrailRenderer : public Renderer {
public:
    float seconds = 2;
    float step = 0.5f; // metres between two points
    float startWidth = 1, endWidth = 1;
    Colour startColour, endColour{1, 1, 1, 0};
    bool emits = true;
    float tiling = 0; // metres that the texture covers; 0: stretched over the whole

    void Clear() { _track.clear(); }
    int PointCount() const { return static_cast<int>(_track.size()); }

    Bounds WorldBounds() const override;
    void AddTo(DrawList& list) override;
    static void AdvanceAll(); // once a frame

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct Point {
        Vec3 position;
        float born;
    };
    void Advance();

    std::vector<Point> _track; // oldest first
    std::vector<RibbonPoint> _ribbon;
    Ref<engine::Mesh> _mesh;
};

} // namespace engine
