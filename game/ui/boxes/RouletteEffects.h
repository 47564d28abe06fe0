// Light, sound and timing of the roulette: the cursor clicks over each card, and when the strip stands the lid flies
// open and the prize rises out of the box, in rays of its rarity's colour.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/motion/Tween.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/widgets/Image.h"

class ChestRewardItemsScroll;

class RouletteEffects : public engine::Behaviour {
public:
    void Rest(); // before a spin
    void Reveal(int32_t rarity, bool withBonus);

protected:
    void OnCreated() override;
    void OnDisabled() override { _reveal.Stop(); }

private:
    void Click();
    engine::Routine Rise(bool withBonus);

    Ref<ChestRewardItemsScroll> _strip;
    Ref<engine::UiTransform> _pointer, _card, _light, _bonus;
    Ref<engine::Image> _frame, _flash;
    List<Ref<engine::Image>> _tinted;
    List<Colour> _rarityColours;
    Ref<engine::ParticleSystem> _sparks;
    engine::Running _reveal;
    engine::Tween _swing, _rise;
};
