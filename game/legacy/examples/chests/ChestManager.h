// The overlay of the chests' example: it shows a chest, opens one of its rarity at every tap, deals the rewards out as
// sliding cards, and then closes on a tap. Its owner sets the two numbers before it starts.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/legacy/examples/chests/ChestExampleGame.h"

class ChestManager : public engine::Behaviour {
public:
    Event<> OnClose;
    int32_t ChestNumber = 0; // picks the model and the colour; the nearest model stands in for one that isn't there
    int32_t ChestRarity = 0;

    void SetCaption(const String& caption) { _caption->SetText(caption); }
    void OverrideRarityColors(const List<Colour>& colours) { _rarityColors = colours; }
    void OnClickOpen();
    void OnClickContinue();

    static float CardSpacing(Vec2 screen);

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    engine::Routine Open();

    Ref<engine::Object> _cardPrefab, _chestScreenItemsContainer, _continueButton;
    Ref<engine::Text> _caption, _tapToOpen, _tapToContinue;
    Ref<engine::Image> _screenBackground; // optional
    List<Colour> _rarityColors;
    List<Ref<engine::Object>> chest; // the models
    String _modelName = "ChestMesh";
    Ref<engine::AnimatorGraph> controller; // of the model; it has the state "Open"

    Ref<engine::Animator> anim;

    Service<IChestsConcreteGameInterface> _chestsConcreteGameInterface;
    Service<ILocalization> _localizationData;
};
