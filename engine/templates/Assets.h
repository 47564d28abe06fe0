// What ships with the game besides templates: data assets and texts. Pictures and sounds have their own look-ups.
#pragma once

#include "engine/core/Class.h"

namespace engine {

// The copy of the record in that block, at the same place of it as `seen` is in the original.
void* CloneRecord(::detail::RefBlock* of, const void* seen, ::detail::RefBlock*& block);

class TextureLoad; // an Ending with a Texture, see engine/render

class Assets {
public:
    // The one shared instance of assets/config/NAME.xml, after its public method `OnLoaded()`; none when it is missing
    // or damaged.
    template <class T> static Ref<T> Data(const String& name) {
        ::detail::RefBlock* block = nullptr;
        void* record = FindData(name, Class::Of<T>(), block);
        return record ? Ref<T>(static_cast<T*>(record), block) : Ref<T>();
    }
    // The text below assets/config/ of that name, with .txt or .json; null when there is none.
    static String Text(const String& name);
    // Reads in the background. Defined in engine/render.
    static Ref<TextureLoad> LoadTexture(const String& name);
    // Frees what nothing refers to: templates, data assets, and whatever `OnUnload` subscribers hold.
    static void UnloadUnused();
    static Event<> OnUnload;

private:
    friend class TemplateReader;
    static void* FindData(const String& name, const Class& type, ::detail::RefBlock*& block); // held once
};

// Base of DATA records that are copied at run time: `struct Node : Cloneable<Node>`. A clone is of whatever class the
// record is; its values are copied, what it refers to is shared. Only for records made with `New` or by a template.
template <class T> struct Cloneable : Referable {
    virtual ~Cloneable() = default;
    Ref<T> Clone() const {
        ::detail::RefBlock* block = nullptr;
        const T* self = static_cast<const T*>(this);
        void* copy = CloneRecord(RefBlockOf(), self, block);
        return Ref<T>(static_cast<T*>(copy), block);
    }
};

} // namespace engine
