// The pictures of ranks by their names. A service that outlives scenes.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Sprite.h"

class RankIconsHolder : public engine::Behaviour {
public:
    Ref<engine::Sprite> GetRankIcon(const String& name) const; // none, and an error in the log, for an unknown one

protected:
    void OnCreated() override;

private:
    List<Ref<engine::Sprite>> _ranks; // set in "Singleton/RankIconsHolder"
    Map<String, Ref<engine::Sprite>> _ranksDict;
};
