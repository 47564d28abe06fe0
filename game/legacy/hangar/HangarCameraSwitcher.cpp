/*
 * Changes the hangar's view from boat to boat. In the first way ChangeCameraTo fades to black and
 * applies the preset with the boat's name, after which the caller runs FadeOut, and MoveShipToSlot
 * lets the boat sail to its slot. In the second the main camera copies the boat's own camera at
 * once. Both note the name of the boat last shown.
 */
#include "game/legacy/hangar/HangarCameraSwitcher.h"

#include "engine/core/Tags.h"
#include "engine/maths/Maths.h"
#include "engine/maths/Smooth.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/visuals/ShipEngine.h"
#include "game/ui/hangar/stage/SubmarineCustomizationBehaviour.h"

COMPONENT(HangarCameraFader, FIELD(_mainCamera), FIELD(_fadePanel), FIELD(_timeToFade))
COMPONENT(HangarCameraSwitcher, BASE(HangarCameraFader), FIELD(_shipArriveSpeed), FIELD(_presets),
          HANDLER(GeneratePresets))
COMPONENT(HangarCameraSwitcherNew, BASE(HangarCameraFader))

engine::Camera& HangarCameraFader::MainCamera() {
    if (!_mainCamera) _mainCamera = engine::Camera::Main();
    return *_mainCamera;
}

engine::Routine HangarCameraFader::Blend(Colour from, Colour to) {
    // With one second and frames of 0.25 s the shares are 0, 0.25, 0.5 and 0.75; the line after
    // the loop sets the full colour. A time of zero skips the loop, and so the division. Without a
    // panel the time still passes.
    for (float elapsed = 0; elapsed < _timeToFade; elapsed += engine::Time::Delta) {
        if (_fadePanel) _fadePanel->SetColour(engine::Lerp(from, to, elapsed / _timeToFade));
        co_await engine::NextFrame();
    }
    if (_fadePanel) _fadePanel->SetColour(to);
}

engine::Routine HangarCameraFader::FadeIn() {
    if (_fadePanel) _fadePanel->Owner().SetActive(true);
    co_await Blend(FADE_OFF_COLOR, FADE_ON_COLOR);
}

engine::Routine HangarCameraFader::FadeOut() {
    co_await Blend(FADE_ON_COLOR, FADE_OFF_COLOR);
    // Switched off only when it is clear again; FadeIn switches it on before the first step.
    if (_fadePanel) _fadePanel->Owner().SetActive(false);
}

void HangarCameraSwitcher::OnStarted() {
    _shipSlot = &_customizationBehaviour->Place();
    _spawnShipPoint = &engine::Tags::First("ShipSpawnLoc")->Place();
}

void HangarCameraSwitcher::GeneratePresets() {
    for (const Ref<HangarCameraPreset>& preset : _presets) preset->Generate(Place());
}

// The name is taken by value because the routine outlives the call; a reference could dangle
// during the fade.
engine::Routine HangarCameraSwitcher::ChangeCameraTo(String shipName, bool isFirstShip) {
    if (!isFirstShip) co_await FadeIn();
    auto preset = _presets.Find([&](const Ref<HangarCameraPreset>& one) { return one->ShipName() == shipName; });
    // Without a preset the view and the current name stay as they were, but the fade has already
    // happened, so FadeOut is needed here too.
    if (!preset) co_return;
    preset->ApplyData(MainCamera(), *_shipSlot);
    _currentPresetName = shipName;
}

void HangarCameraSwitcher::MoveShipToSlot(const Ref<ShipBase>& ship) {
    // Otherwise two routines would move boats to the slot at the same time.
    _shipArriveRoutine.Stop();
    _shipArriveRoutine = StartRoutine(DoMoveShipToSlot(ship));
}

engine::Routine HangarCameraSwitcher::DoMoveShipToSlot(Ref<ShipBase> ship) {
    constexpr float arrived = 0.1f, brakingShare = 0.2f;
    bool isSmall = ship->ShipDisplayClass() <= S::ShipDisplaySizeClass::Destroyer;
    // Small boats start at a third of the way out from the spawn point's parent: 30 units become
    // 10. The division is done in local space, hence ToWorld afterwards.
    Vec3 start = _spawnShipPoint->LocalPosition() / (isSmall ? 3.f : 1.f), velocity;
    ship->Place().SetPosition(_spawnShipPoint->Parent() ? _spawnShipPoint->Parent()->ToWorld(start) : start);
    auto left = [&] { return (_shipSlot->Position() - ship->Place().Position()).Length(); };
    const float whole = left();
    ship->ShipEngine->SetSpeed(1);
    // The boat is tested first, as it may be gone after a frame's wait and left() reads its place.
    while (ship && left() > arrived) {
        ship->Place().SetPosition(engine::Smooth(ship->Place().Position(), _shipSlot->Position(), velocity,
                                                 _shipArriveSpeed * (isSmall ? 1.f : 3.f)));
        // Full speed until a fifth of the way is left: of 50 units, 10 left still give 1, and 5
        // left give 0.5. A boat that starts at the slot never enters the loop, so whole is not
        // zero here.
        ship->ShipEngine->SetSpeed(std::min(1.f, left() / whole / brakingShare));
        co_await engine::NextFrame();
    }
}

Ref<engine::Camera> HangarCameraSwitcherNew::GetCameraPreset(const engine::Object& submarine) {
    // Inactive ones count too, since a camera that only marks a view may be switched off.
    return submarine.Find<engine::Camera>(engine::Down, engine::AlsoInactive);
}

void HangarCameraSwitcherNew::ChangeCameraTo(const engine::Object& submarine) {
    // The boat must carry a camera; GetCameraPreset tells beforehand whether it does.
    MainCamera().CopyFrom(*GetCameraPreset(submarine));
    _currentPresetName = submarine.Name();
}
