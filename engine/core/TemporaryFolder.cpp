/*
 * Ties a folder made by mkdtemp to the life of an object.
 */
#include "engine/core/TemporaryFolder.h"

#include "base/String.h"

namespace engine {

TemporaryFolder::TemporaryFolder() {
    std::string folder = (std::filesystem::temp_directory_path() / "keldrath-XXXXXX").string();
    // Overwrites the X's in the string itself, so _path is set only afterwards.
    if (!mkdtemp(folder.data())) throw Error(fmt::format("no folder can be made at {}", folder));
    _path = folder;
}

TemporaryFolder::~TemporaryFolder() {
    std::error_code error;
    // The error code keeps a failed removal from throwing out of the destructor.
    std::filesystem::remove_all(_path, error);
}

} // namespace engine
