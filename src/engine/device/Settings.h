#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Value.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>

namespace engine {

/// Small values that outlast the program, in a file of the persistent folder. A key that is missing, or holds another
/// kind of value, reads as the given default.
///
/// Changes are saved by themselves: within seconds, and at once when the program is paused or ends. Only changed keys
/// are written, since another client of the same player may have saved others meanwhile.
class Settings {
public:
    Settings();
    ~Settings();

    int32_t GetInt(std::string_view key, int32_t otherwise = 0) const;
    float GetFloat(std::string_view key, float otherwise = 0) const;
    std::string GetText(std::string_view key, std::string_view otherwise = "") const;

    void SetInt(std::string_view key, int32_t value) { Set(key, value); }
    /// Throws for what is no number.
    void SetFloat(std::string_view key, float value);
    void SetText(std::string_view key, std::string_view text) { Set(key, text); }

    bool Has(std::string_view key) const { return values.Contains(key); }
    void Delete(std::string_view key);
    void DeleteAll();

    /// Writes the file before it returns, for what mustn't be lost even in a crash. False when that fails, which is
    /// logged.
    bool Save();
    /// Called in every frame: writes the file on a thread, a while after the first change that it lacks.
    void SaveInBackground();
    /// Called once, when the file couldn't be written in the background, as on a full disk. Later tries only log that.
    Delegate<void()> onSaveFailed;

private:
    struct Writing;

    void Set(std::string_view key, const Value& value);
    void NoteChange(std::string_view key);
    void SaveAfter(double seconds);
    /// The file's present content with our changes.
    std::string MakeContent() const;

    Table values;
    /// The keys that were set to another value or deleted since the file was last written.
    std::set<std::string> changedKeys;
    /// In real time, as the clock gives it.
    std::optional<double> nextSave;
    std::unique_ptr<Writing> writing;
};

Settings& GetSettings();

}  // namespace engine
