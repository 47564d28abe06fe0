// Tags the card of one boat "BuySubmarine_" + id, so that the tutorial finds it among all cards.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/core/Tag.h"
#include "sharedlogic/tables/FleetDefs.h"

// What shows one boat design and says so whenever it gets one. The boat card UiSubmarineItem is such a view.
class ISubmarineDefView {
public:
    virtual ~ISubmarineDefView() = default;
    Event<Ref<S::SubmarineDef>> OnDefSetted;
    virtual Ref<S::SubmarineDef> Def() const = 0; // the present one, or none
};

class OnSubmarineItemMaskIndexHolderSpawner : public engine::Behaviour {
protected:
    void OnEnabled() override;

private:
    void OnDefSetted(const Ref<S::SubmarineDef>& def);

    String _submarineID = "";
    Ref<ISubmarineDefView> _item;
    Ref<Tag> _tag;
};
