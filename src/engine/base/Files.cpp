#include "engine/base/Files.h"

#include <cerrno>
#include <cstdlib>
#include <fcntl.h>
#include <unistd.h>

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
    const std::filesystem::path folder = path.has_parent_path() ? path.parent_path() : ".";
    std::error_code error;
    std::filesystem::create_directories(folder, error);

    // A name of its own for each call, so that two writers of one file don't mix their content.
    std::string temporary = path.string() + ".XXXXXX";
    const Descriptor file(mkostemp(temporary.data(), O_CLOEXEC));
    if (file.number < 0) return false;

    const bool done =
        WriteAll(file.number, bytes) && fsync(file.number) == 0 && rename(temporary.c_str(), path.c_str()) == 0;
    if (done) SyncFolder(folder);
    else unlink(temporary.c_str());
    return done;
}

}  // namespace engine
