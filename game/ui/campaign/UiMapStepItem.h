// One arrow in the row of a chapter's missions, or the training before them.
#pragma once

#include "game/ui/campaign/UiMapItem.h"

enum class MissionsViewPosition { FIRST, MIDDLE, LAST };
enum class MissionsViewStatus { DONE, ACTIVE, NEXT };

class UiMapStepItem : public UiMapItem {
public:
    const String& CampaignStepId() const { return Id(); }
    void SetData(const String& id, int number, MissionsViewPosition position, Callback onSelected); // 0: the training
    void SetColor(MissionsViewStatus status);
    void SetMarkerActive(bool active); // a box waits

protected:
    void ShowSelected(bool selected, bool animated) override;

private:
    // Set in the template.
    Ref<engine::Text> _number;
    Ref<engine::Image> _marker;
    Ref<engine::Sprite> _firstSprite, _defaultSprite, _lastSprite;
    float _firstWidth = 400, _defaultWidth = 185, _lastWidth = 150;
    Colour _activeColor{0, 1, 1, 1}, _doneColor{0, 1, 0, 1}, _inactiveColor{0.5f, 0.5f, 0.5f, 1};
    Colour _defaultTextColor{1, 1, 1, 1}, _inactiveTextColor{0.5f, 0.5f, 0.5f, 1};

    MissionsViewPosition _pos = MissionsViewPosition::MIDDLE;
};
