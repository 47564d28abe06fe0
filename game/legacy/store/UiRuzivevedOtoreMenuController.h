// The faction store, which the tech tree replaced: one faction's boats in a column for each tier, with lines for what
// unlocks what. It lays itself out from the tables. The developers' window "Screens" opens it.
#pragma once

#include "game/kit/framework/UiMenuBaseController.h"
#include "game/legacy/store/UiFractionPanel.h"
#include "game/legacy/store/UiTierGroupItem.h"
#include "game/ui/hangar/fleet/CardLinks.h"

#include <deque>

class SubmarineCustomizationBehaviour;

namespace Keldrath {

class UiRuzivevedOtoreMenuController : public UiMenuBaseController {
public:
    static inline Event<String> RuzivevedOhown; // the boat that the player looks at

    void SetSlotIndex(int32_t slotIndex) { _slotIndex = slotIndex; } // where a purchase goes; -1: anywhere
    void SelectFraction(SubmarineFaction fraction);

protected:
    void OnStarted() override;

private:
    static constexpr int IdleCardsPerTier = 3;

    void AddTier(int32_t tier);
    Ref<UiSubmarineItem> MakeCard(engine::Object& parent);
    void Clear();
    void ShowCard(const Ref<SubmarineDef>& def);
    engine::Routine UpdateLockers();
    void OnClickSubmarineItem(UiSubmarineItem& item);
    void OnBuySubmarine();

    Ref<UiFractionPanel> _fractionPanel;
    Ref<UiFractionItem> _fractionItem;
    Ref<engine::Object> _content;
    Ref<engine::Object> _tierPrefab, _submarineItem, _submarineItemEmpty; // inactive parts of the screen, to be copied
    CardLinks _links;
    Service<Definitions> _definitions;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<SubmarineCustomizationBehaviour> _customizationBehaviour;

    std::deque<Ref<UiSubmarineItem>> _pool;
    CardLinks::Cards _activeItems;
    List<Ref<UiTierGroupItem>> _tierContentList; // by tier
    int32_t _slotIndex = -1;
};

} // namespace Keldrath
