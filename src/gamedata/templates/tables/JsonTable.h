#pragma once

#include "core/Names.h"
#include "core/runtime/Debug.h"
#include "engine/base/Class.h"
#include "engine/base/Value.h"
#include "gamedata/templates/tables/Templates.h"

#include <algorithm>
#include <functional>
#include <string_view>

namespace game {

/// The list at a key of the document, or null, with both errors.
const List* FindRows(const Value& document, std::string_view key, std::string_view missing, std::string_view failed);
/// Sets the fields of a described record from the row's entries of the same names.
void ReadFields(const Value& row, const Class& type, void* record);

/// The templates of a table that comes as JSON, a list of objects, by ascending ids. Template is a described record,
/// and id the member that holds its id.
template <class Template, auto id = &Template::id>
class JsonTable {
public:
    /// False, and no change, when the document has no such list; then it logs what is missing and what failed.
    bool Read(const Value& document, std::string_view key, std::string_view missing, std::string_view failed) {
        const List* rows = FindRows(document, key, missing, failed);
        if (!rows) return false;
        templates.clear();
        for (const Value& row : *rows) {
            Template made;
            ReadFields(row, Template::StaticClass(), &made);
            if constexpr (requires { made.ReadMore(row); }) made.ReadMore(row);
            templates.push_back(std::make_shared<const Template>(std::move(made)));
        }
        std::ranges::stable_sort(templates, {}, GetId);
        return true;
    }

    /// Null, with the warning, when there is none. The id is the warning's {0}.
    std::shared_ptr<const Template> Get(int32_t wanted, std::string_view warning) const {
        const auto found = std::ranges::lower_bound(templates, wanted, {}, GetId);
        if (found != templates.end() && GetId(*found) == wanted) return *found;
        QZ::Debug::LogWarning(warning, wanted);
        return nullptr;
    }
    const Templates<Template>& GetAll() const { return templates; }

private:
    static int32_t GetId(const std::shared_ptr<const Template>& made) { return std::invoke(id, *made); }

    Templates<Template> templates;
};

}  // namespace game
