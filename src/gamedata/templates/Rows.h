#pragma once

#include "gamedata/templates/OrderedMap.h"
#include "gamedata/templates/Templates.h"

#include <concepts>
#include <flatbuffers/flatbuffers.h>
#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

/// Reads what the server's tables hold. Anything in them may be absent, and then reads as empty; for a text there is
/// flatbuffers' own GetString.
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

/// Many tables have their ids as texts. For one that is no number there is nothing, and the log says that the row is
/// left out, and from which table.
std::optional<int32_t> GetId(const flatbuffers::String* id, std::string_view table);
/// Other numbers that are texts: 0 for one that is none.
int32_t GetNumber(const flatbuffers::String* text);

/// The parts of a text with commas between them: none for an empty text.
std::vector<std::string> GetParts(const flatbuffers::String* text);

/// The items in a row's columns, and how many, up to the first place that is empty. When an item stands there twice the
/// later number counts, and the error is logged with the item for its {0}.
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
