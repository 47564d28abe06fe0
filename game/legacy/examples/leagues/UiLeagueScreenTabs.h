// The plain league screen for the local player, with a tab for each of its lists.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/legacy/examples/leagues/UiLeagueScreen.h"

class ISharedLogic;

namespace TavrinLib::Leagues {

class UiLeagueScreenTabs : public UiLeagueScreen {
protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void TakeIdentity();

    Ref<engine::Toggle> _divisionTopTab, _leagueTopTab, _globalTopTab;
    Service<ISharedLogic> _sharedLogic;
    bool _loggedIn = false;
};

} // namespace TavrinLib::Leagues

// The label of such a tab, for games that name their tabs at run time.
class UiLeaguesTab : public engine::Behaviour {
public:
    void SetData(const Ref<engine::Sprite>& icon, const String& name);

private:
    Ref<engine::Image> _icon;
    Ref<engine::Text> _name;
};
