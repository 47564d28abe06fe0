// Finds objects by name tags that stand in templates, also inactive ones. Objects with the attribute `tags` are found
// in the same way; `Tag` is for those whose tags change, or who need their list.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/core/Tags.h"

class Tag : public engine::Behaviour {
public:
    const List<String>& Tags() const { return _tags; }
    void SetTags(const List<String>& tags); // registers anew

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    List<String> _tags; // set in the template
};

class TagRegistry {
public:
    // The first object under the tag; none, with a warning, when there is none.
    static Ref<engine::Object> GetObjectByTag(const String& tag);
    template <class T> static Ref<T> GetObjectByTag(const String& tag) {
        Ref<engine::Object> object = GetObjectByTag(tag);
        return object ? object->Find<T>() : Ref<T>();
    }
    static std::vector<Ref<Tag>> GetObjectsByTag(const String& tag); // of all `Tag` components under it
};
