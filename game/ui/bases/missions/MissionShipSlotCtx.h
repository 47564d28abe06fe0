// A boat, or a place for one, on the screens of the bases. As "bases/BoatRow" it stands in the list of a base and in
// the briefing's choice; as "bases/BriefingSlot" it is a place in a mission's team, which may ask for a kind of boat.
// Each template has only the faces that it shows.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/SubmarineSprites.h"
#include "game/ui/bases/host/BasesIncludedModules.h"

namespace Keldrath {

struct BriefingSlot {
    Ref<engine::Object> NameBlockTf, EmptyLockerTf, RedLockerTf, BlueLockerTf;
    Ref<engine::Text> NameText, LockerText;
    Ref<engine::Image> ClassIconImg, BoatIcon, PlusImg;
};

class MissionShipSlotCtx : public engine::Behaviour {
public:
    Ref<engine::Button> SlotBtn, InfoSlotBtn; // on the empty face, and on the boat's
    Ref<engine::Image> AcceptImage;           // marks the chosen one
    Ref<SubmarineItem> Submarine;
    String WeightLocker = nullptr;   // "Light" or "Heavy"
    String FractionLocker = nullptr; // "Red" is the East, "Blue" the West
    String TierLocker = nullptr;     // the lowest: "I" to "V"

    // ---- in lists
    void VisualSetupShipSlot(const Ref<SubmarineItem>& boat, const String& mode); // "OnMission", "Transfering" or ""
    void VisualResetShipSlot(const String& mode);                                 // "EmptySlot" or "Briefing"
    void VisualSetTransferTimeSlot(int64_t remaining);
    void VisualShowRequirements(int32_t level);

    // ---- in a team
    void SetupBriefingSlotBoat(const SubmarineItem& boat);
    void VisualResetBriefingSlot();
    void SetupLockerVisual();
    bool Admits(const SubmarineItem& boat) const;

private:
    void ShowFace(const Ref<engine::Object>& face);
    void ChangeLockerColor(const Ref<engine::Object>& locker);
    void SetFactionImage(SubmarineFaction faction);
    void SetClassImage(const SubmarineDef& def);
    void SetCountryIcon(const String& sprite);
    void SetSubmarineIcon(const String& sprite);
    void SetNameText(const String& name);
    void SetLvlText(int32_t level);

    Ref<engine::Object> EmptySlotTf, InfoSlotTf, RequireInfoSlotTf, OnMissionTf, TransferingBlockTf;
    Ref<engine::Text> BoatNameText, PowerText, TypeText, LevelText, ClassText, RequireInfoSlotText, EmptySlotText,
        TransferTime;
    Ref<engine::Image> EmptySlotImg, FractionImage, CountryImage, ClassIcon, BoatImage;
    List<SubmarineTypeSprite> classSprites;
    List<SubmarineFactionSprites> flagSprites;
    Keldrath::BriefingSlot BriefingSlot;
    BasesIncludedModules _modules;
};

} // namespace Keldrath
