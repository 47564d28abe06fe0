// Sizes the cells of a grid so that its columns or rows just fill the parent.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/layout/GridLayout.h"

class UIGridScaler : public engine::Behaviour {
public:
    void SetSize();

protected:
    void OnStarted() override;

private:
    Vec2 FittingCell() const;

    Ref<engine::GridLayout> _grid;
    bool _saveProprtion = true; // keep the cells' shape
    Ref<engine::UiTransform> _parent;
};
