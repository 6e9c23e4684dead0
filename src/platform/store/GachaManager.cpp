/*
 * Keeps the gacha sets by group and the player's token counts, and draws from boxes through the
 * server. Connect() takes both from the login data or else asks for them, and the state becomes
 * Connected only when both have arrived, in whichever order. Later, Sync() and successful picks
 * refresh the counts. PickFromBox() checks the request against the stored sets before it asks the
 * server.
 */
#include "platform/store/GachaManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "service/Config.h"
#include "service/login/LoginManager.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(GachaManager)

void GachaManager::Initialize(const Config& config) {
    groups = config.GetConfig<GachaConfig>().Groups;
    api = std::make_unique<GachaAPI>();
}

void GachaManager::Connect() {
    // Both flags must be cleared before the handlers below run, as these may be called at once
    // with the login data.
    hasSets = hasTokens = false;
    // These may be from another player's session.
    sets.clear();
    tokens.clear();
    const Value gacha = LoginManager::Instance().LoginData()["gacha"];
    // An empty list counts as known too: the player simply has no tokens.
    if (const Value& known = Dot::Find("tokens", gacha); known.As<List>()) OnSyncTokens("", known);
    else Sync();
    if (const Value& known = Dot::Find("sets", gacha); known.As<Table>()) OnFetchSets("", known);
    else api->FetchSets(groups, {this, &GachaManager::OnFetchSets});
}

void GachaManager::Async(const std::string& message, const Value&) {
    if (EqualsIgnoringCase(message, "sync")) Sync();
}

void GachaManager::CheckConnected() {
    // Only a state of Connecting is changed, so an error from one half isn't covered up when the
    // other half arrives.
    if (State == SubSystemState::Connecting && hasSets && hasTokens) State = SubSystemState::Connected;
}

void GachaManager::OnFetchSets(const std::string& error, const Value& data) {
    if (!error.empty()) {
        Debug::LogError("GachaManager.OnFetchSets got Error:{0}", error);
        State = SubSystemState::Error;
        return;
    }
    const Table byGroup = Dot::Object("", data);
    for (const std::string& group : groups) {
        const Value& entry = byGroup[group];
        // A group that the server leaves out is no error. GetGachaSet() then returns null for it.
        if (!entry.As<Table>()) continue;
        const GachaSet set(entry);
        if (set.IsValid()) {
            sets.insert_or_assign(group, set);
        } else {
            Debug::LogError("GachaManager.OnSetFetch Group {0} was inproperly formatted from the server", group);
            // The other groups are still stored, but the state stays at Error, since
            // CheckConnected() doesn't change it.
            State = SubSystemState::Error;
        }
    }
    hasSets = true;
    CheckConnected();
}

void GachaManager::Sync(const Action<const TokenCounts&>& onComplete) {
    const auto onReply = [this, onComplete](const std::string& error, const Value& data) {
        OnSyncTokens(error, data);
        // Called after a failure as well, with the counts known so far.
        onComplete(tokens);
    };
    api->SyncTokens({this, onReply});
}

void GachaManager::OnSyncTokens(const std::string& error, const Value& data) {
    auto* counts = data.As<List>();
    if (!counts) {
        Debug::LogError("Problem getting tokens in Sync. Error:{0}", error);
        // Else the login would wait for ever.
        if (State == SubSystemState::Connecting) State = SubSystemState::Error;
        return;
    }
    for (const Value& entry : *counts) {
        const Table count = Dot::Object("", entry);
        const std::string token = Dot::String("token", count, "");
        // Counts replace the old ones and aren't added to them. A token that the reply doesn't
        // mention keeps its count, and one without a "count" gets 0.
        if (!token.empty()) tokens[token] = Dot::Integer("count", count, 0);
    }
    hasTokens = true;
    CheckConnected();
}

int32_t GachaManager::GetTokenCount(const std::string& box) const {
    const auto found = tokens.find(box);
    return found == tokens.end() ? 0 : found->second;
}

const GachaSet* GachaManager::GetGachaSet(const std::string& name) const {
    const auto found = sets.find(name);
    // Points into the stored sets, so it must not be kept beyond the next Connect(), which clears
    // them.
    return found == sets.end() ? nullptr : &found->second;
}

void GachaManager::PickFromBox(const std::string& group, const std::string& setName, const std::string& box,
                               const std::string& payment, const Action<std::string, GachaPickResult>& onComplete) {
    const GachaSet* set = GetGachaSet(group);
    // The name must match the group's current set, so a caller with an outdated set is turned away
    // without a request.
    if (!set || set->Name != setName) {
        const std::string error = Debug::Format("Requested a pick on an unknown set: {0}", setName);
        LogError(error);
        return onComplete(error, {});
    }
    // Copies its arguments, because the reply comes after the caller's references may have ended.
    const auto answer = [this, box, payment, onComplete](const std::string& error, const Value& data) {
        if (!error.empty()) {
            Debug::LogError("Server responded with error to Gacha Pick: '{0}'", error);
            return onComplete(error, {});
        }
        const GachaPickResult result(data);
        const std::string refusal = TakePick(box, payment, data, result);
        // After a refusal the result is empty, so callers should look at the error first.
        onComplete(refusal, refusal.empty() ? result : GachaPickResult());
    };
    api->PickFromBox(group, set->Version, set->Name, box, payment, {this, answer});
}

std::string GachaManager::TakePick(const std::string& box, const std::string& payment, const Value& data,
                                   const GachaPickResult& result) {
    // A reply without items is taken to mean that the player couldn't pay.
    if (result.Items.empty()) {
        const std::string error = Debug::Format("Couldn't afford the Gacha Spin {0}-{1}", box, payment);
        LogError(error);
        return error;
    }
    // Here -1 means that there is no new balance. Paying with "token" and getting a balance of 4
    // sets this box's count to 4, while paying with a currency leaves the counts alone.
    const int32_t balance = payment == "token" ? Dot::Integer("balance", data, -1) : -1;
    if (balance != -1) tokens[box] = balance;
    return "";
}

}  // namespace QZ::Lumox
