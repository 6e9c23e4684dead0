/*
 * Keeps the player's balance and the store's offers in step with the server and tells the
 * configured listener about changes. On connecting, the balance is taken from the login data or
 * asked for, and the offers follow after a delay. Balance replies, including those to credits and
 * debits, pass through TakeBalance; offer replies pass through OnLoadPayouts, which replaces sale,
 * bonus items and payouts together. Initialize must run first, since the other steps use its API
 * object and listener unchecked.
 */
#include "platform/store/WalletManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"

#include <algorithm>
#include <stdexcept>

namespace QZ::Lumox {

DESCRIBE_MEMBERS(WalletManager)

void WalletManager::Initialize(const Config& all) {
    config = all.GetConfig<WalletConfig>();
    if (!config.Listener) throw std::invalid_argument("Missing wallet listener");
    api = std::make_unique<WalletAPI>();
}

void WalletManager::Connect() {
    lastFetchTime = 0;
    ClearOffers();
    const Table& data = LoginManager::Instance().LoginData();
    // Login data goes through the same handler as a reply, so the listener is told and the state
    // moves to Connected in both cases.
    if (data["wallet"].As<Table>()) OnFetch("", data["wallet"]);
    else Fetch();
    // Without an "offer_delay" the earlier wait stays. The limit of a day turns 100000 into 86400,
    // and keeps the later conversion to milliseconds well inside 32 bits.
    fetchWait = std::clamp(Dot::Integer("offer_delay", data, fetchWait), 0, 24 * 3600);
    FetchOffersDelayed();
}

void WalletManager::Disconnect(bool) {
    // Otherwise the timer could ask for offers after the session has ended.
    Coroutines::ClearTimeout(delayedFetch);
    balance = 0;
    fetchBalance = false;
}

void WalletManager::OnEnteredForeground() {
    // Reads and clears the flag in one step, so one visit to an offer page causes one fetch, not
    // one at every return to the game.
    if (std::exchange(fetchBalance, false)) Fetch();
}

void WalletManager::Async(const std::string& message, const Value&) {
    if (EqualsIgnoringCase(message, "sync")) Fetch();
    if (EqualsIgnoringCase(message, "offers")) FetchOffers();
    if (EqualsIgnoringCase(message, "payouts")) FetchPayouts();
}

void WalletManager::Fetch() {
    api->Fetch({this, &WalletManager::OnFetch});
}

// An error here is fatal for the session, as the game can't go on without a known balance. Only
// the first success while connecting changes the state; later fetches just update the balance.
void WalletManager::OnFetch(const std::string& error, const Value& data) {
    if (!error.empty()) return Fail(error);
    TakeBalance(data);
    if (State == SubSystemState::Connecting) State = SubSystemState::Connected;
}

void WalletManager::TakeBalance(const Value& data) {
    // A reply without a balance keeps the old one. The listener is called even if the number is
    // the same.
    balance = Dot::Integer("balance", data, balance);
    config.Listener->OnBalanceUpdated(balance);
}

void WalletManager::Fail(const std::string& error) {
    // The end of a session answers its open requests with an error, which must not end it again.
    if (Hub::Instance().State() != HubState::Idle) FatalError(error);
}

int WalletManager::Credit(int32_t value, const std::string& reason) {
    const auto onReply = [this](int id, const std::string& error, const Value& data) {
        if (!error.empty()) return Fail(error);
        // The balance is updated before the success event, so a listener that reads Balance()
        // there gets the new value.
        TakeBalance(data);
        config.Listener->OnCreditSuceeded(id);
    };
    return api->Credit(value, reason, {this, onReply});
}

int WalletManager::Debit(int32_t value, const std::string& reason) {
    const auto onReply = [this](int id, const std::string& error, const Value& data) {
        // A refused debit is an ordinary outcome and goes to the listener, whereas a failed credit
        // goes to Fail. The balance stays as it was.
        if (!error.empty()) return config.Listener->OnDebitFailed(id);
        TakeBalance(data);
        config.Listener->OnDebitSuceeded(id);
    };
    return api->Debit(value, reason, {this, onReply});
}

void WalletManager::FetchOffersDelayed() {
    // Drops a timer that is still waiting, so that repeated calls leave just one fetch pending.
    Coroutines::ClearTimeout(delayedFetch);
    delayedFetch = Coroutines::SetTimeout({this, &WalletManager::FetchOffers}, fetchWait * 1000);
}

void WalletManager::FetchOffers() {
    if (!config.StorePlatform.empty()) lastFetchTime = Time::Now();
    FetchPayouts();
}

void WalletManager::FetchPayouts() {
    // Without a store nothing is sent, but the listener is still told, so that whoever waits for
    // the catalogue can go on.
    if (config.StorePlatform.empty()) return config.Listener->OnOffersFetched();
    api->FetchPayouts(config.StorePlatform, {this, &WalletManager::OnLoadPayouts});
}

void WalletManager::OnLoadPayouts(const std::string& error, const Value& data) {
    if (error.empty()) {
        // Read before the loop because each payout gets a copy of it. If the reply has none, the
        // earlier id is kept.
        trackingId = Dot::String("externalTrkid", data, trackingId);
        // Cleared only on success: after a failed fetch the earlier offers remain. The listener is
        // called either way.
        ClearOffers();
        // Only the first payout set is used.
        const Table offers = Dot::Object("data.payoutSets.0", data);
        if (offers["sale"].As<Table>()) sale.emplace(offers["sale"]);
        bonusItems = Dot::List<RedeemerItem>("redeemers", offers);
        for (const Value& payout : Dot::Array("payouts", offers)) {
            if (payout.As<Table>()) payouts.emplace_back(payout, trackingId);
        }
    } else {
        LogError("Failed to get payout: " + error);
    }
    config.Listener->OnOffersFetched();
}

void WalletManager::ClearOffers() {
    sale.reset();
    bonusItems.clear();
    payouts.clear();
}

bool WalletManager::PayoutsContainRedeemer(const RedeemerItem& candidate) const {
    return std::ranges::any_of(payouts, [&](auto& payout) { return payout.Contains(candidate); }) ||
           std::ranges::any_of(bonusItems, [&](auto& item) { return item.IsSameItem(candidate); });
}

void WalletManager::GetOfferUrl(const std::string& offerName, const Action<std::string, std::string>& callback) {
    // Set before the address arrives, and it stays set if the request fails; the cost is one extra
    // fetch on the next return.
    fetchBalance = true;
    api->FetchOfferUrl(config.StorePlatform, offerName, [callback](const std::string& error, const Value& address) {
        callback(error, address.ToText());
    });
}

}  // namespace QZ::Lumox
