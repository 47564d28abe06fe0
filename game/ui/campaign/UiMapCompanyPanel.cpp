#include "game/ui/campaign/UiMapCompanyPanel.h"

#include "engine/motion/Tween.h"
#include "engine/ui/layout/LineLayout.h"
#include "game/battle/launch/MultiplayerLobbyRef.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/kit/widgets/ShowPart.h"
#include "game/ui/boxes/UiRouletteHelper.h"
#include "game/ui/campaign/BriefingToggle.h"
#include "game/ui/campaign/CampaignReward.h"
#include "game/ui/campaign/UiDifficultyButton.h"
#include "game/ui/play/MainMenuUiPlayGamePanelBehaviour.h"
#include "game/ui/play/Matchmaking2.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/CampaignGameModeModule.h"

COMPONENT(UiMapCompanyPanel, FIELD(_panelBehaviour), FIELD(_chapterPrefab), FIELD(_stepPrefab), FIELD(_group),
          FIELD(_chapterPicture), FIELD(_nameChapter), FIELD(_nameMissons), FIELD(_descriptionMissons), FIELD(_enemies),
          FIELD(_lockersRect), FIELD(_lockerFaction), FIELD(_locerTier), FIELD(_lockerLevel), FIELD(_labelFaction),
          FIELD(_labelTier), FIELD(_labelLevel), FIELD(_lockColor), FIELD(_unlockColor), FIELD(_lockSprite),
          FIELD(_unlockSprite), FIELD(_briefingToggle), FIELD(_difficultyButton), FIELD(_rewardRect),
          FIELD(_fightButton), FIELD(_buttonClaimReward), FIELD(_tutorialButton), FIELD(_lockerButton),
          FIELD(_rulesButton), FIELD(_panelsToDisableOnRoulette), FIELD(_uiRouletteHelper), HANDLER(OnRulesBitton))

using Keldrath::MessageBoxScreen, Keldrath::Show;

template <class Item> static Ref<Item> CopyItem(const Ref<Item>& prefab) {
    Ref<engine::Object> copy = prefab->Owner().Copy({.parent = &prefab->Place().Parent()->Owner()});
    return copy->template Find<Item>(engine::Own, engine::AlsoInactive);
}

// Leaves at least that many, all of them inactive.
template <class Item> static void PrepareItems(std::vector<Ref<Item>>& items, const Ref<Item>& prefab, int count) {
    for (const Ref<Item>& item : items) item->Owner().SetActive(false);
    while (std::ssize(items) < count) items.push_back(CopyItem(prefab));
}

static void AppendToRow(UiMapItem& item) {
    item.Place().SetSiblingIndex(INT_MAX);
    item.Owner().SetActive(true);
}

// ---- life

void UiMapCompanyPanel::OnCreated() {
    SharedLogicCommand::CampaignGameModeModule::UpdateMissons();
    if (!_panelBehaviour) _panelBehaviour = Find<MainMenuUiPlayGamePanelBehaviour>(engine::Up);
    _buttonClaimReward->OnClick.Subscribe(this, &UiMapCompanyPanel::OnClaimClicked);
    _tutorialButton->OnClick.Subscribe(this, &UiMapCompanyPanel::OnTutorial);
    _lockerButton->OnClick.Subscribe(this, &UiMapCompanyPanel::OnClicLockerButton);
    _localization->OnChangeLocale.Subscribe(this, &UiMapCompanyPanel::WriteAnew);
    stepTutorial = CopyItem(_stepPrefab);
}

void UiMapCompanyPanel::OnEnabled() {
    if (_isOutdated) {
        WriteAnew();
    } else if (_currentMissionDyfficultyDef) {
        SetColorStep();
        ShowLevel();
    } else {
        SetData();
    }
    if (!isSortedStep) StartRoutine(SortSteps());
}

void UiMapCompanyPanel::OnDisabled() { Show(_fightButton, true); }

// ---- chapters

void UiMapCompanyPanel::SetData() { SetChapters(_chapterId); }

// What is selected already writes nothing. While another mode is chosen, its choices must stay.
void UiMapCompanyPanel::WriteAnew() {
    _isOutdated = !Owner().IsActiveInHierarchy();
    if (_isOutdated) return;
    String chapter = std::exchange(_chapterId, ""), step = _currentMissionDef ? _currentMissionDef->Id : String("");
    _currentMissionDef = nullptr;
    _currentMissionDyfficultyDef = nullptr;
    SetChapters(chapter);
    if (!step.IsNullOrEmpty()) SelectStep(step);
}

