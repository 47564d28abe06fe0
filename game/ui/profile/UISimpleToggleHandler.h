// Shows a tab's page while its toggle is on.
#pragma once

#include "engine/ui/widgets/Toggle.h"

class UISimpleToggleHandler : public engine::Behaviour {
protected:
    void OnCreated() override;

private:
    void OnToggle(bool on) { _tab->SetActive(on); }

    Ref<engine::Toggle> _toggle; // else the one on this object
    Ref<engine::Object> _tab;
};
