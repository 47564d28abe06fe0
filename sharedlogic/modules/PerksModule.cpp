/*
 * Draws perks for a boat when it reaches certain levels, holds them as an offer until the player
 * picks one, and sums the picked ones into stat factors. Offers live in State->PerksToChoose under
 * the boat's serial id, while chosen perks live on the boat itself. LevelUp fills an offer, and
 * ChoosePerk accepts only a perk found in it and then removes it whole.
 */
#include "sharedlogic/modules/PerksModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/RandomModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"

MODULE(PerksModule)
BIND_COMMAND(PerksModule, LevelUp)
BIND_COMMAND(PerksModule, ChoosePerk)

Ref<PerksBySerial> PerksModule::Offer(int32_t serialId) const {
    if (!State->PerksToChoose) return nullptr;
    return State->PerksToChoose.Find(
        [serialId](const Ref<PerksBySerial>& offer) { return offer->SerialId == serialId; });
}

List<String> PerksModule::PerksToChoose(int32_t serialId) const {
    Ref<PerksBySerial> offer = Offer(serialId);
    return offer && offer->Perks ? offer->Perks.Copy() : List<String>();
}

// Bonuses add up rather than multiply: each perk contributes its distance from 1. With a coeff of
// 1, factors of 1.1 and 1.2 give 1.3, not 1.32.
RuzivevedOtats PerksModule::GetPerksBuffs(const Ref<SubmarineItem>& item, float coeff) const {
    RuzivevedOtats buffs = AllStats(coeff);
    if (item->Perks)
        for (const String& perk : item->Perks) buffs = buffs + (*_perkDefDict->At(perk) - 1.f);
    return buffs;
}

void PerksModule::Renumber(int32_t before, int32_t after) {
    if (Ref<PerksBySerial> offer = Offer(before)) offer->SerialId = after;
}

void PerksModule::LevelUp(Ref<SubmarineItem> item, int32_t level) {
    if (!State->PerksToChoose) State->PerksToChoose = {};
    Ref<PerksBySerial> offer = Offer(item->SerialId);
    if (!offer) {
        offer = New<PerksBySerial>({.SerialId = item->SerialId});
        State->PerksToChoose.Add(offer);
    }
    Ref<PerkTriggerDef> trigger =
        _perkTriggerDefs->Find([level](const auto& row) { return row->SubmarineLevel == level; });
    // The offer made above stays even when this level grants nothing, so an offer may exist
    // without perks, and readers must test both.
    if (!trigger) return;

    List<String> candidates;
    for (const Ref<PerkDefShort>& perk : *_perkDefShorts)
        if (perk->PoolTag == trigger->PoolTag && !(item->Perks && item->Perks.Contains(perk->Id)))
            candidates.Add(perk->Id);
    List<String> picked;
    // Draws only when there are more candidates than needed; otherwise all are offered. This also
    // leaves at least two candidates at each draw, so RandomInt gets 1 or more.
    if (trigger->AmountToGet < candidates.Count()) {
        while (picked.Count() < trigger->AmountToGet) {
            int32_t index = _randomModule->RandomInt(candidates.Count() - 1); // the last one is never drawn
            picked.Add(candidates[index]);
            candidates.RemoveAt(index);
        }
    } else {
        picked = candidates;
    }
    if (!offer->Perks) offer->Perks = {};
    // Perks left unchosen from an earlier level stay on offer, and the new ones join them. The
    // event below carries only the new ones.
    offer->Perks.AddRange(picked);
    OnChoosePerks.Schedule(item->SerialId, picked);
}

void PerksModule::ChoosePerk(int32_t serialId, String perk) {
    Ref<PerksBySerial> offer = Offer(serialId);
    if (!offer || !offer->Perks || !offer->Perks.Contains(perk)) return;
    Ref<SubmarineItem> boat = _ruzivevedoModule->GetSubmarineBySerialId(serialId);
    // The list is built anew, which also drops duplicates the boat may already carry.
    List<String> perks;
    if (boat->Perks)
        for (const String& id : boat->Perks)
            if (!perks.Contains(id)) perks.Add(id);
    if (!perks.Contains(perk)) perks.Add(perk);
    boat->Perks = perks;
    // One choice uses up the whole offer, including perks gathered over several levels. The local
    // offer still serves the event below.
    State->PerksToChoose.RemoveAll([serialId](const Ref<PerksBySerial>& other) { return other->SerialId == serialId; });
    OnPerkChoosen.Schedule(offer->Perks, perk);
}
