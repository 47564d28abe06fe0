// Ten boxes at once are not spun: these dialogs turn their rewards up one after the other.
#pragma once

#include "game/kit/framework/Gui.h"
#include "game/kit/widgets/UIColorButtonPrice.h"
#include "game/ui/rewards/ChestsRewardVisualizer.h"

class SubmarineRouletteModule;

// The rewards alone, for the plain box shop.
class BoxesPackResultScreen : public engine::Behaviour {
public:
    virtual void Initialize(const List<Ref<ChestsRewardDef>>& rewards);
    virtual void Close() { _gui->Close(*this); }

private:
    Ref<engine::Transform> _container;
    String _drawStyle = "roulette_pack_item";
    Service<ChestsRewardVisualizer> _rewardVisualizer;
    Service<Gui> _gui;
};

// The game's: with the silver that came on top, and a button for the next ten.
class UiRoulettePackResultScreen : public BoxesPackResultScreen {
public:
    void SetData(const List<Ref<ChestsRewardDef>>& rewards, int32_t bonus, int32_t cost,
                 std::function<void()> openAction);

protected:
    void OnEnabled() override;

private:
    void SetBonusSoft(int32_t bonus);
    void SetButtonView(int32_t cost, std::function<void()> openAction);

    Ref<Keldrath::UIPriceItem> _bonusSoftText;
    Ref<Keldrath::UIColorButtonPrice> _uiButton; // optional
    Service<SubmarineRouletteModule> _rouletteModule;
};
