/*
 * Reads, unpacks, checks and deletes one version of the content in its folder. The description in
 * info.txt names the packs, and for each of them Extract turns the archive into a folder with a
 * files.txt, which lists the extracted files and their sizes. Verify later reads this list and
 * compares it with the disk, so the two must agree on its form. Failures are logged and reported
 * as false or nothing.
 */
#include "content/packs/ContentPack.h"

#include "content/packs/Utf8Locale.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Debug.h"
#include "engine/base/system/Files.h"

#include <algorithm>
#include <archive.h>
#include <archive_entry.h>
#include <memory>

namespace QZ::Lumox {

namespace fs = std::filesystem;

namespace {

using Reader = std::unique_ptr<archive, int (*)(archive*)>;

/// None when there is no such file, or something else in it.
Value ReadJsonFile(const fs::path& path) {
    if (const auto text = ReadFile(path)) return JSON::ParseOrNone(*text, path.string());
    Debug::Log("failed to load json file at path: {0}", path.string());
    return {};
}

/// Some archives hold names as UTF-8, others as plain bytes. "" when there is none.
std::string GetName(archive_entry* entry) {
    const char* name = archive_entry_pathname_utf8(entry);
    if (!name) name = archive_entry_pathname(entry);
    return name ? name : "";
}

/// The library warns of a name that it can't convert, and then keeps the name's bytes.
bool IsReadable(int result) {
    return result == ARCHIVE_OK || result == ARCHIVE_WARN;
}

// Copies the current entry in blocks of 64 KB. The count is 0 at the end of the entry and negative
// on an error, so Finish is called only for an entry that was read to its end.
bool ExtractFile(archive* reader, const fs::path& target) {
    FileReplacement file(target);
    char block[64 * 1024];
    la_ssize_t count;
    while ((count = archive_read_data(reader, block, sizeof block)) > 0) {
        if (!file.Write({block, static_cast<size_t>(count)})) return false;
    }
    return count == 0 && file.Finish();
}

/// Writes "files.txt", the list of names and sizes, last: a folder without it counts as incomplete.
bool ExtractArchive(const fs::path& directory, const fs::path& archive) {
    Debug::Log("extracting {0} to {1}", archive.string(), directory.string());
    // Has to last for the whole loop, since the names are converted entry by entry.
    const Utf8Locale namesAreUtf8;
    const Reader reader(archive_read_new(), archive_read_free);
    archive_read_support_filter_gzip(reader.get());
    archive_read_support_format_tar(reader.get());
    // If opening fails, the loop is skipped and the check after it reports the error.
    int result = archive_read_open_filename(reader.get(), archive.c_str(), 64 * 1024);
    List files;
    archive_entry* entry;
    while (IsReadable(result)) {
        result = archive_read_next_header(reader.get(), &entry);
        // Folders come with their files, and links could lead anywhere.
        if (!IsReadable(result) || archive_entry_filetype(entry) != AE_IFREG) continue;
        const std::string name = GetName(entry);
        Debug::Log("extracting {0}", fs::path(name).filename().string());
        // The name is checked before anything is written for it. Files unpacked earlier stay, but
        // without files.txt the folder won't pass as complete.
        if (!StaysBelow(name) || !ExtractFile(reader.get(), directory / name)) {
            Debug::LogError("extraction failed: {0} can't be unpacked", name);
            return false;
        }
        // An entry looks like ["a.txt", 1]; VerifyFolder reads the name at "0" and the size at
        // "1".
        files.Add(List{name, archive_entry_size(entry)});
    }
    // Only a whole archive ends with ARCHIVE_EOF. One that was cut short ends the loop with an
    // error instead.
    if (result != ARCHIVE_EOF) {
        Debug::LogError("extraction failed {0}", archive_error_string(reader.get()));
        return false;
    }
    const fs::path list = directory / "files.txt";
    if (WriteFile(list, JSON::Stringify(files).value())) return true;
    Debug::LogError("failed to write json file at path: {0}", list.string());
    return false;
}

// Fails without a readable list, but passes with an empty one, which an archive without files
// leaves. It stops at the first file that doesn't match, so at most one is logged.
bool VerifyFolder(const fs::path& directory) {
    const Value files = ReadJsonFile(directory / "files.txt");
    auto* list = files.As<List>();
    return list && std::ranges::all_of(*list, [&](const Value& file) {
               const fs::path path = directory / Dot::String("0", file, "");
               if (CheckFile(path, Dot::Long("1", file, 0))) return true;
               Debug::LogError("failed verification on file  {0}", path.string());
               return false;
           });
}

}  // namespace

bool CheckFile(const fs::path& path, int64_t size) {
    std::error_code error;
    const auto found = fs::file_size(path, error);
    if (error) Debug::Log("Failed to check file {0} {1}", path.string(), error.message());
    // On an error file_size gives the highest unsigned value, which the cast turns into -1.
    // Testing the error keeps that from matching a size of -1.
    return !error && static_cast<int64_t>(found) == size;
}

// Only takes over the description and doesn't touch the disk. The version is -1 if "cl" is
// missing.
ContentPack::ContentPack(fs::path folder, const Value& info)
    : folder(std::move(folder)), version(Dot::Integer("cl", info, -1)) {
    for (const Value& file : Dot::Array("files", info)) packs.push_back(Dot::String("pack", file, ""));
}

// Needs nothing but info.txt, so an opened pack may still lack archives or files until Verify has
// passed.
std::optional<ContentPack> ContentPack::Open(const fs::path& folder) {
    const Value info = ReadJsonFile(folder / "info.txt");
    if (!info) Debug::Log("failed to load info file for content path: {0}", folder.string());
    return info ? std::optional(ContentPack(folder, info)) : std::nullopt;
}

// Stops at the first archive that fails, and leaves the packs after it as they are.
bool ContentPack::Extract() const {
    return std::ranges::all_of(
        packs, [&](const std::string& pack) { return ExtractArchive(GetFolder(pack), GetArchive(pack)); });
}

bool ContentPack::Verify() const {
    return std::ranges::all_of(packs, [&](const std::string& pack) {
        if (VerifyFolder(GetFolder(pack))) return true;
        Debug::LogWarning("pack verification failed for pack {0}", pack);
        return false;
    });
}

bool ContentPack::HasOnlyArchives() const {
    std::error_code error;
    // Without packs none_of would be true, hence the first test. A single pack folder, even an
    // incomplete one, makes the result false. Whether the archives exist isn't checked here.
    return !packs.empty() &&
           std::ranges::none_of(packs, [&](const std::string& pack) { return fs::exists(GetFolder(pack), error); });
}

void ContentPack::Delete() const {
    Debug::Log("Deleting pack {0}", folder.string());
    // With the error code, remove_all doesn't throw when something can't be deleted, and the
    // result is ignored.
    std::error_code error;
    fs::remove_all(folder, error);
}

}  // namespace QZ::Lumox
