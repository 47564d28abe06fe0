/*
 * Shows a product's title and price, and turns Confirm, Cancel and the back key into one answer
 * that closes the sheet.
 */
#include "engine/platform/StoreSheet.h"

#include "engine/platform/Store.h"
#include "engine/ui/canvas/PressGuard.h"
#include "engine/ui/widgets/Text.h"

namespace engine {

COMPONENT(StoreSheet, FIELD(_title), FIELD(_price), HANDLER(Confirm), HANDLER(Cancel))

void StoreSheet::Ask(const Product& product) {
    PressGuard::ScreenCame();
    _title->SetText(product.Title);
    Local::TranslateTexts(Owner());
    _price->SetText(Format("{} {}", product.Price.ToString(), product.Currency));
}

bool StoreSheet::OnBackKey() {
    Cancel();
    return true;
}

void StoreSheet::Answer(bool buy) {
    PressGuard::ScreenLeft();
    Owner().SetActive(false);
    Owner().Destroy();
    // Listeners hear the answer last, when the sheet is already inactive and marked as left.
    OnAnswer(buy);
}

} // namespace engine
