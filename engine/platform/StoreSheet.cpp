#include "engine/platform/StoreSheet.h"

#include "engine/input/Input.h"
#include "engine/platform/Store.h"
#include "engine/ui/widgets/Text.h"

namespace engine {

COMPONENT(StoreSheet, FIELD(_title), FIELD(_price), HANDLER(Confirm), HANDLER(Cancel))

void StoreSheet::Ask(const Product& product) {
    _title->SetText(product.Title);
    Local::TranslateTexts(Owner());
    _price->SetText(Format("{} {}", product.Price.ToString(), product.Currency));
}

void StoreSheet::OnFrame() {
    if (Input::KeyDown(Key::Escape)) Cancel();
}

void StoreSheet::Answer(bool buy) {
    Owner().SetActive(false);
    Owner().Destroy();
    OnAnswer(buy);
}

} // namespace engine
