// Draws a line from each boat's card to the cards that it unlocks: white while the way is locked, green once it is
// open. The faction store and the tech tree each hold one, filled in their templates.
#pragma once

#include "game/ui/hangar/fleet/UiSubmarineItem.h"

namespace Keldrath {

class CardLinks {
public:
    using Cards = Map<String, Ref<UiSubmarineItem>>; // by their boats' ids

    // Replaces the lines drawn before. The cards must be laid out. A locker whose first card is not shown gets no line.
    void Draw(const Cards& cards);

private:
    Ref<engine::Image> DrawLink(const UiSubmarineItem& from, const UiSubmarineItem& to) const;

    Ref<engine::Object> _content;                                      // takes the lines
    Ref<engine::Object> _linkVertical, _linkHorizontal, _linkDiagonal; // templates; the diagonal one rises
    Ref<engine::Sprite> _linkActive, _linkInactive;                    // the second between two locked boats
    Vec2 _offset;             // x is added to the distance from the card, y taken off it
    bool _spansCards = false; // as wide as from card to card, in place of the template's width
    Service<Definitions> _definitions;
    Service<LockerModule> _lockerModule;
    std::vector<Ref<engine::Image>> _links;
};

} // namespace Keldrath
