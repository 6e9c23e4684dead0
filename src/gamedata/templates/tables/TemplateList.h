#pragma once

#include "gamedata/templates/tables/Rows.h"

#include <algorithm>

namespace game {

/// A table's templates in its order, for tables in which several rows can have the same key. Reading the table again
/// replaces all templates; those that were handed out stay as they are.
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

    const Templates<Template>& GetAll() const { return templates; }
    /// levels.FindFirst([&](const auto& row) { return row.level == level; })
    template <class Fits>
    std::shared_ptr<const Template> FindFirst(const Fits& fits) const {
        return game::FindFirst(templates, fits);
    }
    template <class Fits>
    Templates<Template> FindAll(const Fits& fits) const {
        return game::FindAll(templates, fits);
    }
    /// When the player has switched the language: titles.ChangeAll([](auto& title) { title.name = …; })
    template <class Change>
    void ChangeAll(const Change& change) {
        game::ChangeAll(templates, change);
    }

private:
    Templates<Template> templates;
};

}  // namespace game
