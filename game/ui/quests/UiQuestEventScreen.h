// The weekly event's page: its quests while they run, its box once all are claimed, and then the wait for the next
// week.
#pragma once

#include "engine/ui/widgets/InputField.h"
#include "game/ui/boxes/UiSubmarineRouletteMechanic.h"
#include "game/ui/quests/UiQuestScreen.h"

class Definitions;
class SubmarineQuestEvents;

namespace Keldrath {

class UiQuestEventScreen : public UiQuestScreen {
public:
    void Rebuild() override;
    void OpenBox();
    void Button(); // for developers: advances the quests of the type that was typed

protected:
    void OnCreated() override;
    void UpdateScreen() override;

private:
    void InitRoulette();
    void SetInfo();
    void SetProgress();
    void OnSetState(ChestShopState state);
    void OnClose();

    Ref<engine::Text> _name, _eventName, _remainTime, _nextEventTime, _progresValue, _progressEvent;
    Ref<engine::Image> _progressImage, _chestIcon, _bigChestIcon;
    Ref<UIColorButton> _rewardButton;
    Ref<engine::Object> _scrollView, _namePanel, _progressPanel, _rewardPanel, _eventDoneView;
    Ref<engine::Object> _questWeekly, _buttonsPanel, _bg; // they make way for the roulette
    Ref<UiSubmarineRouletteMechanic> _roulette;
    Ref<engine::Transform> _rouletteContainer;
    Ref<engine::InputField> _inputType, _inputDelta;
    Ref<PirateBoxDef> _box;

    Service<SubmarineQuestEvents> _questEvent;
    Service<SpritesDatabase> _spritesDatabase;
    Service<Definitions> _definitions;
};

} // namespace Keldrath
