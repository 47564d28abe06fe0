#include "game/ui/boxes/RouletteEffects.h"

#include "engine/sound/Sound.h"
#include "game/ui/boxes/ChestRewardItemsScroll.h"

using namespace engine;

COMPONENT(RouletteEffects, FIELD(_strip), FIELD(_pointer), FIELD(_card), FIELD(_light), FIELD(_bonus), FIELD(_frame),
          FIELD(_flash), FIELD(_tinted), FIELD(_rarityColours), FIELD(_sparks), FIELD(_rareSparks), FIELD(_gleam))

void RouletteEffects::OnCreated() { _strip->OnCellPassed.Subscribe(this, &RouletteEffects::Click); }

void RouletteEffects::Click() {
    Sound::Play("roulette_tick");
    _frame->SetEnabled(false);
    _swing.Kill();
    _pointer->SetLocalEuler({0, 0, -24});
    _swing = Tween::Rotate(_pointer, {}, 0.22f);
    if (_strip->IsOnLastCell()) Swell();
}

void RouletteEffects::Swell() {
    constexpr float LastCellTakes = 1.3f;
    Sound::Play("box_swell");
    _swell = Tween::Scale(_gleam, Vec3(1), LastCellTakes).Ease(Ease::InQuad);
}

void RouletteEffects::EndSwell() {
    Sound::FadeOut("box_swell", 0.1f);
    _swell.Kill();
    _gleam->SetLocalScale(Vec3(0));
}

void RouletteEffects::OnDisabled() {
    _reveal.Stop();
    Sound::Stop("box_swell");
}

void RouletteEffects::Rest() {
    _reveal.Stop();
    EndSwell();
    _frame->SetEnabled(false);
}

void RouletteEffects::Reveal(int32_t rarity, bool withBonus) {
    constexpr int32_t Rare = 2;
    Colour colour = _rarityColours[std::clamp(rarity, 0, _rarityColours.Count() - 1)];
    for (const Ref<Image>& image : _tinted) image->SetColour({colour.r, colour.g, colour.b, image->Colour().a});
    _reveal.Stop();
    _rise.Kill();
    _reveal = StartRoutine(Rise(rarity >= Rare, withBonus));
}

Routine RouletteEffects::Rise(bool isRare, bool withBonus) {
    constexpr float LidOpens = 0.2f, DepthOfBox = 260;
    for (const Ref<UiTransform>& part : {_card, _light, _bonus}) part->SetLocalScale(Vec3(0));
    _card->SetAnchoredPosition({0, -DepthOfBox});
    _frame->SetEnabled(true);
    _frame->Place().SetLocalScale(Vec3(1.3f));
    Tween::Scale(_frame, Vec3(1), LidOpens);
    Sound::Play("box_open");
    co_await Seconds(LidOpens);

    EndSwell();
    _flash->SetColour({1, 0.95f, 0.8f, 0.8f});
    Tween::Alpha(_flash, 0, 0.6f);
    _sparks->Play();
    if (isRare) {
        _rareSparks->Play();
        Sound::Play("reward_rare");
    }
    _rise = Tween::Sequence()
                .Append(Tween::Anchored(_card, {}, 0.4f).Ease(Ease::OutCubic))
                .Join(Tween::Scale(_card, Vec3(1.15f), 0.4f).Ease(Ease::OutCubic))
                .Join(Tween::Scale(_light, Vec3(1), 0.4f))
                .Append(Tween::Scale(_card, Vec3(1), 0.15f))
                .Append(Tween::Scale(_bonus, Vec3(1), 0.2f));
    co_await Seconds(0.55f);
    if (withBonus) Sound::Play("coins");
}
