/*
 * Looks up the story's lines and speakers in two authored lists by their ids. The static calls go
 * through the instance made last and treat a missing instance like an unknown id: they log an
 * error and return null.
 */
#include "game/tutorial/story/ZYV_MissionDialogueBase.h"

#include "engine/sound/SoundClip.h"
#include "engine/ui/widgets/Image.h"

DATA(DialogueHero, FIELD(ID), FIELD(HeroColor), FIELD(Icon))
DATA(DialogueStackItem, FIELD(SpeechClip), FIELD(DescriptionID), FIELD(MinimumMessageShowTime), FIELD(DelayAfterStart))
DATA(DialogueBaseStack, FIELD(ID), FIELD(HeroID), FIELD(Reference))
COMPONENT(ZYV_MissionDialogueBase, FIELD(DialogueHeroes), FIELD(DialogueStack))

template <class T> static Ref<T> FirstWithId(const List<Ref<T>>& all, const String& id) {
    // Goes through the list in order, so of two entries with the same id the first wins. Each
    // entry is dereferenced, so the list must hold no null.
    auto found = std::ranges::find_if(all, [&](const Ref<T>& one) { return one->ID == id; });
    return found == all.end() ? nullptr : *found;
}

Ref<DialogueBaseStack> ZYV_MissionDialogueBase::FindLine(const String& id) const {
    return FirstWithId(DialogueStack, id);
}

Ref<DialogueBaseStack> ZYV_MissionDialogueBase::Get(const String& id) {
    Ref<DialogueBaseStack> line = instance ? instance->FindLine(id) : nullptr;
    if (!line) Log::Error("Can not find dialog stack: {}", id);
    return line;
}

Ref<DialogueHero> ZYV_MissionDialogueBase::GetHero(const String& id) {
    Ref<DialogueHero> hero = instance ? FirstWithId(instance->DialogueHeroes, id) : nullptr;
    if (!hero) Log::Error("Can not find dialog hero: {}", id);
    return hero;
}
