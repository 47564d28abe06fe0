/*
 * Blocks a grid cell on enabling and frees it on disabling. The cell is remembered in between, so
 * the same one is freed even if the marker has moved meanwhile.
 */
#include "game/legacy/battle/ChangePathNodeAccessability.h"

#include "game/battle/navigation/GridBase.h"

COMPONENT(ChangePathNodeAccessability)

void ChangePathNodeAccessability::OnEnabled() {
    Ref<GridBase> grid = GridBase::GetInstance();
    _node = grid ? grid->FindNodeByPosition(Place().Position()) : nullptr;
    if (_node) grid->ChangeNodesPathAccessibility(_node, false);
}

void ChangePathNodeAccessability::OnDisabled() {
    Ref<GridBase> grid = GridBase::GetInstance(); // may have gone first, with the level
    if (_node && grid) grid->ChangeNodesPathAccessibility(_node, true);
}
