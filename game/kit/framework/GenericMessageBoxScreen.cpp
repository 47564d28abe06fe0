#include "game/kit/framework/GenericMessageBoxScreen.h"

namespace TavrinLib::UI {

String GenericMessageBoxScreen::GetPrefabName(const String& prefab) {
    bool redirected = prefab == GenericMessageBoxDef::DefaultPrefabName && !DefaultPrefabOverride.IsNullOrEmpty();
    return redirected ? DefaultPrefabOverride : prefab;
}

Ref<GenericMessageBoxScreen> GenericMessageBoxScreen::Show(const String& prefab) {
    auto gui = ContainerHolder::Get().Resolve<TavrinLib::UI::Gui>();
    auto box = gui ? gui->Show<GenericMessageBoxScreen>(GetPrefabName(prefab), GuiScreenType::Dialog) : nullptr;
    if (!box) Log::Error("Screen is null!!!");
    return box;
}

Ref<GenericMessageBoxScreen> GenericMessageBoxScreen::Show(const GenericMessageBoxDef& def) {
    Ref<GenericMessageBoxScreen> box = Show(def.Prefab);
    if (box) box->Setup(def);
    return box;
}

Ref<GenericMessageBoxScreen> GenericMessageBoxScreen::ShowError(GenericMessageBoxDef def) {
    def.AutoHide = false;
    return Show(def);
}

void GenericMessageBoxScreen::OnCreated() {
    SelfHidingScreen::OnCreated();
    CreateContext();
}

void GenericMessageBoxScreen::Setup(const GenericMessageBoxDef& def) {
    _viewModel->Fill(def);
    _onPressA = def.ButtonAAction;
    _onPressB = def.ButtonBAction;
    _onTapAnywhere = def.TapAnywhereAction;
    SetAutoHide(def.AutoHide);
    if (_horizontalLayout) engine::Layout::Rebuild(engine::UiTransform::Of(*_horizontalLayout));
}

void GenericMessageBoxScreen::SetComplexCaption(const String& format, std::initializer_list<String> parameters) {
    _viewModel->SetCaption(FillText(format, parameters));
}

void GenericMessageBoxScreen::SetComplexDescription(const String& format, std::initializer_list<String> parameters) {
    _viewModel->SetDescription(FillText(format, parameters));
}

void GenericMessageBoxScreen::HideIfWanted() {
    if (!IsAutoHide()) return;
    Gui->Hide(&Owner());
    OnClose();
}

// The actions stay: an open or a reused box runs them again. Each may fill this same box anew, so it runs as a copy.
void GenericMessageBoxScreen::OnPressA() {
    auto action = _onPressA;
    HideIfWanted();
    if (action) action();
}

void GenericMessageBoxScreen::OnPressB() {
    auto action = _onPressB;
    HideIfWanted();
    if (action) action();
}

void GenericMessageBoxScreen::OnPointerDown(engine::PointerEvent&) {
    if (!_onTapAnywhere) return;
    auto action = _onTapAnywhere;
    HideIfWanted();
    action();
}

void GenericMessageBoxScreen::Close() {
    if (!IsAutoHide()) return;
    Gui->Close(*this);
    OnClose();
}

COMPONENT(GenericMessageBoxScreen, BASE(SelfHidingScreen), FIELD(_horizontalLayout), HANDLER(OnPressA),
          HANDLER(OnPressB), HANDLER(Close))

} // namespace TavrinLib::UI
