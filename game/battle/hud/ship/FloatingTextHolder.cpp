#include "game/battle/hud/ship/FloatingTextHolder.h"

#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/ui/widgets/Text.h"
#include "game/core/Utilities.h"

COMPONENT(FloatingTextHolder, FIELD(_floatingTextPrefab), FIELD(_floatingSpeed), FIELD(_offsetToDestroy),
          FIELD(_colorByOffset))

void FloatingTextHolder::SetupFloatingText(float damage, engine::Transform& parent, Colour colour, bool critical) {
    _spawnedText = engine::Pool::Of("UI").Take(_floatingTextPrefab->Name(), {.parent = &parent.Owner()});
    _spawnedText->Place().SetLocalScale(Vec3(1));
    _text = _spawnedText->Find<engine::Text>();
    _text->SetText(Format("{}", static_cast<int>(damage)));
    _text->SetColour(colour);

    float factor = critical ? 2 : 1;
    _baseSize = _text->Size();
    _text->SetSize(_baseSize * factor);
    _offsetOverride = _offsetToDestroy * factor;
    _currOffset = 0;
    PlaceText();
}

void FloatingTextHolder::OnLateFrame() {
    if (!_spawnedText) return;
    _currOffset += engine::Time::Delta * _floatingSpeed;
    if (_currOffset >= _offsetOverride) return engine::Pool::Of("UI").Return(&Owner());
    PlaceText();
}

void FloatingTextHolder::PlaceText() {
    Ref<engine::Camera> camera = Utilities::GetCamera();
    if (!camera) return;
    Vec3 point = camera->WorldToScreen(Place().Position());
    _text->SetAlpha(point.z < 0 ? 0 : _colorByOffset.At(_currOffset / _offsetOverride));
    _text->Place().SetPosition({point.x, point.y + _currOffset, 0});
}

void FloatingTextHolder::OnDisabled() {
    if (_text) _text->SetSize(_baseSize);
    _text = {};
    std::exchange(_spawnedText, {}).Return();
}
