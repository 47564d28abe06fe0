// The kinds of a special offer's card. Those that add nothing differ by their templates alone.
#pragma once

#include "game/ui/shop/offers/UiSpecialOfferElementBase.h"

class UiBlueprintsItem;

namespace Keldrath {

class UiSpecialOfferElementPack : public UiSpecialOfferElementBase {};
class UiSpecialOfferElementRoulette : public UiSpecialOfferElementBase {};
class UiSpecialOfferElementBoatPremium : public UiSpecialOfferElementBase {};

class UiSpecialOfferElementBlueprint : public UiSpecialOfferElementBase {
public:
    void SetView(const SpecialOfferState& offer) override;

private:
    Ref<UiBlueprintsItem> _blueprintItem;
};

class UiSpecialOfferElementBoatRegular : public UiSpecialOfferElementBase {
public:
    void SetView(const SpecialOfferState& offer) override;

private:
    Ref<engine::Image> _flag; // of the boat's country
};

struct SpecialOffersIcon {
    OfferType type = OfferType::Starter;
    Ref<engine::Sprite> icon;
};

class UiSpecialOfferElementEmblem : public UiSpecialOfferElementBase {
public:
    void SetView(const SpecialOfferState& offer) override;

private:
    List<SpecialOffersIcon> _typeIcon;
    Ref<engine::Text> _countText;
    Ref<engine::Image> _icon;
};

// The offer that is always there.
class UiSpecialOfferElementRegular : public UiSpecialOfferElementBase {
public:
    void SetView(const SpecialOfferState& offer) override;

protected:
    bool RunsOut() const override { return false; }

private:
    Ref<engine::Text> _regularText;
    Ref<engine::Image> _regularImage;
};

} // namespace Keldrath
