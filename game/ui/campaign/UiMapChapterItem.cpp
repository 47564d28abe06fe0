#include "game/ui/campaign/UiMapChapterItem.h"

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(UiMapChapterItem, BASE(UiMapItem), FIELD(_label), FIELD(_numberImage), FIELD(_eastSprite), FIELD(_westSprite),
          FIELD(_inactiveSprite), FIELD(_romanNum))

void UiMapChapterItem::SetData(const String& id, int number, bool inactive, Callback onSelected) {
    _bg->SetSprite(inactive ? _inactiveSprite : number == 1 ? _westSprite : _eastSprite);
    _label->SetText(inactive ? _localization->Get("ChapterItemInactiveLabel")
                             : Format("{} {}", _localization->Get("ChapterItemLabel"),
                                      _localization->Get(Format("RomanNumeral{}", number))));
    if (number <= _romanNum.Count()) _numberImage->SetSprite(_romanNum[number - 1]);
    Toggle().SetInteractable(!inactive);
    Reuse(id, std::move(onSelected));
}

void UiMapChapterItem::ShowSelected(bool selected, bool animated) {
    _label->Owner().SetActive(!selected);
    Scale(*this, Vec3(selected ? 1.2f : 1.f), animated);
}
