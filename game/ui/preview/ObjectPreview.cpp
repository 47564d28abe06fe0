#include "game/ui/preview/ObjectPreview.h"

#include "engine/core/Time.h"

COMPONENT(ObjectPreview, FIELD(_camera), FIELD(_sensivityX), FIELD(_sensivityY), FIELD(_minDeltaAngleY),
          FIELD(_maxDeltaAngleY), FIELD(_freeDecceleration), FIELD(_holdDecceleration),
          FIELD(_decelerationSpeedMultipler), FIELD(_maxAcceleration), FIELD(_maxSpeed), FIELD(_moveTime),
          FIELD(_cellSizeX), FIELD(_FitCameraToWidth, "fitCameraToWidth"), FIELD(_modelsRoot),
          FIELD(_closeViewModelRoot), FIELD(models), FIELD(_freezePosition), EVENT(OnStartRotation, "startRotation"),
          EVENT(OnEndRotation, "endRotation"), EVENT(OnObjectZoomed, "objectZoomed"), HANDLER(ShowNext),
          HANDLER(ShowPrev), HANDLER(ShowIndex), HANDLER(ToggleZoom))

static float SignOf(float x) { return x < 0 ? -1.f : 1.f; }

void ObjectPreview::OnStarted() {
    if (_FitCameraToWidth && _camera) _camera->fieldOfView *= 16.f / 9 / _camera->Aspect();
    ChooseCurrent();
}

void ObjectPreview::ChooseCurrent() {
    if (!_currModel && _currIndex < static_cast<int>(models.size()))
        _currModel = models[static_cast<size_t>(_currIndex)];
}

void ObjectPreview::OnPointerClick(engine::PointerEvent& event) {
    if (!event.Moving && !event.Dragging) OnObjectZoomed();
}

void ObjectPreview::OnDragBegin(engine::PointerEvent&) {
    if (_state != State::Idle) return;
    _state = State::Rotating;
    OnStartRotation();
}

void ObjectPreview::OnDrag(engine::PointerEvent& event) {
    if (event.Delta.x != 0 && engine::Time::RealDelta > 0)
        _speedX = -_sensivityX * event.Delta.x / engine::Time::RealDelta;
    _angleX = std::clamp(_angleX + _sensivityY * event.Delta.y, _minDeltaAngleY, _maxDeltaAngleY);
    ApplyRotation();
}

void ObjectPreview::OnDragEnd(engine::PointerEvent&) {
    _state = State::Idle;
    OnEndRotation();
}

void ObjectPreview::OnFrame() {
    if (_speedX == 0 || !_currModel) return;
    float seconds = engine::Time::RealDelta;
    _angleY += _speedX * seconds;
    ApplyRotation();

    float least = _state == State::Rotating ? _holdDecceleration : _freeDecceleration;
    float slowing = std::min(least + std::pow(std::abs(_speedX) * _decelerationSpeedMultipler, 2.f), _maxAcceleration);
    _accelerateX = -SignOf(_speedX) * slowing;
    _speedX = std::clamp(_speedX + _accelerateX * seconds, -_maxSpeed, _maxSpeed);
    if (SignOf(_speedX) == SignOf(_accelerateX)) _speedX = 0; // it stops, and does not turn back
}

void ObjectPreview::ApplyRotation() {
    for (const Ref<engine::Transform>& model : models) {
        if (!model) continue;
        model->SetLocalRotation({});
        model->Turn({0, _angleY, 0}, engine::World);
    }
}

void ObjectPreview::AddModel(const Ref<engine::Transform>& model) {
    std::erase(models, model);
    models.push_back(model);
    ChooseCurrent();
    if (!_freezePosition) model->SetLocalPosition(PlaceInRow(static_cast<int>(models.size()) - 1));
}

void ObjectPreview::ShowIndex(int index) {
    if (index == _currIndex || index < 0 || index >= static_cast<int>(models.size())) return;
    _prevIndex = std::exchange(_currIndex, index);
    Show();
}

void ObjectPreview::Show() {
    if (_currModel && _closeViewModelRoot && _currModel->Parent() == _closeViewModelRoot.Get()) {
        KillTweener();
        _currModel->SetParent(_modelsRoot);
        _isZoomed = false;
        _state = State::Idle;
    }
    Ref<engine::Transform> previous = models[static_cast<size_t>(_prevIndex)];
    _currModel = models[static_cast<size_t>(_currIndex)];
    float side = _prevIndex < _currIndex ? _cellSizeX : -_cellSizeX;
    _currModel->SetLocalPosition({side, 0, 0});
    previous->SetLocalPosition({});
    _speedX = 0;
    engine::Tween::LocalX(_currModel, 0, _moveTime).Ease(engine::Ease::InOutCubic);
    engine::Tween::LocalX(previous, -side, _moveTime).Ease(engine::Ease::InOutCubic);
}

void ObjectPreview::ToggleZoom() {
    if (_state != State::Idle || !_currModel || !_closeViewModelRoot) return;
    _isZoomed = _modelsRoot && _currModel->Parent() == _modelsRoot.Get();
    if (_isZoomed)
        Fly(_closeViewModelRoot, {});
    else
        Fly(_modelsRoot, {}); // where the shown one stands
    _speedX = _angleX = _angleY = 0;
    _state = State::Zooming;
}

void ObjectPreview::Fly(const Ref<engine::Transform>& to, Vec3 place) {
    _currModel->SetParent(to);
    engine::Tween move = engine::Tween::LocalMove(_currModel, place, _moveTime).Ease(engine::Ease::InOutQuart);
    engine::Tween turn = engine::Tween::Rotate(_currModel, {}, _moveTime).Ease(engine::Ease::InOutQuart);
    _tweener =
        engine::Tween::Sequence().Append(move).Join(turn).RealTime().OnDone(this, [this] { _state = State::Idle; });
}
