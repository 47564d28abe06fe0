// What a vessel wears, and how its model moves: the half of `ShipBase` that changes nothing in a fight.
#include "engine/core/Time.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/CustomizationBattleSceneCtx.h"
#include "game/battle/vessels/CustomizationLoader.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/bars/HealthBar.h"
#include "game/battle/vessels/visuals/ShipVisualController.h"
#include "game/core/TexturesDatabase.h"
#include "game/core/Utilities.h"
#include "sharedlogic/modules/CustomizationModule.h"

// ---- in the hangar

void ShipBase::Dress() {
    // Only the emblem needs the consumable module. The loader runs without it.
    if (_consumableModule) UpdateShipEmblem();
    if (Ref<CustomizationLoader> loader = Find<CustomizationLoader>()) loader->Load(nullptr, nullptr, false);
}

// The boat shop shows boats as they leave the yard: paint, decal and emblem come and go with it. The module has room
// for one listener, so each boat passes the news on to those before it that are still on show.
void ShipBase::FollowCustomization() {
    if (!_customizationModule) return;
    struct Listener {
        std::vector<Ref<ShipBase>> boats;
        void operator()() {
            // Boats never sign off: those destroyed or switched off are dropped at the next news,
            // and OnEnabled signs a boat on again.
            std::erase_if(boats, [](const Ref<ShipBase>& boat) { return !boat || !boat->IsOn(); });
            // Walks a copy, so that a boat joining the list while another is dressed cannot upset
            // the loop.
            for (const Ref<ShipBase>& boat : std::vector(boats)) boat->Dress();
        }
    };
    std::function<void()>& told = _customizationModule->OnBoatShopSet;
    // The target is null when the slot is empty or holds a callable of another type, and either is
    // replaced by a fresh listener. The function owns its listener, so the list must be fetched
    // through target() again afterwards.
    if (!told.target<Listener>()) told = Listener();
    std::vector<Ref<ShipBase>>& boats = told.target<Listener>()->boats;
    // A boat enabled again may still be listed, and a second entry would dress it twice.
    if (std::ranges::find(boats, Ref<ShipBase>(this)) == boats.end()) boats.emplace_back(this);
}

void ShipBase::OnModuleEquiped(const String& id, ModuleSlotType slot) {
    if (slot == ModuleSlotType::EmblemSlot) SetShipEmblem(id);
}

void ShipBase::OnModuleGone(const String&, ModuleSlotType slot) {
    if (slot == ModuleSlotType::EmblemSlot) SetShipEmblem("");
}

// ---- emblem

void ShipBase::SetShipEmblem(const String& id) {
    if (!EmblemMesh) return;
    // No emblem without an id, nor in the boat shop. If there is no customization module, the boat
    // counts as outside the shop.
    bool shown = !id.IsNullOrEmpty() && !(_customizationModule && _customizationModule->InBoatShop());
    if (!shown) return EmblemMesh->Owner().SetActive(false);
    Ref<engine::Texture> picture = _texturesDatabase ? _texturesDatabase->GetTextureByID(id) : nullptr;
    // An id without a picture is written as null too. A later SetEmblemVisible(true), as in
    // Respawn, then finds no texture and keeps the surface hidden, where the former emblem would
    // otherwise return.
    EmblemMesh->Material()->Set("_MainTex", picture);
    SetEmblemVisible(!!picture);
}

void ShipBase::SetEmblemVisible(bool visible) {
    if (EmblemMesh)
        EmblemMesh->Owner().SetActive(visible && EmblemMesh->Material()->Get<Ref<engine::Texture>>("_MainTex"));
}

// Uses the consumable module without a test, so callers check it first, as Dress and RestoreEmblem
// do.
void ShipBase::UpdateShipEmblem() { SetShipEmblem(_consumableModule->GetCurrentEmblemID()); }

void ShipBase::RestoreEmblem() {
    if (Utilities::IsMainMenu && _consumableModule) UpdateShipEmblem();
}

// ---- in a battle

