// Types out the text of the label beside it, letter by letter.
#pragma once

#include "engine/sound/AudioSource.h"
#include "engine/ui/widgets/Text.h"

class UiTypewriteEffect : public engine::Behaviour {
public:
    bool PlayOnStart = true;
    float letterPause = 0.03f; // seconds
    Ref<engine::SoundClip> sound;

    void StartEffect(); // from the beginning; a run under way ends
    Ref<engine::Text> TextField() const { return Find<engine::Text>(); }
    Ref<engine::AudioSource> Audio(); // added when there is none

protected:
    void OnStarted() override;

private:
    engine::Routine Type();

    String _message = "", _typed = "";
    engine::Running _typing;
};
