/*
 * Indexes the listed fields by id at creation and throws if an id occurs twice. Lookups then go
 * through that index.
 */
#include "game/legacy/buffs/CharactiristicsHolder.h"

DATA(CharactiristicField, FIELD(Id), FIELD(Value))
COMPONENT(CharactiristicsHolder, FIELD(_fieldList))

void CharactiristicsHolder::OnCreated() {
    for (const Ref<CharactiristicField>& field : _fieldList)
        if (!_fieldDictionary.Add(field->Id, field))
            throw RangeError(fmt::format("Two characteristics have the id {}", field->Id));
}

Ref<CharactiristicField> CharactiristicsHolder::GetFieldById(const String& nameId) const {
    // An empty index can mean that OnCreated has not run, as on a template; the list is then
    // searched and the first match wins.
    Ref<CharactiristicField> field =
        _fieldDictionary.Count() == 0
            ? _fieldList.Find([&](const Ref<CharactiristicField>& one) { return one->Id == nameId; })
            : _fieldDictionary.GetOr(nameId, nullptr);
    if (!field) throw NullError(fmt::format("No characteristic field by id: {}", nameId));
    return field;
}
