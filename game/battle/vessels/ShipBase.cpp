#include "game/battle/vessels/ShipBase.h"

#include "engine/core/Time.h"
#include "game/battle/vessels/CustomizationLoader.h"
#include "game/core/TexturesDatabase.h"
#include "game/core/Utilities.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/modules/CustomizationModule.h"

COMPONENT(ShipBase, FIELD(ShipID, "shipID"), FIELD(ShipClass, "shipClass"), FIELD(VisualMesh, "visualMesh"),
          FIELD(EmblemMesh, "emblemMesh"), FIELD(ShipDreifSensivity, "shipDreifSensivity"))

const String& ShipBase::DisplayName() {
    if (_cachedDisplayName.IsNullOrEmpty())
        if (Service<ILocalization> texts; texts) _cachedDisplayName = texts->Get("Ships/" + ShipID);
    return _cachedDisplayName;
}

void ShipBase::OnCreated() { SetShipEmblem(""); }

void ShipBase::OnEnabled() {
    if (!Utilities::IsMainMenu) return;
    if (_consumableModule) {
        _consumableModule->OnModuleEquiped.Subscribe(this, &ShipBase::OnModuleEquiped);
        _consumableModule->OnModuleUnequiped.Subscribe(this, &ShipBase::OnModuleGone);
        _consumableModule->OnModuleConsumed.Subscribe(this, &ShipBase::OnModuleGone);
    }
    Dress();
    FollowCustomization();
}

void ShipBase::OnDisabled() {
    if (_consumableModule) {
        _consumableModule->OnModuleEquiped.Unsubscribe(this);
        _consumableModule->OnModuleUnequiped.Unsubscribe(this);
        _consumableModule->OnModuleConsumed.Unsubscribe(this);
    }
}

void ShipBase::Dress() {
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
            std::erase_if(boats, [](const Ref<ShipBase>& boat) { return !boat || !boat->IsOn(); });
            for (const Ref<ShipBase>& boat : std::vector(boats)) boat->Dress();
        }
    };
    std::function<void()>& told = _customizationModule->OnBoatShopSet;
    if (!told.target<Listener>()) told = Listener();
    std::vector<Ref<ShipBase>>& boats = told.target<Listener>()->boats;
    if (std::ranges::find(boats, Ref<ShipBase>(this)) == boats.end()) boats.emplace_back(this);
}

void ShipBase::OnModuleEquiped(const String& id, ModuleSlotType slot) {
    if (slot == ModuleSlotType::EmblemSlot) SetShipEmblem(id);
}

void ShipBase::OnModuleGone(const String&, ModuleSlotType slot) {
    if (slot == ModuleSlotType::EmblemSlot) SetShipEmblem("");
}

void ShipBase::SetShipEmblem(const String& id) {
    if (!EmblemMesh) return;
    bool shown = !id.IsNullOrEmpty() && !(_customizationModule && _customizationModule->InBoatShop());
    if (!shown) return EmblemMesh->Owner().SetActive(false);
    Ref<engine::Texture> picture = _texturesDatabase ? _texturesDatabase->GetTextureByID(id) : nullptr;
    EmblemMesh->Material()->Set("_MainTex", picture);
    SetEmblemVisible(!!picture);
}

void ShipBase::SetEmblemVisible(bool visible) {
    if (EmblemMesh)
        EmblemMesh->Owner().SetActive(visible && EmblemMesh->Material()->Get<Ref<engine::Texture>>("_MainTex"));
}

void ShipBase::UpdateShipEmblem() { SetShipEmblem(_consumableModule->GetCurrentEmblemID()); }

void ShipBase::RestoreEmblem() {
    if (Utilities::IsMainMenu && _consumableModule) UpdateShipEmblem();
}

// Large boats never lie quite still.
void ShipBase::OnFrame() {
    if (!VisualMesh || (ShipClass != ShipSizeClass::Frigate && ShipClass != ShipSizeClass::Capital)) return;
    float time = engine::Time::Game;
    VisualMesh->SetLocalEuler({std::sin(time) * ShipDreifSensivity, std::cos(time) * ShipDreifSensivity, 0});
}

void ShipBase::OnDestroyed() {}
