/*
 * Keeps the server's tuning values as one merged table and reads them by dotted paths. Connecting
 * starts a fetch, and OnRefresh rebuilds the table from the reply, so values of an earlier login
 * don't linger. Apply walks the described fields of an object along the same paths, through
 * records and sequences, and overwrites those that have a value.
 */
#include "content/data/TuningManager.h"

#include "core/json/Dot.h"
#include "core/json/Serialization.h"
#include "core/runtime/Debug.h"
#include "core/util/StringUtil.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(TuningManager)

void TuningManager::Refresh() {
    api.Fetch({this, &TuningManager::OnRefresh});
}

void TuningManager::OnRefresh(const std::string& error, const Value& list) {
    if (!error.empty()) return FatalError(error);
    State = SubSystemState::Connected;
    data = Table();
    // Later tables win value by value: a.x = 1 and a.y = 2, followed by a.y = 3.5, give 1 and 3.5.
    for (const Value& values : Dot::Array("", list)) {
        if (values.As<Table>()) Dot::DeepCopy(values, data);
    }
    Debug::Log("TuningManager: Got data: {0}", data);
}

std::string TuningManager::GetString(std::string_view name, std::string_view otherwise) const {
    return Dot::String(name, data, otherwise);
}

int32_t TuningManager::GetInt(std::string_view name, int32_t otherwise) const {
    return Dot::Integer(name, data, otherwise);
}

bool TuningManager::GetBool(std::string_view name, bool otherwise) const {
    return Dot::Bool(name, data, otherwise);
}

float TuningManager::GetFloat(std::string_view name, float otherwise) const {
    return Dot::Single(name, data, otherwise);
}

void TuningManager::ApplyFields(const Class& type, void* instance, const std::string& name) const {
    const auto* info = Serialization::GetClassInfo(type);
    if (!info) return;
    for (const auto& [key, field] : info->fields)
        ApplyField(*field.type, field.address(instance), name + "." + StringUtil::SafeKey(key));
}

void TuningManager::ApplyField(const FieldType& type, void* field, const std::string& path) const {
    if (type.kind == FieldType::Kind::Record) return ApplyFields(*type.target(), field, path);
    if (type.kind == FieldType::Kind::Sequence) {
        // A sequence keeps its length. A list of values may be shorter, and a table is looked up
        // by index: with "1" and "3" for three items, item 1 is set and "3" is never reached.
        size_t count = Dot::Array("", type.get(field)).Size();
        if (auto* values = Dot::Find(path, data).As<List>()) count = std::min(count, values->Size());
        for (size_t i = 0; i < count; ++i) ApplyField(*type.item(), type.itemAt(field, i), path + "." + ToText(i));
        return;
    }
    if (const Value& value = Dot::Find(path, data)) Serialization::InternalDeserialize(value, type, field);
}

}  // namespace QZ::Lumox
