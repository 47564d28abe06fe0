// A level without graphics, alone or with a mission, and what the level checker proves of it. Every finding names the
// scene and the mark.
#pragma once

#include "engine/core/Transform.h"

class CheckedLevel {
public:
    explicit CheckedLevel(const String& level); // loads it without a battle, in place of the running game's scene
    CheckedLevel();                             // that of the running battle, whose bots find no ways from now on
    void UseSeabed(int32_t seed);               // of a level that takes it from the room

    void CheckMarks() const; // they are free, boats get away from them, and the grid joins them
    void CheckCameras() const;
    void CheckFairness() const;
    void CheckCover() const;
    void CheckMission() const;

private:
    struct Mark {
        String name;
        Vec3 at;
    };
    std::vector<Ref<engine::Transform>> Spawns() const;
    std::vector<Mark> Marks() const;
    void CheckReach(const std::vector<Mark>& marks) const;

    String _name;
    bool _isSeeded = false;
};
