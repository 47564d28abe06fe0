// One column of the faction store: the boats of a tier under its name.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Text.h"
#include "game/services/texts/ILocalization.h"

namespace Keldrath {

class UiTierGroupItem : public engine::Behaviour {
public:
    void SetTier(int32_t tier);
    void SetTierColor(Colour) {} // all tiers look alike
    void OffBkg() { _bkgPanel->Owner().SetActive(false); }

    engine::UiTransform& PremiumBlock() const { return *_premiumBlock; }
    engine::UiTransform& BaseBlock() const { return *_baseBlock; }
    engine::UiTransform& Bkg() const { return *_bkgPanel; }

private:
    Ref<engine::Text> _tierNumber;
    Ref<engine::UiTransform> _premiumBlock, _baseBlock, _bkgPanel;
    Service<ILocalization> _localiztion;
};

} // namespace Keldrath
