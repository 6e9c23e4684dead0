#pragma once

#include "core/Names.h"
#include "engine/base/Numbers.h"
#include "engine/base/Value.h"

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace game {

/// Whose template a caller wants. Ids arrive as numbers and as texts; a text that holds no number is nobody's.
class TemplateId {
public:
    TemplateId(int32_t number) : number(number) {}
    template <std::convertible_to<std::string_view> Text>
    TemplateId(const Text& id) : text(id), number(ParseInt32(text)) {}

    const std::optional<int32_t>& Number() const { return number; }
    /// For log lines: the id as the caller has it.
    operator Value() const { return number ? Value(*number) : Value(std::string(text)); }

private:
    std::string_view text;
    std::optional<int32_t> number;
};

}  // namespace game
