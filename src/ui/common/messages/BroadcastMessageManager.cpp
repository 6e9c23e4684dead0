/*
 * Shows what the server broadcasts, either at once or as a repeating tip. Async sorts the messages
 * by name; a "Normal" one with a "t_id" is registered with AutoRefreshingManager, and one without
 * is shown directly. A registered tip carries its payload along, and DeltaTipAction later shows it
 * through the same two methods that serve immediate messages. Both turn text ids and equipment ids
 * among the parameters into words at the moment of showing.
 */
#include "ui/common/messages/BroadcastMessageManager.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/text/SymbolText.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "shell/refresh/AutoRefreshingManager.h"
#include "ui/common/messages/MessageTemplateManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(BroadcastMessageManager)
DESCRIBE_MEMBERS(DeltaTipAction)

static std::string GetTipId(const Value& payload) {
    return Dot::String("t_id", payload, "");
}

static void RemoveTip(const Value& payload) {
    const std::string id = GetTipId(payload);
    if (!id.empty()) AutoRefreshingManager::Instance().RemoveDeltaActionExcute(id);
}

/// False when the payload is no tip.
static bool RegisterTip(const Value& payload) {
    const std::string id = GetTipId(payload);
    // The caller decides what a payload without an id means: Async shows it at once, while the
    // login data's entry is passed over.
    if (id.empty()) return false;
    // Tips outlive a session, and each login brings them again.
    RemoveTip(payload);
    const int32_t start = Dot::Integer("s", payload, 0);
    const int32_t end = Dot::Integer("e", payload, 0);
    const int32_t interval = Dot::Integer("d", payload, 0);
    // The action is given by its class name as text, so renaming DeltaTipAction means changing it
    // here too.
    DeltaActionExcuter(id, start, end, interval, "DeltaTipAction", payload).Register();
    return true;
}

void BroadcastMessageManager::OnLoggedIn() {
    for (const Value& tip : Dot::Array("RateMessage", GetPlayerData())) RegisterTip(tip);
}

void BroadcastMessageManager::Async(const std::string& message, const Value& payload) {
    if (message == "Words") {
        ShowWordMessage(payload);
    } else if (message == "Normal") {
        // The registration comes first, since its result tells whether the payload is a tip.
        if (!RegisterTip(payload)) ShowNormalMessage(payload);
    } else if (message == "DeleteMessage") {
        RemoveTip(payload);
    }
}

std::string BroadcastMessageManager::GetString(const std::string& id) {
    if (id.starts_with("ID_")) return Localizer::GetString(id);
    // Equipment ids are numbers, so a text like "Mira" returns here without a search. "2001" is
    // looked up and stays "2001" if there is no such equipment.
    if (!ParseInt32(id)) return id;
    const auto equipment = EconemyTemplateManager::Instance().GetEquipment(id);
    return equipment ? equipment->Name : id;
}

/// The name of a thing, or what the server has written. That can be a player's name, whose markup must not work.
static std::string ResolveParameter(const std::string& parameter) {
    // A result that still ends with the parameter was not translated: "Mira" comes back as "Mira"
    // and is escaped, while an id that turned into an equipment's name keeps its markup.
    const std::string text = BroadcastMessageManager::GetString(parameter);
    // An unknown text id comes back behind a prefix.
    return text.ends_with(parameter) ? SymbolText::Escape(text) : text;
}

/// The payload's "param" as texts, or none. The payload stays as it is, since a tip shows it again.
static Value ResolveParameters(const Value& payload) {
    const auto* parameters = Dot::Find("param", payload).As<List>();
    if (!parameters) return {};
    List texts;
    for (const Value& parameter : *parameters) texts.Add(ResolveParameter(parameter.ToText()));
    return texts;
}

std::string BroadcastMessageManager::LocalizeString(const Value& content) {
    const std::string text = GetString(Dot::String("id", content, ""));
    const Value parameters = ResolveParameters(content);
    // Without a "param" list the text is not formatted, so braces in it stay as they stand.
    if (!parameters) return text;
    // The pattern and its parameters both come from outside the code and may not fit together. The
    // text is then shown raw with a warning, and the exception does not reach the caller.
    try {
        return FormatValues(text, parameters.As<List>()->Items());
    } catch (const FormatError& error) {
        Debug::LogWarning("The broadcast \"{0}\" is shown unformatted: {1}", text, error.what());
        return text;
    }
}

void BroadcastMessageManager::ShowWordMessage(const Value& payload) {
    MessageTemplateManager::ShowMessage(Dot::Integer("id", payload, 0), ResolveParameters(payload));
}

void BroadcastMessageManager::ShowNormalMessage(const Value& payload) {
    // Built once for all kinds: with "type": [5, 6] the same text is shown twice, once in each.
    const std::string content = LocalizeString(Dot::Find("localize", payload));
    for (const Value& kind : Dot::Array("type", payload)) {
        // A kind that cannot be parsed is still passed on, as None.
        const eMessageUIType type = ParseEnum<eMessageUIType>(kind.ToText()).value_or(eMessageUIType::None);
        MessageTemplateManager::ShowMessage(type, content);
    }
}

void DeltaTipAction::Excute(const Value& data) {
    // A payload without an "id" counts as 0 and so brings its own text under "localize". An id
    // such as 901033 selects a numbered message.
    if (Dot::Integer("id", data, 0) < 1) BroadcastMessageManager::ShowNormalMessage(data);
    else BroadcastMessageManager::ShowWordMessage(data);
}

}  // namespace game
