/*
 * Goes to SDL's clipboard once its video subsystem runs, and keeps a string of the program's own
 * that answers until then.
 */
#include "engine/input/Clipboard.h"

#include <SDL2/SDL.h>

namespace engine {

static String ownClipboard = "";

String Clipboard::Text() {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return ownClipboard;
    char* text = SDL_GetClipboardText();
    String copy(text ? text : "");
    SDL_free(text);
    return copy;
}

void Clipboard::SetText(const String& text) {
    ownClipboard = text;
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(std::string(text.View()).c_str());
}

} // namespace engine
