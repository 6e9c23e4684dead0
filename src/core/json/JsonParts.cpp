/*
 * Reads a JSON file and merges the parts from its folder into it. Read parses the main file, Add
 * goes through the folder, and Merge joins each part recursively, changing the tree in place.
 */
#include "core/json/JsonParts.h"

#include "core/json/JSON.h"
#include "engine/base/system/Files.h"

#include <set>

namespace QZ::JsonParts {

namespace fs = std::filesystem;

static void Merge(Value& tree, const Value& added) {
    if (tree.As<Table>() && added.As<Table>()) {
        for (const auto& [name, value] : *added.As<Table>()) Merge(tree.As<Table>()->At(name), value);
    } else if (tree.As<List>() && added.As<List>()) {
        for (const Value& item : *added.As<List>()) tree.As<List>()->Add(item);
    } else {
        tree = added;
    }
}

std::optional<fs::path> Add(Value& tree, const fs::path& folder) {
    std::error_code missing;
    const fs::directory_iterator entries(folder, missing);
    // Directory order is unspecified, so the set sorts the paths. A folder that can't be opened
    // gives no entries instead of throwing.
    for (const auto& file : std::set<fs::path>(begin(entries), end(entries))) {
        if (file.extension() != ".json") continue;
        const Value part = JSON::Parse(ReadFile(file).value_or(""));
        // Parts merged before the faulty one stay in the tree; Read therefore discards it all.
        if (!part.As<Table>()) return file;
        Merge(tree, part);
    }
    return {};
}

Value Read(const fs::path& file) {
    Value tree = JSON::Parse(ReadFile(file).value_or(""));
    if (!tree.As<Table>()) return {};
    const auto faulty = Add(tree, fs::path(file).replace_extension(".d"));
    return faulty ? Value() : tree;
}

}  // namespace QZ::JsonParts
