/*
 * Builds the store once and refills it for each faction. OnStarted makes a column per tier with
 * some idle cards, then selects the faction of the active boat through the panel, whose callback
 * leads to SelectFraction. That returns the shown cards to a shared pool and takes cards out again
 * for the new faction's boats. A click on a card opens the purchase screen, and a purchase there
 * closes the store.
 */
#include "game/legacy/store/UiRuzivevedOtoreMenuController.h"

#include "game/devtools/DevScreen.h"
#include "game/ui/hangar/purchase/UiBuySubmarineMenuController.h"
#include "game/ui/hangar/stage/SubmarineCustomizationBehaviour.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

namespace Keldrath {

COMPONENT(UiRuzivevedOtoreMenuController, FIELD(_fractionPanel), FIELD(_fractionItem), FIELD(_content),
          FIELD(_tierPrefab), FIELD(_submarineItem), FIELD(_submarineItemEmpty), FIELD(_links))

static const DevScreen factionStore("UiRuzivevedOtoreMenuController",
                                    [] { Service<TavrinLib::UI::Gui>()->Show<UiRuzivevedOtoreMenuController>(); });

void UiRuzivevedOtoreMenuController::OnStarted() {
    int32_t highest = 0;
    for (const Ref<SubmarineDef>& def : _definitions->SubmarineDefs) highest = std::max(highest, def->Tier);
    for (int32_t tier = 0; tier <= highest; tier++) AddTier(tier);

    // Set before the first selection, which calls it at once, and after the columns exist, because
    // ShowCard looks them up by index.
    _fractionPanel->OnSelectFractionCallback = [this](SubmarineFaction fraction) { SelectFraction(fraction); };
    String active = _ruzivevedoModule->GetActiveSubmarine()->ItemId;
    _fractionPanel->OnSelectFraction(_definitions->SubmarineDefDict.At(active)->Faction);
}

void UiRuzivevedOtoreMenuController::AddTier(int32_t tier) {
    Ref<UiTierGroupItem> group = _tierPrefab->Copy({.parent = _content})->Find<UiTierGroupItem>();
    group->SetTier(tier);
    if (tier == 1) {
        // There is a single emblem, so it is moved into the column of tier 1, not copied. The
        // other columns get a copy of the empty card in that place, switched on because its
        // template is inactive.
        _fractionItem->Place().SetParent(&group->PremiumBlock(), engine::KeepLocal);
        group->OffBkg();
    } else
        _submarineItemEmpty->Copy({.parent = &group->PremiumBlock().Owner()})->SetActive(true);
    // Cards start in the column they were made for, but any column may use them later. With tiers
    // 0 to 4 the pool begins with 15.
    for (int i = 0; i < IdleCardsPerTier; i++) _pool.push_back(MakeCard(group->Owner()));
    _tierContentList.Add(group);
}

Ref<UiSubmarineItem> UiRuzivevedOtoreMenuController::MakeCard(engine::Object& parent) {
    Ref<UiSubmarineItem> card = _submarineItem->Copy({.parent = &parent})->Find<UiSubmarineItem>();
    card->OnClick.Subscribe(this, &UiRuzivevedOtoreMenuController::OnClickSubmarineItem);
    return card;
}

void UiRuzivevedOtoreMenuController::SelectFraction(SubmarineFaction fraction) {
    Clear();
    for (const Ref<SubmarineDef>& def : _definitions->SubmarineDefs)
        if (def->Faction == fraction && def->Playable) ShowCard(def);
    // Relies on the panel having stored the selected button before its callback; a direct call
    // takes the icon of whichever button was selected last.
    _fractionItem->SetIconImage(_fractionPanel->SelectedBtn()->IconImage()->Sprite());
    StartRoutine(UpdateLockers());
}

void UiRuzivevedOtoreMenuController::Clear() {
    // Columns are hidden too, and ShowCard shows again only those that receive a boat.
    for (const Ref<UiTierGroupItem>& group : _tierContentList) group->Owner().SetActive(false);
    for (const auto& [id, card] : _activeItems) {
        card->Owner().SetActive(false);
        _pool.push_back(card);
    }
    // Emptied only after every card is back in the pool, otherwise the cards of the last faction
    // would be lost to reuse.
    _activeItems.Clear();
}

void UiRuzivevedOtoreMenuController::ShowCard(const Ref<SubmarineDef>& def) {
    // Boats with "t0" in their id stand one column lower than their tier: such a boat of tier 1
    // goes to column 0, any other of tier 1 to column 1.
    engine::Object& group = _tierContentList[def->Id.Contains("t0") ? def->Tier - 1 : def->Tier]->Owner();
    group.SetActive(true);
    // The pool grows when a faction has more boats than there are idle cards; the new card stays
    // in use afterwards.
    if (_pool.empty()) _pool.push_back(MakeCard(group));
    Ref<UiSubmarineItem> card = _pool.front();
    _pool.pop_front();
    card->Place().SetParent(&group.Place(), engine::KeepLocal);
    // Each card goes before the earlier ones, so boats A, B, C of one column end up as C, B, A.
    card->Place().SetSiblingIndex(0);
    card->SetDef(def);
    card->Owner().SetActive(true);
    _activeItems.Set(def->Id, card);
}

engine::Routine UiRuzivevedOtoreMenuController::UpdateLockers() {
    co_await engine::EndOfFrame(); // the cards have their places then
    _links.Draw(_activeItems);
}

void UiRuzivevedOtoreMenuController::OnClickSubmarineItem(UiSubmarineItem& item) {
    Ref<SubmarineDef> def = item.Def();
    auto screen = _gui->Show<UiBuySubmarineMenuController>();
    item.SetDef(def); // works its state out afresh
    // Reads the state after SetDef has refreshed it, so the purchase screen doesn't get an
    // outdated one.
    screen->SetSubmarine(item.State(), def->Id, _slotIndex, false);
    screen->OnBuySubmarineAction = Bound(this, [this] { OnBuySubmarine(); });
    _customizationBehaviour->LoadSubmarine(def->Id);
    SharedLogicCommand::LockerModule::OnRuzivevedOhown(def->Id);
    RuzivevedOhown(def->Id);
}

void UiRuzivevedOtoreMenuController::OnBuySubmarine() {
    _gui->GoBack();
    _gui->Close(*this);
}

} // namespace Keldrath
