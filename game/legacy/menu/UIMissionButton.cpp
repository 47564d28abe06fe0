/*
 * The level's name is both the label and the scene to load, so a level must be set before a click.
 */
#include "game/legacy/menu/UIMissionButton.h"

#include "game/core/Utilities.h"

COMPONENT(UIMissionButton, FIELD(_level), FIELD(_label), HANDLER(OnClick))

void UIMissionButton::OnCreated() {
    if (_level) SetLevel(_level);
}

void UIMissionButton::SetLevel(const Ref<Level>& level) {
    _level = level;
    _label->SetText(level->_levelName);
}

void UIMissionButton::OnClick() { Utilities::LoadScene(_level->_levelName); }
