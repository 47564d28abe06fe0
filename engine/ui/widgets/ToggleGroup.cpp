/*
 * Keeps at most one of its toggles on, and usually at least one. Switching one on turns the others
 * off at once through Changed. A lack is only noted by CheckSoon, which queues the group, and
 * CheckAll settles it after the frame, so a brief moment with none on, as when the choice moves,
 * does not trigger the first toggle.
 */
#include "engine/ui/widgets/ToggleGroup.h"

#include "engine/core/Frame.h"

namespace engine {

static std::vector<Ref<ToggleGroup>> groupsToCheck;

void ToggleGroup::SetAllowNone(bool allow) {
    _allowNone = allow;
    CheckSoon();
}

bool ToggleGroup::AnyOn() const {
    return std::any_of(_toggles.begin(), _toggles.end(),
                       [](const Ref<Toggle>& toggle) { return toggle && toggle->On(); });
}

std::vector<Ref<Toggle>> ToggleGroup::On() const {
    std::vector<Ref<Toggle>> on;
    for (const Ref<Toggle>& toggle : _toggles)
        if (toggle && toggle->On()) on.push_back(toggle);
    return on;
}

void ToggleGroup::AllOff() {
    // On returns a copy, so listeners may join or leave the group during the loop.
    for (const Ref<Toggle>& toggle : On()) toggle->SetOn(false);
}

void ToggleGroup::Register(const Ref<Toggle>& toggle) {
    if (std::find(_toggles.begin(), _toggles.end(), toggle) != _toggles.end()) return;
    // Read before the toggle is added, or it would count itself. If A leaves while on and B comes
    // on meanwhile, A is switched off when it returns.
    bool taken = AnyOn(); // since it left, another one may have come on
    _toggles.push_back(toggle);
    if (taken && toggle->On()) toggle->SetOn(false);
    CheckSoon();
}

void ToggleGroup::Leave(Toggle& toggle) {
    // Empty references are cleared out on the same pass.
    std::erase_if(_toggles, [&](const Ref<Toggle>& member) { return !member || member == Ref<Toggle>(&toggle); });
    CheckSoon();
}

void ToggleGroup::Changed(Toggle& toggle) {
    if (!toggle.On()) return CheckSoon();
    if (!IsOn()) return;
    for (const Ref<Toggle>& other : On())
        if (other != Ref<Toggle>(&toggle)) other->SetOn(false);
}

bool ToggleGroup::Needs(const Toggle& toggle) const { return IsOn() && !_allowNone && toggle.On() && On().size() == 1; }

void ToggleGroup::CheckSoon() {
    // The flag keeps a group from being queued twice in one round.
    if (_toCheck || _allowNone) return;
    _toCheck = true;
    groupsToCheck.push_back(this);
}

void ToggleGroup::CheckAll() {
    if (groupsToCheck.empty()) return;
    std::vector<Ref<ToggleGroup>> groups;
    groups.swap(groupsToCheck); // a switch may ask for another check: that comes in the next frame
    for (const Ref<ToggleGroup>& group : groups) {
        if (!group) continue;
        // Cleared before any switching, so that a listener's change can queue this group again.
        group->_toCheck = false;
        // Looked at afresh, since a toggle may have come on, or the group gone off, after it was
        // queued.
        if (!group->IsOn() || group->_allowNone || group->_toggles.empty() || group->AnyOn()) continue;
        Ref<Toggle> first = group->_toggles.front();
        Tell::Guard(*group, "CheckAll", [&] { first->SetOn(true); });
    }
}

static const Frame::Hook checkGroups(Step::AfterFrame, &ToggleGroup::CheckAll);

COMPONENT(ToggleGroup, FIELD(_allowNone), HANDLER(AllOff), HANDLER(SetAllowNone))

} // namespace engine
