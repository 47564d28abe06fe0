// Clips and animators are files in assets/art/clips/, each read once.
#pragma once

#include "engine/core/App.h"
#include "engine/templates/TemplateReader.h"

#include <unordered_map>

namespace engine {

template <class T> using ClipFiles = std::unordered_map<std::string, Ref<T>>;

// A missing or damaged one gives none and a log line.
template <class T> Ref<T> ClipFileNamed(std::string_view name, ClipFiles<T>& read) {
    if (name.empty()) return {};
    auto [found, isNew] = read.try_emplace(std::string(name));
    if (!isNew) return found->second;
    try {
        if (name.find("..") != name.npos) throw FormatError(fmt::format("no clip or animator \"{}\"", name));
        std::string path = fmt::format("art/clips/{}.xml", name);
        found->second = T::Read(*SceneFile::Read(App::AssetFolder() / path, path), name);
    } catch (const Error& error) {
        Log::Error("{}", error.what());
    }
    return found->second;
}

} // namespace engine
