/*
 * Keeps a fixed set of slots for the noises it hears. Sources announce themselves through
 * RadialSonarSoundSource::UpdateSoundSource, and Collect gives each a free slot; OnFrame then
 * drops the ended ones and lets Listen smooth the rest. SetPlayer has to come first, as Collect
 * and OnFrame do nothing without a player. Only the global player's sonar gets a renderer, and its
 * presence decides whether the slots also go to the shader and the ping sounds.
 */
#include "game/battle/sonar/RadialSonarController.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/sound/Sound.h"
#include "game/battle/controls/ControlsUtilities.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/sonar/RadialSonarSoundSource.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/switches/DebugMenuController.h"

#include <imgui/imgui.h>

using engine::Time;

void RadialSonarController::OnEnabled() {
    RadialSonarSoundSource::UpdateSoundSource.Subscribe(this, &RadialSonarController::Collect);
}

void RadialSonarController::OnDisabled() { RadialSonarSoundSource::UpdateSoundSource.Unsubscribe(this); }

void RadialSonarController::SetPlayer(const Ref<PlayerController>& player) {
    _playerController = player;
    // SetPlayer runs again with each new vessel, so the ring and the menu tab are made only while
    // there is no renderer. The new ring stays hidden until SetVisible shows it.
    if (player->IsGlobalPlayer() && !_renderer) {
        BuildRing();
        _renderer->SetEnabled(false);
        DebugMenuController::Instance().AddMenuTab(ClassName(), {this, &RadialSonarController::DrawMenuTab});
    }
    PushConstants();
    player->Ship()->OnStatsSet.Subscribe(this, &RadialSonarController::TakeStats);
}

void RadialSonarController::TakeStats(const S::RuzivevedOtats& stats) {
    const S::ShipDef& def = *_playerController->Ship()->ShipDef;
    SetWorkingRadiusAndSensivity(def.SonarRadius * stats.SonarRadius, def.SonarSensitivity * stats.SonarSensitivity);
}

void RadialSonarController::SetWorkingRadiusAndSensivity(float workingRadius, float sensitivity) {
    _workingRadius = workingRadius;
    _shipSonarSensitivity = sensitivity;
    PushConstants();
}

// ---- hearing

void RadialSonarController::Collect(RadialSonarSoundSource& source) {
    if (!_playerController) return;
    Slot* free = nullptr;
    // The walk goes on after a free slot is found, because the source may sit in a later one; a
    // second slot would count its noise twice. A source already held needs no update, as Listen
    // reads its times afresh.
    for (Slot& slot : _slots) {
        if (slot.source.TryGet() == &source) return;
        if (!free && !slot.source) free = &slot;
    }
    if (const Ref<PlayerController>& maker = source.Player(); _enemyOnly && maker) {
        // With _enemyOnly, noises of the own team are dropped, except for the global player's own
        // splashes. A source without a player passes.
        bool localSplash = !source.Continious() && maker->IsGlobalPlayer();
        if (!localSplash && maker->GetTeam() == _playerController->GetTeam()) return;
    }
    // With the slots full, the source is dropped. A continuous one announces itself each frame and
    // so gets in once a slot is free.
    if (free) *free = {&source};
}

void RadialSonarController::OnFrame() {
    if (!_playerController || !_playerController->Ship()) return;
    // Resetting a slot also sets its pulse and loudness to 0, so the next noise placed there
    // swells up from silence.
    for (Slot& slot : _slots)
        if (slot.source && slot.source->EndTime >= Time::Game)
            Listen(slot);
        else
            slot = {};
    if (!_renderer) return;
    PushSlots();
    Ping();
}

void RadialSonarController::Listen(Slot& slot) const {
    constexpr float FullPulse = 5;
    const RadialSonarSoundSource& source = *slot.source;
    // Loudness fades evenly over the source's life: halfway through, an intensity of 4 counts as
    // 2. A continuous source renews its life each frame and so hardly fades.
    float loudness = (1 - engine::InverseLerp(source.StartTime, source.EndTime, Time::Game)) * source.GetIntencity();
    if (source.Player() == _playerController && source.Continious()) {
        slot.position = {0, 0, -2 * _visualRadius}; // the own screws, astern
    } else {
        slot.position = Place().ToLocal(source.Place().Position());
        // The length is in local units, and the scale turns it into world units to match the
        // working radius. Only x is read, so the scale has to be the same on each axis.
        float distance = slot.position.Length() * Place().LocalScale().x;
        // At 300 of a radius of 1000 nearness is 0.7. The comparison also guards the division:
        // while the radius is still 0, no distance lies below it.
        float nearness = distance < _workingRadius ? 1 - distance / _workingRadius : 0;
        loudness = nearness * std::max(0.f, loudness * _shipSonarSensitivity) *
                   _playerController->Ship()->ShipDef->SonarCorrectionCoef();
    }
    // With the default _timeScaleOthers of 2 the step is 20 per second, so a pulse needs a quarter
    // of a second to reach 5. GetNoiseSum and GetMaxNoiseWorldPosition read the smoothed loudness
    // and lag behind the noise in the same way.
    float step = _timeScaleOthers * Time::Delta * 10;
    slot.pulse = engine::MoveTowards(slot.pulse, engine::Same(loudness, 0) ? 0 : FullPulse, step);
    slot.loudness = engine::MoveTowards(slot.loudness, loudness, step);
}

