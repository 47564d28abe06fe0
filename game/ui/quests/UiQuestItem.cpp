/*
 * Ties the quest row to rewarded videos: one replaces the quest, the other doubles its reward.
 * While the row is enabled, a routine checks every second whether videos are ready and shows or
 * hides the buttons to match. A click starts the video with a callback that sends the command for
 * the remembered quest id. LoadRewards shows the reward pop-up for both the doubled and the
 * ordinary claim.
 */
#include "game/ui/quests/UiQuestItem.h"

#include "engine/sound/Sound.h"
#include "game/kit/widgets/ShowPart.h"
#include "game/ui/rewards/DiDuzeredaroDuzuvEvaredUdodiz.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/ExperienceModule.h"

namespace Keldrath {

COMPONENT(UiQuestItem, BASE(TavrinLib::Quests::Quest), FIELD(_adsZoneReroll), FIELD(_adsZoneDouble), FIELD(_questIcon))

void UiQuestItem::Init(const Ref<S::QuestDef>& def) {
    Quest::Init(def);
    Bind(_rerollButton, [this] { OnRerollClicked(); });
    if (!_questIcon) return;
    // Only these two classes have an icon; for others the null pointer also serves as "false" for
    // Show, which hides the image.
    const char* icon = def->QuestClass == QuestClass::Everyday  ? "date_quest_icon"
                       : def->QuestClass == QuestClass::Regular ? "regular_quest_icon"
                                                                : nullptr;
    Show(_questIcon, icon);
    if (icon) _questIcon->SetSprite(_spriteDatabase->GetSprite(icon));
}

int32_t UiQuestItem::GetPlayerLevel() const { return _experienceModule->Level(); }

Ref<engine::Sprite> UiQuestItem::GetPlayerLevelIcon(int32_t level) const {
    // Level 7 gives the sprite name "Rank7".
    return _spriteDatabase->GetSprite(Format("Rank{}", level));
}

void UiQuestItem::OnEnabled() {
    Quest::OnEnabled();
    StartRoutine(UpdateAdsAvaliable());
}

// Readiness can change at any moment, so it is polled; the first pass runs without waiting.
engine::Routine UiQuestItem::UpdateAdsAvaliable() {
    while (true) {
        if (QuestState) {
            Show(_getRevenueX2Button, IsRevenueWaiting() && _adsManager->IsReady(_adsZoneDouble));
            // A row without a zone for replacing leaves that button alone here.
            if (!_adsZoneReroll.IsNullOrEmpty()) SetRerollButton();
        }
        co_await engine::Seconds(1);
    }
}

void UiQuestItem::SetRerollButton() {
    // Checks QuestState itself because it is also reachable from outside the polling routine,
    // which has its own guard.
    Show(_rerollButton, QuestState && IsReplaceable() && _adsManager->IsReady(_adsZoneReroll) && !AreRerollsUsedUp());
}

void UiQuestItem::SubscribeQuestGetRevenueButton() {
    Quest::SubscribeQuestGetRevenueButton();
    Bind(_getRevenueX2Button, [this] { OnRevenueX2Clicked(); });
}

// Both videos remember their quest: the list may give the row another one while they play.
void UiQuestItem::OnRerollClicked() {
    // The button's visibility may be up to a second old, so readiness is checked again at the
    // click.
    if (!_adsManager->IsReady(_adsZoneReroll)) return;
    // The callback holds only the id and not the row, so it does not depend on what the row shows
    // by then.
    _adsManager->ShowAd([id = QuestDef->Id] { SharedLogicCommand::QuestModule::RerollQuest(id); }, _adsZoneReroll);
}

void UiQuestItem::OnRevenueX2Clicked() {
    if (!_adsManager->IsReady(_adsZoneDouble)) return;
    auto claim = [this, id = QuestDef->Id] {
        SharedLogicCommand::QuestModule::SetAdsRevenueX2TimeStamp();
        // The reward is given only if LoadRewards found one to show.
        if (LoadRewards(id, true)) SharedLogicCommand::QuestModule::GiveQuestRevenue(id, true);
    };
    _adsManager->ShowAd(Bound(this, claim), _adsZoneDouble);
}

bool UiQuestItem::LoadRewards(const String& questId, bool doubleReward) {
    // Searches the module by id rather than using the row's QuestState, which may belong to
    // another quest by now.
    Ref<S::QuestState> copy = _questModule->QuestStates().Find([&](const auto& state) { return state->Id == questId; });
    if (!copy || copy->Rewards.IsEmpty()) return false;
    // Only the first reward is presented, even if the quest has several.
    Ref<ChestsRewardDef> reward = copy->Rewards[0];
    if (doubleReward) reward->Amount *= 2;
    _gui->Show<DiDuzeredaroDuzuvEvaredUdodiz>(GuiScreenType::Dialog)->SetData(reward);
    engine::Sound::Play("reward_01");
    return true;
}

} // namespace Keldrath
