#include "game/ui/boxes/UiLevelUpScreen.h"

#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "game/analytics/AdsManager.h"
#include "game/ui/boxes/BoxOffers.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/tables/Definitions.h"

using namespace engine;

COMPONENT(UiLevelUpScreen, FIELD(_titlePanelText), FIELD(_titlePanelTextBig), FIELD(_levelText), FIELD(_levelOld),
          FIELD(_chestIcon), FIELD(_rankIcon), FIELD(_rankOld), FIELD(_takeButton), FIELD(_levelUpPanel),
          FIELD(_capture), FIELD(_roulette), FIELD(_rouletteContainer))

void UiLevelUpScreen::Queue(int32_t level) {
    Container& services = ContainerHolder::Get();
    Ref<NotificationGui> popUps = services.Resolve<NotificationGui>();
    for (const Ref<UiLevelUpScreen>& queued : popUps->GetQueued<UiLevelUpScreen>())
        if (queued->_levelToClaim == level) return;
    String boxId = services.Resolve<ExperienceModule>()->GetLevelUpBoxId(level);
    popUps->Show<UiLevelUpScreen>()->SetData(level, services.Resolve<Definitions>()->PirateBoxChestDefs.Find(
                                                        [&](const auto& box) { return box->Id == boxId; }));
}

void UiLevelUpScreen::OnCreated() {
    _takeButton->OnClick.Subscribe(this, &UiLevelUpScreen::OpenBox);
    _roulette = UiRouletteMechanic::Instantiate(_roulette, *_rouletteContainer);
    _roulette->OnClose.Subscribe(this, &UiLevelUpScreen::Close);
    _roulette->OnAdsAction.Subscribe(this, &UiLevelUpScreen::OnFreeBoxClicked);
    _roulette->OnSetState.Subscribe(
        this, [this](ChestShopState state) { _levelUpPanel->SetActive(state == ChestShopState::ChestsTab); });
}

void UiLevelUpScreen::SetData(int32_t level, const Ref<PirateBoxChestDef>& box) {
    _box = box;
    _levelToClaim = level;
    _titlePanelText->SetText(_localizationData->Get("LevelUpLabel"));
    if (_titlePanelTextBig) _titlePanelTextBig->SetText(_titlePanelText->GetText());
    // All levels above the last one with a rank wait under its number.
    Service<ExperienceModule> experience;
    int32_t reached = level == experience->Level() ? experience->InfiniteLevel() : level;
    _levelText->SetText(Format("{}", reached));
    _levelOld->SetText(Format("{}", reached - 1));
    _rankIcon->SetSprite(_spritesDatabase->GetSprite(Format("Rank{}", level)));
    _rankOld->SetSprite(_spritesDatabase->GetSprite(Format("Rank{}", std::min(level, reached - 1))));
    if (box) _chestIcon->SetSprite(_spritesDatabase->GetSprite(box->Name));
    _capture->SetActive(true);
}

// Its turn has come: the new rank is stamped on, then the box arrives.
void UiLevelUpScreen::OnStarted() {
    Sound::Play("level_up");
    _rankIcon->Place().SetLocalScale(Vec3(0));
    _chestIcon->Place().SetLocalScale(Vec3(0));
    Tween::Sequence()
        .Append(Tween::Scale(_rankIcon, Vec3(1.3f), 0.25f).Delay(0.15f))
        .Append(Tween::Scale(_rankIcon, Vec3(1), 0.15f))
        .Append(Tween::Scale(_chestIcon, Vec3(1), 0.25f));
}

void UiLevelUpScreen::ToggleOtherPanels(bool on) { on ? _beneath.ComeBack() : _beneath.Leave(); }

String UiLevelUpScreen::SourceType() const {
    if (_isAdsShow) return "LevelupReroll";
    return _levelToClaim == 2 ? "Levelupsecondlevel" : _levelToClaim == 3 ? "Levelupthirdlevel" : "Levelup";
}

void UiLevelUpScreen::OpenBox() {
    ToggleOtherPanels(false);
    Ref<PirateBoxResult> result;
    if (_box) result = SharedLogicCommand::RouletteModule::OpenBoxTyped(_box->Id, SourceType());
    if (!result) return Close();
    if (!_isAdsShow) SharedLogicCommand::ExperienceModule::LevelClaimed(_levelToClaim);
    BoxOffers::CountOpening();
    // The video is offered only once all rewards have shown: it would cut the next spin short.
    auto offerVideo = [this] { _roulette->SetAdsButtonActive(!_isAdsShow && _adsManager->IsReady("rewardedVideo")); };
    _roulette->Open(result, _box->Id, "Level UP", {.onDone = offerVideo});
}

void UiLevelUpScreen::OnFreeBoxClicked() {
    if (!_adsManager->IsReady("bonusLevelUpChest")) return;
    auto ended = [this](bool wasWatched) {
        return Bound(this, [this, wasWatched] {
            _isAdsShow = true;
            wasWatched ? OpenBox() : Close();
        });
    };
    _levelUpPanel->SetActive(false);
    _adsManager->ShowAd(ended(true), "bonusLevelUpChest", ended(false));
}

void UiLevelUpScreen::Close() {
    _roulette->SetState(ChestShopState::ChestsTab);
    _levelUpPanel->SetActive(false);
    ToggleOtherPanels(true);
    _notificationGui->Close(Ref<UiLevelUpScreen>(this));
}
