#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"
#include "engine/base/text/Numbers.h"

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace game {

/// The id of a template. Callers have it as a number or as a text; a text that isn't a number matches no template.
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
