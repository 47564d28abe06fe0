/*
 * Turns a reward into a card by copying a preset. The visualizer gathers the presets among its
 * children, switches them off at the start and picks one by style; that preset copies its own
 * object, and the copy draws the reward. AddTo and ShowIn go the same way and then place the card
 * in a container.
 */
#include "game/ui/rewards/ChestsRewardVisualizer.h"

using namespace engine;

COMPONENT(ChestsRewardDrawer)
COMPONENT(ChestsRewardVisualizer, HANDLER(UpdateList))

Ref<UiTransform> ChestsRewardDrawer::Setup(const Ref<ChestsRewardDef>& reward) {
    // A copy of a switched-off preset is inactive too, so the search must include inactive
    // components. It is filled first and switched on afterwards.
    Ref<Object> view = Owner().Copy();
    view->Find<ChestsRewardDrawer>(Own, AlsoInactive)->Draw(reward);
    view->SetActive(true);
    return &UiTransform::Of(*view);
}

void ChestsRewardVisualizer::UpdateList() {
    _presets.Clear();
    for (Transform* child : Place().Children())
        if (auto preset = child->Owner().Find<ChestsRewardDrawer>(Own, AlsoInactive)) _presets.Add(preset);
}

void ChestsRewardVisualizer::OnStarted() {
    for (const Ref<ChestsRewardDrawer>& preset : _presets) preset->Owner().SetActive(false);
}

ChestsRewardDrawer& ChestsRewardVisualizer::PresetOf(const String& style) const {
    for (const Ref<ChestsRewardDrawer>& preset : _presets)
        if (preset->Owner().Name() == style) return *preset;
    // The fallback is the first preset among the children, so their order matters, and there must
    // be at least one.
    return *_presets[0];
}

Ref<UiTransform> ChestsRewardVisualizer::GetRewardView(const Ref<ChestsRewardDef>& reward, const String& style) {
    return PresetOf(style).Setup(reward);
}

List<Ref<UiTransform>> ChestsRewardVisualizer::GetRewardView(const List<Ref<ChestsRewardDef>>& rewards,
                                                             const String& style) {
    List<Ref<UiTransform>> views;
    for (const Ref<ChestsRewardDef>& reward : rewards) views.Add(GetRewardView(reward, style));
    return views;
}

Ref<UiTransform> ChestsRewardVisualizer::AddTo(Transform& container, const Ref<ChestsRewardDef>& reward,
                                               const String& style) {
    Ref<UiTransform> view = GetRewardView(reward, style);
    view->SetParent(&container, KeepLocal);
    return view;
}

Ref<UiTransform> ChestsRewardVisualizer::ShowIn(Transform& container, const Ref<ChestsRewardDef>& reward,
                                                const String& style) {
    UIExtensions::DestroyChildren(container);
    return AddTo(container, reward, style);
}
