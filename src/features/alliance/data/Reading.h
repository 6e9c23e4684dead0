#pragma once

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "features/alliance/data/Nodes.h"

namespace game {

// Read one field of a node. If the key is missing, the field keeps its value.
inline void ReadField(const Value& obj, std::string_view key, int32_t& field) {
    field = QZ::Dot::Integer(key, obj, field);
}

inline void ReadField(const Value& obj, std::string_view key, int64_t& field) {
    field = QZ::Dot::Long(key, obj, field);
}

inline void ReadField(const Value& obj, std::string_view key, double& field) {
    field = QZ::Dot::Double(key, obj, field);
}

inline void ReadField(const Value& obj, std::string_view key, bool& field) {
    field = QZ::Dot::Bool(key, obj, field);
}

inline void ReadField(const Value& obj, std::string_view key, std::string& field) {
    field = QZ::Dot::String(key, obj, field);
}

template <class E>
    requires std::is_enum_v<E>
void ReadField(const Value& obj, std::string_view key, E& field) {
    field = static_cast<E>(QZ::Dot::Integer(key, obj, static_cast<int32_t>(field)));
}

/// Calls visit(key, entry) for each entry of a table or a list. The key of a list entry is its index.
template <class Visit>
void ForEachEntry(const Value& entries, const Visit& visit) {
    if (const auto* table = entries.As<Table>()) {
        for (const auto& [name, entry] : *table) visit(name, entry);
    } else if (const auto* list = entries.As<List>()) {
        for (size_t index = 0; index < list->Size(); ++index) visit(ToText(index), (*list)[index]);
    }
}

template <class Key>
std::optional<Key> ParseRowKey(const std::string& text) {
    if constexpr (std::same_as<Key, std::string>) return text;
    else if constexpr (std::same_as<Key, int32_t>) return ParseInt32(text);
    else return ParseInt64(text);
}

enum class RowUpdate {
    /// Rows without an entry are removed.
    Replace,
    /// New rows are appended, rows with a null entry are removed, and other rows are kept.
    Merge
};

/// Updates rows from the server's entries, whose names are the rows' keys. read(row, entry) fills a new or existing
/// row.
template <class Row, class Key, class Owner, class Read>
void ReadKeyedRows(SharedRows<Row>& rows, const Value& entries, RowUpdate update, Key Owner::* member,
                   const Read& read) {
    const SharedRows<Row> former = rows;
    if (update == RowUpdate::Replace) rows.clear();
    ForEachEntry(entries, [&](const std::string& name, const Value& entry) {
        const auto key = ParseRowKey<Key>(name);
        if (!key) return QZ::Debug::LogWarning("The row \"{0}\" has no numeric key and is skipped", name);
        if (!entry) return RemoveRows(rows, member, *key);
        auto row = FindRow(former, member, *key);
        if (!row) {
            row = std::make_shared<Row>();
            (*row).*member = *key;
        }
        read(*row, entry);
        if (std::ranges::find(rows, row) == rows.end()) rows.push_back(row);
    });
}

}  // namespace game
