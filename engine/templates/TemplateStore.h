// Inside of the engine: the templates that were read, each once.
#pragma once

#include "engine/templates/TemplateReader.h"

namespace engine {

struct StoredTemplate {
    Object* root = nullptr;
    std::vector<TemplateParameter> parameters;
    bool isReady = false; // its fields are read
};

class TemplateStore {
public:
    // Both throw a FormatError when there is none or it is damaged.
    static const StoredTemplate& ToInclude(const std::string& name); // complete
    static Object& ToRefer(const std::string& name);                 // perhaps still being read
    static std::filesystem::path PathOf(const std::string& name);    // empty when there is no such file
    static const std::vector<std::filesystem::path>& Folders();
    static void AddFolder(const std::filesystem::path& folder);
    static void UnloadUnused();
    static void Clear();

private:
    friend class Templates;
    static StoredTemplate& Get(const std::string& name);
    static StoredTemplate& Read(const std::string& name, const SceneFile& file);
};

} // namespace engine
