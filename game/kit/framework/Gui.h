// The screen manager: shows every page, dialog, overlay and tooltip of the client, in the hangar and in battle. A
// screen is the template "Screens/" + class name with a component of that class. Hidden ones are kept and used again,
// the newest dialog lies on a canvas of its own above a dimmed background, and full screens can be gone back through.
//
//     Service<Gui> _gui;
//     _gui->Show<UiWorkshopMenuController>();
//     _gui->Show<UiUnlockedPopup>(GuiScreenType::Dialog)->SetData(medal, {});
//     _gui->GoBack();
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "game/kit/framework/CanvasBuilder.h"
#include "game/kit/framework/IGui.h"
#include "game/kit/framework/PopUpBackgroundBuilder.h"

namespace TavrinLib::UI {

class Gui : public engine::Behaviour, public IGui {
public:
    Event<Ref<engine::Component>, Ref<engine::Component>>
        OnChangeScreen; // the previous full screen, or none, and the new one
    Event<Ref<engine::Object>, ScreenEvent> OnScreenEvent;
    Event<> BackButtonPressed; // raised by whoever handles the back key

    using IGui::Show;
    Ref<engine::Component> Show(const engine::Class& windowClass, const GuiScreenType& type = GuiScreenType::Screen,
                                bool preload = false);

    template <class T> bool IsScreenActive() const {
        Ref<T> screen = Get<T>();
        return screen && screen->Owner().IsActive();
    }
    Ref<engine::Component> TopScreen() const override;
    Ref<engine::Component> TopDialog() const override;
    std::vector<Ref<engine::Component>> Dialogs() const; // all that are open, the top one first
    Ref<engine::Component> TopOverlay() const { return TopScreenOfType(GuiScreenType::Overlay); }
    Ref<engine::Component> TopScreenOfType(const GuiScreenType& screenType) const;
    bool IsLoading() const { return !!TopScreenOfType(GuiScreenType::Loading); }
    bool AnyVisibleDialog() const override { return !!TopScreenOfType(GuiScreenType::Dialog); }
    String GetPreviousScreen() const;                        // what `GoBack` would lead to; empty when there is nothing
    bool LeadsBackTo(const engine::Component& screen) const; // by enough steps, or it is the present one

    using IGui::Close, IGui::Hide;
    void Hide(const Ref<engine::Object>& screen, bool preload = false) override;
    void Close(const Ref<engine::Object>& screen) override;
    void Close(engine::Component& screen) { Close(&screen.Owner()); }
    void CloseScreens(); // all that belong to the present scene, and the way back; dialogs and notices stay

    void GoBack() override { PopStack(); }
    void ClearStack() { _stack.clear(); }
    void ClearSemiBattleScreenIfExists(); // there is no way back to them from a battle
    template <class T> void Ignore() { _dontStack.push_back(&engine::Class::Of<T>()); } // never a step to go back to

    // Puts one screen before all others.
    template <class T> void FocusScreen() {
        Ref<T> screen = Get<T>();
        if (!screen) screen = Show<T>();
        if (screen) Focus(*screen);
    }
    void ResetFocusScreen(bool sort);

    engine::Canvas& Canvas();      // of all screens
    engine::Canvas& PopUpCanvas(); // of the newest dialog and what else lies above the background
    const Ref<CanvasGroupFader>& PopUpBackgroundInstance() const { return _popUpBackgroundInstance; }
    const Ref<engine::Camera>& UiCamera() const { return _uiCam; }
    void SortScreens();

protected:
    void OnCreated() override;

private:
    using Records = std::vector<Ref<GuiScreenData>>;

    Ref<engine::Object> Show(const String& name, const engine::Class& screenClass, const GuiScreenType& type,
                             bool preload) override;
    Ref<GuiScreenData> Load(const engine::Object& prefab, const String& name, const engine::Class& screenClass);
    Ref<GuiScreenData> Reusable(const String& name, const GuiScreenType& type, const engine::Object* leaving) const;
    Ref<engine::Object> ObjectNamed(const String& name) const override;
    template <class Test> Ref<engine::Component> Last(Test test) const;
    void SendScreenEvent(const Ref<engine::Object>& screen, ScreenEvent evt);
    void Order();

    void AddToStack(const Ref<GuiScreenData>& shown);
    void DropRepeated();
    void PopStack();
    void Focus(const engine::Component& screen);

    void TryApplyShowAnim(engine::Object& screen, const std::function<void()>& callback);
    void ApplyHideAnim(engine::Object& screen);
    engine::CanvasGroup& GetScreenCanvasGroup(engine::Object& screen);
    Ref<engine::Canvas> MakeNewCanvas();
    Ref<engine::Camera> MakeCamera(const Ref<engine::Object>& prefab, engine::Canvas& canvas);

    // Set in the template "Singleton/Gui".
    bool _useTweenToSwitchScreen = false;
    Ref<engine::Object> _popUpBackground, _canvasPrefab; // templates; the setups count where there is none
    Ref<PopUpBackgroundSetup> _optionalPopUpBackgroundSetup = New<PopUpBackgroundSetup>();
    Ref<CanvasSetup> _optionalCanvasSetup = New<CanvasSetup>();
    bool _forceCreateCanvas = false;
    bool _overrideSortingOrder = true;
    List<String> _semiBattleScreens = {"PvpOpponentsScreen", "FixtureListScreen", "RegistrationScreen", "Matchmaking2",
                                       "MapScreen"};
    List<String> _rootScreens = {"MainMenuScreen", "RegistrationScreen"};
    Ref<engine::Object> _cameraPrefab, _particlesCameraPrefab;

    std::vector<const engine::Class*> _dontStack;
    Ref<CanvasGroupFader> _popUpBackgroundInstance;
    Records _screens; // sorted
    Records _stack;   // oldest first
    Ref<engine::Canvas> _canvas, _popUpCanvas;
    Ref<engine::Camera> _uiCam;
    Ref<GuiScreenData> _focusedScreen;
    bool _isFirstScreen = true;
    static inline int _serialNumberCounter = 0;
};

} // namespace TavrinLib::UI
