/*
 * Draws the unlocking lines between boat cards. Draw matches lockers to the cards shown and
 * colours each line, while DrawLink picks a template by direction and places the copy beside the
 * first card.
 */
#include "game/ui/hangar/fleet/CardLinks.h"

#include "engine/maths/Maths.h"

namespace Keldrath {

DATA(CardLinks, FIELD(_content), FIELD(_linkVertical), FIELD(_linkHorizontal), FIELD(_linkDiagonal), FIELD(_linkActive),
     FIELD(_linkInactive), FIELD(_offset), FIELD(_spansCards))

void CardLinks::Draw(const Cards& cards) {
    for (const Ref<engine::Image>& link : _links) link->Owner().Destroy();
    _links.clear();
    for (const auto& [id, card] : cards)
        for (const Ref<LockerDef>& locker : _definitions->LockerDefs) {
            const Ref<UiSubmarineItem>* from = cards.Find(locker->LockDefId);
            if (locker->Tag != card->Def()->LockerTagId || !from) continue;
            _links.push_back(DrawLink(**from, *card));
            _links.back()->SetColour(_lockerModule->IsLocked(locker->Tag) ? Colour() : Colour(0, 1, 0));
        }
}

Ref<engine::Image> CardLinks::DrawLink(const UiSubmarineItem& from, const UiSubmarineItem& to) const {
    using engine::UiTransform, engine::Same;
    // The same corner is taken of both cards, in the content's space, so the difference is the way
    // between them.
    auto corner = [this](const UiSubmarineItem& card) {
        return _content->Place().ToLocal(UiTransform::Of(card).WorldCorners()[0]);
    };
    Vec3 way = corner(to) - corner(from), direction = way.Normalized();
    bool isLevel = Same(direction.x, 1), isUpright = Same(std::abs(direction.y), 1), isRising = direction.y > 0;

    const Ref<engine::Object>& kind = isLevel ? _linkHorizontal : isUpright ? _linkVertical : _linkDiagonal;
    Ref<engine::Object> link = kind->Copy({.parent = _content, .position = from.Place().Position()});
    UiTransform& place = UiTransform::Of(*link);
    // The width has to be set before the reach below, which depends on it.
    if (_spansCards) place.SetWidth(way.x);
    // Half the card plus half the line brings the line's centre past the card's edge: widths of
    // 200 and 100 with an offset of 10 give 160.
    Vec2 reach = (UiTransform::Of(from).Size() + place.Size()) * 0.5f + Vec2(_offset.x, -_offset.y);
    Vec3 shift(isUpright ? 0 : reach.x, isLevel ? 0 : isRising ? reach.y : -reach.y, 0);
    place.SetLocalPosition(place.LocalPosition() + shift);
    if (isUpright && !isRising) place.SetLocalScale({-1, 1, 1});
    // The template rises, so the inverse rotation makes it fall by the same angle.
    if (!isLevel && !isUpright && !isRising) place.SetLocalRotation(place.LocalRotation().Inverse());

    Ref<engine::Image> image = link->Find<engine::Image>();
    bool isFarOff = from.State() == RuzivevedOtoreState::Locked && to.State() == RuzivevedOtoreState::Locked;
    image->SetSprite(isFarOff ? _linkInactive : _linkActive);
    return image;
}

} // namespace Keldrath
