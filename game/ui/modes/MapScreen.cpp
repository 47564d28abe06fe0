#include "game/ui/modes/MapScreen.h"

#include "engine/input/Input.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "game/core/Utilities.h"
#include "game/kit/effects/UIParticlesHelper.h"
#include "game/kit/framework/Gui.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/services/texts/ILocalization.h"
#include "game/ui/campaign/UiMapCompanyPanel.h"
#include "game/ui/modes/PeriodicEventsDebugging.h"
#include "game/ui/modes/UiMapEventPanel.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/FirstUserExperienceModule.h"
#include "sharedlogic/modules/PeriodicEventsModule.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(MapScreen, BASE(MainMenuUiPlayGamePanelBehaviour), FIELD(_playmodeTitle), FIELD(_playmodeDescription),
          FIELD(_playmodeImage), FIELD(_playButton), FIELD(_playButtonText), FIELD(_defaultGameType), FIELD(_roomModes),
          FIELD(_infoPanel), FIELD(_campaignPanel), FIELD(_hintTDM), FIELD(_hintCampaign), FIELD(_hintCTP),
          FIELD(_hintBattle), FIELD(_hintClaim), HANDLER(Back))

// ---- life

void MapScreen::OnCreated() {
    for (const Ref<Item>& item : _roomModes) {
        item->onClick.Subscribe(this, &MapScreen::OnMenuItemClicked);
        item->onSelected.Subscribe(this, &MapScreen::OnMenuItemSelected);
    }
}

void MapScreen::OnStarted() {
    Service<Gui>()->OnChangeScreen.Subscribe(this, [this](auto...) { LeavePartyUnlessCovered(); });
    _playButton->OnClick.Subscribe(this, &MapScreen::OnPlayButtonClicked);
    auto update = [this](auto...) {
        if (IsOn()) UpdateMenuItems();
    };
    _experienceModule->OnLevelUp.Subscribe(this, update);
    PeriodicEventsDebugging::onModeSelected.Subscribe(this, update);
    _periodicEventsModule->OnDailyCounterChanged.Subscribe(this, update);
}

void MapScreen::OnEnabled() {
    MainMenuUiPlayGamePanelBehaviour::OnEnabled();
    RestartDailyCounter();
    ModeRules::HideMainBattleButton();
    ResetFightButtonText();
    StartRoutine(UpdateHint());
    UpdateMenuItems();
}

void MapScreen::OnDisabled() {
    StopRoutines();
    if (!Owner().IsActive()) ModeRules::ShowMainBattleButton(); // hidden, not destroyed with the hangar
    LeavePartyUnlessCovered();
}

// A party outlasts a look at the settings, but not the way back from this screen.
void MapScreen::LeavePartyUnlessCovered() {
    Service<Gui> gui;
    if (_battleStarted || !_friendsClient || (gui && gui->LeadsBackTo(*this))) return;
    if (Ref<IBattleParty> party = _friendsClient->ActiveRoom()) party->Leave([] {});
}

void MapScreen::Back() { Service<Gui>()->GoBack(); }

// Keys for developers who look after the events' calendar.
void MapScreen::OnFrame() {
    using engine::Input, engine::Key;
    if (Input::KeyDown(Key::T)) Log::Warning("Current DateTime in ticks is: {}", _sharedTime->Now().Ticks());
    if (Input::KeyDown(Key::D)) {
        DateTime now = _sharedTime->Now(), last = _periodicEventsModule->LastPlayDateTime();
        Log::Warning("Daily event limit reached = {}(_sharedTime.Now is {} (ticks: {}), LastPlayDateTime is {} (ticks: "
                     "{}), Daily counter is {}",
                     _periodicEventsModule->DailyLimitReached(now), now.ToString(), now.Ticks(), last.ToString(),
                     last.Ticks(), _periodicEventsModule->DailyCounter());
    }
    if (Input::KeyDown(Key::E)) {
        bool isForced = PeriodicEventsDebugging::mode != PeriodicEventsDebugging::Modes::AsScheduled;
        Log::Warning("Active event: {}mode: {}", _rules.ActiveEventId(), isForced ? "debugging" : "as scheduled");
    }
}

