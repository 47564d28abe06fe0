// Models to look at: a drag turns them, and they run out slowly; one slides away for the next; a tap brings one closer.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/motion/Tween.h"
#include "engine/render/Camera.h"
#include "engine/ui/canvas/PointerEvents.h"

class ObjectPreview : public engine::Behaviour,
                      public engine::IPointerClick,
                      public engine::IDragBegin,
                      public engine::IDrag,
                      public engine::IDragEnd {
public:
    enum class State { Idle, Rotating, Zooming };

    Event<> OnStartRotation, OnEndRotation, OnObjectZoomed;

    void AddModel(const Ref<engine::Transform>& model); // at the end of the row
    void ShowNext() { ShowIndex(std::min(_currIndex + 1, static_cast<int>(models.size()) - 1)); }
    void ShowPrev() { ShowIndex(std::max(_currIndex - 1, 0)); }
    void ShowIndex(int index);
    void ToggleZoom();
    void KillTweener() { _tweener.Kill(); }
    bool IsZoomed() const { return _isZoomed; }
    const Ref<engine::Camera>& Camera() const { return _camera; }

protected:
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override { KillTweener(); }
    void OnPointerClick(engine::PointerEvent& event) override;
    void OnDragBegin(engine::PointerEvent& event) override;
    void OnDrag(engine::PointerEvent& event) override;
    void OnDragEnd(engine::PointerEvent& event) override;

private:
    void ChooseCurrent();
    void Show();
    void ApplyRotation();
    void Fly(const Ref<engine::Transform>& to, Vec3 place);
    Vec3 PlaceInRow(int index) const { return {_cellSizeX * static_cast<float>(index), 0, 0}; }

    Ref<engine::Camera> _camera;
    float _sensivityX = 0.2f, _sensivityY = 0.1f;
    float _minDeltaAngleY = -15, _maxDeltaAngleY = 25;
    float _freeDecceleration = 90, _holdDecceleration = 500, _decelerationSpeedMultipler = 0.06f;
    float _maxAcceleration = 360000, _maxSpeed = 1080; // degrees a second
    float _moveTime = 0.8f;
    float _cellSizeX = 2; // from model to model
    bool _FitCameraToWidth = false;
    Ref<engine::Transform> _modelsRoot, _closeViewModelRoot;
    std::vector<Ref<engine::Transform>> models;
    bool _freezePosition = false;

    Ref<engine::Transform> _currModel;
    int _currIndex = 0, _prevIndex = 0;
    engine::Tween _tweener;
    float _speedX = 0, _accelerateX = 0;
    float _angleX = 0, _angleY = 0;
    State _state = State::Idle;
    bool _isZoomed = false;
};
