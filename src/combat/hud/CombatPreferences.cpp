/*
 * Keeps two switches and a string of skill choices in the device settings. Each key begins with
 * the local user's id, which keeps accounts apart. The skill string holds one letter for each team
 * position, and both reading and writing go through LoadSkillLetters, which makes it long enough
 * first.
 */
#include "combat/hud/CombatPreferences.h"

#include "core/runtime/Debug.h"
#include "engine/device/Settings.h"
#include "service/login/LoginManager.h"

namespace game::CombatPreferences {

namespace {

constexpr int32_t kOff = 1;
constexpr int32_t kOn = 2;
constexpr char kNotSet = 'a';
constexpr char kCommon = 'b';
constexpr char kSpecial = 'c';

std::string Key(const char* suffix) {
    return QZ::Lumox::LoginManager::Instance().LocalUserId().ToString() + suffix;
}

std::optional<bool> LoadSwitch(const char* suffix, const char* complaint) {
    const int32_t stored = GetSettings().GetInt(Key(suffix), kOff);
    // Only 1 and 2 are valid, so a stored 0 is reported as an error and not taken for off.
    if (stored == kOff || stored == kOn) return stored == kOn;
    LogError(complaint);
    return std::nullopt;
}

/// The stored text with one letter for each position, padded up to this one.
std::string LoadSkillLetters(size_t position) {
    std::string letters = GetSettings().GetText(Key("AutoCombatSkill"), "aaaaaa");
    // Makes the index valid for both callers: position 7 extends "aaaaaa" to eight letters.
    if (letters.size() <= position) letters.resize(position + 1, kNotSet);
    return letters;
}

}  // namespace

std::optional<bool> LoadSpeedMode() {
    return LoadSwitch("CombatSpeed", "The Combat Speed isn't what I expected");
}

std::optional<bool> LoadAutoMode() {
    return LoadSwitch("CombatAuto", "The Combat Auto Data isn't what I expected");
}

void SaveSpeedMode(bool speedMode) {
    GetSettings().SetInt(Key("CombatSpeed"), speedMode ? kOn : kOff);
}

void SaveAutoMode(bool autoMode) {
    GetSettings().SetInt(Key("CombatAuto"), autoMode ? kOn : kOff);
}

bool UsesSpecialSkill(size_t position) {
    const char letter = LoadSkillLetters(position)[position];
    if (letter < kNotSet || letter > kSpecial) LogError("this is a fault value in AutoSillString");
    // A position that is not set counts as common, and so does an invalid letter after the error
    // is logged.
    return letter == kSpecial;
}

void SetUsesSpecialSkill(size_t position, bool special) {
    std::string letters = LoadSkillLetters(position);
    // Changes one letter and writes the whole string back, so the other positions keep their
    // choices. Position 2 turns "aaaaaa" into "aacaaa".
    letters[position] = special ? kSpecial : kCommon;
    GetSettings().SetText(Key("AutoCombatSkill"), letters);
}

void Reset() {
    // Stores an explicit common choice for six positions, which reads the same as letters that are
    // not set.
    GetSettings().SetText(Key("AutoCombatSkill"), "bbbbbb");
    SaveAutoMode(false);
    SaveSpeedMode(false);
}

}  // namespace game::CombatPreferences
