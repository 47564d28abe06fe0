// Light, sound and timing of the roulette: the cursor clicks over each card, light swells in the box while the last one
// creeps into place, and then the lid flies open and the prize rises, in rays of its rarity's colour. A rare one gets a
// fanfare.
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
    void OnDisabled() override;

private:
    void Click();
    void Swell();
    void EndSwell();
    engine::Routine Rise(bool isRare, bool withBonus);

    Ref<ChestRewardItemsScroll> _strip;
    Ref<engine::UiTransform> _pointer, _card, _light, _bonus, _gleam;
    Ref<engine::Image> _frame, _flash;
    List<Ref<engine::Image>> _tinted;
    List<Colour> _rarityColours;
    Ref<engine::ParticleSystem> _sparks, _rareSparks;
    engine::Running _reveal;
    engine::Tween _swing, _swell, _rise;
};
