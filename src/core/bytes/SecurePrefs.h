#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// Settings that are signed, so that an entry which somebody edited outside the game reads as missing. They aren't
/// secret.
///
/// The key is "settingsKey" of the build's configuration: builds with another one can't read these entries.
namespace QZ::SecurePrefs {

std::optional<std::string> Get(std::string_view key);
/// Nothing deletes the entry.
void Set(std::string_view key, const std::optional<std::string>& bytes);

/// These throw when the entry is no number.
int32_t GetInt(std::string_view key, int32_t otherwise);
float GetFloat(std::string_view key, float otherwise);
void SetInt(std::string_view key, int32_t value);
void SetFloat(std::string_view key, float value);

std::string GetString(std::string_view key, std::string_view otherwise);
void SetString(std::string_view key, std::string_view text);

/// None when there is no entry.
Value GetJSON(std::string_view key);
/// Gives the text that was stored; see JSON::Stringify.
std::optional<std::string> SetJSON(std::string_view key, const Value& value);

void DeleteKeys(std::initializer_list<std::string_view> keys);
template <std::convertible_to<std::string_view>... Keys>
void DeleteKey(const Keys&... keys) {
    DeleteKeys({keys...});
}
void Save();

}  // namespace QZ::SecurePrefs
