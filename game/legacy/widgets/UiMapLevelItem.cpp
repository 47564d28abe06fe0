/*
 * Turns the ending of a level id into a colour and a label key, then hands the id and the callback
 * to the base item.
 */
#include "game/legacy/widgets/UiMapLevelItem.h"

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(UiMapLevelItem, BASE(UiMapItem), FIELD(_name), FIELD(_easyColor), FIELD(_middleColor), FIELD(_hardColor))

const String& UiMapLevelItem::Name() const { return _name->GetText(); }

void UiMapLevelItem::SetData(const String& id, Callback onSelected) {
    // An id with neither ending counts as medium: "m3_normal" gets _middleColor and "MediumLabel".
    bool isEasy = id.EndsWith("easy"), isHard = id.EndsWith("hard");
    _bg->SetColour(isEasy ? _easyColor : isHard ? _hardColor : _middleColor);
    _name->SetText(_localization->Get(isEasy ? "EasyLabel" : isHard ? "HardLabel" : "MediumLabel"));
    Reuse(id, std::move(onSelected));
}
