#pragma once

#include "core/runtime/Debug.h"
#include "gamedata/templates/tables/OrderedMap.h"
#include "gamedata/templates/tables/Rows.h"
#include "gamedata/templates/tables/TemplateId.h"

#include <functional>
#include <ranges>
#include <string_view>

namespace game {

/// A table's templates by their keys, in the order of the table. Reading the table again replaces all templates; those
/// that were handed out stay as they are.
template <class Key, class Template>
class TemplateIndex {
public:
    /// The key is a member of the template, or a function of it. When two rows have the same one the later row counts,
    /// and the error is logged with the key for its {0}, unless it is empty.
    template <class Row, class Parse, class GetKey>
    void Read(const Rows<Row>* rows, const Parse& parse, const GetKey& getKey, std::string_view duplicateError) {
        TemplateIndex read;
        read.Add(rows, parse, getKey, duplicateError);
        *this = std::move(read);
    }
    /// The same for a further table, whose templates come behind those that are there.
    template <class Row, class Parse, class GetKey>
    void Add(const Rows<Row>* rows, const Parse& parse, const GetKey& getKey, std::string_view duplicateError) {
        for (const auto& made : ReadRows(rows, parse)) Set(std::invoke(getKey, *made), made, duplicateError);
    }
    void Set(const Key& key, const std::shared_ptr<const Template>& made, std::string_view duplicateError) {
        if (!templates.Set(key, made) && !duplicateError.empty()) QZ::Debug::LogError(duplicateError, key);
    }
    /// Sorts the templates by their keys.
    void Sort() { templates.Sort(); }

    /// Null when there is none.
    std::shared_ptr<const Template> Find(const Key& key) const {
        auto* found = templates.Find(key);
        return found ? *found : nullptr;
    }
    std::shared_ptr<const Template> Find(const TemplateId& id) const
        requires std::same_as<Key, int32_t>
    {
        return id.Number() ? Find(*id.Number()) : nullptr;
    }
    /// The same, but it logs the warning with the key for its {0}.
    template <class AnyKey>
    std::shared_ptr<const Template> Get(const AnyKey& key, std::string_view warning) const {
        auto found = Find(key);
        if (!found) QZ::Debug::LogWarning(warning, key);
        return found;
    }

    /// For anything but the key: wings.FindFirst([](const auto& wing) { return wing.WingLevel == 1; })
    template <class Fits>
    std::shared_ptr<const Template> FindFirst(const Fits& fits) const {
        return game::FindFirst(std::views::values(templates), fits);
    }
    template <class Fits>
    Templates<Template> FindAll(const Fits& fits) const {
        return game::FindAll(std::views::values(templates), fits);
    }
    Templates<Template> GetAll() const {
        const auto all = std::views::values(templates);
        return {all.begin(), all.end()};
    }
    /// When the player has switched the language: tasks.ChangeAll([](auto& task) { task.name = …; })
    template <class Change>
    void ChangeAll(const Change& change) {
        game::ChangeAll(std::views::values(templates), change);
    }

    /// Pairs of keys and templates.
    auto begin() const { return templates.begin(); }
    auto end() const { return templates.end(); }
    size_t Size() const { return templates.Size(); }

private:
    OrderedMap<Key, std::shared_ptr<const Template>> templates;
};

}  // namespace game
