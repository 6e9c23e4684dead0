/*
 * Applies bought enchant levels to the player's data at once, and saves them on the server later
 * in one request. Raise() collects changes in raised, and Send() moves them to sent, so that
 * further raises can be collected during the request. Success discards sent; a refusal merges it
 * back into raised, from where it can be sent again or undone. shownGold is the last amount
 * written here, which reveals whether the server has replaced it.
 */
#include "features/equipment/enchant/EnchantCache.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "features/equipment/Blacksmith.h"
#include "gamedata/Messages.h"
#include "playerdata/tree/DataLookupLumoxManager.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "service/Hub.h"
#include "ui/framework/screens/LoadingSpinner.h"
#include "ui/framework/stack/InputBlockerManager.h"

namespace game {

using namespace QZ;

static constexpr char kGold[] = "res.gold.v";

/// Unlike BalanceResourceUtil, reads the whole amount, which is written back.
static double ReadGold() {
    return DataLookup::GetLookupData<double>(kGold);
}

EnchantCache& EnchantCache::Instance() {
    static Global<EnchantCache> cache(Lifetime::Account);
    return *cache;
}

void EnchantCache::SetGold(double gold) {
    shownGold = gold;
    Blacksmith::Store(kGold, shownGold);
}

bool EnchantCache::IsGoldUnchanged() const {
    return ReadGold() == shownGold;
}

void EnchantCache::Raise(const std::string& inventoryId, int32_t toLevel, int32_t cost) {
    const std::string piece = "inventory." + inventoryId;
    const auto before = Enchantment::Read(piece);
    if (!before) return Debug::LogError("find enchantMents fail id={0}", inventoryId);
    // The server's new amount still contains what was spent before, so Undo() mustn't give that back.
    if (!IsGoldUnchanged()) raised.spentGold = sent.spentGold = 0;
    // Keeps the first value only. If a piece goes from 5 to 6 and then to 7, Undo() returns it to
    // 5, while levels holds 7 and spentGold holds 2900 + 3280 = 6180.
    raised.saved.try_emplace(piece, *before);
    raised.levels.Set(inventoryId, toLevel);
    raised.spentGold += cost;
    before->RaisedTo(toLevel).Write(piece);
    SetGold(ReadGold() - cost);
}

// Saving

void EnchantCache::Save(UIServerRequest& request, const Delegate<void(bool)>& onSettled) {
    if (raised.levels.Empty() && !isSending) return onSettled(true);
    const bool isOnline = Lumox::Hub::Exists() && Lumox::Hub::Instance().State() == Lumox::HubState::Connected;
    // Offline, the levels stay in raised for a later Save(), and this callback isn't kept.
    if (!isOnline) return;
    // Another message may have taken the place of the question after the last refusal. Then this press replaces it.
    if (!isSending) waiting = {};
    waiting.Add(onSettled);
    // Sending now would overwrite sent, which OnRefused() needs to restore the old values.
    if (isSending) return;
    api = "/" + request.API;
    parameter = request.parameters.at(0).name;
    Send();
}

void EnchantCache::Send() {
    isSending = true;
    sent = std::exchange(raised, {});
    InputBlockerManager::Instance().Block(InputBlockReason::UI_SERVER_REQUEST, 30);
    LoadingSpinner::Show();
    DataLookupLumoxManager::Instance().PostOnce(
        api, {{parameter, JSON::Stringify(sent.levels).value_or("")}}, [](Lumox::Response& response) {
            LoadingSpinner::Hide();
            InputBlockerManager::Instance().UnBlock(InputBlockReason::UI_SERVER_REQUEST);
            Instance().OnResponse(response);
        });
}

void EnchantCache::OnResponse(const Lumox::Response& response) {
    isSending = false;
    if (response.sucessful) return OnSaved();
    // Comes before the checks below, so that the levels are back in raised after a dropped request
    // too.
    OnRefused();
    if (response.dropped) return;
    if (response.fatal) {
        *this = {};
        auto& hub = Lumox::Hub::Instance();
        // The session may have ended while the request was waiting.
        if (hub.State() == Lumox::HubState::Connected) hub.FatalError(response.localizedError());
        return;
    }
    ShowMessage(kNotSaved, {}, [](int32_t button) {
        EnchantCache& cache = Instance();
        // By the time the player answers, another request may be running or the levels may be
        // gone.
        if (cache.isSending || cache.raised.levels.Empty()) return;
        if (button == 0) cache.Send();
        else cache.Undo();
    });
}

void EnchantCache::OnSaved() {
    sent = {};
    // The reply has reset what the player has raised since the request was sent.
    for (const auto& [id, level] : raised.levels) {
        const std::string piece = "inventory." + std::string(id);
        if (const auto accepted = Enchantment::Read(piece)) accepted->RaisedTo(Dot::Integer("", level, 0)).Write(piece);
    }
    // Example: 10000 gold, 2900 spent and sent, then 3280 spent, which shows 3820. If the reply
    // sets 7100, the 3280 must be subtracted again. If the amount is unchanged, that has already
    // been done.
    if (raised.spentGold > 0 && !IsGoldUnchanged()) SetGold(ReadGold() - double(raised.spentGold));
    Settle(true);
}

// For a piece in both sets, the newer level wins, but insert() keeps the older saved value. With 5
// to 6 sent and 6 to 7 raised since, the result is level 7, saved 5.
void EnchantCache::OnRefused() {
    Changes all = std::exchange(sent, {});
    for (const auto& [id, level] : raised.levels) all.levels.Set(id, level);
    all.saved.insert(raised.saved.begin(), raised.saved.end());
    all.spentGold += raised.spentGold;
    raised = std::move(all);
}

void EnchantCache::Undo() {
    const Changes undone = std::exchange(raised, {});
    for (const auto& [piece, enchantment] : undone.saved) enchantment.Write(piece);
    if (IsGoldUnchanged()) SetGold(ReadGold() + double(undone.spentGold));
    Settle(false);
}

// The callbacks are taken out before they run, so each runs once, and one that calls Save() adds
// to a new list.
void EnchantCache::Settle(bool isSaved) {
    std::exchange(waiting, {})(isSaved);
}

}  // namespace game
