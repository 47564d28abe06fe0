#include "game/kit/framework/Gui.h"

#include "engine/core/Layers.h"
#include "engine/core/Scenes.h"
#include "engine/render/Camera.h"
#include "engine/templates/Templates.h"
#include "engine/ui/canvas/PressGuard.h"
#include "engine/ui/widgets/BackKey.h"

#include <ranges>

using namespace engine;

namespace TavrinLib::UI {

namespace {

bool Exists(const Ref<Object>& object) { return object && !object->IsLeaving(); }

Ref<Component> ScreenComponent(const Object& object, const Class& screenClass) {
    for (const Ref<Component>& component : object.All<Component>())
        if (component->Described().Is(screenClass)) return component;
    return {};
}

// Dialogs and the cover of a load: whatever lies beneath is out of reach.
bool HidesOthers(const GuiScreenType& type) { return type == GuiScreenType::Dialog || type == GuiScreenType::Loading; }

void PutUnder(Canvas& canvas, Object& screen) { screen.Place().SetParent(&canvas.Place(), KeepLocal); }
void PutOnTop(Object& screen) { screen.Place().SetSiblingIndex(INT_MAX); }

} // namespace

void Gui::OnCreated() {
    if (_popUpBackground)
        _popUpBackgroundInstance = _popUpBackground->Copy({.parent = &Canvas().Owner()})->Find<CanvasGroupFader>();
    else
        _popUpBackgroundInstance = PopUpBackgroundBuilder::MakePopUpBackground(*_optionalPopUpBackgroundSetup);
    PutUnder(Canvas(), _popUpBackgroundInstance->Owner());
    SortScreens();
    _popUpBackgroundInstance->SetActiveNow(false);
    if (_cameraPrefab) _uiCam = MakeCamera(_cameraPrefab, Canvas());
}

// ---- canvases

Canvas& Gui::Canvas() {
    if (_canvas) return *_canvas;
    if (!_forceCreateCanvas) {
        int layer = Layers::Named("UI");
        for (const Ref<engine::Canvas>& canvas : Scenes::All<engine::Canvas>())
            if (!_canvas && canvas->Owner().Layer() == layer && !canvas->Owner().Parent()) _canvas = canvas;
    }
    if (!_canvas) _canvas = MakeNewCanvas();
    _canvas->Owner().KeepAcrossScenes();
    if (Camera* camera = _canvas->Camera()) camera->Place().Root().Owner().KeepAcrossScenes();
    return *_canvas;
}

Canvas& Gui::PopUpCanvas() {
    if (_popUpCanvas) return *_popUpCanvas;
    _popUpCanvas = MakeNewCanvas();
    _popUpCanvas->Owner().KeepAcrossScenes();
    if (_overrideSortingOrder) _popUpCanvas->SetOrder(_popUpCanvas->Order() + 10);
    if (_particlesCameraPrefab) {
        MakeCamera(_particlesCameraPrefab, *_popUpCanvas);
        _popUpCanvas->SetSortingLayer("Particles");
    }
    return *_popUpCanvas;
}

Ref<Canvas> Gui::MakeNewCanvas() {
    return _canvasPrefab ? _canvasPrefab->Copy()->Find<engine::Canvas>()
                         : CanvasBuilder::CreateCanvas(*_optionalCanvasSetup);
}

Ref<Camera> Gui::MakeCamera(const Ref<Object>& prefab, engine::Canvas& canvas) {
    Ref<Object> made = prefab->Copy();
    made->KeepAcrossScenes();
    Ref<Camera> camera = made->Find<Camera>(Down);
    canvas.SetCamera(camera);
    canvas.SetKind(CanvasKind::camera);
    return camera;
}

// ---- showing

Ref<Component> Gui::Show(const Class& windowClass, const GuiScreenType& type, bool preload) {
    Ref<Object> shown = Show(String(windowClass.Name()), windowClass, type, preload);
    return shown ? ScreenComponent(*shown, windowClass) : Ref<Component>();
}

Ref<Object> Gui::Show(const String& name, const Class& screenClass, const GuiScreenType& type, bool preload) {
    Ref<Component> top = TopScreen();
    if (type == GuiScreenType::Screen && top && &top->Described() == &screenClass) return &top->Owner();

    // The present screen goes only once it is clear that the next one can come.
    Ref<Component> previous = type.IsFullScreen() ? top : nullptr;
    Ref<GuiScreenData> shown = Reusable(name, type, previous ? &previous->Owner() : nullptr);
    Ref<Object> prefab;
    if (!shown) {
        prefab = Templates::Load("Screens/" + name);
        if (!prefab || !ScreenComponent(*prefab, screenClass)) {
            Log::Error("Cannot find screen {}", name);
            return nullptr;
        }
    }
    if (previous) Hide(&previous->Owner(), preload);

    if (prefab) shown = Load(*prefab, name, screenClass);
    Ref<Object> screen = shown->ScreenObject;
    shown->Type = type;
    shown->SerialNumber = ++_serialNumberCounter;
    if (HidesOthers(type)) BackKey::EndAt(*screen);
    if (type <= GuiScreenType::Dialog) PressGuard::ScreenCame();
    screen->SetActive(true);
    AddToStack(shown);
    SendScreenEvent(screen, preload ? ScreenEvent::ShowPreload : ScreenEvent::Show);
    if (Exists(screen)) PutUnder(Canvas(), *screen);
    SortScreens();
    if (type.IsFullScreen()) OnChangeScreen(previous, shown->Screen);
    if (Exists(screen))
        TryApplyShowAnim(*screen, [&] {
            if (type.IsFullScreen()) SortScreens();
        });
    return screen;
}

Ref<GuiScreenData> Gui::Load(const Object& prefab, const String& name, const Class& screenClass) {
    Ref<GuiScreenData> made = New<GuiScreenData>();
    String ownName = name.Substring(name.LastIndexOf("/") + 1); // a template may lie in a folder of Screens/
    made->Name = name;
    made->ScreenClass = &screenClass;
    made->ScreenObject =
        prefab.Copy({.parent = &Canvas().Owner(), .before = [&](Object& screen) { screen.SetName(ownName); }});
    made->Screen = ScreenComponent(*made->ScreenObject, screenClass);
    _screens.push_back(made);
    return made;
}

// `leaving` is about to be hidden, and counts as if it were.
Ref<GuiScreenData> Gui::Reusable(const String& name, const GuiScreenType& type, const Object* leaving) const {
    for (const Ref<GuiScreenData>& known : _screens) {
        if (known->Name != name || !Exists(known->ScreenObject)) continue;
        if (!type.AllowDuplicates || !known->ScreenObject->IsActive() || known->ScreenObject.TryGet() == leaving)
            return known;
    }
    return {};
}

void Gui::Hide(const Ref<Object>& screen, bool preload) {
    SendScreenEvent(screen, preload ? ScreenEvent::HidePreload : ScreenEvent::Hide);
    if (!screen) return;
    if (Ref<Component> dialog = TopDialog(); dialog && &dialog->Owner() == screen.TryGet()) PressGuard::ScreenLeft();
    if (_useTweenToSwitchScreen) return ApplyHideAnim(*screen);
    screen->SetActive(false);
    SortScreens();
}

void Gui::Close(const Ref<Object>& screen) {
    auto known = std::ranges::find_if(_screens, [&](const auto& data) { return data->ScreenObject == screen; });
    if (known != _screens.end()) {
        if ((*known)->Type == GuiScreenType::Dialog) PressGuard::ScreenLeft();
        _screens.erase(known);
        SendScreenEvent(screen, ScreenEvent::Close);
        if (screen) screen->Destroy();
    }
    SortScreens();
}

void Gui::CloseScreens() {
    ClearStack();
    for (const Ref<GuiScreenData>& known : Records(_screens))
        if (known->Type <= GuiScreenType::Overlay && known->Type != GuiScreenType::Permanent)
            Close(known->ScreenObject);
}

void Gui::SendScreenEvent(const Ref<Object>& screen, ScreenEvent evt) {
    if (!screen) return;
    if (Ref<IScreen> hears = screen->Find<IScreen>()) hears->OnScreenEvent(evt);
    OnScreenEvent(screen, evt);
}

// ---- what is shown

template <class Test> Ref<Component> Gui::Last(Test test) const {
    for (auto known = _screens.rbegin(); known != _screens.rend(); ++known)
        if (Exists((*known)->ScreenObject) && test(**known)) return (*known)->Screen;
    return {};
}

Ref<Component> Gui::TopScreen() const {
    return Last([](const GuiScreenData& known) { return known.Type.IsFullScreen() && known.ScreenObject->IsActive(); });
}

Ref<Component> Gui::TopDialog() const {
    std::vector<Ref<Component>> open = Dialogs();
    return open.empty() ? Ref<Component>() : open.front();
}

std::vector<Ref<Component>> Gui::Dialogs() const {
    std::vector<Ref<Component>> open;
    for (const Ref<GuiScreenData>& known : std::views::reverse(_screens))
        if (known->Type == GuiScreenType::Dialog && Exists(known->ScreenObject) &&
            known->ScreenObject->IsActiveInHierarchy())
            open.push_back(known->Screen);
    return open;
}

Ref<Component> Gui::TopScreenOfType(const GuiScreenType& screenType) const {
    return Last([&](const GuiScreenData& known) { return known.Type == screenType && known.ScreenObject->IsActive(); });
}

Ref<Object> Gui::ObjectNamed(const String& name) const {
    for (const Ref<GuiScreenData>& known : _screens)
        if (known->Name == name && Exists(known->ScreenObject)) return known->ScreenObject;
    return {};
}

// ---- order

void Gui::SortScreens() {
    try {
        Order();
    } catch (const std::exception& error) {
        Log::Error("Unable to sort screens: {}", error.what());
    }
}

void Gui::Order() {
    std::ranges::stable_sort(_screens, {}, [this](const Ref<GuiScreenData>& known) {
        return std::tuple(known == _focusedScreen, known->Type.Order, known->SerialNumber);
    });
    for (int i = 0; i < static_cast<int>(_screens.size()); i++) {
        const Ref<Object>& screen = _screens[i]->ScreenObject;
        if (Exists(screen) && screen->IsActive() && screen->Place().SiblingIndex() != i)
            screen->Place().SetSiblingIndex(i);
    }

    Ref<Component> topDialog = TopScreenOfType(GuiScreenType::Dialog);
    Object& background = _popUpBackgroundInstance->Owner();
    if (!topDialog) {
        background.Place().SetSiblingIndex(0);
        return _popUpBackgroundInstance->SetActive(false);
    }
    for (const Ref<GuiScreenData>& known : _screens)
        if (known->Type == GuiScreenType::Dialog && known->Screen != topDialog && Exists(known->ScreenObject) &&
            known->ScreenObject->IsActive())
            PutUnder(Canvas(), *known->ScreenObject);
    for (const Ref<Component>& lifted : {TopDialog(), TopScreenOfType(GuiScreenType::Tooltip)}) {
        if (!lifted) continue;
        PutUnder(PopUpCanvas(), lifted->Owner());
        PutOnTop(lifted->Owner());
    }
    PutOnTop(background);
    _popUpBackgroundInstance->SetActive(true);
}

void Gui::Focus(const Component& screen) {
    auto known = std::ranges::find_if(_screens, [&](const auto& data) { return data->Screen.TryGet() == &screen; });
    _focusedScreen = known == _screens.end() ? nullptr : *known;
    SortScreens();
}

void Gui::ResetFocusScreen(bool sort) {
    _focusedScreen = nullptr;
    if (sort) SortScreens();
}

// ---- the way back

void Gui::AddToStack(const Ref<GuiScreenData>& shown) {
    if (!shown->Type.Stackable || std::ranges::count(_dontStack, &shown->Screen->Described())) return;
    if (_rootScreens.Contains(shown->Name)) _stack.clear();
    _stack.push_back(New<GuiScreenData>(*shown)); // the shown one may become another type later
    DropRepeated();
}

void Gui::DropRepeated() {
    if (_stack.size() >= 2 && _stack.back()->Name == _stack[_stack.size() - 2]->Name) _stack.pop_back();
}

void Gui::PopStack() {
    if (_stack.size() < 2) return;
    Ref<GuiScreenData> top = _stack.back(), previous = _stack[_stack.size() - 2];
    if (auto own = top->Screen.As<::UI::Sources::IBackButtonOverride>()) return own->OnBackButtonPressed();
    _stack.pop_back();
    if (!Show(previous->Name, *previous->ScreenClass, previous->Type, false)) _stack.push_back(top);
}

String Gui::GetPreviousScreen() const { return _stack.size() < 2 ? String("") : _stack[_stack.size() - 2]->Name; }

bool Gui::LeadsBackTo(const Component& screen) const {
    return std::ranges::any_of(_stack, [&](const auto& step) { return step->Screen.TryGet() == &screen; });
}

void Gui::ClearSemiBattleScreenIfExists() {
    std::erase_if(_stack, [this](const Ref<GuiScreenData>& step) { return _semiBattleScreens.Contains(step->Name); });
    DropRepeated();
}

// ---- switching by transparency, which keeps both screens alive for a moment

void Gui::TryApplyShowAnim(Object& screen, const std::function<void()>& callback) {
    if (!_useTweenToSwitchScreen || std::exchange(_isFirstScreen, false)) return;
    CanvasGroup& group = GetScreenCanvasGroup(screen);
    group.SetInteractable(true);
    group.SetBlocksHits(true);
    group.SetAlpha(1);
    callback();
}

void Gui::ApplyHideAnim(Object& screen) {
    CanvasGroup& group = GetScreenCanvasGroup(screen);
    group.SetInteractable(false);
    group.SetBlocksHits(false);
    group.SetAlpha(0);
    screen.SetActive(false);
    SortScreens();
}

CanvasGroup& Gui::GetScreenCanvasGroup(Object& screen) {
    Ref<CanvasGroup> group = screen.Find<CanvasGroup>();
    return *(group ? group : screen.Add<CanvasGroup>());
}

COMPONENT(Gui, FIELD(_useTweenToSwitchScreen), FIELD(_popUpBackground), FIELD(_optionalPopUpBackgroundSetup),
          FIELD(_canvasPrefab), FIELD(_optionalCanvasSetup), FIELD(_forceCreateCanvas), FIELD(_overrideSortingOrder),
          FIELD(_semiBattleScreens), FIELD(_rootScreens), FIELD(_cameraPrefab), FIELD(_particlesCameraPrefab))

} // namespace TavrinLib::UI