float RadialSonarController::GetNoiseSum(float clampNoise) const {
    // The threshold is taken off each slot and not off the sum: loudnesses of 3 and 1 with a
    // clampNoise of 2 give 1.
    float sum = 0;
    for (const Slot& slot : _slots)
        if (slot.source) sum += std::max(0.f, slot.loudness - clampNoise);
    return sum;
}

Vec3 RadialSonarController::GetMaxNoiseWorldPosition(float clampNoise) const {
    const Slot& loudest = *std::ranges::max_element(_slots, {}, &Slot::loudness);
    // Empty slots have a loudness of 0, so the lower bound of 0 keeps them from being reported
    // even when clampNoise is negative.
    return loudest.loudness > std::max(clampNoise, 0.f) ? Place().ToWorld(loudest.position) : Vec3();
}

// ---- the ring

// A ribbon without width: the shader moves the two vertices of each point apart, each to the side that its uv names.
void RadialSonarController::BuildRing() {
    auto ring = New<engine::Mesh>();
    for (int i = 0; i < _vertexCount; i++) {
        // The last point falls on the first and closes the ring: 5 points stand at 0, 90, 180, 270
        // and 360 degrees. The max avoids a division by zero when there is a single point.
        float angle = 2 * Pi * static_cast<float>(i) / static_cast<float>(std::max(_vertexCount - 1, 1));
        auto at = static_cast<uint32_t>(ring->vertices.size());
        // Two triangles join the previous point's pair of vertices to this one's. For i = 1, `at`
        // is 2 and the indices are 0, 1, 2 and 2, 1, 3.
        if (i > 0) ring->triangles.insert(ring->triangles.end(), {at - 2, at - 1, at, at, at - 1, at + 1});
        for (float side : {-1.f, 1.f}) {
            ring->vertices.push_back(Vec3(std::cos(angle), 0, std::sin(angle)) * _visualRadius);
            ring->uv.emplace_back(side, 0);
        }
    }
    ring->Changed();
    // A rebuild from the debug menu keeps the holder and the renderer and only swaps the mesh.
    if (!_renderer) {
        Owner().Add<engine::MeshHolder>();
        _renderer = Owner().Add<engine::MeshRenderer>();
        _renderer->SharedMaterial = engine::Material::Named("sonar_wave")->Copy();
    }
    Find<engine::MeshHolder>()->SharedMesh = ring;
}

void RadialSonarController::DestroyVisual() {
    if (!_renderer) return;
    // The member is emptied as well, so later calls see that there is nothing to draw and
    // SetPlayer can build the ring again.
    std::exchange(_renderer, nullptr)->DestroyNow();
    Find<engine::MeshHolder>()->DestroyNow();
}

void RadialSonarController::SetVisualRadius(float radius) {
    _visualRadius = radius;
    PushConstants();
}

void RadialSonarController::SetVisible(bool visible) {
    if (!_renderer) return;
    visible = visible && ControlsUtilities::SonarSettings();
    _renderer->SetEnabled(visible);
    _sonarBackground->SetActive(visible);
    _sonarRing->SetActive(visible);
}

void RadialSonarController::PushConstants() {
    // Setters call this whether or not there is a ring; SetPlayer calls it again after building
    // one, so values set earlier still reach the shader.
    if (!_renderer) return;
    engine::ShaderValues& values = _renderer->Properties;
    values.Set("_WorkingRadius", _workingRadius);
    values.Set("_VisualRadius", _visualRadius);
    values.Set("_BaseFrequencyScale", _baseFrequencyScale);
    values.Set("_BaseAmplitudeScale", _baseAmplitudeScale);
    values.Set("_MaxIntensity", _baseAmplitudeScale);
    values.Set("_MaxIntensityColor", _color);
    values.Set("_ObjectCount", static_cast<int>(SlotCount));
}

void RadialSonarController::PushSlots() {
    static const engine::ShaderName positionsName("_ObjectPositions"), parametersName("_ObjectParameters");
    std::array<Vec4, SlotCount> positions, parameters;
    for (size_t i = 0; i < SlotCount; i++) {
        if (!_slots[i].source) continue;
        // A noise has the same index in both arrays, which is how its position and its parameters
        // belong together.
        positions[i] = {_slots[i].position, 0};
        parameters[i] = {_slots[i].pulse, _slots[i].loudness, _timeScaleOthers, 0};
    }
    _renderer->Properties.SetArray(positionsName, positions);
    _renderer->Properties.SetArray(parametersName, parameters);
}

void RadialSonarController::Ping() {
    _currTime += Time::Delta;
    if (_currTime <= _soundPlayRepeatDelay) return;
    // Starting again from 0 drops the time beyond the delay, so a long frame gives one ping and
    // not several.
    _currTime = 0;
    engine::Sound::Play("sonar_ping_01");
}

void RadialSonarController::DrawMenuTab() {
    if (ImGui::SliderInt("Vertices", &_vertexCount, 0, 65535)) BuildRing();
}

COMPONENT(RadialSonarController, FIELD(_sonarBackground), FIELD(_sonarRing), FIELD(_visualRadius),
          FIELD(_baseFrequencyScale), FIELD(_baseAmplitudeScale), FIELD(_timeScaleOthers), FIELD(_color),
          FIELD(_soundPlayRepeatDelay), FIELD(_splashTemplate), FIELD(_enemyOnly), FIELD(_vertexCount))
