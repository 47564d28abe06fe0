// What a tutorial's step shows: a panel with a child "Text", and answer buttons if it has any. Each step has a panel of
// its own, since a text without variables is the one that the panel already holds.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Routine.h"

class LocalizeText;
class SavePoint;
namespace engine {
class SoundClip;
class UiTransform;
} // namespace engine

namespace tutorial {

class Dialogue : public Referable {
public:
    static constexpr int Unanswered = -1, OwnText = -1;

    bool pauseGame = false; // while it is shown
    bool animate = false;
    int buttonResult = Unanswered;
    Ref<engine::UiTransform> bPanel; // its children are the answers
    Ref<engine::SoundClip> audioClip;
    Ref<engine::UiTransform> rectTransform;
    Ref<LocalizeText> localize; // else that of the child "Text"

    const String& text() const { return _text; }
    int buttonCount() const { return _buttonCount; }
    int selectedDialogueID() const { return _selectedDialogueID; }

    void SetActive(bool shown);
    void AddButtonListeners();
    // With every "{%name%}" replaced; empty when there was none.
    static String CheckVariables(const String& text, const Ref<SavePoint>& runner);
    engine::Routine TrackDialogueVariables(Ref<SavePoint> runner);    // keeps the text fresh while the panel shows
    void UpdateDialogueTextRuntime(int index, const String& caption); // of that answer, or `OwnText`

private:
    engine::Routine PopupAnimation();
    void FillVariables(const Ref<SavePoint>& runner);
    Ref<engine::Object> Part(std::string_view name) const;

    String _text; // a key, which may hold variables
    int _buttonCount = 0;
    int _selectedDialogueID = 0; // 0: the step shows nothing
};

} // namespace tutorial
