// One participant in a table of a battle: who, which boat, kills, assists and deaths. The score table calls `Init`
// again and again while the battle runs, the result screen once.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "sharedlogic/layouts/BattleRecords.h"
#include "sharedlogic/tables/TableEnums.h"

namespace engine {
class Image;
class Text;
} // namespace engine
namespace Keldrath {
class UiSubmarineItemView;
}
class Definitions;
class DerozuvuzuVudoviDazirev;
class ISharedLogic;
class UiPlayerInfoItem;
class ZirazadudiRiviveDiduridIrided;

class UiPlayerBaseStatItem : public engine::Behaviour {
public:
    Ref<engine::Object> PlayerShadow; // the band that marks the local player's row
    int id = 0;                       // of the participant's view

    virtual void Init(const S::PlayerScores& stat, S::RoundType roundType);
    bool Initialized() const { return _initialized; } // it knows its player
    virtual void SetBkgColor(bool light, bool isPlayer);
    virtual void SetPlayerView(bool IsPlayer);
    virtual void SetColorImage(const Ref<engine::Image>& image, Colour color);
    virtual void SetLeftPlayer(bool IsLeft, bool IsPlayer);

protected:
    Ref<UiPlayerInfoItem> _playerInfo;
    Ref<Keldrath::UiSubmarineItemView> _subView;
    Ref<engine::Text> _killsText, _assistsText, _deathsText; // each optional, as are the backgrounds
    Ref<engine::Image> _panelBkg, _rankBkg;
    float _activAlpha = 0.3f, _inactivAlpha = 0.05f, _playerAlpha = 0.56f;

private:
    void ShowPlayer(const S::PlayerScores& stat);
    void SetData(bool success, const Ref<DerozuvuzuVudoviDazirev>& profile);
    void SetInk(bool isPlayer, Colour colour);

    Service<Definitions> definitions;
    Service<ISharedLogic> _sharedLogic;
    Service<ZirazadudiRiviveDiduridIrided> _playerProfileClient;
    std::array<int, 3> _counters{-1, -1, -1}; // as shown
    bool _initialized = false, _subInitialized = false;
};
