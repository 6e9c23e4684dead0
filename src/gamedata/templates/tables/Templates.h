#pragma once

#include <memory>
#include <ranges>
#include <type_traits>
#include <vector>

namespace game {

/// Templates as their managers hand them out. They stay as they are when the server delivers new ones; only their texts
/// follow the player's language.
template <class Template>
using Templates = std::vector<std::shared_ptr<const Template>>;

/// The first template that fits, or null.
template <std::ranges::range Range, class Fits>
std::ranges::range_value_t<Range> FindFirst(const Range& templates, const Fits& fits) {
    for (const auto& made : templates) {
        if (fits(*made)) return made;
    }
    return nullptr;
}

template <std::ranges::range Range, class Fits>
std::vector<std::ranges::range_value_t<Range>> FindAll(const Range& templates, const Fits& fits) {
    std::vector<std::ranges::range_value_t<Range>> found;
    for (const auto& made : templates) {
        if (fits(*made)) found.push_back(made);
    }
    return found;
}

/// Edits templates that were handed out, which only their manager may do.
template <std::ranges::range Range, class Change>
void ChangeAll(const Range& templates, const Change& change) {
    using Template = std::ranges::range_value_t<Range>::element_type;
    for (const auto& made : templates) change(const_cast<std::remove_const_t<Template>&>(*made));
}

}  // namespace game
