/*
 * Parses comma-separated tables of name parts and draws random names from them. ReadRows does the
 * splitting for both table classes, whose Read methods pick their own columns and append the rows.
 * The Chinese table relies on its order: entries below FirstNameCount are family names, the rest
 * are given names. A second Read without Clear would therefore mix the two ranges.
 */
#include "account/names/NameFile.h"

#include "core/runtime/Debug.h"
#include "engine/base/maths/Random.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"

namespace game {

static std::vector<std::vector<std::string>> ReadRows(std::string_view data) {
    std::vector<std::vector<std::string>> rows;
    bool isHeader = true;
    for (const std::string& line : Split(Replace(data, "\r\n", "\n"), '\n')) {
        // Empty lines don't use up the header flag, so the first line with content is the one
        // skipped.
        if (line.empty() || std::exchange(isHeader, false)) continue;
        std::vector<std::string> fields = Split(line, ',');
        // A short row ends the table, and rows after it are dropped. Callers can thus read
        // fields[4] unchecked.
        if (fields.size() < 5) break;
        rows.push_back(std::move(fields));
    }
    return rows;
}

void ZH_CN_NameFile::Read(std::string_view data) {
    constexpr int32_t kFamilyName = 1;
    for (const auto& fields : ReadRows(data)) {
        if (ParseInt32(fields[1]) == kFamilyName) ++FirstNameCount;
        NameArray.push_back({.context = fields[2], .sex = ParseInt32(fields[4]).value_or(0)});
    }
}

std::string ZH_CN_NameFile::DrawGivenName(bool isfemale) const {
    constexpr int kMostDraws = 50, kMale = 1, kFemale = 2;
    const int count = int(NameArray.size());
    // Also catches an empty table, where both numbers are 0.
    if (FirstNameCount >= count) {
        QZ::Debug::LogError("Index is Out of Name Array ={0}", count);
        return "";
    }
    // Draws until the sex matches. The limit ends the loop if no given name fits, and the result
    // is then empty.
    for (int draw = 0; draw < kMostDraws; ++draw) {
        const NameEntry& entry = NameArray[GetRandom().Range(FirstNameCount, count)];
        if (entry.sex == (isfemale ? kFemale : kMale)) return entry.context;
    }
    return "";
}

std::string ZH_CN_NameFile::RandomName(bool isfemale) const {
    const std::string givenName = DrawGivenName(isfemale);
    return FirstNameCount > 0 ? NameArray[GetRandom().Range(0, FirstNameCount)].context + givenName : givenName;
}

void EN_NameFile::Read(std::string_view data) {
    for (const auto& fields : ReadRows(data)) NameArray.push_back({fields[1], fields[2], fields[3], fields[4]});
}

std::string EN_NameFile::RandomName(bool) const {
    if (NameArray.empty()) return "";
    const auto draw = [this]() -> const NameEntry& { return NameArray[GetRandom().Range(0, int(NameArray.size()))]; };
    // Form 0 adds a prefix, form 1 a postfix, and form 2 leaves the two parts alone.
    const int form = GetRandom().Range(0, 3);
    std::string core = draw().FirstName;
    core += draw().LastName;
    if (form == 0) return draw().Prefix + core;
    const std::string postfix = form == 1 ? draw().Postfix : "";
    // Only add the dot if there is a postfix: names must not end with a dot.
    return postfix.empty() ? core : core + "·" + postfix;
}

}  // namespace game
