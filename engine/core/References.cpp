/*
 * Finds references by following type descriptions instead of code written for each class.
 * EachReference is the common walk; clearing and the search for circles are visitors on top of it.
 * ReleaseCircles gathers the records reachable from a component, counts the references among them,
 * and compares that with each record's strong count. Records with holders elsewhere stay, along
 * with what they lead to; the rest have their references emptied.
 */
#include "engine/core/References.h"

#include "engine/core/Copier.h"

#include <unordered_map>

namespace engine {

// Descends through lists, map values and nested records, but stops at a reference: what it points
// to is left to the visitor. Map keys are not visited.
void EachReference(const Type& type, void* value, const ReferenceVisitor& visit) {
    switch (type.shape) {
    case Type::Reference: visit(type, value); break;
    case Type::ListOf:
        if (!type.list->element->isBits && !type.list->isNull(value))
            for (size_t i = 0, count = type.list->count(value); i < count; i++)
                EachReference(*type.list->element, type.list->at(value, i), visit);
        break;
    case Type::MapOf:
        if (!type.map->value->isBits && !type.map->isNull(value))
            for (size_t i = 0, count = type.map->count(value); i < count; i++)
                EachReference(*type.map->value, type.map->valueAt(value, i), visit);
        break;
    case Type::Record:
        if (*type.record) EachReference(**type.record, value, visit);
        break;
    default: break;
    }
}

void EachReference(const Class& type, void* whole, const ReferenceVisitor& visit) {
    for (const Field& field : type.Fields())
        if (!field.type->isBits) EachReference(*field.type, field.In(whole), visit);
}

void ClearReferences(const Class& type, void* whole) {
    EachReference(type, whole,
                  [](const Type& held, void* reference) { held.assign(reference, Value(held, nullptr).Data()); });
}

namespace circles {

// One record met by Finder. When `held` is lower than the block's strong count, somebody outside
// holds it too.
struct Seen {
    const Class* type;
    void* record;
    int held = 0; // by references among these records and the component
    bool stays = false;
};

class Finder {
public:
    // Every reference counts, but a record is entered only the first time, which ends the
    // recursion in a circle.
    void Gather(const Class& type, void* whole) {
        EachReference(type, whole, [this](const Type&, void* reference) {
            ::detail::RefBlock* block = static_cast<Ref<Referable>*>(reference)->Block();
            if (!block || !block->alive || !block->kind->type || Copier::IsShared(block)) return;
            auto [at, isNew] = seen.try_emplace(block);
            at->second.held++;
            if (!isNew) return;
            const Class* record = Class::Tagged(block->kind->type);
            // Only records are gathered. A component is taken out again, so the walk does not pass
            // into it.
            if (!record || record->IsComponent()) {
                seen.erase(at);
                return;
            }
            at->second.type = record;
            at->second.record = record->RecordIn(block);
            // `at` must not be used after this call, since deeper insertions may rehash the map.
            Gather(*record, at->second.record);
        });
    }
    // Marks a record and all gathered ones reachable from it. The exchange stops at those already
    // marked, so circles end.
    void Keep(Seen& one) {
        if (std::exchange(one.stays, true)) return;
        EachReference(*one.type, one.record, [this](const Type&, void* reference) {
            auto found = seen.find(static_cast<Ref<Referable>*>(reference)->Block());
            if (found != seen.end()) Keep(found->second);
        });
    }
    std::unordered_map<::detail::RefBlock*, Seen> seen;
};

} // namespace circles

// Say the component refers to A, and A and B to each other: A has 2 held, B has 1. With strong
// counts of 2 and 1 both are cleared. With a strong count of 3 for A, A stays and Keep saves B as
// well.
void ReleaseCircles(Component& component) {
    const Class& type = component.Described();
    if (!type.HoldsRecords()) return;
    circles::Finder finder;
    finder.Gather(type, &component);
    for (auto& [block, one] : finder.seen)
        if (block->strong > one.held) finder.Keep(one);
    // Clearing one record could free another that the loop has yet to reach, so all are held until
    // the end. This comes after the comparison, which the extra holds would upset.
    for (auto& [block, one] : finder.seen) block->Hold();
    for (auto& [block, one] : finder.seen)
        if (!one.stays) ClearReferences(*one.type, one.record);
    for (auto& [block, one] : finder.seen) block->Drop();
}

// Whether a record may lie behind one of its fields.
static bool LeadsToRecord(const Type& type, int depth) {
    if (type.shape == Type::Reference) return *type.record && !(*type.record)->IsComponent();
    if (type.shape == Type::ListOf) return LeadsToRecord(*type.list->element, depth);
    if (type.shape == Type::MapOf) return LeadsToRecord(*type.map->value, depth);
    // A record type can contain a list of itself, so nesting must end somewhere: records at depths
    // 0 to 8 are opened, deeper ones count as leading nowhere.
    if (type.shape != Type::Record || !*type.record || depth > 8) return false;
    for (const Field& field : (*type.record)->Fields())
        if (LeadsToRecord(*field.type, depth + 1)) return true;
    return false;
}

// Worked out on the first call and then remembered; a negative value means not yet known.
bool Class::HoldsRecords() const {
    if (_holdsRecords < 0) {
        _holdsRecords = 0;
        for (const Field& field : Fields())
            if (LeadsToRecord(*field.type, 0)) _holdsRecords = 1;
    }
    return _holdsRecords > 0;
}

} // namespace engine
