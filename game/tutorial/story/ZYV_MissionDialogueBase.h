// The story's speakers and lines, by id.
#pragma once

#include "base/List.h"
#include "engine/core/Behaviour.h"

namespace engine {
class SoundClip;
class Sprite;
} // namespace engine

struct DialogueHero : Referable {
    String ID = "";
    Colour HeroColor{1, 0.92f, 0.016f};
    Ref<engine::Sprite> Icon;
};

struct DialogueStackItem : Referable {
    Ref<engine::SoundClip> SpeechClip; // a line without one is dropped
    Ref<::DialogueHero> DialogueHero;
    String DescriptionID = "";                             // as authored a key; in the queue the subtitle itself
    float MinimumMessageShowTime = 0, DelayAfterStart = 0; // seconds
    bool IsProcessed = false;                              // it has begun
    bool BlackSide = true;                                 // shows the backdrop
};

struct DialogueBaseStack : Referable {
    String ID = "", HeroID = "";
    Ref<DialogueStackItem> Reference = New<DialogueStackItem>();
};

class ZYV_MissionDialogueBase : public engine::Behaviour {
public:
    static inline Ref<ZYV_MissionDialogueBase> instance; // the one made last

    List<Ref<DialogueHero>> DialogueHeroes;
    List<Ref<DialogueBaseStack>> DialogueStack;

    // Both log an error and give none for an unknown id.
    static Ref<DialogueBaseStack> Get(const String& id);
    static Ref<DialogueHero> GetHero(const String& id);
    Ref<DialogueBaseStack> FindLine(const String& id) const; // silently

protected:
    void OnCreated() override { instance = this; }
};
