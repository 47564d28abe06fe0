// Makes an interface element that follows something in the world, and removes it again. Subclasses say what it shows.
#pragma once

#include "game/kit/markers/AlignToWorldObject.h"

namespace TavrinLib::UI {

class Widget3dSpawner : public engine::Behaviour {
public:
    Event<> OnWidgetSpawned, OnWidgetDestroyed;
    const Ref<AlignToWorldObject>& Widget() const { return _widget; }

    void ForceSpawn();
    void ForceSpawn(const Ref<engine::Transform>& container);
    void ForceDestroy();

protected:
    void OnStarted() override { ForceSpawn(); }
    void OnDestroyed() override { ForceDestroy(); }
    virtual void ProcessWidget() {} // takes what it needs of the new element

    Ref<engine::Object> widgetGameObj;

private:
    Ref<engine::Transform> target;
    Ref<AlignToWorldObject> prototype;
    Ref<AlignToWorldObject> _widget;
    bool IsInteractive = false;  // goes below "HudLabelsInteractive" in place of "HudLabels"
    bool UseTagRegistry = false; // finds that container by the game's tags, with a warning when it is missing
};

} // namespace TavrinLib::UI
