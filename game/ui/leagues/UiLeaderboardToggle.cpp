#include "game/ui/leagues/UiLeaderboardToggle.h"

COMPONENT(UiLeaderboardToggle, FIELD(_toggle), FIELD(_lineImage), FIELD(_screen), FIELD(_selectColor),
          FIELD(_unselectColor))

void UiLeaderboardToggle::OnCreated() {
    _toggle->OnChange.Subscribe(this, [this](bool on) { on ? OnSelected() : OnUnselect(); });
    OnSelected.Subscribe(this, [this] { Draw(true); });
    OnUnselect.Subscribe(this, [this] { Draw(false); });
}

void UiLeaderboardToggle::Draw(bool selected) {
    _screen->SetActive(selected);
    _lineImage->SetColour(selected ? _selectColor : _unselectColor);
}
