/*
 * Enters an object under its tags while the component lives, and finds objects by tag.
 */
#include "game/core/Tag.h"

COMPONENT(Tag, FIELD(_tags))

void Tag::OnCreated() {
    for (const String& tag : _tags) engine::Tags::Add(Owner(), tag);
}

void Tag::OnDestroyed() {
    for (const String& tag : _tags) engine::Tags::Remove(Owner(), tag);
}

void Tag::SetTags(const List<String>& tags) {
    // The old tags must go before the list is replaced, because OnDestroyed removes what _tags
    // holds at that moment.
    OnDestroyed();
    _tags = tags;
    OnCreated();
}

Ref<engine::Object> TagRegistry::GetObjectByTag(const String& tag) {
    Ref<engine::Object> object = engine::Tags::First(tag);
    // Tells a tag that isn't known at all from a known one that has no object now.
    if (!object && !engine::Tags::IsKnown(tag))
        Log::Warning("Can't find object with custom tag = {}", tag);
    else if (!object)
        Log::Warning("Object with custom tag: {} not found", tag);
    return object;
}

std::vector<Ref<Tag>> TagRegistry::GetObjectsByTag(const String& tag) {
    std::vector<Ref<Tag>> found;
    if (!engine::Tags::IsKnown(tag)) Log::Warning("Objects with custom tag: {} not found", tag);
    // An object that has the tag but no Tag component is passed over.
    for (const Ref<engine::Object>& object : engine::Tags::All(tag))
        if (Ref<Tag> component = object->Find<Tag>()) found.push_back(component);
    return found;
}
