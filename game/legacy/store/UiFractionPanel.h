// The choice of a faction in the faction store: its two buttons, and the emblem that shows the chosen one.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "game/kit/widgets/SubmarineSprites.h"

namespace Keldrath {

class UiFractionButton : public engine::Behaviour {
public:
    SubmarineFaction Fracion() const { return _fraction; }
    void SetFraction(SubmarineFaction fraction);
    bool IsSelected() const { return _isSelected; }
    void SetIsSelected(bool selected);
    void SetActiveView(bool active); // large, in front and without its shadow
    Ref<engine::Image> FlagImage() const { return Find<engine::Image>(); }
    const Ref<engine::Image>& IconImage() const { return _iconImage; }
    static void SetColorImage(engine::Image& image, Colour colour) { image.SetColour(colour); }

private:
    Ref<engine::Image> _iconImage, _shadowImage;
    List<SubmarineFactionSprites> fractionFlagSprites, fractionIconSprites;
    SubmarineFaction _fraction = SubmarineFaction::None;
    bool _isSelected = false;
};

class UiFractionPanel : public engine::Behaviour {
public:
    std::function<void(SubmarineFaction)> OnSelectFractionCallback;

    const Ref<UiFractionButton>& SelectedBtn() const { return _selectedBtn; }
    void OnClickFractionButton(Ref<UiFractionButton> btn) { OnSelectFraction(btn->Fracion()); }
    void OnSelectFraction(SubmarineFaction fraction);

protected:
    void OnCreated() override;

private:
    Ref<UiFractionButton> _fractionButtonWest, _fractionButtonEast, _selectedBtn;
};

// A template may leave either picture out.
class UiFractionItem : public engine::Behaviour {
public:
    void SetFlagImage(const Ref<engine::Sprite>& sprite);
    void SetIconImage(const Ref<engine::Sprite>& sprite);

private:
    Ref<engine::Image> _imageFlag, _imageIcon;
};

} // namespace Keldrath
