#pragma once

#include <filesystem>
#include <string_view>

namespace engine {

/// Where the program keeps its files.
struct Folders {
    /// Outlasts the program: settings, what the player has made, downloaded data.
    std::filesystem::path persistent;
    /// The system may empty it at any time.
    std::filesystem::path cache;
    /// The files that come with the program.
    std::filesystem::path packaged;

    /// The system's places for the files of a program with this name.
    static Folders Of(std::string_view program);
};

/// The folders of the running program. It may set others before it uses the first of them, and so may a test; every
/// test starts with empty ones.
Folders& GetFolders();

}  // namespace engine
