/*
 * Plays a looping clip for as long as the beam lasts, with a single sound at each end of it.
 * `OnStarted` has to come first, since it finds the audio source that `BeamStart` and `BeamEnd`
 * share.
 */
#include "game/battle/weapons/beams/WeaponRayController.h"

#include "game/battle/vessels/ShipBase.h"
#include "game/battle/weapons/Weapon.h"

COMPONENT(WeaponRayController, FIELD(BeamLoopSound, "beamLoopSound"), FIELD(BeamStartSound, "beamStartSound"),
          FIELD(BeamEndSound, "beamEndSound"), HANDLER(BeamStart), HANDLER(BeamEnd))

void WeaponRayController::OnStarted() {
    _audioSource = Find<engine::AudioSource>();
    _audioSource->clip = BeamLoopSound;
    _audioSource->loop = true;
}

void WeaponRayController::BeamStart() {
    _audioSource->Play();
    // The start sound comes from the ship's own audio source, and is left out when the weapon has
    // no ship or the ship no such source.
    const Ref<ShipBase>& ship = Find<Weapon>()->Ship;
    if (Ref<engine::AudioSource> hull = ship ? ship->Find<engine::AudioSource>() : nullptr)
        hull->PlayOnce(BeamStartSound);
}

void WeaponRayController::BeamEnd() {
    _audioSource->Stop();
    if (BeamEndSound) _audioSource->PlayOnce(BeamEndSound);
}