// None selected: the first.
void UiMapCompanyPanel::SetChapters(const String& selected) {
    List<String> ids = _campaignModule->GetChapters();
    PrepareItems(chapters, _chapterPrefab, ids.Count() + 1);
    if (ids.IsEmpty()) return;
    for (int i = 0; i <= ids.Count(); i++) {
        bool isToCome = i == ids.Count();
        chapters[i]->SetData(isToCome ? String("") : ids[i], i + 1, isToCome,
                             [this](const String& id) { OnSelectChapter(id); });
        AppendToRow(*chapters[i]);
    }
    SelectChapter(selected.IsNullOrEmpty() ? ids[0] : selected);
}

void UiMapCompanyPanel::SelectChapter(const String& chapterId) {
    auto found = std::ranges::find(chapters, chapterId, [](const auto& item) { return item->ChapterId(); });
    (found != chapters.end() ? *found : chapters.front())->Select(true);
}

void UiMapCompanyPanel::OnSelectChapter(const String& chapterId) {
    _nameChapter->SetText(_localization->Get(chapterId + "_name"));
    if (chapterId == _chapterId) return;
    _chapterId = chapterId;
    _chapterPicture->SetSprite(Service<SpritesDatabase>()->GetSprite("chapter_" + chapterId));
    bool firstBoxWaits = _campaignModule->GetFistMissionHasUnclamed(chapterId) == "c1_m0";
    SetChapterSteps(firstBoxWaits ? String("c1_m0") : _campaignModule->GetCurrentStep(chapterId));
    Log::Info("Select Chapter {}", chapterId);
}

// ---- steps

void UiMapCompanyPanel::SetChapterSteps(const String& selected) {
    using enum MissionsViewPosition;
    auto missions = _campaignModule->GetSteps(_chapterId);
    PrepareItems(steps, _stepPrefab, missions.Count());
    bool hasTraining = _chapterId == "c1";
    stepTutorial->SetData("tutorial", 0, FIRST, [this](const String&) { OnSelectTutorial(); });
    stepTutorial->SetColor(MissionsViewStatus::DONE);
    stepTutorial->Owner().SetActive(hasTraining);
    if (hasTraining) AppendToRow(*stepTutorial);
    for (int i = 0; i < missions.Count(); i++) {
        auto position = i == 0 ? (hasTraining ? MIDDLE : FIRST) : i == missions.Count() - 1 ? LAST : MIDDLE;
        steps[i]->SetData(missions[i]->Id, i + 1, position, [this](const String& id) { OnSelectStep(id); });
        AppendToRow(*steps[i]);
    }
    _group->SetEnabled(true);
    isSortedStep = false;
    StartRoutine(SortSteps());
    SetColorStep();
    SelectStep(selected);
}

// Each arrow's tip lies over the next one. The layout goes by the same order as the drawing, so it runs first and
// rests.
engine::Routine UiMapCompanyPanel::SortSteps() {
    co_await engine::EndOfFrame();
    _group->SetEnabled(false);
    for (const auto& step : steps) step->Place().SetSiblingIndex(0);
    isSortedStep = true;
}

void UiMapCompanyPanel::SetColorStep() {
    using enum MissionsViewStatus;
    String current = _campaignModule->GetCurrentStep(_chapterId);
    for (const auto& step : steps) {
        const String& id = step->CampaignStepId();
        step->SetColor(_campaignModule->IsDoneStep(id) ? DONE : id == current ? ACTIVE : NEXT);
        step->SetMarkerActive(_campaignModule->HasUnclamedRewardInStep(id));
    }
}

void UiMapCompanyPanel::SelectStep(const String& stepId) {
    auto found = std::ranges::find(steps, stepId, [](const auto& item) { return item->CampaignStepId(); });
    (found != steps.end() ? *found : steps.front())->Select(true);
}

void UiMapCompanyPanel::OnSelectStep(const String& stepId) {
    if (_currentMissionDef && _currentMissionDef->Id == stepId) return;
    ElementTutorialSwitcher(false);
    _currentMissionDef = _campaignModule->GetMissionDef(stepId);
    _nameMissons->SetText(_localization->Get(_currentMissionDef->Title));
    _descriptionMissons->SetText(_localization->Get(_currentMissionDef->Description));
    int unclaimed = _campaignModule->GetFistMissionDiffIdHasUnclamed(stepId);
    SetStepsLevel(unclaimed >= 0 ? unclaimed : _level);
    Log::Info("Select Step {}", stepId);
}

