/*
 * Answers questions about chat channels from one constant table. Lookups by channel go through
 * GetRule, which falls back to an empty rule, so callers get empty strings or false for a channel
 * without an entry.
 */
#include "platform/chat/ChatRule.h"

namespace game::ChatRule {

namespace {

using enum CHAT_CHANNEL;

struct Rule {
    CHAT_CHANNEL channel;
    const char* text;
    const char* icon;
    bool needsHistory = false;
};

// Kept out of kRules, so that a search by name can't find it.
constexpr Rule kNoRule{CHAT_CHANNEL_NONE, "", ""};
constexpr Rule kRules[] = {
    {CHAT_CHANNEL_WORLD, "world", "Maininterface_Icons_Chat_Shijie"},
    {CHAT_CHANNEL_TEAM, "team", "Maininterface_Icons_Chat_Duiwu"},
    {CHAT_CHANNEL_ALLIANCE, "alliance", "Maininterface_Icons_Chat_Bangpai"},
    {CHAT_CHANNEL_PRIVATE, "private", "Maininterface_Icons_Chat_Siliao", true},
    {CHAT_CHANNEL_SYSTEM, "system", "Maininterface_Icons_Chat_Xitong"},
};

// The reference points to a constant with static lifetime, so it stays valid.
const Rule& GetRule(CHAT_CHANNEL channel) {
    for (const Rule& rule : kRules) {
        if (rule.channel == channel) return rule;
    }
    return kNoRule;
}

}  // namespace

std::string CHANNEL2STR(CHAT_CHANNEL channel) {
    return GetRule(channel).text;
}

CHAT_CHANNEL STR2CHANNEL(std::string_view channelType) {
    for (const Rule& rule : kRules) {
        // Compares characters, not pointers. Case counts: "World" gives CHAT_CHANNEL_NONE.
        if (rule.text == channelType) return rule.channel;
    }
    return CHAT_CHANNEL_NONE;
}

std::string CHANNEL2ICON(CHAT_CHANNEL channel) {
    return GetRule(channel).icon;
}

bool IS_NEED_REQUEST_HISTORY(CHAT_CHANNEL channel) {
    return GetRule(channel).needsHistory;
}

std::string CHANNEL_SPRITE(bool isSelected) {
    return isSelected ? "Ty_Navigationbar_Button_Pressed" : "Ty_Navigationbar_Button_nor";
}

}  // namespace game::ChatRule
