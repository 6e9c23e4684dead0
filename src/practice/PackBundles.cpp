/*
 * Builds in memory what an update server offers: one compressed file for each subfolder and a JSON
 * list that describes them. PackBundles reads a subfolder once and gives the same files to
 * MakeBundle and Describe, so that the bundle and its entry agree.
 */
#include "practice/PackBundles.h"

#include "core/bytes/Digest.h"
#include "core/bytes/Encoding.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/assets/AssetReader.h"
#include "engine/assets/Bundle.h"
#include "engine/base/system/Files.h"
#include "engine/base/text/Text.h"

#include <set>
#include <stdexcept>
#include <zlib.h>

namespace practice {

using namespace QZ;
namespace fs = std::filesystem;

// compressBound gives the largest possible size for the buffer. Then compress overwrites size with
// the real length, and the unused rest is cut off.
static std::string Compress(std::string_view bytes) {
    uLongf size = compressBound(bytes.size());
    std::string packed(size, '\0');
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(bytes.data()),
             bytes.size());
    packed.resize(size);
    return packed;
}

// The keys are paths relative to the folder, with forward slashes on every platform. A single
// unreadable file ends the packing with an exception.
static std::map<std::string, std::string> ReadFiles(const fs::path& folder) {
    std::map<std::string, std::string> files;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (!entry.is_regular_file()) continue;
        const auto bytes = ReadFile(entry);
        if (!bytes) throw std::runtime_error("can't read " + entry.path().string());
        files.emplace(entry.path().lexically_relative(folder).generic_string(), *bytes);
    }
    return files;
}

/// Returns the bundle's entry in the list, without the values from "bundles.json".
static Table Describe(const std::string& name, const std::map<std::string, std::string>& files) {
    List names;
    List paths;
    for (const auto& [file, bytes] : files) {
        // Without a slash, rfind returns npos, and adding 1 wraps to 0, so the whole path is the
        // name.
        const size_t start = file.rfind('/') + 1;
        size_t ending = 0;
        // Files without a known ending stay in the bundle, but aren't listed. If the ending of
        // "icons/a.png" is found at 1, the name is "a" and the path ends with "icons/a".
        if (!AssetReader::Find(std::string_view(file).substr(start), ending)) continue;
        names.Add(file.substr(start, ending));
        paths.Add("Assets/Resources/" + file.substr(0, start + ending));
    }
    return {{"BundleName", name}, {"Includes", names}, {"Paths", paths}, {"Version", 1}};
}

std::map<std::string, std::string> PackBundles(const fs::path& folder) {
    const Table more = Dot::Object("", JSON::Parse(ReadFile(folder / "bundles.json").value_or("")));
    std::map<std::string, std::string> packed;
    List list;
    // The set sorts the folders, because a directory iterator has no defined order and the list
    // would vary.
    for (const fs::path& source : std::set<fs::path>(fs::directory_iterator(folder), {})) {
        if (!fs::is_directory(source)) continue;
        const std::string name = source.filename();
        const std::map<std::string, std::string> files = ReadFiles(source);
        const std::string bundle = MakeBundle(files);
        const std::string& file = packed[ToLower(name) + ".cz"] = Compress(bundle);
        Table info = Describe(name, files);
        // The hash is that of the bundle before compression, whereas the size below counts the
        // compressed bytes.
        info.Set("MD5", Encoding::ToHexString(Digest::MD5().Hash(bundle)));
        info.Set("Size", file.size());
        // Comes last, so that "bundles.json" can overwrite the computed values too.
        for (const auto& [member, value] : Dot::Object("", more[name])) info.Set(member, value);
        list.Add(info);
    }
    packed["BundleShipInfo.json"] = JSON::Stringify(list).value();
    return packed;
}

}  // namespace practice
