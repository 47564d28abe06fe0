/*
 * Writes a current and a maximum amount as one coloured text and fills a bar by their ratio.
 * SetValue redraws only on a change; both amounts start at -1, so a first pair of 0 and 0 is still
 * drawn.
 */
#include "game/kit/widgets/UiStorageAmount.h"

#include "engine/maths/Maths.h"

namespace Keldrath {

COMPONENT(UiStorageAmount, FIELD(_textField), FIELD(_separator), FIELD(_filler), FIELD(_curColor), FIELD(_sepColor),
          FIELD(_maxColor))

static String InColour(Colour colour, std::string_view text) {
    // A share of 0.2 becomes 51, written as 33 in hexadecimal. Without the clamp a share above 1
    // could need three digits and spoil the colour tag.
    auto byte = [](float share) { return engine::RoundToInt(engine::Clamp01(share) * 255); };
    return Format("<color=#{:02X}{:02X}{:02X}{:02X}>{}", byte(colour.r), byte(colour.g), byte(colour.b), byte(colour.a),
                  text);
}

void UiStorageAmount::SetValue(int curAmount, int maxAmount) {
    if (curAmount == _curAmount && maxAmount == _maxAmount) return;
    _curAmount = curAmount;
    _maxAmount = maxAmount;
    UpdateValues();
}

void UiStorageAmount::UpdateValues() {
    if (_textField)
        _textField->SetText(InColour(_curColor, fmt::to_string(_curAmount)) + InColour(_sepColor, _separator) +
                            InColour(_maxColor, fmt::to_string(_maxAmount)));
    // A maximum of 0 counts as full, which also avoids dividing by zero; 7 of 10 fills 0.7.
    if (_filler)
        _filler->SetFill(_maxAmount == 0 ? 1 : static_cast<float>(_curAmount) / static_cast<float>(_maxAmount));
}

} // namespace Keldrath
