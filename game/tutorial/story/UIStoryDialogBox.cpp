/*
 * Fills the radio's box with a speaker and a subtitle and switches it between shown and hidden.
 * The box starts hidden, and ShowDialog sets the contents before it makes the panel visible, so
 * the previous line does not flash up.
 */
#include "game/tutorial/story/UIStoryDialogBox.h"

#include "engine/ui/canvas/CanvasGroup.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

DATA(DialogInterface, FIELD(DialogCanvasGroup), FIELD(DialogLabel), FIELD(AuthorLabel), FIELD(Icon), FIELD(BlackSprite))
COMPONENT(UIStoryDialogBox, FIELD(DialogPanel))

void DialogInterface::ShowScreen(const String& subtitle, const String& author, const Ref<engine::Sprite>& portrait,
                                 Colour colour, bool backdrop) {
    if (BlackSprite) BlackSprite->Owner().SetActive(backdrop);
    DialogLabel->SetText(subtitle);
    AuthorLabel->SetText(author);
    AuthorLabel->SetColour(colour);
    if (portrait) Icon->SetSprite(portrait);
}

// Hiding works through the canvas group and leaves the objects active. Alpha governs only what is
// seen, so the blocking of hits has to change along with it.
void DialogInterface::StatePanel(bool shown) {
    DialogCanvasGroup->SetAlpha(shown ? 1 : 0);
    DialogCanvasGroup->SetBlocksHits(shown); // its skip button
}

void UIStoryDialogBox::ShowDialog(const String& subtitle, const String& author, const Ref<engine::Sprite>& portrait,
                                  Colour colour, bool backdrop) {
    DialogPanel->ShowScreen(subtitle, author, portrait, colour, backdrop);
    DialogPanel->StatePanel(true);
}
