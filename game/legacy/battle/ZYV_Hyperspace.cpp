/*
 * Static calls go to the instance created last, and do nothing without one or while its source is
 * playing.
 */
#include "game/legacy/battle/ZYV_Hyperspace.h"

COMPONENT(ZYV_Hyperspace)

const Ref<engine::AudioSource>& ZYV_Hyperspace::ChachedAudio() {
    if (!chachedAudio) chachedAudio = Find<engine::AudioSource>();
    return chachedAudio;
}

void ZYV_Hyperspace::HyperspacePlay(const Ref<engine::SoundClip>& clip) {
    // ChachedAudio also fills the field that the next two lines use directly.
    if (!instance || instance->ChachedAudio()->IsPlaying()) return;
    instance->chachedAudio->clip = clip;
    instance->chachedAudio->Play();
}