// A new day brings new event battles; who has used them all waits a whole day from the last one.
void MapScreen::RestartDailyCounter() const {
    DateTime now = _sharedTime->Now(), lastDate = _periodicEventsModule->LastPlayDateTime().Date();
    bool reset = _periodicEventsModule->DailyCounter() > 0 && now.Date() != lastDate &&
                 !_periodicEventsModule->DailyLimitReached(now);
    Log::Info("Last play date: {}, now date: {}, reset: {}", lastDate.ToString(), now.Date().ToString(), reset);
    if (reset) SharedLogicCommand::PeriodicEventsModule::SetEventDailyCounter(0);
}

// ---- the tiles

void MapScreen::UpdateMenuItems() {
    Log::Info("Updating Map Screen items...");
    String shownEventId = ShownEventId();
    for (const Ref<Item>& item : _roomModes) UpdateItem(*item, shownEventId);
    KeepSelection();
}

// There is room for one season's tile. A box that an earlier season has left comes first, as no other way leads to it,
// unless a party is about to fight in the present one.
String MapScreen::ShownEventId() const {
    String present = _rules.CurrentEventId();
    bool isPartysTurn = _friendsClient && _friendsClient->PartyMode() == GameTypeMode::EVENT;
    Ref<Item> withBox = _roomModes.Find([&](const Ref<Item>& item) {
        return item->IsPeriodicEvent() && item->PeriodicEventId() != present && _rules.HasBox(item->PeriodicEventId());
    });
    return withBox && !isPartysTurn ? withBox->PeriodicEventId() : present;
}

void MapScreen::UpdateItem(Item& item, const String& shownEventId) const {
    Log::Info("Updating items {}...", item.Owner().Name());
    const String& eventId = item.PeriodicEventId();
    if (item.IsPeriodicEvent()) item.Owner().SetActive(eventId == shownEventId);
    ModeRules::Availability mode =
        item.IsPeriodicEvent() ? _rules.JudgeEvent(item.GameType(), eventId) : _rules.Judge(item.GameType(), false);
    item.IsOnDailyLimit = mode.isOnDailyLimit;
    item.SetTitleMode(mode.isLocked || item.IsPeriodicEvent() ? Item::TitleModes::MainAndSub
                                                              : Item::TitleModes::Single);
    item.SetSubtitleText(mode.hint);
    item.SetIsLocked(mode.isLocked);
}

void MapScreen::KeepSelection() {
    auto isOpen = [](const Ref<Item>& item) { return !item->IsLocked() && item->Owner().IsActive(); };
    std::optional<GameTypeMode> partyMode = _friendsClient ? _friendsClient->PartyMode() : std::nullopt;
    if (Ref<Item> ofParty = partyMode ? ShownItemOf(*partyMode, true) : nullptr) {
        ofParty->Select(true);
        Log::Info("Selecting lobby mode: {}", ofParty->Owner().Name());
    } else if (!_selectedItem) {
        Ref<Item> preferred = ShownItemOf(_defaultGameType, false);
        Ref<Item> first = preferred ? preferred : _roomModes.Find(isOpen);
        first->Select(true);
        Log::Info("No item is selected! Selecting {}: {}", preferred ? "default" : "first unlocked",
                  first->Owner().Name());
    } else if (!isOpen(_selectedItem)) {
        Ref<Item> before = _selectedItem;
        _roomModes.Find(isOpen)->Select(true);
        Log::Info("Switch selected item from {} to {}", before->Owner().Name(), _selectedItem->Owner().Name());
    } else {
        if (SelectedGameType() == _selectedItem->GameType()) _selectedItem->Select(true);
        Log::Info("Selected item remains {}", _selectedItem->Owner().Name());
    }
}

