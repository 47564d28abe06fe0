// One chapter above the campaign's picture. The selected one shows its numeral in place of its label.
#pragma once

#include "game/ui/campaign/UiMapItem.h"

class UiMapChapterItem : public UiMapItem {
public:
    const String& ChapterId() const { return Id(); }
    void SetData(const String& id, int number, bool inactive, Callback onSelected); // inactive: one still to come

protected:
    void ShowSelected(bool selected, bool animated) override;

private:
    // Set in the template.
    Ref<engine::Text> _label;
    Ref<engine::Image> _numberImage;
    Ref<engine::Sprite> _eastSprite, _westSprite, _inactiveSprite;
    List<Ref<engine::Sprite>> _romanNum;
};
