/*
 * Extends the base quest row with a progress bar, a tinted reward background and a "Go" button
 * that leads towards a battle that counts for the quest. The three overrides run the base version
 * first and then adjust these extra parts. GoExecute looks up what the quest's type demands and
 * filters boats through CheckSubmarineForRequiriements, first the active one, then the whole
 * fleet. It then either activates a fitting boat and opens the map, or hands over to OfferBoats.
 */
#include "game/ui/quests/UiQuestEventItem.h"

#include "game/kit/framework/MessageBoxScreen.h"
#include "game/kit/widgets/ShowPart.h"
#include "game/ui/hangar/fleet/UiSubmarineTreeMenuController.h"
#include "game/ui/modes/MapScreen.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

COMPONENT(UiQuestEventItem, BASE(UiQuestItem), FIELD(_progressImage), FIELD(_rewardBG), FIELD(_goButton),
          FIELD(_rerollColor), FIELD(_revenueColor), FIELD(_defaultColor))

void UiQuestEventItem::UpdateProgress() {
    UiQuestItem::UpdateProgress();
    // The base version copes with a row that has no state yet, but the lines below read it
    // directly.
    if (!QuestState) return;
    // The offset is added to both sides: with 3 completed of 10 and an offset of 5, the bar shows
    // 8/15, about 0.53. The casts avoid integer division, and the lower bound of 1 avoids dividing
    // by zero.
    if (_progressImage)
        _progressImage->SetFill(static_cast<float>(QuestState->Completed + QuestDef->AmountOffset) /
                                static_cast<float>(std::max(1, QuestDef->Amount + QuestDef->AmountOffset)));
    Show(_goButton, !RevenueReady());
    Bind(_goButton, [this] { GoExecute(); });
}

void UiQuestEventItem::SubscribeQuestGetRevenueButton() {
    UiQuestItem::SubscribeQuestGetRevenueButton();
    if (_rewardBG) _rewardBG->SetColour(IsRevenueWaiting() ? _revenueColor : _defaultColor);
}

void UiQuestEventItem::SetRerollButton() {
    UiQuestItem::SetRerollButton();
    if (!_rewardBG || !QuestState) return;
    // This tints the same image as SubscribeQuestGetRevenueButton does, so whichever ran last
    // decides the colour.
    _rewardBG->SetColour(IsReplaceable() && _adsManager->IsReady("rewardedVideo") ? _rerollColor : _defaultColor);
}

// Keeps the order of the given list, which matters because GoExecute takes the first boat of the
// result. An empty result means that no boat fits.
List<Ref<SubmarineItem>>
UiQuestEventItem::CheckSubmarineForRequiriements(const List<Ref<SubmarineItem>>& boats,
                                                 const QuestRequiriementDef& requirement) const {
    List<Ref<SubmarineItem>> fitting;
    for (const Ref<SubmarineItem>& boat : boats) {
        if (boat->TransferTime > _sharedTime->Now().Ticks()) continue; // on its way to or from a base
        // Must come before the definition is fetched, since that is dereferenced without a check.
        if (!_ruzivevedoModule->Knows(boat)) continue;
        Ref<SubmarineDef> def = _ruzivevedoModule->GetSubmarineDef(boat->ItemId);
        // None in a requirement means that any value will do, so a quest with no faction but a
        // given boat type accepts that type from every faction.
        if (requirement.RequiredFaction != SubmarineFaction::None && requirement.RequiredFaction != def->Faction)
            continue;
        if (requirement.RequiredBoatType != SubmarineType::None && requirement.RequiredBoatType != def->BoatType)
            continue;
        fitting.Add(boat);
    }
    return fitting;
}

// Any mode other than the two named ones falls back to TDM.
static GameTypeMode GameTypeOf(DefGameMode mode) {
    return mode == DefGameMode::SURVIVAL            ? GameTypeMode::SURVIVAL
           : mode == DefGameMode::CAPTURE_THE_POINT ? GameTypeMode::CTP
                                                    : GameTypeMode::TDM;
}

void UiQuestEventItem::GoExecute() {
    Ref<QuestRequiriementDef> requirement = _defs->QuestRequiriementDefDict.GetOr(QuestDef->QuestType, nullptr);
    // A quest type without an entry makes no demands, so the current boat is kept and the map
    // opens on TDM.
    if (!requirement) return _gui->Show<MapScreen>()->SelectItem(GameTypeMode::TDM, false);
    Ref<SubmarineItem> active = _ruzivevedoModule->GetActiveSubmarine();
    // The active boat is tried alone first, so the player is not moved to another boat when the
    // current one already counts.
    List<Ref<SubmarineItem>> boats = CheckSubmarineForRequiriements(List<Ref<SubmarineItem>>{active}, *requirement);
    if (boats.IsEmpty())
        boats = CheckSubmarineForRequiriements(_ruzivevedoModule->GetAllRuzivevedo(false), *requirement);
    if (boats.IsEmpty()) return OfferBoats();
    // The boat is switched before the map is shown, and the command is skipped when the active
    // boat was the one that fitted.
    if (boats[0]->SerialId != active->SerialId)
        SharedLogicCommand::RuzivevedoModule::SetActiveSubmarine(boats[0]->SerialId);
    Ref<MapScreen> modes = _gui->Show<MapScreen>();
    // With NONE the map keeps the selection it opens with.
    if (requirement->RequiriedGameMode != DefGameMode::NONE)
        modes->SelectItem(GameTypeOf(requirement->RequiriedGameMode), false);
}

// Reached only when neither the active boat nor the fleet fits. "OK" and a tap outside merely
// dismiss the message; only the second button leads on to the boat tree.
void UiQuestEventItem::OfferBoats() {
    auto showTree = [this] { _gui->Show<UiSubmarineTreeMenuController>()->SetSlotIndex(-1); };
    MessageBoxScreen::Show({.Caption = _localizationData->Get("Warning"),
                            .Description = _localizationData->Get("no_submarine_for_this_quest"),
                            .ButtonALabel = _localizationData->Get("OK"),
                            .ButtonBLabel = _localizationData->Get("to_submarine_shop"),
                            .ButtonAAction = [] {},
                            .ButtonBAction = Bound(this, showTree),
                            .TapAnywhereAction = [] {}});
}

} // namespace Keldrath
