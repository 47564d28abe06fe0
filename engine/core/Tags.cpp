/*
 * Keeps an index from tags to objects beside the list of tags in each object. Add and Remove
 * change both, while EnterTree and Leave change only the index. Stored objects, the templates,
 * have tags but are not in the index.
 */
#include "engine/core/Tags.h"

#include "engine/core/Transform.h"

#include <unordered_map>

namespace engine {

static std::unordered_map<String, std::vector<Object*>, std::hash<String>, std::equal_to<>> objectsByTag;

Ref<Object> Tags::First(std::string_view tag) {
    auto found = objectsByTag.find(tag);
    if (found != objectsByTag.end())
        for (Object* object : found->second)
            if (!object->IsLeaving()) return object;
    return {};
}

std::vector<Ref<Object>> Tags::All(std::string_view tag) {
    std::vector<Ref<Object>> all;
    auto found = objectsByTag.find(tag);
    if (found != objectsByTag.end())
        for (Object* object : found->second)
            if (!object->IsLeaving()) all.emplace_back(object);
    return all;
}

// Removing objects leaves their tag's entry in place, if empty, so a tag stays known until Reset.
bool Tags::IsKnown(std::string_view tag) { return objectsByTag.contains(tag); }

void Tags::Add(Object& object, const String& tag) {
    // Keeps an object from being listed twice under one tag.
    if (object.HasTag(tag)) return;
    object._tags.push_back(tag);
    if (!object._stored) objectsByTag[tag].push_back(&object);
}

void Tags::Remove(Object& object, std::string_view tag) {
    auto own = std::find_if(object._tags.begin(), object._tags.end(), [tag](const String& one) { return one == tag; });
    if (own == object._tags.end()) return;
    // The index comes first: the tag may be a view into the very string that is erased below.
    if (auto found = objectsByTag.find(tag); found != objectsByTag.end()) std::erase(found->second, &object);
    object._tags.erase(own);
}

// Does not look for duplicates, so the tree must not be in the index yet. Parents come before
// their children.
void Tags::EnterTree(Object& root) {
    for (const String& tag : root._tags) objectsByTag[tag].push_back(&root);
    for (Transform* child : root._place->Children()) EnterTree(child->Owner());
}

void Tags::Leave(Object& object) {
    if (object._stored) return;
    for (const String& tag : object._tags) std::erase(objectsByTag[tag], &object);
}

void Tags::Reset() { objectsByTag.clear(); }

} // namespace engine
