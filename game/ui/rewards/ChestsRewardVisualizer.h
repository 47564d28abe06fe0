// Makes the picture of a reward for every screen that shows one. Its children are the presets, named after their style:
// "chest_reward_new" (300 square, with the name; also for unknown styles), "chest_reward_blueprint" (300), "roulette",
// "roulette_pack_item" and "daily_reward" (176), "default" (112, for rows).
//
//     Service<ChestsRewardVisualizer> _rewardVisualizer;
//     _rewardVisualizer->ShowIn(*_rewardSlot, reward, "default");
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "engine/render/Sprite.h"
#include "engine/ui/layout/UiTransform.h"
#include "game/core/UIExtensions.h"
#include "sharedlogic/layouts/RewardRecords.h"

// A preset, and each view that is copied from it.
class ChestsRewardDrawer : public engine::Behaviour {
public:
    virtual Ref<engine::UiTransform> Setup(const Ref<ChestsRewardDef>& reward); // an active, filled copy without parent
    virtual void Draw(const Ref<ChestsRewardDef>& reward) = 0;
};

class ChestsRewardVisualizer : public engine::Behaviour {
public:
    // The caller gives the views a parent, and they end with it.
    Ref<engine::UiTransform> GetRewardView(const Ref<ChestsRewardDef>& reward, const String& style);
    List<Ref<engine::UiTransform>> GetRewardView(const List<Ref<ChestsRewardDef>>& rewards, const String& style);
    // Adds a view to the middle of a container, or wherever the container's layout puts it.
    Ref<engine::UiTransform> AddTo(engine::Transform& container, const Ref<ChestsRewardDef>& reward,
                                   const String& style);
    // The same, in place of all that the container held.
    Ref<engine::UiTransform> ShowIn(engine::Transform& container, const Ref<ChestsRewardDef>& reward,
                                    const String& style);
    void UpdateList(); // takes its children as the presets

protected:
    void OnCreated() override { UpdateList(); }
    void OnStarted() override;

private:
    ChestsRewardDrawer& PresetOf(const String& style) const;

    List<Ref<ChestsRewardDrawer>> _presets;
};

// One reward as the plain chest screens show it.
struct ChestsRewardVisualData {
    String Name, Description, RewardLevelString;
    Ref<engine::Sprite> Icon;
    Colour IconColor{1, 1, 1}, BackgroundColor{1, 1, 1};
    int32_t Amount = 0;
    Vec3 IconScale{1, 1, 1};
};