engine::Routine ShipBase::DressOwnBoat() {
    // Started in OnCreated, possibly before SetPlayerController has run. Boats of other
    // participants get nothing from the loader here; their paint and decal come through
    // WaitForCustomizationLoaded.
    co_await engine::Until([this] { return !!playerController; });
    Ref<CustomizationLoader> loader = Find<CustomizationLoader>();
    if (loader && playerController->IsGlobalPlayer()) loader->Load(nullptr, nullptr, false);
}

// Colours bar and hull by team, as soon as the teams are known.
engine::Routine ShipBase::UpdateStatusBarColor() {
    constexpr int PatienceInFrames = 900;
    // The answer is optional: empty means that the teams are not known yet, which differs from a
    // known enemy, false. The loop therefore tests only for presence, and the value is read after
    // it.
    for (int waited = 1; !playerController || !playerController->IsAllyForLocalPlayer(); waited++) {
        // The equality logs the error once, at the 900th check, about 15 seconds at 60 frames a
        // second. The waiting goes on after it.
        if (waited == PatienceInFrames && Utilities::IsBattleScene && !Utilities::IsTutorialScene)
            Log::Error("Can't finish UpdateStatusBarColor()");
        co_await engine::NextFrame();
    }
    bool ally = *playerController->IsAllyForLocalPlayer();
    if (_shipHealthBar) _shipHealthBar->SetColor(ally ? Colour(0, 1, 0) : Colour(0.894f, 0.141f, 0));
    // The global player's own hull keeps its look, though its bar was coloured like the others.
    if (!playerController->IsGlobalPlayer())
        ShipHull->Properties.Set("_Team", ally ? Colour::Hex(0x9FD8FF, 0.7f) : Colour::Hex(0xFF5A48));
    // Writes the current state to the model's parts even if nobody has called SetFollowed yet, so
    // a boat that was never followed gets 1 for _ThinsOut.
    SetFollowed(_isFollowed);
    co_await WaitForCustomizationLoaded();
}

engine::Routine ShipBase::WaitForCustomizationLoaded() {
    if (ShipID.Contains("campaign_escort_fathership")) co_return;
    co_await engine::Until([this] { return playerController->CustomizationLoaded(); });
    // An empty id leaves the look of the template in place, for the paint here and for the decal
    // below.
    if (!playerController->ColorId().IsNullOrEmpty()) SetColor(playerController->ColorId());
    if (!playerController->DecalId().IsNullOrEmpty()) SetDecal(playerController->DecalId());
}

static Ref<CustomizationBattleSceneCtx> PaintsOfBattle(const PlayerController& player) {
    return player.GetUiBehaviourObj()->Find<CustomizationBattleSceneCtx>();
}

void ShipBase::SetColor(const String& colorId) {
    Ref<BoatCustomizationBattleCtx> boat = Find<BoatCustomizationBattleCtx>();
    if (!boat) return;
    // A copy, because other boats may share the material and would be repainted with it. All hull
    // parts of this boat then share the one copy.
    Ref<engine::Material> material = boat->BoatLOD0->SharedMaterial->Copy();
    Ref<ColorMap> paints = PaintsOfBattle(*playerController)->ColorMap;
    Ref<engine::Texture> paint = paints->ColorsMap.GetOr(colorId, nullptr);
    material->Set("_CamoTex", paint ? paint : paints->DefaultCamoTexture);
    // Tiling belongs to the paint's own definition, so the default texture keeps the tiling of the
    // copied material. An id with a picture in the map must also have a definition, as the result
    // is dereferenced.
    if (paint) material->SetTextureScale(PaintTiling(*_customizationModule->GetColorDefById(colorId)), "_CamoTex");
    for (const Ref<engine::Renderer>& hull : boat->Hull())
        if (hull) hull->SharedMaterial = material;
}

