// Chooses one of several named entries with a button to each side. The buttons call `OnClickPrev` and `OnClickNext`.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Text.h"

struct ArrowButtonContent {
    String Name = "", DisplayName = ""; // what the label shows; without the latter the name
};

class ArrowButton : public engine::Behaviour {
public:
    List<Ref<ArrowButtonContent>> Content;
    Event<Ref<ArrowButtonContent>> OnContenChanged;

    void SelectContent(const Ref<ArrowButtonContent>& content);
    void SelectFirst();
    void SelectLast();
    void OnClickPrev() { Step(-1); }
    void OnClickNext() { Step(1); }
    const Ref<ArrowButtonContent>& GetSelectedContent() const { return _currentContent; }

protected:
    void OnStarted() override;

private:
    void SetCurrentContent(const Ref<ArrowButtonContent>& content);
    void Step(int by);

    bool _selectOnStart = true;
    Ref<ArrowButtonContent> _currentContent;
    int _currentContentIndex = 0;
    Ref<engine::Button> _leftButton, _rightButton;
    Ref<engine::Text> _contentNameText;
};
