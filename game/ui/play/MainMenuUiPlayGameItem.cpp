#include "game/ui/play/MainMenuUiPlayGameItem.h"

#include "engine/maths/Random.h"
#include "engine/ui/widgets/Greyscale.h"
#include "engine/ui/widgets/Image.h"
#include "game/core/PlayerPrefsExtended.h"
#include "game/services/texts/ILocalization.h"
#include "game/ui/play/Matchmaking2.h"

COMPONENT(MainMenuUiPlayGameItem, FIELD(_panelBehaviour), FIELD(_isCampaign), FIELD(_isCoop), FIELD(_gameType),
          FIELD(_gameMode), FIELD(_gameModeMapsList), FIELD(_panelObject), FIELD(_localizedTitle),
          FIELD(_localizedDescription), FIELD(_localizedButton), FIELD(sprite), FIELD(isPeriodicEvent), FIELD(eventId),
          FIELD(_titleSingle), FIELD(_titleDoubleMain), FIELD(_titleDoubleSub), FIELD(_locker), FIELD(_selectedMark),
          FIELD(_grayscaleBg), FIELD(_grayscaleIconBg), FIELD(_grayscaleIcon), HANDLER(Select), HANDLER(SetRoundType),
          HANDLER(SetCampaignType))

void MainMenuUiPlayGameItem::OnCreated() {
    if (!_panelBehaviour) _panelBehaviour = Find<MainMenuUiPlayGamePanelBehaviour>(engine::Up);
    auto translate = [this] {
        SetTitleText(_localizationData->Get(_localizedButton));
        if (_isDescribed) Describe();
    };
    translate();
    _localizationData->OnChangeLocale.Subscribe(this, translate);
    loadedMapsList.Add("LevelCTP01");
    loadedLevelBitMask = Levels::LevelCtp01;
    for (const String& name : _addressables->LoadedScenesName()) AddLevel(name);
    _addressables->OnLoadedEvent.Subscribe(this, &MainMenuUiPlayGameItem::AddLevel);
}

void MainMenuUiPlayGameItem::OnEnabled() { Log::Info("{} enabled", Owner().Name()); }
void MainMenuUiPlayGameItem::OnDisabled() { Log::Info("{} disabled", Owner().Name()); }

void MainMenuUiPlayGameItem::AddLevel(const String& templateName) {
    Levels level = RuzivevedoAddressables::LevelOf(templateName);
    String scene = RuzivevedoAddressables::ConvertLoadedLevelFromMask(level).front();
    if (loadedMapsList.Contains(scene) || !_gameModeMapsList.Contains(scene)) return;
    loadedMapsList.Add(scene);
    loadedLevelBitMask = static_cast<Levels>(static_cast<int32_t>(loadedLevelBitMask) | static_cast<int32_t>(level));
}

void MainMenuUiPlayGameItem::SetTitleText(const String& text) {
    if (_titleSingle) _titleSingle->SetText(text);
    if (_titleDoubleMain) _titleDoubleMain->SetText(text);
}

void MainMenuUiPlayGameItem::SetTitleMode(TitleModes mode) {
    _titleSingle->Owner().SetActive(mode == TitleModes::Single);
    _titleDoubleMain->Owner().SetActive(mode == TitleModes::MainAndSub);
    _titleDoubleSub->Owner().SetActive(mode == TitleModes::MainAndSub);
}

void MainMenuUiPlayGameItem::SetIsLocked(bool locked) {
    isLocked = locked;
    for (const auto& grey : {_grayscaleBg, _grayscaleIconBg, _grayscaleIcon}) grey->SetEnabled(locked);
    _locker->SetActive(locked);
}

void MainMenuUiPlayGameItem::Select(bool selected) {
    Place().SetLocalScale(Vec3(selected ? 1.2f : 1.f));
    if (_selectedMark) _selectedMark->SetActive(selected);
    if (!selected) _isDescribed = false;
    (selected ? onSelected : onDeselected)(*this);
    if (_panelObject) _panelObject->SetActive(selected); // last: the panel that it replaces gives the play button back
}

void MainMenuUiPlayGameItem::Describe() {
    _isDescribed = true;
    _panelBehaviour->SetTitleAndDescription(_localizationData->Get(_localizedTitle),
                                            _localizationData->Get(_localizedDescription), sprite);
}

void MainMenuUiPlayGameItem::SetRoundType(bool dontReset) {
    if (!dontReset) {
        _panelBehaviour->ResetData();
        Describe();
    }
    MainMenuUiPlayGamePanelBehaviour::SelectGameMode(_gameMode);
    if (loadedMapsList.IsEmpty()) return;
    String drawn = loadedMapsList[engine::Random::Shared().Range(0, loadedMapsList.Count())];
    bool isFirstBattle = !PlayerPrefsExtended::GetBool(Matchmaking2::FirstBattleKey);
    _panelBehaviour->SetLevelLoadedMask(loadedLevelBitMask);
    _panelBehaviour->SelectMap(isFirstBattle ? String("LevelCTP05") : drawn); // where nobody can get lost
}
