#pragma once

#include "gamedata/templates/tables/OrderedMap.h"
#include "gamedata/templates/tables/Templates.h"

#include <concepts>
#include <flatbuffers/flatbuffers.h>
#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

/// Helpers to read rows of the server's tables. Any field may be absent, and then reads as empty. For texts,
/// flatbuffers has its own GetString.
namespace game {

template <class Row>
using Rows = flatbuffers::Vector<flatbuffers::Offset<Row>>;

/// Makes a template of each row. A parser that can't use a row gives nothing for it, and says why in the log.
template <class Row, class Parse>
auto ReadRows(const Rows<Row>* rows, const Parse& parse) {
    using Template = typename decltype(std::optional(parse(std::declval<const Row&>())))::value_type;
    Templates<Template> templates;
    if (!rows) return templates;
    templates.reserve(rows->size());
    for (const Row* row : *rows) {
        if (std::optional made = parse(*row)) templates.push_back(std::make_shared<Template>(*std::move(made)));
    }
    return templates;
}

/// Parses an id, which many tables have as text. Returns nothing if it is no number, and logs that this row of the
/// table is left out.
std::optional<int32_t> GetId(const flatbuffers::String* id, std::string_view table);
/// Parses any other number that a table has as text; 0 if it is none.
int32_t GetNumber(const flatbuffers::String* text);

/// The parts of a text with commas between them: none for an empty text.
std::vector<std::string> GetParts(const flatbuffers::String* text);

/// The item ids and counts in a row's columns, up to the first empty column. When an item stands there twice the later
/// number counts, and the error is logged with the item for its {0}.
OrderedMap<int32_t, int32_t> GetItems(std::initializer_list<std::pair<const flatbuffers::String*, int32_t>> columns,
                                      std::string_view duplicateError);

template <std::integral Number>
std::vector<Number> GetList(const flatbuffers::Vector<Number>* numbers) {
    return numbers ? std::vector<Number>(numbers->begin(), numbers->end()) : std::vector<Number>();
}
inline std::vector<std::string> GetList(const Rows<flatbuffers::String>* texts) {
    std::vector<std::string> list;
    if (!texts) return list;
    for (const auto* text : *texts) list.push_back(text->str());
    return list;
}

}  // namespace game
