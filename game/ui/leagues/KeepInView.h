// Slides a label down its tall parent while a list scrolls, so that it shows for as long as the parent does. The label
// is anchored to its parent's top.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/widgets/ScrollView.h"

class KeepInView : public engine::Behaviour {
protected:
    void OnStarted() override { _list = Find<engine::ScrollView>(engine::Up); }
    void OnLateFrame() override;

private:
    Ref<engine::ScrollView> _list;
};
