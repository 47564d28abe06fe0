// Named whole numbers of a thing in the earlier game, such as its armour. The template lists them.
#pragma once

#include "engine/core/Behaviour.h"

struct CharactiristicField {
    String Id = "";
    int32_t Value = 0;
};

class CharactiristicsHolder : public engine::Behaviour {
public:
    static constexpr const char *CHARACTERISTIC_FIREPOWER = "Firepower", *CHARACTERISTIC_ARMOR = "Armor",
                                *CHARACTERISTIC_SPEED = "Speed";

    Ref<CharactiristicField> GetFieldById(const String& nameId) const; // throws for an unknown one

protected:
    void OnCreated() override;

private:
    List<Ref<CharactiristicField>> _fieldList;
    Map<String, Ref<CharactiristicField>> _fieldDictionary; // empty until the object was first active
};
