#include "game/ui/results/UiBattleLevelProgress.h"

#include "engine/maths/Maths.h"
#include "engine/motion/Tween.h"
#include "game/services/texts/Grouped.h"
#include "sharedlogic/modules/ExperienceModule.h"

COMPONENT(UiBattleLevelProgress, FIELD(_slider), FIELD(_simpleRewardExp), FIELD(_premiumRewardExp),
          FIELD(_currentLevelText), FIELD(_nextLevelText), FIELD(_expText), FIELD(_gainText))

void UiBattleLevelProgress::SetData(bool hasPremium, const S::BattleResult& battleResult) {
    int32_t level = _experienceModule->Level();
    _currentLevelText->SetRank(level, true, false);
    _nextLevelText->Owner().SetActive(!_experienceModule->IsMaxLevel(level + 1));
    if (_nextLevelText->Owner().IsActive()) _nextLevelText->SetRank(level + 1, true, false);
    _expText->SetText(Format("{}/{}", Grouped(_experienceModule->Exp()), Grouped(_experienceModule->NextLevelExp())));
    _slider->SetFill(_experienceModule->LevelUpProgress());
    _simpleRewardExp->Owner().SetActive(!hasPremium);
    _plainTarget = _experienceModule->LevelUpProgressWithPrize(battleResult.Experience);
    _premiumTarget = _experienceModule->LevelUpProgressWithPrize(battleResult.Experience * (hasPremium ? 1 : 2));
    String gain = Format("+{}", Grouped(battleResult.Experience));
    bool bringsLevel = _plainTarget >= 1 && !_experienceModule->IsMaxLevel(level);
    _gainText->SetText(bringsLevel ? Service<ILocalization>()->Format("result_gain_and_level", {gain}) : gain);
    if (Owner().IsActiveInHierarchy()) Grow();
}

void UiBattleLevelProgress::Grow() {
    using engine::Ease;
    float start = _slider->Fill();
    _simpleRewardExp->SetFill(start);
    _premiumRewardExp->SetFill(start);
    if (_premiumTarget == 0) return; // not filled yet
    engine::Tween::Fill(_simpleRewardExp, _plainTarget, 3 * engine::InverseLerp(start, _premiumTarget, _plainTarget))
        .Ease(Ease::Linear);
    engine::Tween::Fill(_premiumRewardExp, _premiumTarget, 4.5f).Ease(Ease::OutSine);
}
