/*
 * Turns a quest definition and its state in the quest module into one row. Init stores the
 * definition, UpdateProgress finds the state with the same id, and the steps after it read both.
 * While the row is enabled, KeepPanel refreshes the cooldown and the ads button twice a second,
 * and module events refresh the progress. Claiming, replacing and video rewards go out as shared
 * logic commands instead of changing the state held here.
 */
#include "game/ui/quests/Quest.h"

#include "game/kit/framework/GenericMessageBoxScreen.h"
#include "game/kit/widgets/ShowPart.h"
#include "game/services/texts/Grouped.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

using namespace engine;

namespace TavrinLib::Quests {

using Keldrath::Show;

COMPONENT(Quest, FIELD(_name), FIELD(_description), FIELD(_progress), FIELD(_rewardStyle), FIELD(_rewardContainer),
          FIELD(_rerollLabel), FIELD(_rerollTime), FIELD(_getRevenueButton), FIELD(_getRevenueX2Button),
          FIELD(_rerollButton), FIELD(_cooldownLocker), FIELD(_cooldownText), FIELD(_cooldownAdsButtonText),
          FIELD(_adsButton), FIELD(_levelLocker), FIELD(_levelLockerText), FIELD(_levelLockerIcon), FIELD(_activeState),
          FIELD(_questContent), FIELD(_selectedMark), FIELD(_selectedMarkProgress), FIELD(_hasRevenueMark),
          FIELD(_selectedColor), FIELD(_backProgressImage), FIELD(_backQuestImage), FIELD(_backCooldownImage),
          FIELD(_achievementsContainer), FIELD(_achievementLevelIcons), HANDLER(WatchAds), HANDLER(DebugIncrease))

String ClockText(int64_t seconds) {
    // Whole days are dropped: 90061 seconds, a day and 3661 seconds, give "01:01:01".
    return Format("{:02}:{:02}:{:02}", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
}

// ---- filling

void Quest::Init(const Ref<S::QuestDef>& def) {
    QuestDef = def;
    QuestState = nullptr;
    Show(_achievementsContainer, true);
    Show(_rewardContainer, true);
    ShowLevelLock();
    _name->SetText(GetQuestName(*def));
    _description->SetText(WithAmount(def->Description, *def));
    SetupRevenue(def);
    // Sets QuestState, which the achievement icons, the claim and reroll buttons and the rewards
    // below dereference. It has to run before them, and the module must hold a state with this id.
    UpdateProgress();
    if (_cooldownAdsButtonText)
        _cooldownAdsButtonText->SetText(
            _localizationData->Format("speed up_update", {Format("{}", _minimalCooldownMinutes)}));

    // OnDisabled ends both subscriptions, and only another Init sets them again.
    _questModule->OnTimeUpdated.Subscribe(this, [this] { UpdateProgress(); });
    _questModule->OnQuestCompletedIncrement.Subscribe(this, [this](String id, float) {
        if (id == QuestDef->Id) UpdateProgress();
    });

    ShowAchievementLevel();
    SubscribeQuestGetRevenueButton();
    SetSelected(false);
    Bind(_rerollButton, [this] { Reroll(); });
    Show(_rerollButton, IsReplaceable());
    ShowRewards();
    _initialized = true;
    UpdatePanel();
}

String Quest::WithAmount(const String& key, const S::QuestDef& def) const {
    return _localizationData->Format(key, {Grouped(def.Amount)});
}

void Quest::ShowLevelLock() {
    // The minimum itself is enough: at level 1 a MinLevel of 1 is open and a MinLevel of 2 is
    // locked.
    bool isLocked = GetPlayerLevel() < QuestDef->MinLevel;
    Show(_levelLocker, isLocked);
    _questContent->SetActive(!isLocked);
    if (_levelLockerText) _levelLockerText->SetText(Format("{}", QuestDef->MinLevel));
    if (_levelLockerIcon && isLocked) _levelLockerIcon->SetSprite(GetPlayerLevelIcon(QuestDef->MinLevel));
}

void Quest::ShowAchievementLevel() {
    // The level being worked on counts once its completion is registered: AchievementLevel 2
    // lights two icons before that and three after.
    int reached = QuestDef->AchievementLevel + (QuestState->CompleteRegistred ? 1 : 0);
    for (int i = 0; i < _achievementLevelIcons.Count(); i++) _achievementLevelIcons[i]->SetActive(i < reached);
}

void Quest::ShowRewards() {
    // A pooled row still holds the rewards of the quest it showed before.
    UIExtensions::DestroyChildren(*_rewardContainer);
    for (const Ref<ChestsRewardDef>& reward : QuestState->Rewards)
        _chestsRewardVisualizer->AddTo(*_rewardContainer, reward, _rewardStyle);
}

void Quest::UpdateProgress() {
    if (!QuestDef) return;
    Ref<S::QuestState> state =
        _questModule->QuestStates().Find([this](const auto& one) { return one->Id == QuestDef->Id; });
    // Without a matching state the previous one stays in place and the row keeps its last look.
    if (!state) return;
    QuestState = state;
    Show(_hasRevenueMark, IsRevenueWaiting());
    if (state->CompleteRegistred && state->RevenueUsed) return ShowClaimed();

    // The offset shifts both numbers of the display. With Amount 10 and offset 5, 3 completed
    // reads 8 of 15, and 12 completed is clamped from 17 to 15. RevenueReady compares without the
    // offset, which comes to the same moment.
    int32_t total = QuestDef->Amount + QuestDef->AmountOffset;
    int32_t done = std::clamp(state->Completed + QuestDef->AmountOffset, 0, total);
    if (_progress) _progress->SetText(_localizationData->Format(ProgressKey(), {Grouped(done), Grouped(total)}));
    if (!RevenueReady()) return;
    // A quest that can be claimed is no longer replaceable, so the reroll button makes way for the
    // claim buttons.
    Show(_rerollButton, false);
    Show(_getRevenueButton, true);
    Show(_getRevenueX2Button, true);
}

void Quest::ShowClaimed() {
    if (!QuestDef->AlwaysVisible) return Owner().SetActive(false); // the list takes the row back when it rebuilds
    Show(_rewardContainer, false);
    Show(_achievementsContainer, false);
    if (_progress) _progress->SetText(_localizationData->Get("QuestCompleted"));
}

void Quest::SetSelected(bool selected) {
    Show(_selectedMark, selected);
    Show(_selectedMarkProgress, selected);
    if (_progress) _progress->SetColour(selected ? _selectedColor : Colour{1, 1, 1});
}

void Quest::SetColorBack(Colour colour) {
    for (const Ref<Image>& back : {_backQuestImage, _backProgressImage, _backCooldownImage})
        if (back) back->SetColour(colour);
}

void Quest::Bind(const Ref<Button>& button, std::function<void()> action) {
    if (!button) return;
    // Init runs again for each quest a pooled row takes on; without this, one click would run the
    // actions of all earlier fillings too.
    button->OnClick.RemoveAllListeners();
    button->OnClick.Subscribe(this, std::move(action));
}

// ---- while it shows

void Quest::OnEnabled() {
    // OnDisabled stops the routines, so the reroll countdown has to be started afresh with each
    // showing, as does the panel loop.
    if (_rerollButton) SetRerollButton();
    StartRoutine(KeepPanel());
}

void Quest::OnDisabled() {
    StopRoutines();
    if (!_questModule) return;
    _questModule->OnTimeUpdated.Unsubscribe(this);
    _questModule->OnQuestCompletedIncrement.Unsubscribe(this);
}

Routine Quest::KeepPanel() {
    while (true) {
        UpdatePanel();
        co_await Seconds(0.5f);
    }
}

TimeSpan Quest::GetCooldown() const { return _questModule->GetCooldown(*QuestState, *QuestDef, _sharedTime->Now()); }

void Quest::UpdatePanel() {
    // The loop can start before the first Init, when there is no definition or state to read.
    if (!_initialized) return;
    TimeSpan cooldown = GetCooldown();
    QuestActive = !_questModule->IsQuestInCooldown(_sharedTime->Now(), QuestDef->Id);
    _activeState->SetActive(QuestActive);
    // An everyday quest is never covered, even while its cooldown runs; QuestActive still turns
    // false if the module reports a cooldown.
    bool isCovered = cooldown > TimeSpan() && QuestDef->QuestClass != QuestClass::Everyday;
    Show(_cooldownLocker, isCovered);
    // Strictly more than the 30 minutes a video takes off: 31 minutes left offers the button,
    // exactly 30 does not.
    Show(_adsButton, cooldown > TimeSpan(0, _minimalCooldownMinutes, 0));
    if (!isCovered || !_cooldownText) return;
    String time =
        Format(":    <size=50>{}:{:02}:{:02}  </size>", cooldown.Hours(), cooldown.Minutes(), cooldown.Seconds());
    _cooldownText->SetText(_localizationData->Format("QuestCooldown", {time}));
}

// The base WatchAds calls this at once with true; a false result issues no command and leaves the
// cooldown as it is.
void Quest::OnAdWatchingFinished(bool success) {
    if (success) SharedLogicCommand::QuestModule::QuestWatchAds(QuestDef->Id);
}

void Quest::DebugIncrease() {
    SharedLogicCommand::QuestModule::IncrementQuestById(QuestState->Id, 2);
    Log::Info("{} Completed {}", QuestState->Id, QuestState->Completed);
}

// ---- claiming

void Quest::SubscribeQuestGetRevenueButton() {
    // The lambdas call virtual methods, so a derived row's own way of claiming is used without
    // binding the buttons again.
    Bind(_getRevenueButton, [this] { GiveRevenue(); });
    Bind(_getRevenueX2Button, [this] { GiveRevenueX2(); });
    Show(_getRevenueButton, IsRevenueWaiting());
    Show(_getRevenueX2Button, IsRevenueWaiting());
}

// The command rebuilds the list: after it this row may show another quest.
void Quest::Claim(bool doubled) {
    // The message reads QuestDef, so it must be built before the command can change which quest
    // this row holds.
    ShowRewardMessage(doubled);
    SharedLogicCommand::QuestModule::GiveQuestRevenue(QuestDef->Id, doubled);
}

void Quest::ShowRewardMessage(bool doubleReward) {
    GenericMessageBoxScreen::Show({.Caption = "Reward!",
                                   .Description = Format("Your reward: {}{}", QuestDef->Id, doubleReward ? "X2" : ""),
                                   .ButtonALabel = "OK",
                                   .ButtonAAction = [] {}});
}

// ---- replacing

void Quest::Reroll() { SharedLogicCommand::QuestModule::RerollQuest(QuestDef->Id); }

// The module's counter starts anew only with the next replacement, so its day counts too.
bool Quest::AreRerollsUsedUp() const {
    return _questModule->InQuestReroll() && _questModule->IsRerollInCooldown(_sharedTime->Now());
}

void Quest::SetRerollButton() {
    // Ends an earlier countdown, or two routines would write to the same label.
    _rerollCountdown.Stop();
    if (!_rerollLabel || !_rerollTime) return;
    bool mustWait = AreRerollsUsedUp();
    Show(_rerollLabel, !mustWait);
    Show(_rerollTime, mustWait);
    if (!mustWait) return;
    double seconds = _questModule->GetTimeToNextReroll(_sharedTime->Now()).TotalSeconds();
    // The cast drops the fraction, so 59.9 seconds count down from 59 and can end slightly early.
    // SetRerollButton then still finds a wait and starts another short countdown.
    _rerollCountdown = StartRoutine(CountDownToReroll(static_cast<int64_t>(seconds)));
}

Routine Quest::CountDownToReroll(int64_t timeReroll) {
    // The body runs at least once: 3 shows three values, and 0 shows "00:00:00" for one second.
    // That pause also keeps this routine and SetRerollButton from restarting each other without a
    // break.
    do {
        _rerollTime->SetText(ClockText(timeReroll));
        co_await Seconds(1);
    } while (--timeReroll > 0);
    SetRerollButton();
}

} // namespace TavrinLib::Quests
