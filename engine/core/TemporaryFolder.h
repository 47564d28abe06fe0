// A new, empty folder that is removed with all it holds when this object ends.
#pragma once

#include <filesystem>

namespace engine {

class TemporaryFolder {
public:
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;

    const std::filesystem::path& Path() const { return _path; }

private:
    std::filesystem::path _path;
};

} // namespace engine
