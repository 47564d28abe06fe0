// A view into the world. Cameras draw in the order of `depth`, into `target` or the player's picture. In camera space
// the view goes along -z. Points: world, viewport (0 to 1) and screen (pixels from the lower left), with z the distance
// in front, negative behind.
#pragma once

#include "engine/core/Layers.h"
#include "engine/core/Transform.h"
#include "engine/render/Material.h"
#include "engine/render/Shader.h"
#include "engine/render/Target.h"
#include "engine/render/View.h"

namespace engine {

class DrawList;
class Renderer;

ENUM_HERE(ClearKind, Sky, Colour, Depth, None)

struct CameraRay {
    Vec3 origin, direction; // of length 1
    Vec3 At(float distance) const { return origin + direction * distance; }
};

class Camera : public Switchable {
public:
    float fieldOfView = 60; // vertical
    bool orthographic = false;
    float size = 5; // half the height that an orthographic one sees
    float near = 0.3f, far = 1000;
    float depth = 0;
    TargetRef target;
    LayerSet layers = Layers::Everything;
    ClearKind clear = ClearKind::Sky;
    Colour background{0.1f, 0.2f, 0.25f, 1};
    Ref<Shader> replacement; // draws everything whose shader has the same tag "RenderType" as one of its passes
    Ref<Material> skybox;    // none: that of the scene
    bool draws = true;       // off: culling and callbacks only, for passes whose result nobody reads
    LayerSet EventMask = Layers::Everything; // only kept
    std::optional<Mat4> ViewOverride;        // from the world to the camera
    std::optional<Mat4> ProjectionOverride;
    Mat4 Shake; // moves what is drawn, and no conversion: in camera space

    static Ref<Camera> Main();                // the first enabled one tagged "MainCamera"
    static const std::vector<Camera*>& All(); // enabled ones
    static Event<Camera&> AfterAny;

    void CopyFrom(const Camera& other);
    void Render(); // at once

    Vec2 PixelSize() const; // of the target, or `Screen::Size()`
    float Aspect() const;
    Mat4 WorldToCamera() const;
    Mat4 CameraToWorld() const { return WorldToCamera().Inverse(); }
    Mat4 Projection() const;

    Vec3 WorldToViewport(Vec3 world) const;
    Vec3 ViewportToWorld(Vec3 viewport) const;
    Vec3 WorldToScreen(Vec3 world) const;
    Vec3 ScreenToWorld(Vec3 screen) const;
    Vec3 ScreenToViewport(Vec3 screen) const;
    Vec3 ViewportToScreen(Vec3 viewport) const;
    CameraRay Ray(Vec2 screen) const;
    bool Sees(const Bounds& bounds) const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Look(std::vector<Renderer*>& seen) const;
    void DrawSeen(const std::vector<Renderer*>& seen, DrawList& list);
    void DrawWorld(const View& view, DrawList& list);
};

} // namespace engine
