/*
 * Starts the scene's lasting sounds and gives the controls below its object their click sounds,
 * while the handlers pass the scene's settings on to the mixer and the music.
 */
#include "game/devtools/DemoSounds.h"

#include "engine/sound/Mixer.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Toggle.h"

COMPONENT(DemoSounds, FIELD(_boat), HANDLER(SetVolume), HANDLER(SetMusic), HANDLER(SetEffects))

void DemoSounds::OnStarted() {
    engine::Sound::Play("ambience_hangar");
    if (_boat) engine::Sound::PlayOn("submarine_engine_01", _boat);
    // Inactive controls are included, so that those on a panel still hidden at the start sound too
    // once it is shown.
    for (const Ref<engine::Button>& button : All<engine::Button>(engine::Down, engine::AlsoInactive))
        button->OnClick.Subscribe(this, [] { engine::Sound::Play("ui_tap"); });
    for (const Ref<engine::Toggle>& toggle : All<engine::Toggle>(engine::Down, engine::AlsoInactive))
        toggle->OnChange.Subscribe(this, [](bool) { engine::Sound::Play("ui_toggle"); });
}

void DemoSounds::SetVolume(float share) { engine::Mixer::SetMaster(share); }

void DemoSounds::SetEffects(bool on) { engine::Mixer::SetBusVolume("effects", on ? 1.f : 0.f); }

void DemoSounds::SetMusic(bool on) {
    // The handle of the started music is kept, since stopping it later needs that very handle.
    if (on)
        _music = engine::Sound::Play("music_hangar");
    else
        _music.Stop();
}
