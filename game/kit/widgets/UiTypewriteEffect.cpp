#include "game/kit/widgets/UiTypewriteEffect.h"

#include "engine/text/Characters.h"

COMPONENT(UiTypewriteEffect, FIELD(PlayOnStart), FIELD(letterPause), FIELD(sound), HANDLER(StartEffect))

void UiTypewriteEffect::OnStarted() {
    if (PlayOnStart) StartEffect();
}

void UiTypewriteEffect::StartEffect() {
    Ref<engine::Text> label = TextField();
    if (!label) return;
    // The label may still hold the half of a text that an earlier run was typing, or had typed when it was hidden.
    if (label->GetText() != _typed) _message = label->GetText();
    _typing.Stop();
    label->SetText("");
    _typing = StartRoutine(Type());
}

engine::Routine UiTypewriteEffect::Type() {
    for (size_t at = 0; at < _message.Size();) {
        at = engine::Characters::Next(_message, at);
        _typed = _message.Substring(0, at);
        TextField()->SetText(_typed);
        if (sound) Audio()->PlayOnce(sound);
        co_await engine::Seconds(letterPause);
    }
}

Ref<engine::AudioSource> UiTypewriteEffect::Audio() {
    Ref<engine::AudioSource> source = Find<engine::AudioSource>();
    return source ? source : Owner().Add<engine::AudioSource>();
}
