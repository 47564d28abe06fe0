/*
 * Late in each frame, checks whether the row's last card has changed; if so, it centres the cards,
 * scales the row to fit its parent and lets them grow from nothing.
 */
#include "game/ui/rewards/CardRow.h"

#include "engine/motion/Tween.h"
#include "engine/ui/layout/UiTransform.h"

using namespace engine;

COMPONENT(CardRow, FIELD(_spacing))

void CardRow::OnLateFrame() {
    constexpr float Margin = 48, Stagger = 0.08f;
    auto cards = Place().Children();
    if (cards.empty() || cards.back()->Owner().Id() == _newestCard) return;
    _newestCard = cards.back()->Owner().Id();

    // Starting one gap below zero leaves no gap after the last card: three cards of 300 with
    // spacing 32 make 964, with centres at -332, 0 and 332.
    float width = -_spacing;
    for (Transform* card : cards) width += UiTransform::Of(*card).Width() + _spacing;
    Place().SetLocalScale(Vec3(std::min(1.f, (UiTransform::Of(*Place().Parent()).Width() - 2 * Margin) / width)));
    float left = -width / 2, delay = 0;
    for (Transform* child : cards) {
        UiTransform& card = UiTransform::Of(*child);
        card.SetAnchoredPosition({left + card.Width() / 2, 0});
        card.SetLocalScale(Vec3(0));
        Tween::Sequence()
            .Append(Tween::Scale(card, Vec3(1.08f), 0.16f).Delay(delay))
            .Append(Tween::Scale(card, Vec3(1), 0.1f))
            .RealTime();
        left += card.Width() + _spacing;
        delay += Stagger;
    }
}
