// One difficulty of a mission as a toggle, for a layout that shows all three side by side. The end of the level's id
// says which one it is.
#pragma once

#include "game/ui/campaign/UiMapItem.h"

class UiMapLevelItem : public UiMapItem {
public:
    const String& CampaignLevelId() const { return Id(); }
    const String& Name() const;
    void SetData(const String& id, Callback onSelected);

private:
    // Set in the template.
    Ref<engine::Text> _name;
    Colour _easyColor{0, 1, 0, 1}, _middleColor{1, 0.92f, 0.016f, 1}, _hardColor{1, 0, 0, 1};
};
