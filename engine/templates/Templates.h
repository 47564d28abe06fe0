// Stored trees of objects, read from assets/templates/NAME.xml. They can be measured and copied and get no callbacks.
// A damaged file gives no template and one log line with file, line and reason.
#pragma once

#include "engine/core/Object.h"

#include <filesystem>

namespace engine {

class Templates {
public:
    static Ref<Object> Load(const String& name);                 // "widgets/ColorButton", or none
    static std::vector<Ref<Object>> Folder(const String& path);  // in name order; damaged ones are left out
    static std::vector<String> Names(const String& folder = ""); // of all templates below
    static bool Exists(const String& name);
    // The same as Load, but throws the FormatError instead of logging it.
    static Ref<Object> Read(const String& name);
    // A template from text, for tests and tools. `file` is what errors call it.
    static Ref<Object> FromText(std::string_view xml, const String& file = "text");
    // Files below this folder go before those of the assets: tests bring templates of their own.
    static void AddFolder(const std::filesystem::path& folder);
};

} // namespace engine