Ref<MapScreen::Item> MapScreen::ShownItemOf(GameTypeMode gameType, bool ignoreLock) const {
    return _roomModes.Find([&](const Ref<Item>& item) {
        return item->Owner().IsActive() && item->GameType() == gameType && (ignoreLock || !item->IsLocked());
    });
}

void MapScreen::SelectItem(GameTypeMode gameType, bool ignoreLock) {
    if (Ref<Item> item = ShownItemOf(gameType, ignoreLock))
        item->Select(true);
    else
        Log::Warning("There is no enabled game mode toggle for game type {}", EnumText(gameType));
}

void MapScreen::OnMenuItemClicked(Item& item) {
    if (!item.IsLocked())
        item.Select(true);
    else if (item.IsOnDailyLimit)
        ShowBuyResetDailyLimitWarning();
}

void MapScreen::OnMenuItemSelected(Item& item) {
    if (&item == _selectedItem.TryGet()) return;
    if (_selectedItem) {
        Log::Info("{} deselected", _selectedItem->Owner().Name());
        ResetData();
        _selectedItem->Select(false);
    }
    _selectedItem = &item;
    Log::Info("Selecting {}", item.Owner().Name());
    SetCampaignView(item.IsCampaign());
    SelectGameType(item.GameType());
    if (!item.IsCampaign()) item.SetRoundType(false);
    if (item.IsPeriodicEvent()) {
        const auto& event = _Defs->GameModeEventDefDict.At(item.PeriodicEventId());
        SetGameModeDefId(event->Id);
        SetCampaignMissionId(event->MissionDifficultyId);
    }
    onGameModeItemSelected(item);
}

// ---- what it shows

void MapScreen::ResetFightButtonText() { SetFightButtonText(_localization->Get(ModeRules::locKey_Battle)); }

void MapScreen::SetTitleAndDescription(const String& title, const String& description,
                                       const Ref<engine::Sprite>& picture) {
    _playmodeTitle->SetText(title);
    _playmodeDescription->SetText(description);
    _playmodeImage->SetSprite(picture);
}

void MapScreen::SetCampaignView(bool isCampaign) {
    _infoPanel->SetActive(!isCampaign);
    _campaignPanel->Owner().SetActive(isCampaign);
}

// Events begin and end with a day, their tiles count the hours, and the next battle comes a day after the last. What
// an open question is about stays chosen until it is answered.
engine::Routine MapScreen::UpdateHint() {
    auto minute = [this] { return _sharedTime->Now().Ticks() / TimeSpan::TicksPerMinute; };
    for (int64_t shown = minute(); true;) {
        co_await engine::Seconds(ModeRules::HintInterval);
        CheckHint();
        if (minute() == shown || Service<Gui>()->AnyVisibleDialog()) continue;
        shown = minute();
        RestartDailyCounter();
        if (!_selectedItem || !_selectedItem->IsPeriodicEvent())
            UpdateMenuItems();
        else if (auto event = Find<UiMapEventPanel>(engine::Down)) // which also tells that it is over
            event->UpdateView();
    }
}

// A hint lies on its tile until that is selected, then on the button.
void MapScreen::CheckHint() {
    using enum GameTypeMode;
    GameTypeMode selected = SelectedGameType();
    _hintCampaign->SetIsPlayed(selected != CAMPAIGN && _rules.HintsClaim());
    _hintClaim->SetIsPlayed(selected == CAMPAIGN && _rules.HintsClaim());
    _hintTDM->SetIsPlayed(selected != TDM && _rules.HintsTeamBattle());
    _hintCTP->SetIsPlayed(selected != CTP && _rules.HintsCapture());
    _hintBattle->SetIsPlayed((selected == TDM && _firstExpirience->IsHintTDMMapButton()) ||
                             (selected == CTP && _rules.HintsCapture()));
}
