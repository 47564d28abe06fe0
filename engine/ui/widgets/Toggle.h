// A switch: a check box, a tab, a row to choose. Shows its mark while it is on.
#pragma once

#include "engine/ui/widgets/Control.h"

namespace engine {

class ToggleGroup;

class Toggle : public Control, public IPointerDown, public IPointerUp, public IPointerClick, public ISelect {
public:
    Event<bool> OnChange; // at every real change, from code too

    bool On() const { return _on; }
    void SetOn(bool on);
    const Ref<ToggleGroup>& Group() const { return _group; }
    void SetGroup(Ref<ToggleGroup> group);
    const Ref<Object>& Mark() const { return _mark; }

protected:
    void OnPointerDown(PointerEvent&) override { ShowPressed(Reacts()); }
    void OnPointerUp(PointerEvent&) override { ShowPressed(false); }
    void OnPointerClick(PointerEvent&) override;
    void OnSelect() override {}
    void OnCreated() override { ShowMark(); }
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldsWritten() override;

private:
    void ShowMark();

    bool _on = false;
    Ref<ToggleGroup> _group;
    Ref<Object> _mark;
};

} // namespace engine
