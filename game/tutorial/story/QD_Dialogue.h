// The radio: plays the story's lines one after the other, each with its subtitle.
#pragma once

#include "base/Container.h"
#include "game/tutorial/story/ZYV_MissionDialogueBase.h"

class ILocalization;
class UIStoryDialogBox;
namespace engine {
class AudioSource;
}

class QD_Dialogue : public engine::Behaviour {
public:
    static inline Ref<QD_Dialogue> instance; // the one made last; without one, the static calls do nothing

    List<Ref<DialogueStackItem>> SpeechStack; // the present line stays in it until it ends
    Ref<engine::SoundClip> UIPingSound;
    Ref<DialogueStackItem> CurrentSpeech = New<DialogueStackItem>(); // without a clip: none
    float DelayStackVoice = 1;                                       // seconds that a subtitle outlasts its voice

    static void Dialogue(const String& id, bool backdrop);
    static void Voice(const Ref<engine::SoundClip>& clip, const Ref<engine::Object>& source, float delay);
    static bool IsRadioSilence() { return instance && instance->SpeechStack.IsEmpty(); }
    static void PlaySimpleSound(const Ref<engine::SoundClip>& clip, float volume);

    void TrySkipDialog() { Skipping = true; } // in silence it ends the next line
    void ResetCurrentVoice();

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;

private:
    void Tick();
    engine::Routine Speak();

    Ref<UIStoryDialogBox> _dialogueInterface;
    Ref<engine::AudioSource> _voice;
    Service<ILocalization> _localization;
    engine::Running _tick;
    bool Skipping = false;
};

// The radio's skip button calls this.
class ZYV_UIDialog : public engine::Behaviour {
public:
    void SkipDialog();
};

// One line that a tutorial's step puts on the radio.
class StoryLine : public engine::Behaviour {
public:
    void Say() { QD_Dialogue::Dialogue(_line, true); }

private:
    String _line = "";
};
