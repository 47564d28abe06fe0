// A message over something in the world, for some seconds.
#pragma once

#include "game/legacy/widgets/Text3dSpawner.h"

namespace TavrinLib::UI {

class StateText : public engine::Behaviour {
public:
    void ShowMessage(const String& text, float time, float timescale = 1); // the last has no effect

private:
    engine::Routine Message(String text, float time);
    Ref<Text3dSpawner> _widgetSpawner;
};

} // namespace TavrinLib::UI
