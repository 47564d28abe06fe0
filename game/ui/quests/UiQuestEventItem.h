// A row of the weekly event: its progress is a bar, and "Go" picks a boat and a mode that count for the quest.
#pragma once

#include "game/ui/quests/UiQuestItem.h"
#include "sharedlogic/layouts/FleetRecords.h"

class Definitions;
class RuzivevedoModule;

namespace Keldrath {

class UiQuestEventItem : public UiQuestItem {
public:
    void GoExecute();
    List<Ref<SubmarineItem>> CheckSubmarineForRequiriements(const List<Ref<SubmarineItem>>& boats,
                                                            const QuestRequiriementDef& requirement) const;

protected:
    void UpdateProgress() override;
    void SubscribeQuestGetRevenueButton() override;
    void SetRerollButton() override;
    const char* ProgressKey() const override { return "QuestEventProgress"; }

private:
    void OfferBoats();

    // Optional.
    Ref<engine::Image> _progressImage, _rewardBG;
    Ref<engine::Button> _goButton;
    Colour _rerollColor, _revenueColor, _defaultColor;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<Definitions> _defs;
};

} // namespace Keldrath
