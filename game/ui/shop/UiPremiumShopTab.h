// The button of one of the shop's tabs.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/ui/shop/PremiumShopVisualData.h"

class LocalizeText;

class UiPremiumShopTab : public engine::Behaviour {
public:
    static inline Event<String> OnPremiumShopTabSelected; // by `SelectToggle`, with the tab's id
    Event<> OnSelected, OnUnselect;

    void SetGroup(const Ref<engine::ToggleGroup>& group);
    void SetData(const PremiumShopTabVisualData& data);
    void SelectToggle(bool isSelect, bool fromInit); // `fromInit` switches it off, and leaves the choice to the group
    void Reselect() { _toggle->SetOn(true); }        // after a rebuild; it is no choice of the player's
    const String& TabType() const { return _tabType; }

protected:
    void OnCreated() override;

private:
    void OnToggled(bool on);

    Ref<engine::Toggle> _toggle;
    Ref<engine::Text> _text;
    Ref<engine::Image> _icon;
    Ref<engine::Image> _lineImage;   // optional
    Ref<LocalizeText> _localizeText; // optional
    Colour _selectColor{1, 1, 1}, _unselectColor{0.5f, 0.5f, 0.5f}, _premiumColor{1, 0.92f, 0.016f};
    String _tabType = "";
    PremiumShopTabVisualData _data;
};
