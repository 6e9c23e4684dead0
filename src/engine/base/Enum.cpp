#include "engine/base/Enum.h"

#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"

#include <algorithm>
#include <bit>

namespace engine {

EnumNames::EnumNames(std::string_view definition, std::initializer_list<int32_t> values) {
    for (int32_t value : values) {
        size_t end = definition.find(',');
        std::string_view member = definition.substr(0, end);
        member = Trim(member.substr(0, member.find('=')));
        members.push_back({member, value});
        definition.remove_prefix(end == std::string_view::npos ? definition.size() : end + 1);
    }
}

std::string_view EnumNames::NameOf(int32_t value) const {
    for (const Member& member : members) {
        if (member.value == value) return member.name;
    }
    return "";
}

std::optional<int32_t> EnumNames::Parse(std::string_view text) const {
    if (const auto number = ParseInt32(text)) return number;
    int32_t value = 0;
    while (true) {
        const size_t comma = text.find(',');
        const std::string_view name = Trim(text.substr(0, comma));
        const auto member =
            std::ranges::find_if(members, [&](const Member& member) { return EqualsIgnoringCase(member.name, name); });
        if (member == members.end()) return std::nullopt;
        value |= member->value;
        if (comma == std::string_view::npos) return value;
        text.remove_prefix(comma + 1);
    }
}

bool EnumNames::Has(int32_t value) const {
    uint32_t bits = 0;
    bool areBits = true;
    for (const Member& member : members) {
        if (member.value == value) return true;
        bits |= member.value;
        areBits &= std::popcount(uint32_t(member.value)) <= 1;
    }
    // 0, 1 and 2 are more likely to be counted.
    return areBits && bits >= 4 && (value & ~bits) == 0;
}

}  // namespace engine
