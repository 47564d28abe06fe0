#include "game/ui/campaign/UiDifficultyButton.h"

COMPONENT(UiDifficultyButton, FIELD(_textDifficultyValue), FIELD(_imageDifficultyBG), FIELD(_buttonChangeDifficulty),
          FIELD(_colorEasy), FIELD(_colorMedium), FIELD(_colorHard), FIELD(_colorEasyText), FIELD(_colorMediumText),
          FIELD(_colorHardText), HANDLER(OnClickButton))

void UiDifficultyButton::SetData(const String& name, std::vector<Pair> pairs, Callback onClick) {
    auto shown = std::ranges::find(pairs, name, &Pair::name);
    if (shown == pairs.end()) return;
    SetView(*shown);
    defIdDict = std::move(pairs);
    OnClick = std::move(onClick);
}

void UiDifficultyButton::SetView(const Pair& pair) {
    if (pair.name == "Easy") Paint(_colorEasy, _colorEasyText, ButtonColor::Green);
    if (pair.name == "Medium") Paint(_colorMedium, _colorMediumText, ButtonColor::Yellow);
    if (pair.name == "Hard") Paint(_colorHard, _colorHardText, ButtonColor::Red);
    _textDifficultyValue->SetText(_localization->Get(pair.name + "Label"));
    difficultyPair = pair;
}

void UiDifficultyButton::Paint(Colour background, Colour text, ButtonColor button) {
    _imageDifficultyBG->SetColour(background);
    _textDifficultyValue->SetColour(text);
    _buttonChangeDifficulty->SetColorButton(button);
}

void UiDifficultyButton::OnClickButton() {
    auto next = std::ranges::find(defIdDict, difficultyPair.name, &Pair::name);
    if (next == defIdDict.end()) return;
    SetView(++next == defIdDict.end() ? defIdDict.front() : *next);
    OnClick(difficultyPair.levelId);
}
