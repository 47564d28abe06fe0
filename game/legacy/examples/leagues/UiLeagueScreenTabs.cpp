/*
 * Ties each list's visibility to its tab and keeps the screen logged in as the local player. The
 * identity is checked in every frame, so a change of player leads to a new SetData without a
 * restart of the screen.
 */
#include "game/legacy/examples/leagues/UiLeagueScreenTabs.h"

#include "game/legacy/examples/leagues/UiLeagueTopScreen.h"
#include "sharedlogic/engine/ISharedLogic.h"

namespace TavrinLib::Leagues {

COMPONENT(UiLeagueScreenTabs, BASE(UiLeagueScreen), FIELD(_divisionTopTab), FIELD(_leagueTopTab), FIELD(_globalTopTab))

void UiLeagueScreenTabs::OnCreated() {
    auto link = [this](engine::Toggle& tab, Ref<UiLeagueTopScreen> list) {
        // OnChange tells of later switches only, so the first state is copied from the tab by
        // hand.
        list->Owner().SetActive(tab.On());
        tab.OnChange.Subscribe(this, [list](bool on) { list->Owner().SetActive(on); });
    };
    link(*_divisionTopTab, _divisionTop);
    link(*_leagueTopTab, _leagueTop);
    link(*_globalTopTab, _globalTop);
    TakeIdentity(); // so that the first login has a name
}

void UiLeagueScreenTabs::OnFrame() {
    // The base class gets no frames until an identity has been set.
    if (_loggedIn) UiLeagueScreen::OnFrame();
    TakeIdentity();
}

void UiLeagueScreenTabs::TakeIdentity() {
    if (!_sharedLogic) return;
    Guid player = _sharedLogic->PlayerId();
    if (_loggedIn && player == _playerId) return;
    // The name is made from the first four characters of the id: one that starts with 3f2a becomes
    // "Player 3f2a".
    SetData(player, Format("Player {}", player.ToString().View().substr(0, 4)), "");
    _loggedIn = true;
}

} // namespace TavrinLib::Leagues

COMPONENT(UiLeaguesTab, FIELD(_icon), FIELD(_name))

void UiLeaguesTab::SetData(const Ref<engine::Sprite>& icon, const String& name) {
    _icon->SetSprite(icon);
    _name->SetText(name);
}
