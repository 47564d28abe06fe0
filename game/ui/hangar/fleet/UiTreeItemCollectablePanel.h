// How much of a price the player already has. It keeps what its template shows until it is given a price.
#pragma once

#include "game/ui/hangar/fleet/MoneyProgress.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

class UiTreeItemCollectablePanel : public MoneyProgress {
public:
    const Ref<SubmarineDef>& Def() const { return _def; } // the boat that the price is for, or none
    void SetDefId(const String& defId);                   // an unknown one changes nothing
    void SetDef(const Ref<SubmarineDef>& def) { _def = def; }
    void SetCollectDef(const PriceDef& price);

protected:
    void OnCreated() override { SetDefId(_defId); }
    void SetTexts(int held, int goal) override;

private:
    Ref<engine::Text> _textField;
    String _defId = "", _separator = "";
    Service<Definitions> _defs;
    Ref<SubmarineDef> _def;
};

} // namespace Keldrath
