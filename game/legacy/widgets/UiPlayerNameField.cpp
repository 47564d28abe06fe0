/*
 * Copies the player's name into the label every frame, so a rename needs no event; without a
 * player or a name the label keeps its text.
 */
#include "game/legacy/widgets/UiPlayerNameField.h"

#include "game/core/PlayerName.h"

COMPONENT(UiPlayerNameField)

void UiPlayerNameField::OnStarted() {
    _playerNameField = Find<engine::Text>();
    _playerNameField->SetMarkup(false); // players choose their names themselves
}

void UiPlayerNameField::OnFrame() {
    Ref<PlayerName> player = PlayerName::Instance();
    if (player && !player->Name().IsNull()) _playerNameField->SetText(player->Name());
}
