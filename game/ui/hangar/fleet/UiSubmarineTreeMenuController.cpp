/*
 * Ties the cards and arrows of the tree to the purchase screen. OnStarted gathers the cards by
 * boat id and then the arrows, which are recoloured from their cards' states at each enabling. A
 * press opens the purchase for the stored place, so SetSlotIndex has to come before it.
 */
#include "game/ui/hangar/fleet/UiSubmarineTreeMenuController.h"

#include "game/ui/hangar/purchase/UiBuySubmarineMenuController.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

namespace Keldrath {

COMPONENT(UiSubmarineTreeMenuController, FIELD(_links))

void UiSubmarineTreeMenuController::OnStarted() {
    for (const Ref<UiSubmarineItem>& card : All<UiSubmarineItem>(engine::Down)) {
        // A card without a boat has no id to be found by, so it gets no press handler either.
        if (!card->Def()) continue;
        _activeItems.Set(card->Def()->Id, card);
        card->OnClick.Subscribe(this, &UiSubmarineTreeMenuController::OnClickSubmarineItem);
    }
    _lockers = All<UiTreeLockerItem>(engine::Down);
    SetViewLockers();
}
void UiSubmarineTreeMenuController::OnEnabled() { SetViewLockers(); }

void UiSubmarineTreeMenuController::SetViewLockers() {
    for (const Ref<UiTreeLockerItem>& locker : _lockers) {
        if (!locker->Def()) continue;
        // An arrow runs from the boat in LockDefId to the boat in Tag. If either has no card here,
        // the arrow keeps its present colour.
        auto from = _activeItems.Find(locker->Def()->LockDefId), to = _activeItems.Find(locker->Def()->Tag);
        if (from && to) locker->SetView(**from, **to);
    }
}

engine::Routine UiSubmarineTreeMenuController::UpdateLockers() {
    co_await engine::EndOfFrame();
    _links.Draw(_activeItems);
}

void UiSubmarineTreeMenuController::SetFilter(const String& filter) {
    for (const auto& [id, card] : _activeItems) {
        const SubmarineDef& def = *card->Def();
        bool isShown = filter == "west"    ? def.Faction == SubmarineFaction::West
                       : filter == "east"  ? def.Faction == SubmarineFaction::East
                       : filter == "heavy" ? def.BoatType == SubmarineType::Heavy
                       : filter == "light" ? def.BoatType == SubmarineType::Light
                                           : true;
        card->SetActiveView(isShown);
    }
}

void UiSubmarineTreeMenuController::OnClickSubmarineItem(UiSubmarineItem& item) {
    auto screen = _gui->Show<UiBuySubmarineMenuController>();
    // If the screen does not open, the boat is neither recorded as shown nor announced to
    // listeners.
    if (!screen) return;
    screen->SetSubmarine(item.State(), item.Def()->Id, _slotIndex, false);
    screen->OnBuySubmarineAction = Bound(this, [this] { OnBuySubmarine(); });
    SharedLogicCommand::LockerModule::OnRuzivevedOhown(item.Def()->Id);
    RuzivevedOhown(item.Def()->Id);
}

void UiSubmarineTreeMenuController::OnBuySubmarine() {
    // The purchase screen was opened from this one, so it is left first and the tree closes after
    // it.
    _gui->GoBack();
    _gui->Close(*this);
}

} // namespace Keldrath
