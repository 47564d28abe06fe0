// Base of everything that a canvas draws and pointers hit. `Build` makes its triangles, and is called again only after
// `Redraw` or when the size changed; moving, fading and colouring cost no new build. Override it for a shape of your
// own, or leave the mesh empty: the rectangle is hit all the same.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Mesh2D.h"
#include "engine/ui/layout/UiTransform.h"

namespace engine {

class Surface;

// Changes the triangles of the graphic on the same object, after it built them. Call `Redraw` on it when you would
// change them in another way.
class IMeshEffect {
public:
    virtual void Change(Mesh2D& mesh, const Rect& rect) = 0;

protected:
    ~IMeshEffect() = default;
};

class Graphic : public Behaviour, private RectWatch {
public:
    ::Colour Colour() const { return _colour; }
    void SetColour(::Colour colour);
    void SetAlpha(float alpha) { SetColour(_colour.WithAlpha(alpha)); }
    bool Hit() const { return _hit; }
    void SetHit(bool hit) { _hit = hit; }
    const Ref<engine::Material>& Material() const { return _material; }
    void SetMaterial(Ref<engine::Material> material);
    // Multiplies the colour's own alpha and leaves that as it is.
    float RendererAlpha() const { return _rendererAlpha; }
    void SetRendererAlpha(float alpha);
    void FadeAlpha(float to, float seconds); // of the renderer's alpha, in real time

    UiTransform& Place() const { return static_cast<UiTransform&>(Component::Place()); }
    void Redraw(); // what `Build` would make has changed
    const Mesh2D& BuiltMesh() const { return _mesh; }

protected:
    // Fills an empty mesh, in units of its own rectangle (`Place().Rect()`). The colour multiplies it afterwards.
    virtual void Build(Mesh2D& mesh) = 0;
    // For graphics that put `Colour()` into the mesh themselves, as texts with coloured parts do.
    void BuildsColour() { _buildsColour = true; }
    // For graphics with details as fine as pixels, such as letters: their lower left corner always stands on a whole
    // one.
    void AlignsToPixels() { _alignsToPixels = true; }
    // Its content wants another size now: layout groups and FitContent look again.
    void ContentResized();
    virtual void OnResized() {} // the rectangle has another size; `Build` follows

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldsWritten() override;

    ::Colour _colour;
    bool _hit = true;
    Ref<engine::Material> _material;
    float _rendererAlpha = 1;

private:
    friend class Surface;
    friend class UiTransform;
    void OnRectChanged(bool resized) override;
    enum Change : uint8_t { Shape = 1, Look = 2, Moved = 4 };
    void Tell(uint8_t change);
    void BuildMesh();
    Colour32 Tint(float groupAlpha) const;

    Graphic* _nextOnPlace = nullptr;
    Surface* _surface = nullptr; // of the canvas that shows it
    Mesh2D _mesh;
    Mat4 _toCanvas;
    int _item = -1;  // its number on the surface
    int _index = -1; // its place in the drawing order
    uint8_t _changes = 0;
    bool _buildsColour = false, _alignsToPixels = false;
};

} // namespace engine
