// Shows the difficulty of the selected mission; a click goes on to the next one, and round again.
#pragma once

#include "game/kit/widgets/UIColorButton.h"

class UiDifficultyButton : public engine::Behaviour {
public:
    struct Pair {
        String name = "", levelId = ""; // the name is "Easy", "Medium" or "Hard"
    };
    using Callback = std::function<void(const String& levelId)>;

    const Pair& DifficultyPair() const { return difficultyPair; }
    void SetData(const String& name, std::vector<Pair> pairs, Callback onClick); // nothing for a name not among them
    void SetView(const Pair& pair);
    void OnClickButton();

private:
    void Paint(Colour background, Colour text, ButtonColor button);

    // Set in the template.
    Ref<engine::Text> _textDifficultyValue;
    Ref<engine::Image> _imageDifficultyBG;
    Ref<Keldrath::UIColorButton> _buttonChangeDifficulty;
    Colour _colorEasy{0.07525954f, 0.8529412f, 0.3380624f, 1}, _colorEasyText = _colorEasy;
    Colour _colorMedium{0.9852941f, 0.6037152f, 0.07028548f, 1}, _colorMediumText = _colorMedium;
    Colour _colorHard{0.7132353f, 0.06244531f, 0, 1}, _colorHardText = _colorHard;

    Pair difficultyPair;
    std::vector<Pair> defIdDict;
    Callback OnClick;
    Service<ILocalization> _localization;
};
