#pragma once

#include "gamedata/templates/Rows.h"

#include <algorithm>
#include <memory>
#include <vector>

namespace game {

/// The first template that fits, or null.
template <class Template, class Templates, class Fits>
std::shared_ptr<const Template> FindFirst(const Templates& templates, const Fits& fits) {
    for (const std::shared_ptr<Template>& made : templates) {
        if (fits(*made)) return made;
    }
    return nullptr;
}
template <class Template, class Templates, class Fits>
std::vector<std::shared_ptr<const Template>> FindAll(const Templates& templates, const Fits& fits) {
    std::vector<std::shared_ptr<const Template>> found;
    for (const std::shared_ptr<Template>& made : templates) {
        if (fits(*made)) found.push_back(made);
    }
    return found;
}

/// A table's templates in its order, for tables in which several rows can have the same key. Reading it anew replaces
/// them all, and those that were handed out stay as they are.
template <class Template>
class TemplateList {
public:
    template <class Row, class Parse>
    void Read(const Rows<Row>* rows, const Parse& parse) {
        templates = ReadRows(rows, parse);
    }
    /// levels.Sort([](const auto& a, const auto& b) { return a.level < b.level; })
    template <class ComesBefore>
    void Sort(const ComesBefore& comesBefore) {
        std::ranges::stable_sort(templates, [&](const auto& a, const auto& b) { return comesBefore(*a, *b); });
    }

    /// levels.FindFirst([&](const auto& row) { return row.level == level; })
    template <class Fits>
    std::shared_ptr<const Template> FindFirst(const Fits& fits) const {
        return game::FindFirst<Template>(templates, fits);
    }
    template <class Fits>
    std::vector<std::shared_ptr<const Template>> FindAll(const Fits& fits) const {
        return game::FindAll<Template>(templates, fits);
    }

    /// Only their manager may change these, when the player switches the language.
    auto begin() const { return templates.begin(); }
    auto end() const { return templates.end(); }
    size_t Size() const { return templates.size(); }

private:
    std::vector<std::shared_ptr<Template>> templates;
};

}  // namespace game