// ---- levels

void UiMapCompanyPanel::SetStepsLevel(int index) {
    std::vector<UiDifficultyButton::Pair> pairs;
    for (const auto& level : _campaignModule->GetLevels(_currentMissionDef->Id))
        pairs.push_back({String(EnumText(level->Difficulty)), level->Id});
    if (pairs.empty()) { // the level selected before must not start in its place
        _currentMissionDyfficultyDef = nullptr;
        return Show(_fightButton, false);
    }
    UiDifficultyButton::Pair chosen = pairs[std::min<size_t>(index, pairs.size() - 1)];
    _difficultyButton->SetData(chosen.name, std::move(pairs), [this](const String& id) { OnSelectLevel(id); });
    OnSelectLevel(chosen.levelId);
}

void UiMapCompanyPanel::OnSelectLevel(const String& levelId) {
    if (_currentMissionDyfficultyDef && _currentMissionDyfficultyDef->Id == levelId) return;
    _currentMissionDyfficultyDef = _campaignModule->GetLevelDef(levelId);
    _level = _campaignModule->GetLevels(_currentMissionDef->Id).IndexOf(_currentMissionDyfficultyDef);
    ShowLevel();
}

void UiMapCompanyPanel::ShowLevel() {
    std::vector<std::pair<String, int>> boats;
    if (auto enemies = _campaignModule->GetEnemies(_currentMissionDyfficultyDef->Id))
        for (const auto& [boat, bots] : enemies) boats.emplace_back(boat, bots.Count());
    SetEnemiesDesc(boats);
    _rewardRect->SetReward(_currentMissionDyfficultyDef);
    SetButtons();
    SetLockers();
    SetMapSetting();
}

void UiMapCompanyPanel::SetEnemiesDesc(const std::vector<std::pair<String, int>>& boats) {
    std::string text;
    for (bool isLeft = true; const auto& [boat, count] : boats) {
        text += fmt::format("{} - {}{}", _localization->Get("Ships/" + boat), count, isLeft ? "\t\t\t" : "\n");
        isLeft = !isLeft;
    }
    _enemies->SetText(text);
}

void UiMapCompanyPanel::SetMapSetting() {
    _panelBehaviour->SelectMap(_currentMissionDef->MainScene);
    _panelBehaviour->SelectAdditiveScene(_currentMissionDef->AddictiveScene);
    MainMenuUiPlayGamePanelBehaviour::SelectGameMode(_currentMissionDef->GameMode);
    _panelBehaviour->SetCampaignMissionId(_currentMissionDyfficultyDef->Id);
    _panelBehaviour->SetGameModeDefId(_currentMissionDyfficultyDef->Id);
}

// ---- what a level asks for

bool UiMapCompanyPanel::IsChapterOpen() const {
    return _chapterId == "c1" ||
           (_chapterId == "c2" && std::ranges::count(_addresablesManager->LoadedScenesName(), String("ctp02")) > 0);
}

bool UiMapCompanyPanel::IsStepReachable() const {
    return _currentMissionDef->Id == _campaignModule->GetCurrentStep(_chapterId) ||
           _campaignModule->IsDoneStep(_currentMissionDef->Id);
}

void UiMapCompanyPanel::SetButtons() {
    const String& id = _currentMissionDyfficultyDef->Id;
    bool hasBox = _campaignModule->HasUnclamedReward(_currentMissionDyfficultyDef);
    bool isPlayable = IsStepReachable() && IsChapterOpen() && _campaignModule->IsRightFraction(id) &&
                      _campaignModule->IsRightSubmarineTier(id) && _campaignModule->IsRightSubmarineLevel(id);
    Show(_buttonClaimReward, hasBox);
    Show(_lockerButton, !isPlayable && !hasBox); // all three share one place
    Show(_fightButton, isPlayable && !hasBox);
}

String UiMapCompanyPanel::FactionLabel() const {
    bool isEast = _currentMissionDef->RequirementFaction == S::SubmarineFaction::East;
    return Format("<color={}>{}</color>", isEast ? "#E10309" : "#239DCF",
                  _localization->Get(isEast ? "BuyTutorialRedLabel" : "BuyTutorialBlueLabel"));
}

