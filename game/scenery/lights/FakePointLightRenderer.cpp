/*
 * Works in two halves of a frame. OnFrame readies the child camera and switches it on only if
 * lights are registered; OnAfterRender then draws the lights into the small buffer, blurs it and
 * adds it to the picture. The targets live from enabling to disabling and are replaced when the
 * screen is resized. `_active` is decided at creation, and without it every later step returns at
 * once.
 */
#include "game/scenery/lights/FakePointLightRenderer.h"

#include "engine/render/Draw.h"
#include "engine/render/Screen.h"
#include "game/scenery/lights/FakePointLight.h"

COMPONENT(FakePointLightRenderer, FIELD(_parentCamera), FIELD(_lightMesh), FIELD(DepthLayerMask, "depthLayerMask"),
          FIELD(_downscaleRatio), FIELD(_useKawaseBlur), FIELD(_kawaseBlurIterationsCount), FIELD(_camera))

void FakePointLightRenderer::OnCreated() {
    constexpr int Needed = 3;
    if (engine::Quality::Level < Needed) return SetEnabled(false);
    if (engine::Quality::Level == Needed) {
        _downscaleRatio = 2;
        MaxLightCount = 40;
    }
    _active = true;
    engine::Screen::OnResized.Subscribe(this, [this] {
        // A disabled renderer has given up its targets and takes them at the current size when it
        // is enabled.
        if (IsOn()) TakeTargets();
    });
}

void FakePointLightRenderer::OnEnabled() {
    if (!_active) return;
    if (!_camera) _camera = engine::Object::Create("DepthNormalsCamera", &Owner())->Add<engine::Camera>();
    _additiveBlitMaterial = New<engine::Material>(engine::Shader::Find("Hidden/AdditiveBlit"));
    _blurMaterial = New<engine::Material>(engine::Shader::Find("Hidden/SimpleGaussBlur"));
    _kawaseDualBlur.emplace();
    // Must come last, as it writes to the camera and the blur material made above.
    TakeTargets();
}

void FakePointLightRenderer::TakeTargets() {
    const Vec2 size = _parentCamera->PixelSize();
    const int ratio = std::max(1, _downscaleRatio);
    // A picture of 1920 by 1080 at ratio 2 gives 960 by 540. The lower limit of 1 keeps a tiny
    // picture from giving an empty target.
    const int width = std::max(1, static_cast<int>(size.x) / ratio);
    const int height = std::max(1, static_cast<int>(size.y) / ratio);
    _depthNormalsTexture = engine::Targets::Take({width, height, engine::Depth16});
    _depthNormalsTexture->SetFilter(engine::TextureFilter::Point); // packed values do not blend
    engine::Shader::SetGlobal("_WorldVectors", _depthNormalsTexture);
    _lightBuffer = engine::Targets::Take({width, height});
    // The size of one pixel of the buffer, 1/960 by 1/540 in that example, so it has to follow
    // every change of size.
    _blurMaterial->Set("offsets", Vec2(1 / _lightBuffer->Size().x, 1 / _lightBuffer->Size().y));
    _camera->target = _depthNormalsTexture;
    // Makes the next OnFrame set the camera up again before it draws.
    _camera->draws = _initialized = false;
}

void FakePointLightRenderer::OnDisabled() {
    if (!_active) return;
    if (_camera) { // it goes first when the scene does
        _camera->target = {};
        _camera->draws = false;
    }
    _depthNormalsTexture = _lightBuffer = {};
    engine::Shader::SetGlobal("_WorldVectors", nullptr);
    _kawaseDualBlur.reset();
}

void FakePointLightRenderer::OnFrame() {
    if (!_active) return;
    static const engine::ShaderName viewInverse("_WorldVectorsViewInverse");
    if (_camera->Enabled()) {
        if (!_initialized) SetUpCamera();
        // The full copy is made only at set-up, so a zoom of the parent has to be carried over
        // each frame.
        _camera->fieldOfView = _parentCamera->fieldOfView;
        _camera->draws = !FakePointLight::Instances.empty();
    }
    engine::Shader::SetGlobal(viewInverse, _camera->CameraToWorld());
}

void FakePointLightRenderer::SetUpCamera() {
    // The copy comes first, since the lines below replace what must differ from the parent.
    _camera->CopyFrom(*_parentCamera);
    _camera->depth = _parentCamera->depth - 1;
    _camera->target = _depthNormalsTexture;
    _camera->replacement = engine::Shader::Find("Unlit/DepthNormals");
    _camera->clear = engine::ClearKind::Colour;
    _camera->background = {0.5f, 0.5f, 1, 0}; // open water, as far as can be
    _camera->layers = DepthLayerMask;
    _initialized = true;
}

void FakePointLightRenderer::OnAfterRender() {
    // The last condition keeps this to a component that sits on the parent camera's own object.
    if (!_active || !_camera->draws || engine::Screen::SkipsDrawing || &_parentCamera->Owner() != &Owner()) return;
    // Remembered now, because DrawLights changes the target to the buffer.
    engine::TargetRef output = engine::Draw::Target();
    DrawLights();
    BlurOnto(output);
}

void FakePointLightRenderer::DrawLights() {
    using engine::Draw;
    Draw::Discard(_lightBuffer);
    Draw::SetTarget(_lightBuffer);
    // Black, so that places no light reaches add nothing to the picture.
    Draw::Clear({0, 0, 0, 1}, true, false);
    Draw::SetProjection(Draw::DeviceProjection(_camera->Projection()));
    for (FakePointLight* light : FakePointLight::Instances)
        if (light->SetPassActive()) Draw::MeshNow(_lightMesh, light->Place().Matrix());
}

void FakePointLightRenderer::BlurOnto(const engine::TargetRef& output) {
    if (_useKawaseBlur) {
        // This blur works in place, so the buffer itself can be added to the output.
        _kawaseDualBlur->Blur(_lightBuffer, 1, _kawaseBlurIterationsCount);
        return engine::Draw::Copy(_lightBuffer, output, _additiveBlitMaterial);
    }
    // A copy cannot read and write the same texture, hence a second target of the same form.
    engine::TargetRef blurred = engine::Targets::Take(_lightBuffer->Form());
    engine::Draw::Copy(_lightBuffer, blurred, _blurMaterial);
    engine::Draw::Copy(blurred, output, _additiveBlitMaterial);
}
