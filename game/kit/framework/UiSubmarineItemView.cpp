/*
 * Fills a list row from a boat's definition and colours it. Parts that the template lacks are
 * skipped, so one class serves rows of different make-up.
 */
#include "game/kit/framework/UiSubmarineItemView.h"

#include "base/Container.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/services/texts/ILocalization.h"

namespace Keldrath {

Colour UiSubmarineRenderData::GetFactionColour(SubmarineFaction faction) {
    switch (faction) {
    case SubmarineFaction::West: return {0.051f, 0.718f, 1, 1};
    case SubmarineFaction::East: return {1, 0, 0, 1};
    // Any faction other than West and East gets white.
    default: return {1, 1, 1, 1};
    }
}

void UiSubmarineItemView::SetData(const SubmarineDef& def, int level) {
    Container& container = ContainerHolder::Get();
    auto sprites = container.Resolve<SpritesDatabase>();
    auto texts = container.Resolve<ILocalization>();
    if (_icon && sprites) _icon->SetSprite(sprites->GetSprite(def.Icon));
    // The text key is the boat's id behind a fixed prefix: an id of "abc" is looked up as
    // "Ships/abc".
    if (_name && texts) _name->SetText(texts->Get("Ships/" + def.Id));
    if (_level && level != 0) _level->SetText(Format("{}", level));
}

void UiSubmarineItemView::SetColorAndFont(bool isPlayer, Colour colour) {
    // Bold marks the player's own row. The helper accepts a missing label, so neither needs a
    // check here.
    SetTextFontAndColor(_name, isPlayer, colour);
    SetTextFontAndColor(_level, isPlayer, colour);
}

void UiSubmarineItemView::SetTextFontAndColor(const Ref<engine::Text>& text, bool isPlayer, Colour colour) {
    if (!text) return;
    text->SetBold(isPlayer);
    text->SetColour(colour);
}

void UiSubmarineItemView::SetColorImage(const Ref<engine::Image>& image, Colour colour) {
    if (image) image->SetColour(colour);
}

COMPONENT(UiSubmarineItemView, FIELD(_icon), FIELD(_name), FIELD(_level))

} // namespace Keldrath
