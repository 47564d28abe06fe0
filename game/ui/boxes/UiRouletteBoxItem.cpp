#include "game/ui/boxes/UiRouletteBoxItem.h"

#include "game/core/FormatTime.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/ui/boxes/BoxOffers.h"
#include "sharedlogic/modules/FirstUserExperienceModule.h"
#include "sharedlogic/modules/RouletteEventsModule.h"

using namespace engine;

COMPONENT(UiRouletteBoxItem, FIELD(_uiButton), FIELD(_freeButton), FIELD(_enabledButtonState), FIELD(_name),
          FIELD(_boxItem), FIELD(_eventIcon), FIELD(_glow), FIELD(_rarityColours), FIELD(_descriptionButton),
          FIELD(_hint))

void UiRouletteBoxItem::OnCreated() {
    if (_descriptionButton) _descriptionButton->OnClick.Subscribe(this, &UiRouletteBoxItem::OnClickDescription);
    BoxOffers::SetClick(*_freeButton, [this] { OpenBoxForFree(); });
}

void UiRouletteBoxItem::OnEnabled() {
    if (!_box) return;
    SetFreeButton(_adsReady);
    SetTextChest(_box->Id); // the language may have changed
}

void UiRouletteBoxItem::Initialize(const Ref<PirateBoxChestDef>& box, bool isReady) {
    _box = box;
    _boxItem->SetSprite(_spritesDatabase->GetSprite(box->Name));
    _glow->SetColour(_rarityColours[std::clamp(box->Rarity, 0, _rarityColours.Count() - 1)]);
    _eventIcon->Owner().SetActive(box->Name == "PirateBox_Advanced");
    _uiButton->SetPrice(MoneyType::MoneyTypeKeys, box->CostKeys);
    SetHint(_firstExpirience->IsHintChest() && !_abtesting->IsInExperimentGroup());
    _adsReady = isReady;
    if (Owner().IsActiveInHierarchy()) SetFreeButton(_adsReady);
    SetTextChest(box->Id);
}

void UiRouletteBoxItem::SetTextChest(const String& id) {
    _name->SetText(
        _localization->Get(BoxOffers::TitleKey(id, [&](const char* kind) { return id.View().ends_with(kind); })));
}

void UiRouletteBoxItem::SetHint(bool active) {
    if (_box && _hint && _box->Name == "PirateBox_Common") _hint->SetIsPlayed(active);
}

void UiRouletteBoxItem::SetViewButton(bool active) {
    BoxOffers::SetClick(*_uiButton, [this, active] { active ? OnBoxBuy() : OnInactiveBoxClick(); });
    _uiButton->SetIcon(active ? "0" : "32");
    _uiButton->SetView(active ? ButtonColor::Green : ButtonColor::Red,
                       active ? "OpenButtonLabel" : "NeedKeyButtonLabel");
}

void UiRouletteBoxItem::SetFreeButton(bool isReady) {
    _freeButton->Owner().SetActive(_box->ForFree && isReady);
    _countdown.Stop();
    if (_box->ForFree) _countdown = StartRoutine(KeepFreeButton());
}

Routine UiRouletteBoxItem::KeepFreeButton() {
    while (true) {
        UpdateButton();
        co_await Seconds(1);
    }
}

void UiRouletteBoxItem::UpdateButton() {
    SetHint(_firstExpirience->IsHintChest());
    TimeSpan left = _rouletteEventsModule->GetAdsCooldown(_sharedTime->Now());
    bool isFree = left <= TimeSpan();
    isFree ? _freeButton->Enable() : _freeButton->Disable();
    _enabledButtonState->SetActive(isFree);
    _freeButton->SetName(isFree ? String("") : FormatTime::Format(left));
}

void UiRouletteBoxItem::OnInactiveBoxClick() {
    Keldrath::MessageBoxScreen::Show({.Caption = _localization->Get("NeedKeyCaption"),
                                      .Description = _localization->Get("NeedKeyDescription"),
                                      .ButtonALabel = _localization->Get("OK"),
                                      .ButtonBLabel = _localization->Get("CANCEL"),
                                      .ButtonAAction = BoxOffers::OpenKeysShop});
}

void UiRouletteBoxItem::OnClickDescription() { BoxOffers::Tell(_box->Id, _box->DescriptionKey); }
