/*
 * Publishes the battle camera, converts points for a view without shake, and drives the arrows
 * towards hidden attackers. One index finds an arrow, its renderers and its attacker. Late in each
 * frame every arrow is paired with the attacker of its index, or with none, and its alpha is
 * eased; that alpha lives in the materials and is read back from there.
 */
#include "game/battle/cameras/CameraControl.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/render/Camera.h"
#include "game/battle/hud/ship/UIPlayerTargetingHud.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/targeting/PlayerAttackerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/visuals/ShipVisibility.h"
#include "game/core/Utilities.h"

static const engine::ShaderName arrowColour("_Color");

void CameraControl::OnCreated() {
    Instance = this;
    Utilities::SetCameraControl(this, Camera);
    Camera->EventMask = {};
    for (const Ref<engine::Transform>& arrow : arrows)
        _arrowsRenderers.push_back(arrow->All<engine::Renderer>(engine::Down, engine::AlsoInactive));
    // Has to follow the gathering of renderers, since SetArrowAlpha looks them up by index and
    // at() throws on a missing one.
    HideArrows();
}

// ---- conversions. A shake moves only what is drawn, so the camera's own are steady already.

Vec3 CameraControl::GetUnjitteredPosition() const { return Camera->Place().Position(); }
Vec3 CameraControl::GetUnjitteredForward() const { return Camera->Place().Forward(); }
Vec3 CameraControl::UnjitteredViewportToWorld(Vec3 point) const { return Camera->ViewportToWorld(point); }
Vec3 CameraControl::WorldToUnjitteredViewport(Vec3 point) const { return Camera->WorldToViewport(point); }

Vec3 CameraControl::GetUnjitteredScreenPoint(Vec3 screenPoint) const {
    Ref<UIPlayerTargetingHud> targeting = _player ? _player->GetTargetingHud() : nullptr;
    if (Camera->Shake == Mat4() || (targeting && targeting->CurrentTarget())) return screenPoint;
    // The shake acts in camera space, so the world point is taken there, shaken and brought back
    // before the steady camera projects it.
    Mat4 shake = Camera->CameraToWorld() * Camera->Shake * Camera->WorldToCamera();
    return Camera->WorldToScreen(shake.Point(Camera->ScreenToWorld(screenPoint)));
}

// ---- arrows

void CameraControl::OnLateFrame() {
    if (!_player || _player->IsDead()) return HideArrows();
    const std::vector<Ref<PlayerController>>& attackers = _player->AttackerController()->GetAttackers();
    // Attackers beyond the last arrow are not shown, and arrows beyond the last attacker get null
    // and fade out.
    for (size_t i = 0; i < arrows.size(); i++)
        PointArrow(static_cast<int>(i), i < attackers.size() ? attackers[i].Get() : nullptr);
}

void CameraControl::PointArrow(int id, const PlayerController* attacker) {
    constexpr float ShownAlpha = 0.85f, FadeInRate = 8, FadeOutRate = 4;
    // Without an attacker the arrow keeps its last direction while it fades.
    if (attacker) {
        engine::Transform& arrow = *arrows[id];
        arrow.Owner().SetActive(true);
        arrow.SetPosition({Place().Position().x, arrow.Position().y, Place().Position().z});
        arrow.LookAt(attacker->Place().Position());
    }
    bool lurks = attacker && !attacker->IsDead() && attacker->Ship()->ShipVisibility &&
                 !attacker->Ship()->ShipVisibility->isVisible;
    // Each frame covers a share of what is left. At 60 frames a second, fading out keeps 1 - 4/60
    // of the alpha, so 0.85 needs about 78 frames to fall below the 0.004 at which the renderers
    // are switched off.
    SetArrowAlpha(id, engine::Lerp(GetArrowAlpha(id), lurks ? ShownAlpha : 0,
                                   (lurks ? FadeInRate : FadeOutRate) * engine::Time::Delta));
}

void CameraControl::HideArrows() {
    for (size_t i = 0; i < arrows.size(); i++) SetArrowAlpha(static_cast<int>(i), 0);
}

void CameraControl::SetArrowAlpha(int id, float alpha) {
    for (const Ref<engine::Renderer>& renderer : _arrowsRenderers.at(id)) {
        engine::Material& material = *renderer->Material();
        material.Set(arrowColour, material.Get<Colour>(arrowColour).WithAlpha(alpha));
        renderer->SetEnabled(alpha > 0.004f); // less shows nothing
    }
}

float CameraControl::GetArrowAlpha(int id) const {
    // The first renderer speaks for the whole arrow, as SetArrowAlpha gives them all one alpha. An
    // arrow therefore needs at least one.
    return _arrowsRenderers.at(id).at(0)->Material()->Get<Colour>(arrowColour).a;
}

COMPONENT(CameraControl, FIELD(Camera), FIELD(arrows))
