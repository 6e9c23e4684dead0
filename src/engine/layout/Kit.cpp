/*
 * Gathers the lines of the loaded kit files into parts, constants and sprite rules that layouts
 * look up by name. The asset reader turns a file into lines, the constructor hands them to Add,
 * and Evaluate turns words into values. Add evaluates a constant at once, so a constant that
 * refers to another must come after it.
 */
#include "engine/layout/Kit.h"

#include "engine/assets/AssetReader.h"
#include "engine/assets/DataFile.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"

namespace engine {

namespace {

class KitFile : public Asset {
    DESCRIBE(KitFile, Asset)
public:
    std::vector<LayoutLine> lines;
};
DESCRIBE_MEMBERS(KitFile)

const AssetReader kitFiles({".kit"}, [](AssetFile& file) -> std::unique_ptr<KitFile> {
    auto kit = std::make_unique<KitFile>();
    kit->lines = ParseLayoutFile(file.path, file.bytes);
    return kit;
});

// Judges by the first character: "12px" counts as JSON and goes to the parser, while "px12" and an
// empty word stay text.
bool IsJson(std::string_view word) {
    return word.find_first_of("\"[{-0123456789") == 0 || word == "true" || word == "false" || word == "null";
}

}  // namespace

const Kit& Kit::Get() {
    static Global<Kit> kit;
    // Somebody may have asked before the packaged resources were added.
    if (kit->parts.empty()) *kit = Kit();
    return *kit;
}

Kit::Kit() {
    for (const KitFile* file : LoadAssets<KitFile>("UI")) {
        for (const LayoutLine& line : file->lines) Add(line);
    }
}

void Kit::Add(const LayoutLine& line) {
    if (line.names.size() != 1) return line.Refuse("expected one name and a colon");
    const std::string& name = line.names[0];
    if (name == "sprites" || name == "defaultSprites") {
        // Rules of a feature go in front, so "sprites" A, "defaultSprites" D and "sprites" B give
        // B, A, D, whatever the order of the files.
        const auto place = name == "sprites" ? spriteRules.begin() : spriteRules.end();
        spriteRules.insert(place, line.children.begin(), line.children.end());
    } else if (parts.contains(name) || constants.Contains(name)) {
        line.Refuse(name + " is defined twice");
    } else if (!name.starts_with('$')) {
        parts.emplace(name, line);
    } else if (line.words.size() != 1) {
        line.Refuse("a constant has one value");
    } else {
        constants.Set(name, Evaluate(line.words[0], line));
    }
}

const LayoutLine* Kit::FindPart(std::string_view name) const {
    const auto found = parts.find(name);
    return found == parts.end() ? nullptr : &found->second;
}

Value Kit::Evaluate(const std::string& word, const LayoutLine& line) const {
    if (word.starts_with('$')) {
        if (!constants.Contains(word)) line.Refuse("there is no constant " + word);
        return constants[word];
    }
    if (!IsJson(word)) return word;
    // The word is wrapped as a member, so 12 is parsed as {"value": 12} and taken out again.
    const auto parsed = ParseDataFile(line.place + ": " + word, "{\"value\": " + word + "}");
    return parsed ? (*parsed)["value"] : Value();
}

}  // namespace engine
