/*
 * Finds the design view, listens for its designs and adds the tag once the wanted id appears.
 */
#include "game/kit/effects/OnSubmarineItemMaskIndexHolderSpawner.h"

COMPONENT(OnSubmarineItemMaskIndexHolderSpawner, FIELD(_submarineID))

void OnSubmarineItemMaskIndexHolderSpawner::OnEnabled() {
    // Once a view is found, enabling again must not subscribe twice; until then, each enabling
    // searches anew.
    if (_item) return;
    _item = Find<ISubmarineDefView>();
    if (!_item) return;
    _item->OnDefSetted.Subscribe(this, &OnSubmarineItemMaskIndexHolderSpawner::OnDefSetted);
    // The view may have got its design before this subscription.
    OnDefSetted(_item->Def());
}

void OnSubmarineItemMaskIndexHolderSpawner::OnDefSetted(const Ref<S::SubmarineDef>& def) {
    if (!def || _submarineID.IsNullOrEmpty() || def->Id != _submarineID || _tag) return;
    _tag = Owner().Add<Tag>();
    _tag->SetTags({"BuySubmarine_" + _submarineID});
}
