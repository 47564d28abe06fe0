// One mode in the column of UIGameModeScreen, which tells it when it is selected or locked.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/canvas/PointerEvents.h"
#include "game/core/RoundType.h"

namespace engine {
class Greyscale;
class Sprite;
class Text;
} // namespace engine

// Holds what the template says about a mode and what the screen last decided about it. It judges
// nothing itself: a click is passed on whether the tile is locked or not, and the screen decides
// what follows.
class UIGameModeToggle : public engine::Behaviour, public engine::IPointerClick {
public:
    // MainAndSub adds the line for the sublabel; in Single that text stays set but hidden.
    enum class LabelModes { Single, MainAndSub };

    Event<UIGameModeToggle&> onClick;
    // Written by the screen along with the lock. It picks the answer to a click on a locked tile,
    // so a stale value would offer the reset for the wrong lock.
    bool IsOnDailyLimit = false;

    bool IsCampaign() const { return isCampaign; }
    bool IsCoop() const { return isCoop; }
    bool IsPeriodicEvent() const { return isPeriodicEvent; }
    // True where the tile's own title, description and background are not to be shown.
    bool DisableDescription() const { return isCampaign || isPeriodicEvent; }
    GameTypeMode GameType() const { return gameType; }
    RoundType GameMode() const { return gameMode; }
    const String& TitleLocKey() const { return titleLocKey; }
    const String& DescriptionLocKey() const { return descriptionLocKey; }
    const Ref<engine::Sprite>& BackgroundSprite() const { return backgroundSprite; }
    bool IsLocked() const { return isLocked; }

    void SetIsLocked(bool locked);
    void SetLabelText(const String& text);
    void SetSublabelText(const String& text);
    void SetLabelMode(LabelModes mode);
    void SetSelectionDisplayed(bool selected);

protected:
    void OnCreated() override;
    void OnPointerClick(engine::PointerEvent&) override { onClick(*this); }

private:
    // Set in the template.
    bool isCampaign = false, isCoop = false, isPeriodicEvent = false;
    GameTypeMode gameType = GameTypeMode::SURVIVAL;
    RoundType gameMode = RoundType::NONE;
    List<String> mapsList;
    String titleLocKey = "", descriptionLocKey = "", labelLocKey = "";
    Ref<engine::Sprite> backgroundSprite;
    Ref<engine::Text> labelSingle, labelDoubleMain, labelDoubleSub;
    Ref<engine::Object> lockerObj;
    Ref<engine::Greyscale> grayscaleBg, grayscaleIconBg, grayscaleIcon; // those that the tile has

    bool isLocked = false;
};
