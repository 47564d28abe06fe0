/*
 * Sets the slider from the mixer when created, and passes its later changes on to the master or to
 * every listed bus.
 */
#include "game/legacy/scenery/VolumeController.h"

#include "engine/sound/Mixer.h"
#include "engine/ui/widgets/Slider.h"

COMPONENT(VolumeController, FIELD(_busName), HANDLER(MasterVolume), HANDLER(BusVolume))

void VolumeController::OnCreated() {
    constexpr float NeverStored = 100; // the slider's upper end, whichever that is
    _slider = Find<engine::Slider>();
    // The slider is set once for each bus, so the last in the list decides. An empty list leaves
    // it as it was.
    for (const String& bus : _busName) _slider->SetValue(engine::Mixer::BusVolume(bus).value_or(NeverStored));
}

void VolumeController::MasterVolume(float value) { engine::Mixer::SetMaster(value); }

void VolumeController::BusVolume(float value) {
    for (const String& bus : _busName) engine::Mixer::SetBusVolume(bus, value);
}
