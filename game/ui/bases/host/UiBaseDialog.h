// The two dialogs that ask for a price: to build a base, and to upgrade one. Each closes itself and then calls the
// action of its description; the flow that showed it does the work.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/framework/Gui.h"
#include "sharedlogic/tables/EconomyDefs.h"

namespace Keldrath {

class UiPriceList;
class UiStorageAmount;

class UiBaseDialog : public engine::Behaviour {
public:
    struct Def : Referable {
        String Title = "DEFAULT TITLE", Description = "Default description";
        List<Ref<PriceDef>> Price = nullptr;
        int32_t MaterialPrice = 0;
        std::function<void()> OkAction, CancelAction;
    };

    bool useCapture = true; // the blurred screen behind it

    void Ok() { Answer(&Def::OkAction); }
    void Cancel() { Answer(&Def::CancelAction); }
    void Close() { _gui->Close(*this); }

protected:
    bool Take(const Ref<Def>& def); // false for the one that it shows already
    void OnEnabled() override { _capture->SetActive(useCapture); }

    Ref<engine::Text> _materialAmountTF;

private:
    void Answer(std::function<void()> Def::*action);

    Ref<engine::Object> _capture;
    Ref<engine::Text> _titleTF, _descriptionTF;
    Ref<UiPriceList> _priceList;
    Service<TavrinLib::UI::Gui> _gui;
    Ref<Def> _data;
};

class UiBuildBaseScreen : public UiBaseDialog {
public:
    void SetData(const Ref<Def>& def) { Take(def); }
    void Show(const Ref<Def>& def);
};

struct BaseLevelSprite {
    int32_t level = 0;
    Ref<engine::Sprite> icon;
};

class UiUpgradeBaseScreen : public UiBaseDialog {
public:
    struct Def : UiBaseDialog::Def {
        int32_t CurrentAmount = -1, FromLevel = -1, FromLevelCapacity = -1, ToLevel = -1, ToLevelCapacity = -1;
    };

    void SetData(const Ref<Def>& def);
    void Show(const Ref<Def>& def);

private:
    Ref<engine::Sprite> IconOf(int32_t level) const;

    Ref<engine::Image> _fromLevelIcon, _toLevelIcon;
    Ref<engine::Text> _fromLevelTF, _toLevelTF;
    Ref<UiStorageAmount> _fromLevelStorage, _toLevelStorage;
    List<BaseLevelSprite> _baseLevelBindSprite;
};

} // namespace Keldrath
