/*
 * Keeps the player's name and checks it against the banned ones. At creation a saved name is
 * shown, or a new one is made up and saved, if the scene's setting allows it. SetName and
 * GenerateName both end in ShowName, which stores the name and raises OnNickname. BlackList reads
 * the current name from the PlayerName in use.
 */
#include "game/core/PlayerName.h"

#include "engine/core/App.h"
#include "engine/core/Scenes.h"
#include "engine/maths/Random.h"
#include "engine/platform/Preferences.h"
#include "engine/templates/Assets.h"
#include "game/core/PlayerPrefsExtended.h"

COMPONENT(PlayerName, FIELD(_instructions), FIELD(_affectPhotonPlayerName))

void PlayerName::OnCreated() {
    if (_instance)
        Destroy();
    else
        _instance = this;
    Load();
}

void PlayerName::Load() {
    // A saved name is only shown, since writing it back would change nothing.
    if (PlayerPrefsExtended::HasKey(PLAYER_NAME_PREFIX))
        ShowName(PlayerPrefsExtended::GetString(PLAYER_NAME_PREFIX));
    else if (_instructions == PlayerNameInstructions::GENERATE_IF_EMPTY)
        GenerateName();
}

void PlayerName::Save() const { PlayerPrefsExtended::SetString(PLAYER_NAME_PREFIX, _name); }

void PlayerName::GenerateName() {
    SetName(Format("{}{}", DEFAULT_PLAYER_NAME, engine::Random::Shared().Range(0, 9999)));
}

void PlayerName::SetName(const String& playerName) {
    ShowName(playerName);
    Save();
}

void PlayerName::ShowName(const String& playerName) {
    // Stored before the event, so a listener that asks Name() gets the new one.
    _name = playerName;
    if (_affectPhotonPlayerName) OnNickname(_name);
}

const std::vector<String>& BlackList::Names() {
    // Read once, at the first call. A missing file gives an empty list, and blank lines are left
    // out.
    static const std::vector<String> names = [] {
        std::vector<String> lines;
        String text = engine::Assets::Text("Other/BannedNames");
        if (!text.IsNull())
            for (const String& line : text.Split('\n'))
                if (String name = line.Trim(); !name.IsNullOrEmpty()) lines.push_back(name);
        return lines;
    }();
    return names;
}

bool BlackList::Check() {
    // Either mark is enough and its value isn't looked at. The name isn't compared again, so a new
    // name doesn't lift the ban.
    if (PlayerPrefsExtended::HasKey(BMARKSTRING) || engine::Preferences::Has(BMARKSTRING)) return true;
    Ref<PlayerName> player = PlayerName::Instance() ? PlayerName::Instance() : engine::Scenes::Find<PlayerName>();
    if (!player || std::find(Names().begin(), Names().end(), player->Name()) == Names().end()) return false;
    PlayerPrefsExtended::SetBool(BMARKSTRING, true);
    engine::Preferences::SetInt(BMARKSTRING, 1);
    return true;
}

void BlackList::Off() { engine::App::Quit(); }
