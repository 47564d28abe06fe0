/*
 * Couples a toggle to an id: a change to on is drawn and then handed to the callback, a change to
 * off is only drawn. Reuse must supply id and callback before anything is reported.
 */
#include "game/ui/campaign/UiMapItem.h"

#include "engine/motion/Tween.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Toggle.h"

COMPONENT(UiMapItem, FIELD(_bg), HANDLER(Select))

engine::Toggle& UiMapItem::Toggle() const { return *Find<engine::Toggle>(engine::Own, engine::AlsoInactive); }

void UiMapItem::OnCreated() { Toggle().OnChange.Subscribe(this, &UiMapItem::OnToggle); }

void UiMapItem::OnEnabled() {
    ShowSelected(Toggle().On(), false);
    if (Toggle().On()) Report();
}

void UiMapItem::Reuse(const String& id, Callback onSelected) {
    _id = id;
    OnSetInfoEvent = std::move(onSelected);
    Toggle().SetOn(false);
}

// An item that is already on gets no change of its toggle, so it reports by itself here; otherwise
// the report comes through OnToggle.
void UiMapItem::Select(bool selected) {
    if (Toggle().On() != selected)
        Toggle().SetOn(selected);
    else if (selected)
        Report();
}

void UiMapItem::OnToggle(bool on) {
    ShowSelected(on, true);
    if (on) Report();
}

void UiMapItem::Report() const {
    if (OnSetInfoEvent && !_id.IsNullOrEmpty()) OnSetInfoEvent(_id);
}

void UiMapItem::Scale(engine::Component& part, Vec3 scale, bool animated) {
    if (animated)
        engine::Tween::Scale(part, scale, AnimationSeconds);
    else
        part.Place().SetLocalScale(scale);
}
