#include "game/ui/modes/ModeRules.h"

#include "game/battle/match/GameMode.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/ui/hangar/hub/UiMainScreenController.h"
#include "game/ui/modes/PeriodicEventsDebugging.h"
#include "game/ui/shop/UiPremiumShopMenu.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/engine/Calendar.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/GameModeEventModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/PeriodicEventsModule.h"
#include "sharedlogic/tables/Definitions.h"

#include <cmath>

// ---- locks

ModeRules::Availability ModeRules::Judge(GameTypeMode gameType, bool isPeriodicEvent) const {
    if (int required = GameMode::LevelRequirements().At(gameType); _experienceModule->Level() < required)
        return {.isLocked = true,
                .hint = Format("{} {} {}", _localization->Get(locKey_NeedBuy), required,
                               _localization->Get(locKey_NeedLevel))};
    if (!isPeriodicEvent) return {};
    DateTime now = _sharedTime->Now();
    if (ActiveEventId().IsNull()) return {.isLocked = true, .hint = StartHint(now)};
    bool isOnLimit = _periodicEventsModule->DailyLimitReached(now);
    int left = std::max(PeriodicEventsModule::DailyLimit - _periodicEventsModule->DailyCounter(), 0);
    return {isOnLimit, isOnLimit, _localization->Format(locKey_EventLimitHint, {Format("{}", left)})};
}

bool ModeRules::HasBox(const String& eventId) const { return _gameModeEventModule->HasUnclaimedEventReward(eventId); }

ModeRules::Availability ModeRules::JudgeEvent(GameTypeMode gameType, const String& eventId) const {
    if (!HasBox(eventId)) return Judge(gameType, true);
    if (eventId != ActiveEventId()) return {.hint = _localization->Get("ui_event_end")};
    return {.hint = Judge(gameType, true).hint};
}

String ModeRules::StartHint(DateTime now) const {
    DateTime start;
    _periodicEventsModule->GetNextEvent(now, start);
    TimeSpan wait = start - now;
    if (wait.Days() >= 1) return _localization->Format(locKey_EventDays, {Format("{}", wait.Days())});
    return _localization->Format(locKey_EventHours, {Format("{}", std::clamp(wait.Hours(), 1, 23))});
}

// ---- periodic events

String ModeRules::ActiveEventId() const {
    if (PeriodicEventsDebugging::mode != PeriodicEventsDebugging::Modes::AsScheduled)
        return PeriodicEventsDebugging::ActiveEventId();
    auto running = _periodicEventsModule->GetActiveEvent(_sharedTime->Now());
    return running ? running->EventId : String();
}

String ModeRules::CurrentEventId() const {
    if (String active = ActiveEventId(); !active.IsNull()) return active;
    DateTime start;
    auto next = _periodicEventsModule->GetNextEvent(_sharedTime->Now(), start);
    return next ? next->EventId : String();
}

// They come back a whole day after the last one.
String ModeRules::WaitAtLimit() const {
    TimeSpan left =
        Calendar::Left(_periodicEventsModule->LastPlayDateTime().Ticks(), TimeSpan(24, 0, 0), _sharedTime->Now());
    return _localization->Format(locKey_EventLimitWait, {Format("{}", static_cast<int>(std::ceil(left.TotalHours())))});
}

void ModeRules::ShowBuyResetDailyLimitWarning() const {
    Ref<PriceDef> price = Service<Definitions>()->PriceDefDict.At("periodic_event_reset");
    bool canPay = Service<MoneyModule>()->EnoughMoney(price);
    auto agree = [price, canPay] {
        if (canPay)
            SharedLogicCommand::PeriodicEventsModule::BuyResetEventDailyCount(price->CurrencyType,
                                                                              price->CurrencyAmount);
        else
            Keldrath::UiPremiumShopMenu::Open(ShopTab::HardMoney);
    };
    String limit = Format("{}", PeriodicEventsModule::DailyLimit), amount = Format("{}", price->CurrencyAmount);
    Keldrath::MessageBoxScreen::Show(
        {.Caption = _localization->Get(locKey_EventLimitCaption),
         .Description = _localization->Format(locKey_EventLimitMessage, {limit, amount}),
         .Icon = "message_box_assert",
         .ButtonALabel = _localization->Get(canPay ? "PremiumShopBuy" : "UpgradeButtonOkFailNoMoney"),
         .ButtonBLabel = _localization->Get("CommonLater"),
         .ButtonAAction = agree});
}

// ---- hints

bool ModeRules::ShowsHints() const { return !_abTesting->IsInExperimentGroup(); }
bool ModeRules::HintsClaim() const { return _firstExpirience->IsHintCliamMapButton() && ShowsHints(); }
bool ModeRules::HintsTeamBattle() const { return _firstExpirience->IsHintTDMMapButton() && ShowsHints(); }
bool ModeRules::HintsCapture() const { return _firstExpirience->IsHintCTPMapButton() && ShowsHints(); }

// ---- the main screen

void ModeRules::HideMainBattleButton() {
    if (auto main = Service<Gui>()->Get<Keldrath::UiMainScreenController>()) main->SetBattleButton(false);
}

void ModeRules::ShowMainBattleButton() {
    Service<Gui> gui;
    auto main = gui->Get<Keldrath::UiMainScreenController>();
    if (!main) return; // the hangar is being left
    if (!main->Owner().IsActive()) gui->Show<Keldrath::UiMainScreenController>(GuiScreenType::Overlay);
    main->SetBattleButton(true);
}
