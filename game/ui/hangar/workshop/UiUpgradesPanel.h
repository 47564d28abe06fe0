// The four upgrade lines of the active boat with their levels. The colour says whether a line can be raised now.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/SubmarineUpgradesModule.h"

namespace Keldrath {

class UiUpgradeItem : public engine::Behaviour {
public:
    SubmarineBlueprintType BlueprintType = SubmarineBlueprintType::None;

    void Select(Colour colour);
    void SetLevel(int level) { _levelText->SetText(Format("{}", level)); }
    void SetFramed(bool framed) { _frame->SetActive(framed); }

private:
    Ref<engine::Text> _levelText;
    Ref<engine::Image> _lineImage, _levelImage;
    Ref<engine::Object> _frame;
};

class UiUpgradesPanel : public engine::Behaviour {
public:
    void SelectItem(SubmarineBlueprintType type);

private:
    List<Ref<UiUpgradeItem>> _items;
    Colour _availableColor, _defaultColor;
    float _inactiveColorAlpha = 1; // of the lines that are not selected
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<SubmarineUpgradesModule> _submarineUpgradesModule;
};

} // namespace Keldrath
