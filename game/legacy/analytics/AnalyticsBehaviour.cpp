/*
 * Keeps one analytics object across scenes and gives each analytics button a name. A click sends
 * nothing and only logs an error when the name or the control is missing.
 */
#include "game/legacy/analytics/AnalyticsBehaviour.h"

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Text.h"
#include "engine/ui/widgets/Toggle.h"

COMPONENT(AnalyticsBehaviour, FIELD(_analyticsId))
COMPONENT(AnalyticsButton, FIELD(_buttonAnalyticsName))

void AnalyticsBehaviour::OnCreated() {
    // The first object created stays; a later one destroys itself and leaves Instance alone.
    if (Instance) return Owner().Destroy();
    Instance = this;
    Owner().KeepAcrossScenes();
}

void AnalyticsBehaviour::OnStarted() {
    if (_analyticsId.IsNullOrEmpty()) Log::Error("Please enter proejct id for analytics");
}

void AnalyticsButton::OnCreated() {
    _button = Find<engine::Button>();
    _toggle = Find<engine::Toggle>();
    // A name from the template wins. Otherwise the label's text is read once, here, so later
    // changes to the label do not reach the name.
    if (!_buttonAnalyticsName.IsNullOrEmpty() || (!_button && !_toggle)) return;
    if (auto label = Find<engine::Text>(engine::Down)) _buttonAnalyticsName = label->GetText();
}

void AnalyticsButton::OnPointerClick(engine::PointerEvent&) {
    if (_buttonAnalyticsName.IsNullOrEmpty())
        Log::Error("No analytics name for button");
    else if (!_button && !_toggle)
        Log::Error("No button for analytics");
}
