#include "game/tutorial/graph/Dialogue.h"

#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/layout/UiTransform.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Text.h"
#include "game/services/texts/LocalizeText.h"
#include "game/tutorial/graph/SavePoint.h"

namespace tutorial {

using namespace engine;

DATA(Dialogue, FIELD(pauseGame), FIELD(animate), FIELD(bPanel), FIELD(audioClip), FIELD(rectTransform), FIELD(localize),
     FIELD(_text), FIELD(_buttonCount), FIELD(_selectedDialogueID))

Ref<Object> Dialogue::Part(std::string_view name) const {
    for (Transform* child : rectTransform->Children())
        if (child->Owner().Name() == name) return &child->Owner();
    return nullptr;
}

void Dialogue::SetActive(bool shown) {
    if (_selectedDialogueID == 0 || !rectTransform) return;
    Ref<Object> system = Scenes::FindNamed("TutorialSystem");
    Ref<SavePoint> runner = system ? system->Find<SavePoint>() : nullptr;
    FillVariables(runner);
    rectTransform->Owner().SetActive(shown);
    if (!shown) return;
    if (animate && Time::Scale > 0 && runner)
        runner->StartRoutine(PopupAnimation());
    else if (pauseGame)
        Time::Scale = 0;
}

Routine Dialogue::PopupAnimation() {
    Vec3 target = rectTransform->LocalScale();
    for (float t = 0.85f; t < 1;) {
        t += Time::RealDelta;
        rectTransform->SetLocalScale(target * (t * t));
        co_await NextFrame();
    }
    rectTransform->SetLocalScale(target);
    if (pauseGame && rectTransform->Owner().IsActive()) Time::Scale = 0; // unless it was answered meanwhile
}

void Dialogue::AddButtonListeners() {
    for (int i = 0; i < _buttonCount; i++) {
        Object& answer = bPanel->Child(i).Owner();
        answer.SetActive(true);
        answer.Find<Button>(Down)->OnClick.Subscribe(this, [this, i] { buttonResult = i; });
    }
}

String Dialogue::CheckVariables(const String& text, const Ref<SavePoint>& runner) {
    if (!runner) return "";
    String filled = text;
    bool any = false;
    for (int i = 0; i < runner->variableKeys.Count(); i++) {
        String placeholder = "{%" + runner->variableKeys[i] + "%}";
        if (!filled.Contains(placeholder)) continue;
        filled = filled.Replace(placeholder, runner->variableValues[i]);
        any = true;
    }
    return any ? filled : String("");
}

void Dialogue::FillVariables(const Ref<SavePoint>& runner) {
    Ref<Object> label = Part("Text");
    if (!label || _text.IsNull()) return;
    String filled = CheckVariables(_text, runner);
    if (filled.IsNullOrEmpty()) return;
    label->Find<Text>()->SetText(filled);
    (localize ? localize : label->Find<LocalizeText>())->SetKey(filled);
}

Routine Dialogue::TrackDialogueVariables(Ref<SavePoint> runner) {
    while (rectTransform->Owner().IsActive()) {
        FillVariables(runner);
        co_await NextFrame();
    }
}

void Dialogue::UpdateDialogueTextRuntime(int index, const String& caption) {
    Object& holder = index == OwnText ? *Part("Text") : Part("ButtonsPanel")->Place().Child(index).Owner();
    holder.Find<Text>(Down, AlsoInactive)->SetText(caption);
}

} // namespace tutorial
