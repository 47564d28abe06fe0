// The campaign on a mode screen: a row of chapters, the selected one's missions ("steps"), and the difficulties
// ("levels") of the selected mission. Each selection selects one of the next kind; that of a level writes the choices
// of the play panel, whose button starts the battle. Claim, Training or "Not ready yet" may stand in its place.
#pragma once

#include "game/ui/campaign/UiMapChapterItem.h"
#include "game/ui/campaign/UiMapStepItem.h"
#include "sharedlogic/tables/BattleDefs.h"

class CampaignGameModeModule;
class CampaignReward;
class MainMenuUiPlayGamePanelBehaviour;
class RuzivevedoAddressables;
class UiDifficultyButton;
class UiRouletteHelper;
namespace engine {
class Button;
class HorizontalLayout;
} // namespace engine

class UiMapCompanyPanel : public engine::Behaviour {
public:
    void SetData();
    void SelectChapter(const String& chapterId);
    void OnSelectLevel(const String& levelId);
    void OnRulesBitton();

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void WriteAnew();
    void SetChapters(const String& selected);
    void OnSelectChapter(const String& chapterId);
    void SetChapterSteps(const String& selected);
    engine::Routine SortSteps();
    void SetColorStep();
    void SelectStep(const String& stepId);
    void OnSelectStep(const String& stepId);
    void SetStepsLevel(int index);

    void ShowLevel();
    void SetEnemiesDesc(const std::vector<std::pair<String, int>>& boats);
    void SetButtons();
    void SetLockers();
    void SetLockerLabel(engine::Image& mark, bool isMet) const;
    void SetMapSetting();
    String FactionLabel() const;
    bool IsChapterOpen() const;
    bool IsStepReachable() const;

    void OnClicLockerButton();
    void OnClaimClicked();
    void OnSelectTutorial();
    void ElementTutorialSwitcher(bool isTutorial);
    void OnTutorial();

    // Set in the template.
    Ref<MainMenuUiPlayGamePanelBehaviour> _panelBehaviour; // else the one above it
    Ref<UiMapChapterItem> _chapterPrefab;                  // inactive, in its row
    Ref<UiMapStepItem> _stepPrefab;                        // likewise
    Ref<engine::HorizontalLayout> _group;                  // of the steps
    Ref<engine::Image> _chapterPicture;
    Ref<engine::Text> _nameChapter, _nameMissons, _descriptionMissons, _enemies;
    Ref<engine::Object> _lockersRect;
    Ref<engine::Text> _lockerFaction, _locerTier, _lockerLevel;
    Ref<engine::Image> _labelFaction, _labelTier, _labelLevel;
    Colour _lockColor{1, 0, 0, 1}, _unlockColor{0, 1, 0, 1};
    Ref<engine::Sprite> _lockSprite, _unlockSprite;
    Ref<engine::Toggle> _briefingToggle;
    Ref<UiDifficultyButton> _difficultyButton;
    Ref<CampaignReward> _rewardRect;
    Ref<engine::Button> _fightButton, _buttonClaimReward, _tutorialButton, _lockerButton, _rulesButton;
    List<Ref<engine::Object>> _panelsToDisableOnRoulette;
    Ref<UiRouletteHelper> _uiRouletteHelper;
    String _missionTypeName = "CampaignMission"; // where a box came from, for the statistics

    // Items are made when first needed and kept; those that a row does not use are inactive.
    std::vector<Ref<UiMapChapterItem>> chapters; // the last one in use stands for those to come
    std::vector<Ref<UiMapStepItem>> steps;
    Ref<UiMapStepItem> stepTutorial;
    bool isSortedStep = true;
    bool _isOutdated = false; // the language has changed since it was written

    String _chapterId = "";
    Ref<S::CampaignMissionDef> _currentMissionDef; // both none while the training is selected
    Ref<S::CampaignMissionsDifficultyDef> _currentMissionDyfficultyDef;
    int _level = 0; // the difficulty last selected, which the next mission starts with

    Service<CampaignGameModeModule> _campaignModule;
    Service<ILocalization> _localization;
    Service<RuzivevedoAddressables> _addresablesManager;
};
