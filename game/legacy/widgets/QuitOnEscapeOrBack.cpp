#include "game/legacy/widgets/QuitOnEscapeOrBack.h"

#include "game/core/CommonUtilities.h"

bool QuitOnEscapeOrBack::OnBackKey() {
    ApplicationQuit::Quit();
    return true;
}

COMPONENT(QuitOnEscapeOrBack)
