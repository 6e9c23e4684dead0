#pragma once

#include "engine/base/Value.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

/// Small values that outlast the program, in a file of the persistent folder, once Save() was called. A key that is
/// missing, or holds another kind of value, reads as the given default.
class Settings {
public:
    Settings();

    int32_t GetInt(std::string_view key, int32_t otherwise = 0) const;
    float GetFloat(std::string_view key, float otherwise = 0) const;
    std::string GetText(std::string_view key, std::string_view otherwise = "") const;

    void SetInt(std::string_view key, int32_t value) { values.Set(key, value); }
    /// Throws for what is no number.
    void SetFloat(std::string_view key, float value);
    void SetText(std::string_view key, std::string_view text) { values.Set(key, text); }

    bool Has(std::string_view key) const { return values.Contains(key); }
    void Delete(std::string_view key) { values.Remove(key); }
    void DeleteAll() { values.Clear(); }

    /// False when the file can't be written, which is logged.
    bool Save() const;

private:
    Table values;
};

Settings& GetSettings();

}  // namespace engine
