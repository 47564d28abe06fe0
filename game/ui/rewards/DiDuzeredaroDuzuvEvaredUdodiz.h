// The reward pop-up: shows what the player has just been given, in one row of cards. Any press closes it.
//
//     _gui->Show<DiDuzeredaroDuzuvEvaredUdodiz>(GuiScreenType::Dialog)->SetData(rewards);
#pragma once

#include "engine/ui/widgets/BackKey.h"
#include "engine/ui/widgets/Button.h"
#include "game/kit/framework/Gui.h"
#include "game/ui/rewards/ChestsRewardVisualizer.h"

class DiDuzeredaroDuzuvEvaredUdodiz : public engine::Behaviour, public engine::IBackKey {
public:
    Event<> onClosed;
    Event<> OnAnim; // for whoever animates it; the screen never raises it

    void SetData(const Ref<ChestsRewardDef>& reward);
    void SetData(const List<Ref<ChestsRewardDef>>& rewards);
    void SetDataBlueprints(const List<Ref<ChestsRewardDef>>& blueprints); // summed by line
    void OnCloseRewardBauton();

protected:
    void OnCreated() override;
    void OnEnabled() override { UIExtensions::DestroyChildren(*_rewardContainer); }
    void OnFrame() override;
    bool OnBackKey() override;

private:
    void Show(const List<Ref<ChestsRewardDef>>& rewards, const String& style, bool withHeading);

    Ref<engine::Transform> _rewardContainer;
    String _style = "chest_reward_new";
    Ref<engine::Button> _close; // optional
    Ref<engine::Object> _capture, _rewardlabel;
    Service<ChestsRewardVisualizer> _rewardVisualizer;
    Service<Gui> _gui;
};

// The plain pop-up for one reward. No control of the game opens it.
class UiChestRewardScreen : public engine::Behaviour {
public:
    void SetData(const Ref<ChestsRewardDef>& reward) { _rewardVisualizer->AddTo(*_rewardContainer, reward, _style); }
    void OnCloseRewardBauton() { _gui->Close(*this); }

protected:
    void OnEnabled() override { UIExtensions::DestroyChildren(*_rewardContainer); }
    void OnFrame() override;

private:
    Ref<engine::Transform> _rewardContainer;
    String _style = "chest_reward_new";
    Service<ChestsRewardVisualizer> _rewardVisualizer;
    Service<Gui> _gui;
};
