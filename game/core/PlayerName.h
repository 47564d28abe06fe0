// The player's own name on this device. It comes from the saved flags, or is made up at the first start; whoever tells
// it to other players listens to `OnNickname`.
#pragma once

#include "engine/core/Behaviour.h"

ENUM_HERE(PlayerNameInstructions, GENERATE_IF_EMPTY, NONE)

class PlayerName : public engine::Behaviour {
public:
    static constexpr const char* DEFAULT_PLAYER_NAME = "Player";
    static constexpr const char* PLAYER_NAME_PREFIX = "Player.Name";

    static Ref<PlayerName> Instance() { return _instance; } // the first one alive, or none
    static inline Event<const String&> OnNickname;          // the room service shows this name from now on

    const String& Name() const { return _name; } // null until there is one
    void SetName(const String& playerName);      // and saves it
    void ShowName(const String& playerName);     // without saving
    void Load();
    void Save() const;
    void GenerateName();

protected:
    void OnCreated() override;

private:
    static inline Ref<PlayerName> _instance;
    PlayerNameInstructions _instructions = PlayerNameInstructions::GENERATE_IF_EMPTY; // set in the scene
    bool _affectPhotonPlayerName = true;
    String _name;
};

// Names under which nobody may play: assets/config/Other/BannedNames.txt, one a line. Who once had one stays marked, in
// the profile and on the device.
class BlackList {
public:
    static constexpr const char* BMARKSTRING = "MARK.ALLOWED";
    static const std::vector<String>& Names();
    static bool Check(); // true for a banned player
    static void Off();   // ends the game
};
