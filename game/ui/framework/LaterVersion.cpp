/*
 * Logs which screen was asked for and shows a general message box. The screen's name goes to the
 * log alone, so the player reads the same text for every screen.
 */
#include "game/ui/framework/LaterVersion.h"

#include "game/ui/framework/MessageBoxScreen.h"

void Keldrath::LaterVersion::Show(const String& screen) {
    Log::Info("{} comes with a later version", screen);
    auto texts = ContainerHolder::Get().Resolve<ILocalization>();
    MessageBoxScreen::Show({.Caption = texts->Get("LaterVersionCaption"),
                            .Description = texts->Get("LaterVersionDescription"),
                            .ButtonALabel = texts->Get("OK"),
                            .TapAnywhereAction = [] {}});
}
