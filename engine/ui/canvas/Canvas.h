// Something that interface elements are drawn on: the screen itself, a plane before a camera, or a place in the world.
// Overlays lie above all camera output; higher orders lie on top. Within a canvas later siblings lie on top. A canvas
// inside another one is drawn in its place there, unless it has an order of its own.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/layout/UiTransform.h"

namespace engine {

class Camera;
class Raycaster;
class Surface;

ENUM_HERE(CanvasKind,
          overlay, // one world unit is one pixel, the origin is the lower left corner
          camera,  // a plane before `camera`, as large as its view
          world)

class Canvas : public Switchable {
public:
    static Ref<Canvas> Of(const Object& object);     // the nearest one upwards, or none
    static Ref<Canvas> RootOf(const Object& object); // the outermost one
    static const std::vector<Canvas*>& All();        // enabled ones that are drawn by themselves, lowest first

    CanvasKind Kind() const { return _kind; }
    void SetKind(CanvasKind kind);
    engine::Camera* Camera() const; // that draws it; none for overlays
    void SetCamera(Ref<engine::Camera> camera);
    float PlaneDistance() const { return _planeDistance; }
    void SetPlaneDistance(float distance);
    int Order() const { return _order; }
    void SetOrder(int order);
    const String& SortingLayer() const { return _sortingLayer; } // "Default", "Particles"
    void SetSortingLayer(const String& layer);
    bool PixelPerfect() const { return _pixelPerfect; }
    void SetPixelPerfect(bool on);
    int Display() const { return _display; } // only kept, as the next one
    void SetDisplay(int display) { _display = display; }
    int ShaderChannels() const { return _shaderChannels; }
    void SetShaderChannels(int channels) { _shaderChannels = channels; }

    UiTransform& Place() const { return static_cast<UiTransform&>(Component::Place()); }
    bool IsRoot() const;
    float Scale() const;         // pixels a unit
    float PixelsPerUnit() const; // of sliced borders: a border is `pixels × 100 ÷ this` units wide

    // Elements in drawing order, and what it took to draw them: for tests, the driver and the debug browser.
    std::vector<Graphic*> Graphics() const;
    int DrawCount() const;
    int TriangleCount() const;

    Canvas();
    ~Canvas() override;

    // For the interface's own folders.
    bool IsShown() const; // it and all outer ones are on
    int SortingLayerNumber() const;
    static void ContentChanged(const UiTransform& place); // something below came, went or changed its order
    static void LookChanged(const UiTransform& place);    // a fade or a clip, also for canvases further down
    static void FitAll();
    static void UpdateAll();

protected:
    void OnCreated() override;
    void OnDestroyed() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldsWritten() override;

private:
    friend class CanvasScaler;
    friend class Raycaster;
    friend class Surface;
    friend class UiTransform;
    void Fit(); // writes place and size of a root canvas by the screen
    void PutAt(Vec3 position, Quat rotation, Vec3 scale);
    void CheckSurface();
    void Changed();
    template <class T> void Set(T& field, const T& value);
    Canvas* Outer() const;

    CanvasKind _kind = CanvasKind::overlay;
    Ref<engine::Camera> _camera;
    float _planeDistance = 100;
    int _order = 0;
    String _sortingLayer = "Default";
    bool _pixelPerfect = false;
    int _display = 0, _shaderChannels = 0;
    std::unique_ptr<Surface> _surface; // what it draws; none inside another canvas
};

} // namespace engine
