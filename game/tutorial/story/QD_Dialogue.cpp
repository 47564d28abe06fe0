/*
 * Queues spoken lines and plays them one at a time. Dialogue and Voice append to SpeechStack;
 * Tick, ten times a second, makes the first line with a clip the CurrentSpeech and on a later tick
 * starts Speak for it. Speak shows the subtitle, waits for the end or a skip, and calls
 * ResetCurrentVoice, which takes the line out of the queue. A CurrentSpeech without a clip means
 * that the radio is free for the next line.
 */
#include "game/tutorial/story/QD_Dialogue.h"

#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/sound/AudioSource.h"
#include "game/services/texts/ILocalization.h"
#include "game/tutorial/story/UIStoryDialogBox.h"

using namespace engine;

COMPONENT(QD_Dialogue, FIELD(UIPingSound), FIELD(DelayStackVoice))
COMPONENT(ZYV_UIDialog, HANDLER(SkipDialog))
COMPONENT(StoryLine, FIELD(_line), HANDLER(Say))

void QD_Dialogue::OnCreated() {
    instance = this;
    _dialogueInterface = Scenes::Find<UIStoryDialogBox>();
    _voice = Find<AudioSource>();
    if (!_voice) _voice = Owner().Add<AudioSource>();
}

void QD_Dialogue::OnEnabled() {
    constexpr float SecondsBetweenTicks = 0.1f;
    // Disabling stops Speak in the middle of a line, which then stays marked as processed. Without
    // this reset Tick would neither start it again nor choose another.
    ResetCurrentVoice();
    _tick = CallLater(
        SecondsBetweenTicks, [this] { Tick(); }, SecondsBetweenTicks);
}

void QD_Dialogue::OnStarted() {
    Ref<Camera> listener = Camera::Main();
    if (Place().Parent() || !listener) return;
    Place().SetParent(&listener->Place());
    Place().SetLocalPosition({});
    Place().SetLocalRotation({});
}

void QD_Dialogue::OnDisabled() {
    StopRoutines();
    _tick.Stop();
    if (_dialogueInterface && _dialogueInterface->DialogPanel->DialogCanvasGroup) _dialogueInterface->StopDialog();
}

// ---- the queue

void QD_Dialogue::Dialogue(const String& id, bool backdrop) {
    if (!instance || !ZYV_MissionDialogueBase::instance) return;
    Ref<DialogueBaseStack> authored = ZYV_MissionDialogueBase::instance->FindLine(id);
    if (!authored) return Log::Error("Can not dound: {}", id);
    // The queue gets its own copy, because ResetCurrentVoice clears the clip of a finished line;
    // on the authored one that would silence it for good.
    auto line = New<DialogueStackItem>();
    line->SpeechClip = authored->Reference->SpeechClip;
    line->DialogueHero = ZYV_MissionDialogueBase::GetHero(authored->HeroID);
    line->DescriptionID = instance->_localization->Get("Dialog/" + authored->Reference->DescriptionID);
    line->DelayAfterStart = authored->Reference->DelayAfterStart;
    line->MinimumMessageShowTime = authored->Reference->MinimumMessageShowTime;
    line->BlackSide = backdrop;
    instance->SpeechStack.Add(line);
}

void QD_Dialogue::Voice(const Ref<SoundClip>& clip, const Ref<Object>&, float delay) {
    if (!instance) return;
    // The line being spoken is still in the queue, so its clip is refused as well until it has
    // ended.
    auto isTheSame = [&](const Ref<DialogueStackItem>& queued) { return queued->SpeechClip == clip; };
    if (clip && std::ranges::any_of(instance->SpeechStack, isTheSame)) return;
    auto line = New<DialogueStackItem>();
    line->SpeechClip = clip;
    line->DelayAfterStart = delay;
    instance->SpeechStack.Add(line);
}

void QD_Dialogue::PlaySimpleSound(const Ref<SoundClip>& clip, float volume) {
    if (instance) instance->_voice->PlayOnce(clip, volume);
}

void QD_Dialogue::Tick() {
    auto first = [this](bool withClip) {
        return SpeechStack.FindIndex(
            [=](const Ref<DialogueStackItem>& line) { return !!line->SpeechClip == withClip; });
    };
    // One line without a clip goes per tick, so three of them take three ticks to clear.
    if (int mute = first(false); mute >= 0) SpeechStack.RemoveAt(mute);
    if (!CurrentSpeech->SpeechClip) {
        if (int next = first(true); next >= 0) CurrentSpeech = SpeechStack[next];
    } else if (!_voice->IsPlaying() && !CurrentSpeech->IsProcessed) {
        StartRoutine(Speak());
    }
}

Routine QD_Dialogue::Speak() {
    Ref<DialogueStackItem> line = CurrentSpeech;
    // Set before the first wait, or the next tick would start a second Speak for the same line.
    line->IsProcessed = true;
    // A 4 second clip with the default delay of 1 gives 5 seconds; a minimum of 8 would raise that
    // to 8. DelayAfterStart is waited out beforehand and takes nothing from it.
    float length = std::max(line->SpeechClip->Length() + DelayStackVoice, line->MinimumMessageShowTime);
    if (line->DelayAfterStart > 0) co_await Seconds(line->DelayAfterStart);
    _voice->clip = line->SpeechClip;
    _voice->Play();

    Ref<DialogueHero> hero = line->DialogueHero ? line->DialogueHero : New<DialogueHero>();
    String author = line->DialogueHero ? _localization->Get("Heroes/" + hero->ID) : String("");
    _dialogueInterface->ShowDialog(line->DescriptionID, author, hero->Icon, hero->HeroColor, line->BlackSide);
    // The exchange uses up the skip, so one press ends one line and not the next as well.
    auto end = Time::Game + length;
    while (Time::Game < end && !std::exchange(Skipping, false)) co_await NextFrame();
    _dialogueInterface->StopDialog();
    ResetCurrentVoice();
}

void QD_Dialogue::ResetCurrentVoice() {
    if (!CurrentSpeech->IsProcessed && !CurrentSpeech->SpeechClip) return;
    // The source is stopped only if it holds this line's clip; a line still in its DelayAfterStart
    // has not put it there yet.
    if (_voice->clip == CurrentSpeech->SpeechClip) {
        _voice->Stop();
        _voice->clip = nullptr;
    }
    SpeechStack.Remove(CurrentSpeech);
    CurrentSpeech->SpeechClip = nullptr;
    CurrentSpeech->IsProcessed = false;
}

void ZYV_UIDialog::SkipDialog() {
    if (QD_Dialogue::instance) QD_Dialogue::instance->TrySkipDialog();
}
