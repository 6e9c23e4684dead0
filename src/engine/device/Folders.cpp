/*
 * Works out the program's folders from the XDG variables, with the usual places below the home
 * folder as fallbacks. GetFolders keeps one changeable set, named after the running executable.
 */
#include "engine/device/Folders.h"

#include "engine/base/Global.h"

#include <cstdlib>

namespace engine {

namespace fs = std::filesystem;

/// The folder that an environment variable names; a relative one doesn't count.
static fs::path FolderFrom(const char* variable, const fs::path& otherwise) {
    const char* value = std::getenv(variable);
    return value && fs::path(value).is_absolute() ? fs::path(value) : otherwise;
}

static fs::path HomeFolder() {
    // The empty path stands for a missing or relative HOME.
    const fs::path home = FolderFrom("HOME", "");
    if (!home.empty()) return home;
    std::error_code error;
    const fs::path temporary = fs::temp_directory_path(error);
    // The lookup fails when TMPDIR names no existing folder, for example.
    return error ? "/tmp" : temporary;
}

Folders Folders::Of(std::string_view program) {
    const fs::path home = HomeFolder();
    return {.persistent = FolderFrom("XDG_DATA_HOME", home / ".local/share") / program,
            .cache = FolderFrom("XDG_CACHE_HOME", home / ".cache") / program,
            .packaged = fs::read_symlink("/proc/self/exe").parent_path() / "assets"};
}

namespace {
// Gives Global a type that fills itself in when it is made without arguments.
struct OwnFolders : Folders {
    OwnFolders() : Folders(Of(fs::read_symlink("/proc/self/exe").filename().string())) {}
};
}  // namespace

Folders& GetFolders() {
    static Global<OwnFolders> folders;
    return *folders;
}

}  // namespace engine
