/*
 * Parses string files line by line into a map from id to text and status, which the lookups then
 * search.
 */
#include "content/texts/LocFile.h"

#include "core/runtime/Debug.h"
#include "engine/base/text/Text.h"

namespace QZ {

static std::string ReadEscapes(std::string_view text) {
    // Runs after the file is split, so an escaped line break can't cut an entry in two.
    return Replace(Replace(text, "\\n", "\n"), "\\t", "\t");
}

Table LocFile::Read(std::string_view data) {
    Table read;
    for (const std::string& line : Split(Replace(data, "\r\n", "\n"), '\n')) {
        const size_t comma = line.find(',');
        if (comma == line.npos || !line.starts_with("ID_")) continue;
        const std::vector<std::string> key = Split(line.substr(0, comma), '|');
        const auto status = key.size() > 1 ? ParseEnum<LocStatus>(key[1]) : LocStatus::Source;
        if (!status) {
            Debug::LogError("{0} is left out: there is no status {1}", key[0], key[1]);
            continue;
        }
        // Only the first comma separates, and blanks stay: "ID_A, a,b" gives " a,b".
        const std::string text = ReadEscapes(std::string_view(line).substr(comma + 1));
        texts[key[0]] = {text, *status};
        // The result also holds unfinished texts, whose status is kept only in the map.
        read.Set(key[0], text);
    }
    return read;
}

const LocFile::Text* LocFile::Find(const std::string& id) const {
    const auto found = texts.find(id);
    return found == texts.end() ? nullptr : &found->second;
}

std::string LocFile::NextId(std::string_view prefix) const {
    // Fills gaps: with numbers 1 and 3 taken it gives 2. The id isn't reserved until a text is
    // added.
    for (int number = 1;; ++number) {
        const std::string id = ToUpper(engine::Format("ID_{0}_{1}", prefix, number));
        if (!Find(id)) return id;
    }
}

}  // namespace QZ
