#include "game/legacy/widgets/QuitOnEscapeOrBack.h"

#include "engine/input/Input.h"
#include "game/core/CommonUtilities.h"

void QuitOnEscapeOrBack::OnFrame() {
    if (engine::Input::KeyDown(engine::Key::Escape)) ApplicationQuit::Quit();
}

COMPONENT(QuitOnEscapeOrBack)
