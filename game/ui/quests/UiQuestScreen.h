// The game's quest page, for the daily quests and the career. The daily one also lists the quests that come back every
// day. A counter shows the time to the next replacement, or on other pages that of the video that doubled a reward.
#pragma once

#include "game/ui/quests/QuestsScreen.h"

namespace Keldrath {

class UiQuestsScreenButtonsController;

class UiQuestScreen : public TavrinLib::Quests::QuestsScreen {
public:
    void Rebuild() override;

protected:
    void SetRerollText(int32_t value) override;
    bool IsListed(const QuestDef& def, const Ref<QuestState>& state) const override;
    void UpdateAttention();

private:
    void SetRerollTime(bool isRegular);
    engine::Routine CountDown(int64_t timeReroll);
    void SetTimeRerollText(int64_t seconds); // 0: nothing

    // Optional.
    Ref<UiQuestsScreenButtonsController> _buttons;
    Ref<engine::Text> _countresTMP;
    Ref<engine::Object> _counterLabel; // says what is counted, while something is
    engine::Running _countdown;
};

} // namespace Keldrath
