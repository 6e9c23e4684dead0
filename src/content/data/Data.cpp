/*
 * Remembers which values of a document are stored already and finds those that still need saving.
 * Values are compared as JSON text, so later edits to a shared tree don't hide a change.
 */
#include "content/data/Data.h"

#include "core/bytes/SecurePrefs.h"
#include "core/json/JSON.h"
#include "core/runtime/Debug.h"

namespace QZ::Lumox {

static Value MakeFragment(const Value& value) {
    return Value::Of(JSON::Fragment{JSON::Stringify(value).value()});
}

static bool Equal(const Value& a, const Value& b) {
    return JSON::Stringify(a) == JSON::Stringify(b);
}

void Data::StoreResult(const Value& values, bool full) {
    auto* table = values.As<Table>();
    // Anything but a table, such as missing settings in Load(), changes nothing and leaves
    // fullFetch alone.
    if (!table) return;
    fullFetch |= full;
    for (const auto& [key, value] : *table) {
        data.Set(key, value);
        fragments.Set(key, MakeFragment(value));
    }
}

Table Data::Delta(const Table& values) const {
    Table delta;
    for (const auto& [key, value] : values) {
        const Value fragment = MakeFragment(value);
        const Value* saved = fragments.Find(key);
        if (saved && Equal(*saved, fragment)) Debug::Log("skipping save for key: {0}", key);
        else delta.Set(key, fragment);
    }
    return delta;
}

void Data::TakeBack(const Table& delta) {
    for (const auto& [key, fragment] : delta) {
        // If a newer value was stored while this save was failing, the fragments differ and the
        // newer mark stays.
        if (Equal(fragments[key], fragment)) fragments.Remove(key);
    }
}

void Data::Save(std::string_view key) const {
    SecurePrefs::SetJSON(key, fragments);
}

void Data::Load(std::string_view key) {
    StoreResult(SecurePrefs::GetJSON(key), true);
}

}  // namespace QZ::Lumox
