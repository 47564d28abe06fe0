/*
 * Shows the collector's points, writing the text only when the number differs from the one shown,
 * and moves the points dialog into view or hides it.
 */
#include "game/legacy/skills/SkillPointsUI.h"

#include "engine/core/App.h"
#include "engine/core/Scenes.h"
#include "engine/input/Input.h"
#include "game/legacy/skills/SkillSystemPointsCollector.h"

COMPONENT(SkillPointsUI, FIELD(SkillPointCountText))
COMPONENT(UISkillPointsGet, FIELD(Dialog), HANDLER(Hide), HANDLER(OnButtonOk), HANDLER(OnButtonCancel),
          HANDLER(ShowAds))

void SkillPointsUI::OnStarted() { _pointsCollector = engine::Scenes::Find<SkillSystemPointsCollector>(); }

void SkillPointsUI::OnFrame() {
    // _shown starts empty, so the first frame writes even a count of 0.
    if (_shown == _pointsCollector->SkillPoints()) return;
    _shown = _pointsCollector->SkillPoints();
    SkillPointCountText->SetText(Format("{}", *_shown));
}

void UISkillPointsGet::Show() {
    // A dialog must have started before this, since OnStarted sets instance.
    instance->Place().SetLocalPosition({});
    instance->Owner().SetActive(true);
}

void UISkillPointsGet::OnButtonOk() { engine::App::Quit(); }

void UISkillPointsGet::OnFrame() {
    if (engine::Input::KeyDown(engine::Key::Escape)) Hide();
}
