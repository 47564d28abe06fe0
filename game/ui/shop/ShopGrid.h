// Sizes the cards of a shop's tab, so that they fill its view in even rows on a screen of any shape. Where they would
// become too small, the view scrolls.
#pragma once

#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/layout/UiTransform.h"

class ShopGrid : public engine::Behaviour {
protected:
    void OnLateFrame() override;

private:
    Ref<engine::GridLayout> _grid; // its object is the content of the view
    Vec2 _smallest{288, 400}, _largest{360, 560};
    Vec2 _view;
    int _cards = 0;
};
