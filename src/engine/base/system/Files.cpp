#include "engine/base/system/Files.h"

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <fcntl.h>
#include <unistd.h>
#include <utility>

namespace engine {

namespace {

/// Closes a file descriptor at the end of its scope.
class Descriptor {
public:
    explicit Descriptor(int number) : number(number) {}
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;
    ~Descriptor() {
        if (number >= 0) close(number);
    }

    const int number;
};

bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t written = write(file, bytes.data(), bytes.size());
        if (written < 0 && errno != EINTR) return false;
        if (written > 0) bytes.remove_prefix(written);
    }
    return true;
}

/// Without this a power cut could undo the renaming of a file whose new content is long on the disk.
void SyncFolder(const std::filesystem::path& folder) {
    const Descriptor file(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    if (file.number >= 0) fsync(file.number);
}

}  // namespace

std::optional<std::string> ReadFile(const std::filesystem::path& path) {
    const Descriptor file(open(path.c_str(), O_RDONLY | O_CLOEXEC));
    if (file.number < 0) return std::nullopt;

    std::string bytes;
    char block[64 * 1024];
    while (true) {
        const ssize_t count = read(file.number, block, sizeof block);
        if (count == 0) return bytes;
        if (count < 0 && errno != EINTR) return std::nullopt;
        if (count > 0) bytes.append(block, count);
    }
}

bool WriteFile(const std::filesystem::path& path, std::string_view bytes) {
    FileReplacement file(path);
    return file.Write(bytes) && file.Finish();
}

static std::filesystem::path FolderOf(const std::filesystem::path& path) {
    return path.has_parent_path() ? path.parent_path() : ".";
}

/// The ending of files that don't have their final name yet.
constexpr std::string_view kUnfinished = ".unfinished";

FileReplacement::FileReplacement(std::filesystem::path target) : path(std::move(target)) {
    const std::filesystem::path folder = FolderOf(path);
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    // A file without a name goes by itself when the program is killed. Not every file system has them.
    file = open(folder.c_str(), O_TMPFILE | O_WRONLY | O_CLOEXEC, 0600);
    if (file >= 0) return;
    temporary = path.string() + ".XXXXXX" + std::string(kUnfinished);
    file = mkostemps(temporary.data(), kUnfinished.size(), O_CLOEXEC);
}

FileReplacement::~FileReplacement() {
    if (file < 0) return;
    close(file);
    if (!temporary.empty()) unlink(temporary.c_str());
}

/// Only a named file can replace another. The name is unique to this writer.
bool FileReplacement::GiveName() {
    if (!temporary.empty()) return true;
    temporary = path.string() + "." + std::to_string(getpid()) + "-" + std::to_string(file) + std::string(kUnfinished);
    unlink(temporary.c_str());
    const std::string open = "/proc/self/fd/" + std::to_string(file);
    return linkat(AT_FDCWD, open.c_str(), AT_FDCWD, temporary.c_str(), AT_SYMLINK_FOLLOW) == 0;
}

bool FileReplacement::Write(std::string_view bytes) {
    return file >= 0 && WriteAll(file, bytes);
}

bool FileReplacement::Finish() {
    if (file < 0 || fsync(file) != 0 || !GiveName() || rename(temporary.c_str(), path.c_str()) != 0) return false;
    close(std::exchange(file, -1));
    SyncFolder(FolderOf(path));
    return true;
}

void RemoveUnfinishedFiles(const std::filesystem::path& folder) {
    std::error_code error;
    for (std::filesystem::recursive_directory_iterator entry(folder, error), end; entry != end;
         entry.increment(error)) {
        std::error_code isGone;
        if (entry->path().extension() == kUnfinished) std::filesystem::remove(entry->path(), isGone);
    }
}

bool StaysBelow(const std::filesystem::path& path) {
    return path.is_relative() && std::ranges::find(path, "..") == path.end();
}

}  // namespace engine
