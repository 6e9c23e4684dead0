#pragma once

#include "engine/base/Macros.h"

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace engine {

/// The names of an enumeration's members, in their order.
class EnumNames {
public:
    struct Member {
        std::string_view name;
        int32_t value;
    };

    /// Takes the members' source text, as in "None = 0, Campaign", and their values.
    EnumNames(std::string_view definition, std::initializer_list<int32_t> values);

    const std::vector<Member>& Members() const { return members; }
    /// The first name of the value, or "" when no member has it.
    std::string_view NameOf(int32_t value) const;
    /// The value of a name in any letter case, or of a number. "Head, Hand" gives the bits of both.
    std::optional<int32_t> Parse(std::string_view text) const;
    /// True for a member's value and, when the members are single bits (1, 2, 4 …), for several together.
    bool Has(int32_t value) const;

private:
    std::vector<Member> members;
};

/// An enumeration that was defined with ENUM.
template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E value) {
    { NamesOf(value) } -> std::same_as<const EnumNames&>;
};

/// The member's name, or the number when no member has it.
template <NamedEnum E>
std::string ToText(E value) {
    auto name = NamesOf(value).NameOf(static_cast<int32_t>(value));
    return name.empty() ? std::to_string(static_cast<int32_t>(value)) : std::string(name);
}

/// The member of a name in any letter case, or of a number; nothing when the text is neither.
template <NamedEnum E>
std::optional<E> ParseEnum(std::string_view text) {
    auto value = NamesOf(E()).Parse(text);
    return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

/// Reads a member's value from its definition: in "(EnumMember)Arena = 4" the assignment is swallowed.
struct EnumMember {
    template <class E>
    constexpr explicit EnumMember(E member) : value(static_cast<int32_t>(member)) {}
    template <class T>
    constexpr EnumMember operator=(T) const {
        return *this;
    }
    constexpr operator int32_t() const { return value; }
    int32_t value;
};

}  // namespace engine

/// Defines an enumeration whose members have names at run time, at namespace scope:
///
///     ENUM(eBattleType, None = 0, Campaign, Arena = 4)
#define ENUM(Name, ...)                                                                                         \
    enum class Name : int32_t { __VA_ARGS__ };                                                                  \
    [[maybe_unused]] inline const engine::EnumNames& NamesOf(Name) {                                            \
        using enum Name;                                                                                        \
        static const engine::EnumNames names(#__VA_ARGS__, {ENGINE_FOR_EACH(ENGINE_ENUM_MEMBER, __VA_ARGS__)}); \
        return names;                                                                                           \
    }
#define ENGINE_ENUM_MEMBER(member) (engine::EnumMember) member,
