/*
 * While enabled, turns ship damage dealt by the global player into pooled floating numbers. The
 * handler settles the point, the colour and the critical flag from the kind of damage, drops what
 * the camera can't see, and hands the rest to a FloatingTextHolder.
 */
#include "game/battle/hud/ship/HUDDamageNumbers.h"

#include "engine/render/Camera.h"
#include "game/battle/hud/ship/FloatingTextHolder.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/FireableBase.h"
#include "game/battle/weapons/DamageBase.h"
#include "game/core/Utilities.h"

COMPONENT(HUDDamageNumbers, FIELD(_floatingTextHolderPrefab))

void HUDDamageNumbers::OnEnabled() { FireableBase::ShipDamage.Subscribe(this, &HUDDamageNumbers::OnShipDamage); }
void HUDDamageNumbers::OnDisabled() { FireableBase::ShipDamage.Unsubscribe(this); }

void HUDDamageNumbers::OnShipDamage(const Ref<PlayerController>& receiver, const DamageBase& damage) {
    if (!receiver || !damage.SourcePlayerController || !damage.SourcePlayerController->IsGlobalPlayer()) return;

    Vec3 point = receiver->Place().Position();
    Colour colour;
    bool critical = false;
    if (damage.TypeOfDamage == DamageType::Status) {
        if (static_cast<const StatusDamage&>(damage).StatusType == StatusType::Fire) colour = Colour::Hex(0xFF5A50);
    } else {
        // Whatever is not Status is read as ProjectileDamage, so a further kind of damage with
        // another class needs its own branch before this cast.
        const auto& hit = static_cast<const ProjectileDamage&>(damage);
        // Area damage keeps the receiver's position as its point.
        if (!hit.IsAOE) point = hit.DamagePoint;
        critical = hit.IsCritical;
        if (critical) colour = Colour::Hex(0xFFDC4A);
    }

    Ref<engine::Camera> camera = Utilities::GetCamera();
    if (!camera) return;
    Vec3 seen = camera->WorldToViewport(point);
    // Tested before the pool is asked, so an unseen hit takes no holder.
    if (seen.z < 0 || !Utilities::IsUnituInRect(seen.x, seen.y)) return;
    engine::Pooled holder = engine::Pool::Of("UI").Take(_floatingTextHolderPrefab->Name(), {.position = point});
    holder->Find<FloatingTextHolder>()->SetupFloatingText(damage.Value, Place(), colour, critical);
}