void UiMapCompanyPanel::SetLockers() {
    const auto& level = *_currentMissionDyfficultyDef;
    String tier = _localization->Get(Format("RomanNumeral{}", level.RequirementTier));
    _lockerFaction->SetText(_localization->Format("FactionCampaignLocker", {FactionLabel()}));
    _locerTier->SetText(_localization->Format("TierCampaignLocker", {Format("<color=#FDD554>{}</color>", tier)}));
    _lockerLevel->SetText(
        _localization->Format("LevelCampaignLocker", {Format("<color=#239DCF>{}</color>", level.RequirementMinLevel)}));
    SetLockerLabel(*_labelFaction, _campaignModule->IsRightFraction(level.Id));
    SetLockerLabel(*_labelTier, _campaignModule->IsRightSubmarineTier(level.Id));
    SetLockerLabel(*_labelLevel, _campaignModule->IsRightSubmarineLevel(level.Id));
}

void UiMapCompanyPanel::SetLockerLabel(engine::Image& mark, bool isMet) const {
    mark.SetSprite(isMet ? _unlockSprite : _lockSprite);
    mark.SetColour(isMet ? _unlockColor : _lockColor);
    engine::Tween::LocalX(mark, isMet ? 0 : 20, 0.2f);
}

void UiMapCompanyPanel::OnClicLockerButton() {
    const auto& level = *_currentMissionDyfficultyDef;
    String reasons = "";
    auto demand = [&](bool isMet, const char* key, const String& value = "") {
        if (!isMet) reasons = reasons + _localization->Format(key, {value}) + "\n";
    };
    demand(IsStepReachable(), "CompanyLockerMessageStep");
    demand(_campaignModule->IsRightFraction(level.Id), "CompanyLockerMessageFaction", FactionLabel());
    demand(_campaignModule->IsRightSubmarineTier(level.Id), "CompanyLockerMessageTier",
           Format("{}", level.RequirementTier));
    demand(_campaignModule->IsRightSubmarineLevel(level.Id), "CompanyLockerMessageLevel",
           Format("{}", level.RequirementMinLevel));
    bool isMissing = _chapterId == "c2" && !IsChapterOpen();
    MessageBoxScreen::Show({.Caption = _localization->Get(isMissing ? "ErorrLoadCaption" : "CompanyLockerMessageLabal"),
                            .Description = isMissing ? _localization->Get("ErorrLoadDescription") : reasons,
                            .ButtonALabel = _localization->Get("OK")});
}

// ---- the other buttons

void UiMapCompanyPanel::OnClaimClicked() {
    String levelId = _currentMissionDyfficultyDef->Id;
    auto box = _campaignModule->GetMissionBox(levelId);
    if (!box) return;
    auto opened = SharedLogicCommand::CampaignGameModeModule::ClaimMissionReward(levelId, _missionTypeName);
    if (!opened) return;
    _uiRouletteHelper->OpenBox(opened, box->Id, levelId, Bound(this, [this](ChestShopState state) {
                                   bool isClosed = state == ChestShopState::ChestsTab;
                                   for (const auto& panel : _panelsToDisableOnRoulette) panel->SetActive(isClosed);
                               }));
}

void UiMapCompanyPanel::OnRulesBitton() {
    String mode(EnumText(_currentMissionDef->GameMode));
    MessageBoxScreen::Show({.Caption = _localization->Get(mode),
                            .Description = _localization->Get(mode + "_rules"),
                            .ButtonALabel = _localization->Get("tutorial_understood")});
}

// ---- the training

void UiMapCompanyPanel::OnSelectTutorial() {
    _currentMissionDef = nullptr;
    _currentMissionDyfficultyDef = nullptr;
    ElementTutorialSwitcher(true);
    _nameMissons->SetText(_localization->Get("TutorialName"));
    _descriptionMissons->SetText(_localization->Get("TutorialDescription"));
    SetEnemiesDesc({{"east_t1_2", 1}, {"east_t1_1", 1}, {"east_t2_1", 1}, {"west_t2_prem", 1}});
}

void UiMapCompanyPanel::ElementTutorialSwitcher(bool isTutorial) {
    Show(_briefingToggle, !isTutorial);
    Show(_difficultyButton, !isTutorial);
    Show(_lockersRect, !isTutorial);
    Show(_rewardRect, !isTutorial);
    Show(_fightButton, !isTutorial);
    Show(_rulesButton, !isTutorial);
    Show(_tutorialButton, isTutorial);
    Show(_lockerButton, false);
    Show(_buttonClaimReward, false);
}

void UiMapCompanyPanel::OnTutorial() {
    if (!MultiplayerLobbyRef::Lobby()) return;
    BattleRequest::StartTutorial();
    Service<Gui>()->Show<Matchmaking2>();
}
