/*
 * Tests, shortens and searches paths for tools, with the asset folder as the default root.
 */
#include "game/devtools/FileUtility.h"

#include "base/Log.h"

// A path that does not exist gives false.
bool FileUtility::PathIsDirectory(const std::filesystem::path& absolutePath) { return is_directory(absolutePath); }

std::string FileUtility::AssetsRelativePath(const std::string& absolutePath, const std::string& dataPath) {
    // This compares text, so both paths must be spelt alike. With "/game/Assets" as dataPath,
    // "/game/Assets/Ships/a.png" becomes "Assets/Ships/a.png".
    if (!absolutePath.starts_with(dataPath))
        throw std::invalid_argument("Full path does not contain the current project's Assets folder (absolutePath)");
    return "Assets" + absolutePath.substr(dataPath.size());
}

std::vector<std::filesystem::path> FileUtility::GetResourcesDirectories(const std::filesystem::path& dataPath) {
    // A stack of folders still to read takes the place of recursion.
    std::vector<std::filesystem::path> found, toVisit{dataPath};
    while (!toVisit.empty()) {
        std::filesystem::path folder = std::move(toVisit.back());
        toVisit.pop_back();
        // With an error code, a folder that can't be opened gives an empty iteration and a line in
        // the log, and the search goes on with the others.
        std::error_code error;
        for (const auto& entry : std::filesystem::directory_iterator(folder, error)) {
            if (!entry.is_directory()) continue;
            if (entry.path().filename() == "Resources") found.push_back(entry.path());
            // A "Resources" folder is visited as well, so those nested inside it are found after
            // it.
            toVisit.push_back(entry.path());
        }
        if (error) Log::Error("Directory {} couldn't be read from.", folder.string());
    }
    return found;
}
