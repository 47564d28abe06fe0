// Shows how an upgrade went, over the workshop: two rings spin for three seconds and stop on success or failure. The
// outcome is known before. After a failure the spent blueprints can be bought back; the panel waits while the player
// fetches the gold for that from the shop.
#pragma once

#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tween.h"
#include "engine/ui/widgets/BackKey.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/framework/Gui.h"
#include "game/services/texts/ILocalization.h"
#include "game/ui/hangar/workshop/UpgradeViewData.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/SubmarineUpgradesModule.h"
#include "sharedlogic/tables/Definitions.h"

class EngineFriendsClient;

namespace Keldrath {

class UiUpgradeChancePanel : public engine::Behaviour, public engine::IBackKey {
public:
    std::function<void()> OnClose = [] {}; // after it has slid out

    // `propertyValue` and `chance` are those of the try; `addBlueprint` counts its extra blueprints.
    void SetData(SubmarineBlueprintType type, bool isSuccess, float propertyValue, float chance, int addBlueprint);
    void OnPressA();
    void OnPressB();
    void OnGoBattle();
    bool WaitsForShop() const { return _waitsForShop; }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    bool OnBackKey() override;

private:
    static constexpr float SpinTime = 3, MarkTime = 0.5f, SlideTime = 0.2f;
    static constexpr const char* REFUND_ID_TEMPLATE = "refund_t{0}";

    void SetPropertyInfo(float value);
    void SetChanceRing();
    void SetFillRing(engine::Image& image, engine::Image& nextImage, int value, int nextValue);
    void SetStatus();
    void SetChanceView(bool isStart);
    void SetButton();
    void SetDescription();
    void SetViewBeforeAnim();
    engine::Routine Spin();
    void SetViewAfterAnim();
    void StopMotion();
    void HideAnim();
    void ActionFailHasMoney();
    void ActionFailNoMoney();
    void OnMoneyChanged();
    void SetActiveMainMenu(bool active);
    bool CanBuyBack() const { return _moneyModule->EnoughMoney(_priceDef); }
    int NextChanceGain() const;

    Ref<engine::Image> _propertyIcon, _statusRing, _statusImage;
    Ref<engine::Image> _bigRingFill, _smallRingFill, _bigRingFillNext, _smallRingFillNext;
    Ref<engine::Text> _propertyValue, _propertyLabel, _chanceValue, _chanceLabel;
    Ref<engine::Text> _okButtonLabel, _cancelButtonLabel, _descriptionText, _progressText;
    List<UpgradeViewData> _propertyData;
    Ref<engine::Sprite> _successSprite, _failSprite;
    Ref<engine::UiTransform> _bigRing, _smallRing, _content;
    Ref<engine::Object> _okButton, _cancelButton, _battleButton;
    Colour _successColor{0, 1, 0, 1}, _failColor{1, 0, 0, 1};
    Ref<engine::ClipPlayer> _interpolator;

    Service<TavrinLib::UI::Gui> Gui;
    Service<ILocalization> _localization;
    Service<Definitions> _definitions;
    Service<SubmarineUpgradesModule> _submarineUpgradesModule;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<MoneyModule> _moneyModule;
    Service<EngineFriendsClient> _friendsClient;

    Ref<SubmarineItem> _submarineItem;
    Ref<SubmarineDef> _submarineDef;
    SubmarineBlueprintType _type = SubmarineBlueprintType::None;
    Ref<SubmarineUpgradesDef> _upgradeDef; // of the level that was tried
    Ref<PriceDef> _priceDef;               // of buying the blueprints back
    float chanceUpgrade = 0;
    int needBlueprints = 0;
    bool _isSuccess = false, isClose = true;
    bool _awaitsAnswer = false; // the outcome shows, and no button has been pressed yet
    bool _waitsForShop = false;
    std::vector<engine::Tween> _motion;
};

} // namespace Keldrath
