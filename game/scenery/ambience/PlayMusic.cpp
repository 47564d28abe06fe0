/*
 * Waits frame by frame until the sound is ready, then plays it; destruction begins the fade.
 */
#include "game/scenery/ambience/PlayMusic.h"

#include "engine/sound/Sound.h"

COMPONENT(PlayMusic, FIELD(_musicName))

engine::Routine PlayMusic::PlayMusicOnInstanceCreated() {
    while (!engine::Sound::Ready(_musicName)) co_await engine::EndOfFrame();
    engine::Sound::Play(_musicName);
}

void PlayMusic::OnDestroyed() { engine::Sound::FadeOut(_musicName, 2); }
