// The skill screen's counter of unspent points, and the dialog that was meant to offer more of them.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

class SkillSystemPointsCollector;

class SkillPointsUI : public engine::Behaviour {
public:
    Ref<engine::Text> SkillPointCountText;

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<SkillSystemPointsCollector> _pointsCollector;
    std::optional<int32_t> _shown;
};

// Nothing opens it, and it grants nothing.
class UISkillPointsGet : public engine::Behaviour {
public:
    static inline Ref<UISkillPointsGet> instance; // the one that started last
    Ref<engine::Image> Dialog;

    static void Show();
    void Hide() { Owner().SetActive(false); }
    void OnButtonOk(); // quits the application
    void OnButtonCancel() { Hide(); }
    void ShowAds() {}

protected:
    void OnStarted() override { instance = this; }
    void OnFrame() override;
};
