#include "core/bytes/SecurePrefs.h"

#include "core/BuildConfig.h"
#include "core/bytes/SignedRequest.h"
#include "core/json/JSON.h"
#include "engine/base/Global.h"
#include "engine/device/Settings.h"

#include <cstring>
#include <stdexcept>

namespace QZ {

namespace {

struct Key {
    Hmac hmac = Hmac::Sha1(RequireBuildConfig("settingsKey"));
};
Global<Key> key;

// Numbers are kept as four bytes, the lowest first, which is how all of our machines hold them.
template <class T>
std::string ToBytes(T number) {
    return {reinterpret_cast<const char*>(&number), sizeof(number)};
}

template <class T>
T GetNumber(std::string_view name, T otherwise) {
    const auto bytes = SecurePrefs::Get(name);
    if (!bytes) return otherwise;
    if (bytes->size() < sizeof(T)) throw std::invalid_argument("the setting " + std::string(name) + " is no number");
    std::memcpy(&otherwise, bytes->data(), sizeof(T));
    return otherwise;
}

}  // namespace

std::optional<std::string> SecurePrefs::Get(std::string_view name) {
    const std::string text = GetSettings().GetText(name);
    return text.empty() ? std::nullopt : SignedRequest::Parse(text, key->hmac);
}

void SecurePrefs::Set(std::string_view name, const std::optional<std::string>& bytes) {
    if (bytes) GetSettings().SetText(name, SignedRequest::Stringify(*bytes, key->hmac));
    else GetSettings().Delete(name);
}

int32_t SecurePrefs::GetInt(std::string_view name, int32_t otherwise) {
    return GetNumber(name, otherwise);
}
float SecurePrefs::GetFloat(std::string_view name, float otherwise) {
    return GetNumber(name, otherwise);
}
void SecurePrefs::SetInt(std::string_view name, int32_t value) {
    Set(name, ToBytes(value));
}
void SecurePrefs::SetFloat(std::string_view name, float value) {
    Set(name, ToBytes(value));
}

std::string SecurePrefs::GetString(std::string_view name, std::string_view otherwise) {
    return Get(name).value_or(std::string(otherwise));
}
void SecurePrefs::SetString(std::string_view name, std::string_view text) {
    Set(name, std::string(text));
}

Value SecurePrefs::GetJSON(std::string_view name) {
    return JSON::ParseOrNone(GetString(name, ""), "the setting " + std::string(name));
}
std::optional<std::string> SecurePrefs::SetJSON(std::string_view name, const Value& value) {
    auto text = JSON::Stringify(value);
    SetString(name, text.value_or(""));
    return text;
}

void SecurePrefs::DeleteKeys(std::initializer_list<std::string_view> names) {
    for (std::string_view name : names) GetSettings().Delete(name);
}

void SecurePrefs::Save() {
    GetSettings().Save();
}

}  // namespace QZ
