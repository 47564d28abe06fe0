/*
 * Answers the back key by quitting, then returns true.
 */
#include "game/legacy/widgets/QuitOnEscapeOrBack.h"

#include "game/core/ApplicationQuit.h"

bool QuitOnEscapeOrBack::OnBackKey() {
    ApplicationQuit::Quit();
    return true;
}

COMPONENT(QuitOnEscapeOrBack)
