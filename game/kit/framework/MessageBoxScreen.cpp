/*
 * Opens message boxes from a MessageBoxDef and carries each one through to its closing. The static
 * functions get an instance from the screen manager and hand it to Setup, which passes the texts
 * to _viewModel and keeps the actions here. Button presses go through Answer, while taps and the
 * back key have paths of their own; those that close the box meet in PlayHide. That sets _leaving,
 * which shuts out further answers, and the box is closed only when the view has finished sliding
 * out.
 */
#include "game/kit/framework/MessageBoxScreen.h"

#include "engine/platform/Device.h"
#include "engine/ui/canvas/PressGuard.h"
#include "game/kit/framework/AnswerKey.h"
#include "game/services/texts/Grouped.h"
#include "sharedlogic/engine/ISharedLogic.h"
#include "sharedlogic/modules/MoneyModule.h"

namespace Keldrath {

Ref<MessageBoxScreen> MessageBoxScreen::Show(const MessageBoxDef& def) {
    auto gui = ContainerHolder::Get().Resolve<TavrinLib::UI::Gui>();
    String prefab = def.Prefab.IsNullOrEmpty() ? String("MessageBoxScreen") : def.Prefab;
    auto box = gui ? gui->Show<MessageBoxScreen>(prefab, GuiScreenType::Dialog) : nullptr;
    if (box)
        box->Setup(def);
    else
        Log::Error("Screen is null!!!");
    return box;
}

// Show takes the def without its reward part, so ShowReward fills that in afterwards from the full
// one. A label without an action is emptied, which leaves out its button.
Ref<MessageBoxScreen> MessageBoxScreen::ShowBasesReward(const MessageBoxBasesDef& def) {
    MessageBoxDef shown = def;
    if (!def.ButtonAAction) shown.ButtonALabel = "";
    if (!def.ButtonBAction) shown.ButtonBLabel = "";
    Ref<MessageBoxScreen> box = Show(shown);
    if (box) box->ShowReward(def);
    return box;
}

Ref<MessageBoxScreen> MessageBoxScreen::ShowNotEnoughMoney(const PriceDef& priceDef) {
    Container& container = ContainerHolder::Get();
    auto texts = container.Resolve<ILocalization>();
    MoneyType currency = priceDef.CurrencyType;
    // Meant for a price above what the player holds: a price of 500 against 320 in hand gives 180.
    int missing = priceDef.CurrencyAmount - container.Resolve<MoneyModule>()->GetAmount(currency);
    // The empty tap action still counts as set, so a tap or the back key closes the box without
    // going to the shop. OpenStore is read at the press and must be set by then.
    return Show({.Caption = texts->Get("NoMoney"),
                 .Description = texts->Format(
                     "NoMoneyDescription", {GetColor(currency), texts->Get(EnumText(currency)), Format("{}", missing)}),
                 .ButtonALabel = texts->Get("NoMoneyButton"),
                 .ButtonAAction = [currency] { OpenStore(currency); },
                 .TapAnywhereAction = [] {}});
}

const char* MessageBoxScreen::GetColor(MoneyType currency) {
    switch (currency) {
    case MoneyType::MoneyTypeIngame: return "#7d7d7d";
    case MoneyType::MoneyTypeReal: return "orange";
    default: return "white";
    }
}

void MessageBoxScreen::OnCreated() {
    SelfHidingScreen::OnCreated();
    CreateContext();
}

void MessageBoxScreen::Setup(const MessageBoxDef& def) {
    _viewModel->Fill(def);
    if (auto player = def.ShowID ? ContainerHolder::Get().Resolve<ISharedLogic>() : nullptr)
        _viewModel->ShowPlayerId(Format("ID: {}", player->PlayerId()),
                                 _localizationData->Format("MessageBoxVersionLabel", {engine::Device::Version}));
    _onPressA = def.ButtonAAction;
    _onPressB = def.ButtonBAction;
    _onTapAnywhere = def.TapAnywhereAction;
    _onlyByTap = def.OnlyByTap;
    if (auto enter = Find<AnswerKey>(engine::Down, engine::AlsoInactive)) enter->SetAllowed(!_onlyByTap);
    SetAutoHide(def.AutoHide);
}

void MessageBoxScreen::ShowReward(const MessageBoxBasesDef& def) {
    Ref<BasesMissionMessage> block = _viewModel->BasesMissionMessage;
    if (!block) return;
    block->SilverNumText->SetText(Grouped(def.Silver));
    block->MaterialsNumText->SetText(Format("{}", def.Materials));
    block->BonusTapeTf->Owner().SetActive(def.BonusNum != 0);
    block->BonusRewBlockTf->Owner().SetActive(def.BonusNum != 0);
    if (def.BonusNum == 0) return;
    block->BonusRewNameText->SetText(_localizationData->Get(def.BonusName));
    block->BonusRewNumImg->SetSprite(_spritesDatabase->GetSprite(def.BonusImgName));
    block->BonusRewNumText->SetText(Format("{}", def.BonusNum));
}

void MessageBoxScreen::SetComplexCaption(const String& caption, std::initializer_list<String> parameters) {
    _viewModel->SetCaption(FillText(caption, parameters));
}

void MessageBoxScreen::SetComplexDescription(const String& caption, std::initializer_list<String> parameters) {
    _viewModel->SetDescription(FillText(caption, parameters));
}

// ---- answers

void MessageBoxScreen::OnPressA() { Answer(_onPressA); }
void MessageBoxScreen::OnPressB() { Answer(_onPressB); }

// A box that is on its way out takes no second answer.
void MessageBoxScreen::Answer(std::function<void()>& action) {
    if (_leaving) return;
    if (IsAutoHide()) PlayHide();
    // The action is taken out before it runs, so a box that stays open does not repeat it on a
    // second press, and the action may itself call Setup to give this button a new one.
    if (auto once = std::exchange(action, nullptr)) once();
}

void MessageBoxScreen::OnPointerDown(engine::PointerEvent&) {
    if (!_onTapAnywhere || _leaving) return;
    if (IsAutoHide()) PlayHide();
    auto action = _onTapAnywhere; // stays for the next tap
    action();
}

// It means "no", or "OK" where there is nothing else to say.
bool MessageBoxScreen::OnBackKey() {
    if (_leaving || _onlyByTap) return true;
    // A tap action takes precedence over both buttons, and here the box leaves even with AutoHide
    // off.
    if (auto once = std::exchange(_onTapAnywhere, nullptr)) {
        once();
        PlayHide();
    } else if (_viewModel->HasButtonB() && !(_declinesByA && _viewModel->HasButtonA())) {
        // B is the "no", unless the template sets _declinesByA and the box also has an A.
        OnPressB();
    } else if (_viewModel->HasButtonA()) {
        OnPressA();
    }
    return true;
}

void MessageBoxScreen::PlayHide() {
    // Tests and sets in one step: a close button pressed after an answer must not start a second
    // slide or raise OnClose twice.
    if (std::exchange(_leaving, true)) return;
    engine::PressGuard::ScreenLeft();
    _viewModel->PlayHideAnim(Bound(this, [this] {
        OnClose();
        Gui->Close(*this);
    }));
}

COMPONENT(MessageBoxScreen, BASE(SelfHidingScreen), FIELD(_declinesByA), HANDLER(OnPressA), HANDLER(OnPressB),
          HANDLER(OnPressClose))

} // namespace Keldrath
