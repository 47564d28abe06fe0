// The message box that nearly every screen uses: confirmations, errors, rewards, notices. It slides away when it is
// answered, and each action runs once.
//
//     MessageBoxScreen::Show({.Caption = _localization->Get("ARE YOU SURE?"), .Description = "",
//                             .ButtonALabel = _localization->Get("OK"),
//                             .ButtonAAction = Bound(this, [this] { Sell(); }),
//                             .TapAnywhereAction = [] {}}); // a tap or the back key closes it
#pragma once

#include "base/Container.h"
#include "engine/ui/canvas/PointerEvents.h"
#include "engine/ui/widgets/BackKey.h"
#include "game/kit/framework/Gui.h"
#include "game/kit/framework/MessageBoxDef.h"
#include "game/kit/framework/MessageBoxView.h"
#include "game/kit/framework/SelfHidingScreen.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/tables/EconomyDefs.h"

namespace Keldrath {

class MessageBoxScreen : public TavrinLib::UI::SelfHidingScreen,
                         public TavrinLib::UI::IScreen,
                         public engine::IPointerDown,
                         public engine::IBackKey {
public:
    static inline void (*OpenStore)(MoneyType currency) = nullptr; // set by the shop

    static Ref<MessageBoxScreen> Show(const MessageBoxDef& def);
    static Ref<MessageBoxScreen> ShowBasesReward(const MessageBoxBasesDef& def);
    // What the player lacks for a price, and the way to the shop.
    static Ref<MessageBoxScreen> ShowNotEnoughMoney(const PriceDef& priceDef);

    Event<> OnClose;                 // it has slid out and is about to be destroyed
    Event<MessageBoxScreen&> OnHide; // whenever it disappears

    void Setup(const MessageBoxDef& def);
    void SetComplexCaption(const String& caption, std::initializer_list<String> parameters);
    void SetComplexDescription(const String& caption, std::initializer_list<String> parameters);
    void UpdateDescription(const String& description) { _viewModel->SetDescription(description); }

    void OnPressA();
    void OnPressB();
    void OnPressClose() { PlayHide(); }
    void OnScreenEvent(TavrinLib::UI::ScreenEvent) override {}

protected:
    void OnCreated() override;
    void OnDisabled() override { OnHide(*this); }
    void OnPointerDown(engine::PointerEvent& event) override;
    bool OnBackKey() override;
    virtual void CreateContext() { _viewModel = Find<MessageBoxView>(); }

    Service<TavrinLib::UI::Gui> Gui;
    Service<SpritesDatabase> _spritesDatabase;
    Service<ILocalization> _localizationData;
    Ref<MessageBoxView> _viewModel;

private:
    static const char* GetColor(MoneyType currency);
    void ShowReward(const MessageBoxBasesDef& def);
    void Answer(std::function<void()>& action);
    void PlayHide();

    std::function<void()> _onPressA, _onPressB, _onTapAnywhere;
    bool _declinesByA = false; // set in templates whose button A is the "no"
    bool _onlyByTap = false, _leaving = false;
};

} // namespace Keldrath
