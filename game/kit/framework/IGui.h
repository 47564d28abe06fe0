// The everyday part of the screen manager, for code that should not depend on the whole of `Gui`.
#pragma once

#include "game/kit/framework/GuiScreen.h"

namespace TavrinLib::UI {

class IGui {
public:
    virtual ~IGui() = default;

    // Each gives the shown instance, or none when there is no such template: then everything stays as it is.
    template <class T> Ref<T> Show(const GuiScreenType& type = GuiScreenType::Screen, bool preload = false) {
        return Show<T>(NameOf<T>(), type, preload);
    }
    template <class T>
    Ref<T> Show(const String& name, const GuiScreenType& type = GuiScreenType::Screen, bool preload = false) {
        return ComponentOf<T>(Show(name, engine::Class::Of<T>(), type, preload));
    }

    // Shown or hidden.
    template <class T> Ref<T> Get() const { return Get<T>(NameOf<T>()); }
    template <class T> Ref<T> Get(const String& screenTypeName) const {
        return ComponentOf<T>(ObjectNamed(screenTypeName));
    }

    // Hiding keeps the instance, closing destroys it. Neither touches the back stack.
    virtual void Close(const Ref<engine::Object>& screen) = 0;
    template <class T> void Close() {
        if (Ref<T> screen = Get<T>()) Close(&screen->Owner());
    }
    virtual void Hide(const Ref<engine::Object>& screen, bool preload = false) = 0;
    template <class T> void Hide(bool preload = false) {
        if (Ref<T> screen = Get<T>()) Hide(&screen->Owner(), preload);
    }

    virtual Ref<engine::Component> TopDialog() const = 0;
    virtual Ref<engine::Component> TopScreen() const = 0;
    virtual bool AnyVisibleDialog() const = 0;
    virtual void GoBack() = 0;

protected:
    virtual Ref<engine::Object> Show(const String& name, const engine::Class& screenClass, const GuiScreenType& type,
                                     bool preload) = 0;
    virtual Ref<engine::Object> ObjectNamed(const String& name) const = 0;

private:
    template <class T> static String NameOf() { return String(engine::Class::Of<T>().Name()); }
    template <class T> static Ref<T> ComponentOf(const Ref<engine::Object>& screen) {
        return screen ? screen->Find<T>() : Ref<T>();
    }
};

} // namespace TavrinLib::UI
