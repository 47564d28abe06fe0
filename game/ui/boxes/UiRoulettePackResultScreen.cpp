#include "game/ui/boxes/UiRoulettePackResultScreen.h"

#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "game/ui/boxes/BoxOffers.h"
#include "sharedlogic/modules/SubmarineRouletteModule.h"

using namespace engine;

COMPONENT(BoxesPackResultScreen, FIELD(_container), FIELD(_drawStyle), HANDLER(Close))
COMPONENT(UiRoulettePackResultScreen, BASE(BoxesPackResultScreen), FIELD(_bonusSoftText), FIELD(_uiButton))

void BoxesPackResultScreen::Initialize(const List<Ref<ChestsRewardDef>>& rewards) {
    constexpr float Stagger = 0.09f;
    float delay = 0;
    for (const Ref<ChestsRewardDef>& reward : rewards) {
        Ref<UiTransform> card = _rewardVisualizer->AddTo(*_container, reward, _drawStyle);
        card->SetLocalScale({0, 1, 1});
        Tween::Scale(card, Vec3(1), 0.2f).Delay(delay);
        Sound::Play("roulette_tick", 1, 1 + delay / 2, delay);
        delay += Stagger;
    }
}

void UiRoulettePackResultScreen::OnEnabled() { Sound::Play("reward_01"); }

void UiRoulettePackResultScreen::SetData(const List<Ref<ChestsRewardDef>>& rewards, int32_t bonus, int32_t cost,
                                         std::function<void()> openAction) {
    Initialize(rewards);
    SetBonusSoft(bonus);
    SetButtonView(cost, std::move(openAction));
}

void UiRoulettePackResultScreen::SetBonusSoft(int32_t bonus) {
    auto silver = New<PriceDef>();
    silver->CurrencyType = MoneyType::MoneyTypeIngame;
    silver->CurrencyAmount = bonus;
    _bonusSoftText->SetDef(silver);
}

void UiRoulettePackResultScreen::SetButtonView(int32_t cost, std::function<void()> openAction) {
    if (!_uiButton) return;
    BoxOffers::OfferMore(*_uiButton, BoxOffers::PACK_OF_BOXES_AMOUNT, cost, _rouletteModule->Keys() >= cost,
                         std::move(openAction));
}