void ShipBase::SetDecal(const String& decalId) {
    Ref<BoatCustomizationBattleCtx> boat = Find<BoatCustomizationBattleCtx>();
    if (!boat) return;
    Ref<engine::Texture> decal = PaintsOfBattle(*playerController)->DecalMap->DecalsMap.GetOr(decalId, nullptr);
    Ref<engine::Material> material = boat->CustomizationLOD0->SharedMaterial->Copy();
    material->Set("_TextureSample0", decal);
    // The decal layer takes over the hull's _BumpMap, so both surfaces use the same relief.
    material->Set("_Mormapmap_UV2", boat->BoatLOD0->SharedMaterial->Get<Ref<engine::Texture>>("_BumpMap"));
    for (const Ref<engine::Renderer>& layer : boat->Decals()) {
        if (!layer) continue;
        layer->SharedMaterial = material;
        // An id that the map does not know gives a null decal and switches the layers off.
        // ShowWreck later reads that state from the first of them.
        layer->Owner().SetActive(!!decal);
    }
}

void ShipBase::OnGlobalPlayerTorpedoTargetChanged(const Ref<ShipBase>& target) {
    if (!_torpedoCamMesh) return;
    // Every enabled vessel hears of each change and compares the target with itself. The new
    // target turns red, and the former one goes back to white without being told separately.
    Colour rim = target.TryGet() == this ? Colour(1, 0, 0) : Colour(1, 1, 1);
    _torpedoCamMesh->Material()->Set("_RimColor", rim);
    if (_torpedoCamMesh_tail) _torpedoCamMesh_tail->Material()->Set("_RimColor", rim);
}

void ShipBase::SwitchOffCamMesh() {
    for (const Ref<engine::MeshRenderer>& mesh : {_torpedoCamMesh, _torpedoCamMesh_tail})
        if (mesh) mesh->Owner().SetActive(false);
}

void ShipBase::SetVisualsVisible(bool visible) {
    SetShipBodyVisible(visible);
    SetEmblemVisible(visible);
}

void ShipBase::SetShipBodyVisible(bool visible) {
    if (_visualController) _visualController->SetVisibleBody(visible);
}

void ShipBase::SetCastReciveShadowsState(bool shadows) {
    if (_visualController) _visualController->SetCastReciveShadowsState(shadows);
}

void ShipBase::SetFollowed(bool followed) {
    _isFollowed = followed;
    // Inactive parts are included, so a decal layer or a model that is switched on later already
    // has the right value.
    for (const Ref<engine::Renderer>& part : VisualMesh->All<engine::Renderer>(engine::Down, engine::AlsoInactive))
        part->Properties.Set("_ThinsOut", followed ? 0.f : 1.f);
}

// Large boats never lie quite still.
void ShipBase::Drift() {
    if (!VisualMesh || (ShipClass != ShipSizeClass::Frigate && ShipClass != ShipSizeClass::Capital)) return;
    const Ref<PlayerController>& viewer = PlayerController::GlobalPlayer;
    // Spares the work for vessels that the global player cannot see. In the hangar there is no
    // participant, so the test is passed over and the boat sways.
    if (viewer && playerController && !viewer->CheckPlayerVisibility(playerController)) return;
    float time = engine::Time::SinceSceneLoad; // fine enough also in a game that has been open for weeks
    Quat heading = VisualMesh->Rotation();
    VisualMesh->SetLocalEuler({heading.x + std::sin(time) * ShipDreifSensivity - MovementXRotate,
                               heading.y + std::cos(time) * ShipDreifSensivity, heading.z});
}

void ShipBase::DriveVisuals() {
    if (!_visualController) return;
    // Relies on OnFrame having tested the participant. If it has no movement, the three readings
    // are left out, but the visuals are still told their vessel.
    if (const Ref<PlayerMovement>& movement = playerController->Movement()) {
        _visualController->SetThruster(movement->GetNormalizedShipSpeed());
        _visualController->SetVelocity(movement->GetApproximateVelocity());
        _visualController->SetShipAngularVelocity(movement->GetAngularVelocity());
    }
    _visualController->SetShipBase(this);
}
