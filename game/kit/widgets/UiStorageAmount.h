// How full something is: "7/10" with a colour for each part, and a bar.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

namespace Keldrath {

class UiStorageAmount : public engine::Behaviour {
public:
    void SetCurAmount(int amount) { SetValue(amount, _maxAmount); }
    void SetMaxAmount(int amount) { SetValue(_curAmount, amount); }
    void SetValue(int curAmount, int maxAmount);

private:
    void UpdateValues();

    Ref<engine::Text> _textField;
    String _separator = "";
    Ref<engine::Image> _filler;
    Colour _curColor, _sepColor, _maxColor;
    int _curAmount = -1, _maxAmount = -1;
};

} // namespace Keldrath
