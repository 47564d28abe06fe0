#include "game/ui/hangar/hub/UiPlayerPanel.h"

#include "engine/sound/Sound.h"
#include "game/core/FormatTime.h"
#include "game/services/Config.h"
#include "game/services/gameserver/RequestQueue.h"
#include "game/services/texts/Grouped.h"
#include "game/social/profiles/ZirazadudiRiviveDiduridIrided.h"
#include "game/ui/boxes/UiLevelUpScreen.h"
#include "game/ui/profile/UIPlayerProfileScreen.h"
#include "game/ui/shop/UiPremiumDescriptionScreen.h"
#include "game/ui/shop/UiPremiumShopMenu.h"
#include "sharedlogic/modules/PlayerIdentity.h"

namespace Keldrath {

COMPONENT(UiPlayerPanel, FIELD(_softText), FIELD(_hardText), FIELD(_keysText), FIELD(_materialsText),
          FIELD(_premiumText), FIELD(_expBar), FIELD(_getPremium), FIELD(_premiumDetails), FIELD(_highlight),
          FIELD(_playerInfo), FIELD(_colorPremium), FIELD(_defaultColor), HANDLER(OnProfileClick),
          HANDLER(OnOpenMoneyStoreRealClick), HANDLER(OnOpenMoneyStoreInGameClick), HANDLER(OnOpenPremiumStoreClick),
          HANDLER(OnProfileFriendsClick), HANDLER(OnOpenKeysStoreClick), HANDLER(OnShowPremiumDetailsClick))

void UiPlayerPanel::Init() {
    if (std::exchange(initialized, true)) return;
    _moneyModule->OnChangeAmount.Subscribe(this, [this](MoneyType, int32_t) { UpdateCurrency(); });
    _moneyModule->OnMoneySpent.Subscribe(this, [](MoneyType, int32_t, const String&) { engine::Sound::Play("buy"); });
    _rouletteModule->OnKeysChanged.Subscribe(this, [this] { UpdateCurrency(); });
    _experienceModule->OnExperienceChanged.Subscribe(this, [this] { UpdatePlayerInfo(); });
    _experienceModule->OnLevelUp.Subscribe(this, [this](DateTime, int32_t level) {
        UpdatePlayerInfo();
        UiLevelUpScreen::Queue(level);
    });
    _premiumModule->OnBuyPremium.Subscribe(this, [this] { UpdatePremium(); });
}

void UiPlayerPanel::SetData() {
    Init();
    UpdateCurrency();
    UpdatePremium();
    UpdatePlayerInfo();
}
void UiPlayerPanel::OnEnabled() {
    _premiumClock.Stop();
    _premiumClock = StartRoutine(ShowPremiumTime());
    if (initialized) UpdatePlayerInfo();
}

engine::Routine UiPlayerPanel::ShowPremiumTime() {
    for (;; co_await engine::Seconds(1))
        if (initialized) UpdatePremium();
}

void UiPlayerPanel::UpdateCurrency() {
    _softText->SetText(Grouped(_moneyModule->GetAmount(MoneyType::MoneyTypeIngame)));
    _hardText->SetText(Grouped(_moneyModule->GetAmount(MoneyType::MoneyTypeReal)));
    _keysText->SetText(Grouped(_rouletteModule->Keys()));
    _materialsText->SetText(Grouped(_moneyModule->GetAmount(MoneyType::MoneyTypeMaterials)));
}

void UiPlayerPanel::UpdatePremium() {
    DateTime now = _sharedTime->Now();
    bool isActive = _premiumModule->IsPremiumActive(now);
    Colour colour = isActive ? _colorPremium : _defaultColor;
    _playerInfo->SetColorAndFont(false, colour);
    _expBar->SetColour(colour);
    if (_getPremium) _getPremium->SetActive(!isActive);
    if (_premiumDetails) _premiumDetails->SetActive(isActive);
    if (_highlight) _highlight->SetActive(isActive);
    premiumDays =
        isActive ? FormatTime::FormatAuto(_premiumModule->TimeToFinish(now), _localization->Get("offers_time_short"),
                                          _localization->Get("offers_time_long"))
                 : String("");
    if (isActive && _premiumText) _premiumText->SetText(premiumDays);
}

void UiPlayerPanel::UpdatePlayerInfo() {
    _expBar->SetFill(_experienceModule->LevelUpProgress());
    _playerInfo->SetData(true);
    Container& services = ContainerHolder::Get();
    Service<ZirazadudiRiviveDiduridIrided> profiles;
    if (!profiles || services.Resolve<Config>()->UseLocalState) return;
    // The public profile adds the medals. Its level and name may lag behind commands that are still on their way.
    auto onProfile = [this](bool success, const Ref<DerozuvuzuVudoviDazirev>& profile) {
        if (success && profile && profile->Level == _experienceModule->Level() &&
            profile->Nick == Service<PlayerIdentity>()->PlayerName())
            _playerInfo->SetData(profile, true, true);
    };
    profiles->Get(services.Resolve<RequestQueue>()->PlayerId(), Bound(this, onProfile));
}

void UiPlayerPanel::OnProfileClick() { ContainerHolder::Get().Resolve<Gui>()->Show<UIPlayerProfileScreen>(); }
void UiPlayerPanel::OnOpenMoneyStoreRealClick() { UiPremiumShopMenu::Open(ShopTab::HardMoney); }
void UiPlayerPanel::OnOpenMoneyStoreInGameClick() { UiPremiumShopMenu::Open(ShopTab::SoftMoney); }
void UiPlayerPanel::OnOpenKeysStoreClick() { UiPremiumShopMenu::Open(ShopTab::Keys); }
void UiPlayerPanel::OnOpenPremiumStoreClick() { UiPremiumShopMenu::Open(ShopTab::PremiumSub); }
void UiPlayerPanel::OnShowPremiumDetailsClick() {
    UpdatePremium(); // the time left, as of now
    auto details = ContainerHolder::Get().Resolve<Gui>()->Show<UiPremiumDescriptionScreen>(GuiScreenType::Dialog);
    details->SetData(_premiumModule->ExpKoef(), _premiumModule->MoneyKoef(), _premiumModule->LeagueKoef(), premiumDays);
}

} // namespace Keldrath
