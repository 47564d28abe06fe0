/*
 * Fills one box card and keeps its free button up to date. Initialize and OnEnabled both lead to
 * SetFreeButton, which starts a routine that asks the events module once a second for the
 * cooldown.
 */
#include "game/legacy/examples/roulette/PirateBoxShopItem.h"

#include "game/core/FormatTime.h"
#include "sharedlogic/modules/RouletteEventsModule.h"

COMPONENT(PirateBoxShopItem, FIELD(_boxItem), FIELD(_boxCost), FIELD(_freeBoxButton), FIELD(_freeButtonCooldownText),
          FIELD(_enabledButtonState), HANDLER(OnBoxBuy), HANDLER(OpenBoxForFree))

void PirateBoxShopItem::Initialize(const Ref<PirateBoxChestDef>& box, bool) {
    _box = box;
    _boxItem->SetSprite(_spritesDatabase->GetSprite(box->Name));
    _boxCost->SetText(Format("{}", box->CostKeys));
    // A card that is not active yet gets its button from OnEnabled; one enabled before it has a
    // box gets it here.
    if (Owner().IsActiveInHierarchy()) SetFreeButton(true);
}

void PirateBoxShopItem::OnEnabled() {
    if (_box) SetFreeButton(true);
}

void PirateBoxShopItem::SetFreeButton(bool isReady) {
    _freeBoxButton->Owner().SetActive(_box->ForFree && isReady);
    // Stopped first, so that a second call leaves one countdown running and not two.
    _countdown.Stop();
    if (_box->ForFree) _countdown = StartRoutine(KeepFreeButton());
}

engine::Routine PirateBoxShopItem::KeepFreeButton() {
    while (true) {
        UpdateButton();
        co_await engine::Seconds(1);
    }
}

void PirateBoxShopItem::UpdateButton() {
    // The question names no box, so the free cards share one cooldown.
    TimeSpan left = _rouletteEventsModule->GetAdsCooldown(_sharedTime->Now());
    bool isReady = left <= TimeSpan();
    _freeBoxButton->SetInteractable(isReady);
    _enabledButtonState->SetActive(isReady);
    _freeButtonCooldownText->SetEnabled(!isReady);
    if (!isReady) _freeButtonCooldownText->SetText(FormatTime::Format(left));
}
