// The plain message box of services, purchases and errors. A button hides it at once, and the next one shown uses the
// same instance again. Screens of the game use Keldrath::MessageBoxScreen.
//
//     GenericMessageBoxScreen::Show({.Caption = "Wait", .Description = "The purchase is on its way.", .AutoHide =
//     false});
#pragma once

#include "base/Container.h"
#include "engine/ui/canvas/PointerEvents.h"
#include "engine/ui/layout/LineLayout.h"
#include "game/kit/framework/GenericMessageBoxView.h"
#include "game/kit/framework/Gui.h"
#include "game/kit/framework/SelfHidingScreen.h"

namespace TavrinLib::UI {

struct GenericMessageBoxDef {
    static constexpr const char* DefaultPrefabName = "GenericMessageBoxScreen";

    String Caption = "";
    String Description = ""; // empty: no body
    String Icon = "";
    String ButtonALabel = ""; // empty: no button
    String ButtonBLabel = "";
    std::function<void()> ButtonAAction;
    std::function<void()> ButtonBAction;
    std::function<void()> TapAnywhereAction; // none: a press beside the buttons does nothing
    String Prefab = DefaultPrefabName;       // the screen's template
    bool AutoHide = true;                    // an answer hides the box
};

class GenericMessageBoxScreen : public SelfHidingScreen, public engine::IPointerDown {
public:
    static inline String DefaultPrefabOverride = ""; // shown in place of the usual template

    static Ref<GenericMessageBoxScreen> Show(const GenericMessageBoxDef& def);
    static Ref<GenericMessageBoxScreen>
    Show(const String& prefab = GenericMessageBoxDef::DefaultPrefabName);    // not filled
    static Ref<GenericMessageBoxScreen> ShowError(GenericMessageBoxDef def); // stays when it is answered

    Event<> OnClose;                        // after an answer or `Close` took it away
    Event<GenericMessageBoxScreen&> OnHide; // whenever it disappears

    void Setup(const GenericMessageBoxDef& def);
    void SetComplexCaption(const String& format, std::initializer_list<String> parameters);
    void SetComplexDescription(const String& format, std::initializer_list<String> parameters);
    void OnPressA();
    void OnPressB();
    void Close();

protected:
    void OnCreated() override;
    void OnDisabled() override { OnHide(*this); }
    void OnPointerDown(engine::PointerEvent& event) override;
    virtual void CreateContext() { _viewModel = Find<IMessageBoxView>(); }

    Service<TavrinLib::UI::Gui> Gui;
    Ref<IMessageBoxView> _viewModel;

private:
    static String GetPrefabName(const String& prefab);
    void HideIfWanted();

    Ref<engine::HorizontalLayout> _horizontalLayout; // the row of buttons, set in the template
    std::function<void()> _onPressA, _onPressB, _onTapAnywhere;
};

} // namespace TavrinLib::UI
