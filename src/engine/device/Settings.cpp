#include "engine/device/Settings.h"

#include "engine/base/Convert.h"
#include "engine/base/Global.h"
#include "engine/base/Json.h"
#include "engine/base/system/Files.h"
#include "engine/base/system/Log.h"
#include "engine/base/system/Thread.h"
#include "engine/device/Folders.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"

#include <atomic>
#include <cmath>
#include <stdexcept>

namespace engine {

static Global<Settings> settings;

static std::filesystem::path File() {
    return GetFolders().persistent / "settings.json";
}

/// The table in the file, or nothing when it is damaged.
static std::optional<Table> Read(const std::filesystem::path& file) {
    const auto content = ReadFile(file);
    if (!content) return {};
    try {
        const Value value = ParseJson(*content);
        if (auto* table = value.As<Table>()) return *table;
    } catch (const JsonError&) {
    }
    return {};
}

static bool Write(const std::filesystem::path& file, const std::string& text) {
    if (WriteFile(file, text)) return true;
    LogError("The settings can't be saved to " + file.string() + ": their changes are lost if no later try succeeds");
    return false;
}

/// The file being written on a thread. The destructor waits for the end.
struct Settings::Writing {
    Writing(const std::filesystem::path& file, const std::string& text)
        : thread("Settings", [this, file, text] {
              Guarded("Saving the settings", [&] { isSaved = Write(file, text); });
              isDone = true;
          }) {}

    /// What the text has that the file lacks.
    std::set<std::string> changedKeys;
    /// Written before isDone.
    bool isSaved = false;
    std::atomic<bool> isDone = false;
    Thread thread;
};

static const FramePart saving(Phase::EndOfFrame, "Settings", [] {
    if (settings.Exists()) settings->SaveInBackground();
});

Settings::Settings() {
    const std::filesystem::path file = File();
    std::error_code error;
    if (!std::filesystem::exists(file, error)) return;
    if (auto stored = Read(file)) {
        values = *stored;
        return;
    }
    // Keeps the damaged file, which the next save would overwrite, so that a person can still repair it.
    std::filesystem::rename(file, file.string() + ".damaged", error);
    LogError("The settings in " + file.string() + " can't be read. They start anew, and the file is kept as \"" +
             file.filename().string() + ".damaged\"");
}

Settings::~Settings() = default;

template <class T>
static T NumberOr(const Value& value, T otherwise) {
    if (value.IsNumber()) Convert<T>::FromValue(value, otherwise);
    return otherwise;
}

int32_t Settings::GetInt(std::string_view key, int32_t otherwise) const {
    return NumberOr(values[key], otherwise);
}

float Settings::GetFloat(std::string_view key, float otherwise) const {
    return NumberOr(values[key], otherwise);
}

std::string Settings::GetText(std::string_view key, std::string_view otherwise) const {
    auto* text = values[key].As<std::string>();
    return text ? *text : std::string(otherwise);
}

void Settings::SetFloat(std::string_view key, float value) {
    if (!std::isfinite(value)) throw std::invalid_argument("the setting " + std::string(key) + " must be a number");
    // The text form of a float has too few digits to give back the same one.
    Set(key, double(value));
}

void Settings::Set(std::string_view key, const Value& value) {
    // A number comes back from the file as another type.
    if (values.Contains(key) && WriteJson(values[key]) == WriteJson(value)) return;
    values.Set(key, value);
    NoteChange(key);
}

void Settings::Delete(std::string_view key) {
    if (values.Remove(key)) NoteChange(key);
}

void Settings::DeleteAll() {
    for (const auto& [key, value] : values) NoteChange(key);
    values.Clear();
}

void Settings::NoteChange(std::string_view key) {
    constexpr double kDelay = 1;
    changedKeys.emplace(key);
    if (!nextSave) SaveAfter(kDelay);
}

void Settings::SaveAfter(double seconds) {
    nextSave = GetClock().RealTime() + seconds;
}

std::string Settings::MakeContent() const {
    std::optional<Table> content = Read(File());
    if (!content) return WriteJson(values).value();
    for (const std::string& key : changedKeys) {
        if (values.Contains(key)) content->Set(key, values[key]);
        else content->Remove(key);
    }
    return WriteJson(*content).value();
}

/// A full disk may have room again by then.
constexpr double kRetryDelay = 30;

bool Settings::Save() {
    // An older text that is still being written must not replace this one.
    if (writing) changedKeys.merge(writing->changedKeys);
    writing.reset();
    nextSave.reset();
    // Without a change, a file that was damaged or deleted meanwhile is replaced all the same.
    if (changedKeys.empty() && Read(File())) return true;
    const bool isSaved = Write(File(), MakeContent());
    if (isSaved) changedKeys.clear();
    else SaveAfter(kRetryDelay);
    return isSaved;
}

void Settings::SaveInBackground() {
    if (writing && !writing->isDone) return;
    if (const auto done = std::move(writing); done && !done->isSaved) {
        changedKeys.merge(done->changedKeys);
        SaveAfter(kRetryDelay);
        std::exchange(onSaveFailed, {})();
    }
    if (!nextSave || GetClock().RealTime() < *nextSave) return;
    nextSave.reset();
    writing = std::make_unique<Writing>(File(), MakeContent());
    writing->changedKeys = std::exchange(changedKeys, {});
}

Settings& GetSettings() {
    return *settings;
}

}  // namespace engine
