// Stands for the store's own window: asks whether a product is to be bought, and says that nothing is charged.
#pragma once

#include "engine/ui/widgets/BackKey.h"

namespace engine {

class Text;
struct Product;

class StoreSheet : public Behaviour, public IBackKey {
public:
    Event<bool> OnAnswer; // whether to buy; once, and the sheet is gone

    void Ask(const Product& product);
    void Confirm() { Answer(true); }
    void Cancel() { Answer(false); }

protected:
    bool OnBackKey() override;

private:
    void Answer(bool buy);

    Ref<Text> _title, _price; // set in the template
};

} // namespace engine
