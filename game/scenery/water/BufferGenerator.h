// Base of the three passes that draw what the water's surface shows: waves, foam and its mirror. Each sits on a camera
// of its own below the player's, draws into a target that follows the screen's size, and publishes that under a name.
// At a graphics level that does not show it, it publishes a placeholder and its camera draws nothing.
#pragma once

#include "engine/core/Scenes.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "game/core/GameSettings.h"
#include "game/scenery/water/BufferComposer.h"
#include "game/scenery/water/RenderBuffer.h"

template <class T> class BufferGenerator : public SingletonBehaviour<T> {
public:
    virtual bool RefreshShaderMap() const { return true; } // a new target is published at once
    virtual const char* ShaderMapName() const { return "_MapName"; }
    virtual bool RequireDepth() const { return true; }
    virtual engine::TextureFilter Filter() const { return engine::TextureFilter::Bilinear; }
    virtual engine::TextureFormat Format() const { return engine::RGBA8; }
    virtual float Downsample() const { return 1; }

    // Takes a new target when the size asks for one, and says whether it did.
    virtual bool RefreshRT(bool force) {
        if (!_camera->Enabled()) return false;
        const engine::TargetForm form = RenderBuffer(RequireDepth(), Format(), Downsample())
                                            .FormFor(BufferComposer::RTWidth(), BufferComposer::RTHeight());
        engine::TargetRef& own = _camera->target;
        if (!force && own && own->Width() == form.width && own->Height() == form.height) return false;
        own = engine::Targets::Take(form);
        own->SetFilter(Filter());
        own->SetName(::Format("{}_{}", this->ClassName(), this->Owner().Scene()->Name()));
        if (RefreshShaderMap()) ApplySettings();
        return true;
    }

    virtual void ApplyTexture(const Ref<engine::Texture>& texture) {
        engine::Shader::SetGlobal(ShaderMapName(), texture);
    }

    void ApplySettings() {
        _camera->draws = IsShown();
        ApplyTexture(IsShown() ? Ref<engine::Texture>(_camera->target) : Placeholder());
    }

    // Finds the water's surface; without one the pass switches itself off.
    void AssignTarget() {
        if (Ref<engine::Object> water = engine::Scenes::FindNamed("TesselatedWater")) {
            target = water->Find<engine::Renderer>();
            return;
        }
        Log::Warning("Can't find TesselatedWater game object! Reflection won't work");
        target = {};
        this->SetEnabled(false);
        _camera->SetEnabled(false);
    }

protected:
    static int GraphicsLevel() { return GameSettings::Settings().GraphicsLevel.AppliedValue(); }
    virtual bool IsShown() const = 0;
    virtual Ref<engine::Texture> Placeholder() { return engine::Texture::Black(); }

    void ApplyToSurface(const Ref<engine::Texture>& texture) {
        AssignTarget();
        if (target) target->SharedMaterial->Set(ShaderMapName(), texture);
    }

    void OnCreated() override {
        _camera = this->template Find<engine::Camera>();
        SingletonBehaviour<T>::OnCreated();
    }

    void OnEnabled() override {
        SingletonBehaviour<T>::OnEnabled();
        _camera->SetEnabled(true);
        if (_source) ApplySettings();
    }

    void OnStarted() override {
        _source = this->Owner().Parent()->template Find<engine::Camera>(engine::Up);
        AssignTarget();
        if (!target) return;
        GameSettings::Settings().GraphicsLevel.OnSettingApplied.Subscribe(this, [this] {
            if (this->IsOn()) ApplySettings();
        });
        if (!RefreshRT(false)) ApplySettings();
    }

    // Another camera may show the water meanwhile, so the last picture must not stay on it.
    void OnDisabled() override {
        if (_camera) _camera->SetEnabled(false);
        this->Unregister();
        engine::Shader::SetGlobal(ShaderMapName(), Placeholder());
        if (target) target->SharedMaterial->Remove(ShaderMapName());
    }

    // The surface looks the buffer up where it stands on the screen, so both cameras need the same lens.
    void OnBeforeCull() override {
        if (_source) _camera->ProjectionOverride = _source->Projection();
    }
    void OnBeforeRender() override { RefreshRT(false); }

    Ref<engine::Renderer> target; // of the water's surface
    Ref<engine::Camera> _camera;
    Ref<engine::Camera> _source; // the player's; known from the start on
};
