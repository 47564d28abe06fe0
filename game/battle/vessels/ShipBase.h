// A vessel: the component at the root of each boat in the world. In the hangar it is a display boat that wears the
// player's emblem, paint and decal, and puts them on anew whenever they change.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "engine/render/MeshRenderer.h"
#include "sharedlogic/modules/ConsumableModule.h"

class CustomizationModule;
class TexturesDatabase;

ENUM_HERE(VesselSizeClass, None = -1, Fighter = 0, Corvete = 1, Frigate = 2, Capital = 3, Support = 4, SuperCapital = 5,
          Platforms = 6, Building = 7)

class ShipBase : public engine::Behaviour {
public:
    using ShipSizeClass = VesselSizeClass;

    String ShipID = ""; // of its row in the tables; set by the constructor of vessels
    ShipSizeClass ShipClass = ShipSizeClass::Frigate;
    Ref<engine::Transform> VisualMesh;    // the visible model
    Ref<engine::MeshRenderer> EmblemMesh; // the surface with the emblem, or none
    float ShipDreifSensivity = 0.4f;      // degrees by which the model sways

    const String& DisplayName(); // in the player's language

    void SetShipEmblem(const String& id); // empty text for none
    void SetEmblemVisible(bool visible);  // never without a picture
    void UpdateShipEmblem();              // the one that the active boat carries
    void RestoreEmblem();                 // the same, but only in the hangar

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    void OnModuleEquiped(const String& id, ModuleSlotType slot);
    void OnModuleGone(const String& id, ModuleSlotType slot);
    void FollowCustomization();
    void Dress();

    Service<ConsumableModule> _consumableModule;
    Service<CustomizationModule> _customizationModule;
    Service<TexturesDatabase> _texturesDatabase;
    String _cachedDisplayName = "";
};
