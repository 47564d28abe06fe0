/*
 * Fills the widgets of one boat slot, which has two separate uses. In lists, ShowFace picks one of
 * three faces (empty, boat, required level) and the Visual methods then fill it and add the
 * travelling or on-mission overlay. In a team, the BriefingSlot parts switch between a plus sign
 * and a boat, while the locker strings decide both the label that is drawn and the answer of
 * Admits. Game data and texts come through _modules.
 */
#include "game/ui/bases/missions/MissionShipSlotCtx.h"

#include "game/kit/widgets/ShowPart.h"
#include "game/ui/bases/host/BasesUtils.h"
#include "game/ui/hangar/fleet/BoatLook.h"

namespace Keldrath {

DATA(BriefingSlot, FIELD(NameBlockTf), FIELD(EmptyLockerTf), FIELD(RedLockerTf), FIELD(BlueLockerTf), FIELD(NameText),
     FIELD(LockerText), FIELD(ClassIconImg), FIELD(BoatIcon), FIELD(PlusImg))
COMPONENT(MissionShipSlotCtx, FIELD(SlotBtn), FIELD(InfoSlotBtn), FIELD(AcceptImage), FIELD(EmptySlotTf),
          FIELD(InfoSlotTf), FIELD(RequireInfoSlotTf), FIELD(OnMissionTf), FIELD(TransferingBlockTf),
          FIELD(BoatNameText), FIELD(PowerText), FIELD(TypeText), FIELD(LevelText), FIELD(ClassText),
          FIELD(RequireInfoSlotText), FIELD(EmptySlotText), FIELD(TransferTime), FIELD(EmptySlotImg),
          FIELD(FractionImage), FIELD(CountryImage), FIELD(ClassIcon), FIELD(BoatImage), FIELD(classSprites),
          FIELD(flagSprites), FIELD(BriefingSlot))

// ---- in lists

void MissionShipSlotCtx::ShowFace(const Ref<engine::Object>& face) {
    // Takes one of these three objects; the other two go dark. Both overlays are cleared as well,
    // so a caller that wants one must switch it on after this call.
    for (const Ref<engine::Object>& one : {EmptySlotTf, InfoSlotTf, RequireInfoSlotTf}) one->SetActive(one == face);
    OnMissionTf->SetActive(false);
    TransferingBlockTf->SetActive(false);
}

// Puts a boat on the info face and remembers it in Submarine. Parts that a template may lack are
// tested before use; PowerText, InfoSlotBtn and the faces are not, so a template used here must
// have them.
void MissionShipSlotCtx::VisualSetupShipSlot(const Ref<SubmarineItem>& boat, const String& mode) {
    Ref<SubmarineDef> def = _modules.RuzivevedoModule->GetSubmarineDef(boat->ItemId);
    Submarine = boat;
    if (TypeText) TypeText->SetText(_modules.Text(String(EnumText(def->BoatType))));
    if (ClassText) ClassText->SetText(def->Name);
    PowerText->SetText(Format("{}: {}", _modules.Text("PowerLabel"), _modules.PowerOf({boat})));
    SetFactionImage(def->Faction);
    SetClassImage(*def);
    SetCountryIcon(def->Country);
    SetSubmarineIcon(BoatLook::Picture(*def));
    SetNameText(_modules.BoatName(*boat));
    SetLvlText(_modules.RuzivevedoModule->SubmarineLevel(boat));

    bool isTravelling = mode == "Transfering", isOnMission = mode == "OnMission";
    // Has to come before the overlays are set below, as it switches both of them off.
    ShowFace(InfoSlotTf);
    // The info button works just for a boat that is at hand: neither travelling nor on a mission,
    // and known to the module.
    InfoSlotBtn->SetInteractable(!isTravelling && !isOnMission && _modules.RuzivevedoModule->Knows(boat));
    OnMissionTf->SetActive(isOnMission);
    TransferingBlockTf->SetActive(isTravelling);
    Show(TransferTime, isTravelling);
    if (isTravelling) EmptySlotText->SetText(_modules.Text("Transfering"));
}

void MissionShipSlotCtx::SetFactionImage(SubmarineFaction faction) {
    if (FractionImage) FractionImage->SetSprite(SpriteOf(flagSprites, faction));
}
void MissionShipSlotCtx::SetClassImage(const SubmarineDef& def) {
    if (ClassIcon) ClassIcon->SetSprite(_modules.SpriteDatabase->GetSprite(BoatLook::ClassSprite(def)));
}
void MissionShipSlotCtx::SetCountryIcon(const String& sprite) {
    if (CountryImage) CountryImage->SetSprite(_modules.SpriteDatabase->GetSprite(sprite));
}
void MissionShipSlotCtx::SetSubmarineIcon(const String& sprite) {
    if (BoatImage) BoatImage->SetSprite(_modules.SpriteDatabase->GetSprite(sprite));
}
void MissionShipSlotCtx::SetNameText(const String& name) {
    if (BoatNameText) BoatNameText->SetText(name);
}
void MissionShipSlotCtx::SetLvlText(int32_t level) {
    if (LevelText) LevelText->SetText(Format("{}", level));
}

// Returns the slot to its empty face. "EmptySlot" shows picture and label, "Briefing" the picture
// without the label, and another mode neither. Submarine keeps its old value.
void MissionShipSlotCtx::VisualResetShipSlot(const String& mode) {
    bool isFree = mode == "EmptySlot";
    ShowFace(EmptySlotTf);
    SlotBtn->SetInteractable(true);
    Show(TransferTime, false);
    Show(EmptySlotImg, isFree || mode == "Briefing");
    Show(EmptySlotText, isFree);
    if (!isFree) return;
    // Null matches none of the existing lockers, so all three are hidden.
    ChangeLockerColor(nullptr);
    EmptySlotText->SetText(_modules.Text("EmptySlotLabel"));
}

// At zero or below the last text stays, so the caller has to change the slot's state once the boat
// has arrived.
void MissionShipSlotCtx::VisualSetTransferTimeSlot(int64_t remaining) {
    if (remaining > 0)
        TransferTime->SetText(_modules.Text("TheRemainingTime") + ": " + BasesUtils::ClockTime(remaining));
}

void MissionShipSlotCtx::VisualShowRequirements(int32_t level) {
    ShowFace(RequireInfoSlotTf);
    RequireInfoSlotText->SetText(Format("{}", level));
}

// ---- in a team

void MissionShipSlotCtx::SetupBriefingSlotBoat(const SubmarineItem& boat) {
    Ref<SubmarineDef> def = _modules.RuzivevedoModule->GetSubmarineDef(boat.ItemId);
    Show(BriefingSlot.PlusImg, false);
    Show(BriefingSlot.BoatIcon, true);
    Show(BriefingSlot.NameBlockTf, true);
    BriefingSlot.BoatIcon->SetSprite(_modules.SpriteDatabase->GetSprite(def->Icon));
    BriefingSlot.NameText->SetText(_modules.BoatName(boat));
    BriefingSlot.ClassIconImg->SetSprite(_modules.SpriteDatabase->GetSprite(BoatLook::ClassSprite(*def)));
}

void MissionShipSlotCtx::VisualResetBriefingSlot() {
    Show(BriefingSlot.PlusImg, true);
    Show(BriefingSlot.BoatIcon, false);
    Show(BriefingSlot.NameBlockTf, false);
}

// Shows the given locker and hides the other two, so that two colours are never lit together.
void MissionShipSlotCtx::ChangeLockerColor(const Ref<engine::Object>& locker) {
    for (const Ref<engine::Object>& one :
         {BriefingSlot.EmptyLockerTf, BriefingSlot.RedLockerTf, BriefingSlot.BlueLockerTf})
        Show(one, one == locker);
}

// A slot has one requirement at most, and the first tier asks nothing.
void MissionShipSlotCtx::SetupLockerVisual() {
    // Each later test overwrites the text, so a tier would win over a side and a side over a
    // weight. A TierLocker of "III" gives the word for tier, a colon and III; "I" leaves the text
    // as it was.
    String text = "";
    if (!WeightLocker.IsNullOrEmpty()) text = " " + _modules.Text("LockerType" + WeightLocker);
    if (!FractionLocker.IsNullOrEmpty()) text = " " + _modules.Text(FractionLocker);
    if (!TierLocker.IsNullOrEmpty() && TierLocker != "I") text = " " + _modules.Text("Tier") + ": " + TierLocker;
    BriefingSlot.LockerText->SetText(text);
    // The colour follows the side alone: a slot that asks for a weight or a tier gets the neutral
    // locker and tells its demand by text.
    ChangeLockerColor(FractionLocker == "Red"    ? BriefingSlot.RedLockerTf
                      : FractionLocker == "Blue" ? BriefingSlot.BlueLockerTf
                                                 : BriefingSlot.EmptyLockerTf);
}

// Tests the boat against the same strings that SetupLockerVisual draws, so a new kind of
// requirement has to be added in both. An unset string lets every boat through, and the conditions
// are joined, so a slot with several set would ask for all of them.
bool MissionShipSlotCtx::Admits(const SubmarineItem& boat) const {
    Ref<SubmarineDef> def = _modules.RuzivevedoModule->GetSubmarineDef(boat.ItemId);
    const char* side = def->Faction == SubmarineFaction::East   ? "Red"
                       : def->Faction == SubmarineFaction::West ? "Blue"
                                                                : "";
    // Turns the numeral into a number: "III" stands at index 2 and gives 3, so boats of tier 3 and
    // above pass. An unset locker is not in the list, so -1 becomes 0 and sets no lower bound.
    int lowestTier = List<String>{"I", "II", "III", "IV", "V"}.IndexOf(TierLocker) + 1;
    return (WeightLocker.IsNullOrEmpty() || WeightLocker == EnumText(def->BoatType)) &&
           (FractionLocker.IsNullOrEmpty() || FractionLocker == side) && def->Tier >= lowestTier;
}

} // namespace Keldrath
