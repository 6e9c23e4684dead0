/*
 * Splits a line of chat at its leading separators and fills the message fields from the pieces. A
 * line with too few pieces leaves the object at its defaults.
 */
#include "dungeon/social/ChatData.h"

#include <vector>

namespace QZ::Lumox {

namespace {

/// The last field keeps its separators. Empty when there are fewer fields.
std::vector<std::string> ReadFields(std::string_view line, size_t count) {
    std::vector<std::string> fields;
    // Stops one piece short of count, so with a count of 3 the line "12|Bo|a|b" gives "12", "Bo"
    // and "a|b".
    while (fields.size() + 1 < count) {
        const size_t end = line.find(ChatData::kSeparator);
        if (end == std::string_view::npos) return {};
        fields.emplace_back(line.substr(0, end));
        line.remove_prefix(end + 1);
    }
    fields.emplace_back(line);
    return fields;
}

}  // namespace

ChatData::ChatData(std::string_view line) {
    const auto fields = ReadFields(line, 3);
    if (fields.empty()) return;
    FromUserid = Id(Value(fields[0]));
    FromName = fields[1];
    Message = fields[2];
}

PrivateChatData::PrivateChatData(std::string_view line) {
    const auto fields = ReadFields(line, 4);
    if (fields.empty()) return;
    FromUserid = Id(Value(fields[0]));
    FromName = fields[1];
    ToUserId = Id(Value(fields[2]));
    Message = fields[3];
}

}  // namespace QZ::Lumox
