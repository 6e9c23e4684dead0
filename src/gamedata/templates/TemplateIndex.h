#pragma once

#include "core/runtime/Debug.h"
#include "gamedata/templates/OrderedMap.h"

#include <flatbuffers/flatbuffers.h>
#include <functional>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

namespace game {

template <class Row>
using Rows = flatbuffers::Vector<flatbuffers::Offset<Row>>;

/// Makes a template of each row; a table that wasn't sent has none. A parser that can't use a row gives nothing for it,
/// and says why in the log.
template <class Row, class Parse>
auto ReadRows(const Rows<Row>* rows, const Parse& parse) {
    using Template = typename decltype(std::optional(parse(std::declval<const Row&>())))::value_type;
    std::vector<std::shared_ptr<Template>> templates;
    if (!rows) return templates;
    templates.reserve(rows->size());
    for (const Row* row : *rows) {
        if (std::optional made = parse(*row)) templates.push_back(std::make_shared<Template>(*std::move(made)));
    }
    return templates;
}

/// A table's templates by their keys, in the order of the table. Reading it anew replaces them all, and those that were
/// handed out stay as they are.
template <class Key, class Template>
class TemplateIndex {
public:
    /// The key is a member of the template, or a function of it. When two rows have the same one the later row counts,
    /// and the error is logged with the key for its {0}, unless it is empty.
    template <class Row, class Parse, class GetKey>
    void Read(const Rows<Row>* rows, const Parse& parse, const GetKey& getKey, std::string_view duplicateError) {
        OrderedMap<Key, std::shared_ptr<Template>> read;
        for (auto& made : ReadRows(rows, parse)) {
            const Key key = std::invoke(getKey, *made);
            if (!read.Set(key, std::move(made)) && !duplicateError.empty()) QZ::Debug::LogError(duplicateError, key);
        }
        templates = std::move(read);
    }

    /// Null when there is none.
    std::shared_ptr<const Template> Find(const Key& key) const {
        auto* found = templates.Find(key);
        return found ? *found : nullptr;
    }
    /// The same, but it logs the warning with the key for its {0}.
    std::shared_ptr<const Template> Get(const Key& key, std::string_view warning) const {
        auto found = Find(key);
        if (!found) QZ::Debug::LogWarning(warning, key);
        return found;
    }

    /// Pairs of keys and templates. Only their manager may change these, when the player switches the language.
    auto begin() const { return templates.begin(); }
    auto end() const { return templates.end(); }
    size_t Size() const { return templates.Size(); }

private:
    OrderedMap<Key, std::shared_ptr<Template>> templates;
};

}  // namespace game
