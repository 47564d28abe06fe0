// The first menu's button for one level: it shows the level's name and loads its scene.
#pragma once

#include "engine/ui/widgets/Text.h"
#include "game/legacy/catalogues/Level.h"

class UIMissionButton : public engine::Behaviour {
public:
    void SetLevel(const Ref<Level>& level);
    void OnClick();

protected:
    void OnCreated() override;

private:
    Ref<Level> _level; // from the template, or set later
    Ref<engine::Text> _label;
};
