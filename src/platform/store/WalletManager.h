#pragma once

#include "platform/store/PayoutSale.h"
#include "platform/store/StoreItem.h"
#include "platform/store/WalletAPI.h"
#include "platform/store/WalletListener.h"
#include "service/Manager.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace QZ::Lumox {

struct WalletConfig {
    std::shared_ptr<WalletListener> Listener = std::make_shared<DefaultWalletListener>();
    /// The store by the server's name. This game has none, so it is empty; a product sets it in GameStateStart.cpp.
    std::string StorePlatform;
};

/// The player's money on the server, and what can be bought with real money.
class WalletManager : public SubSystem {
    MANAGER(WalletManager, SubSystem)
public:
    int32_t Balance() const { return balance; }
    void Fetch();
    /// These give an id, by which the listener hears what came of it.
    int Credit(int32_t value, const std::string& reason);
    int Debit(int32_t value, const std::string& reason);

    const std::optional<PayoutSale>& Sale() const { return sale; }
    /// Items that the player gets with every offer.
    const std::vector<RedeemerItem>& BonusItems() const { return bonusItems; }
    const std::vector<IAP::Item>& Payouts() const { return payouts; }
    bool PayoutsContainRedeemer(const RedeemerItem& candidate) const;

    /// The server's time when the offers were last asked for; 0 until then.
    int32_t LastFetchTime() const { return lastFetchTime; }
    void FetchOffers();
    void FetchOffersDelayed();
    void FetchPayouts();
    /// The page of an offer, or an error. The balance is asked for when the player comes back from there.
    void GetOfferUrl(const std::string& offerName, const Action<std::string, std::string>& callback);

    void Initialize(const Config& config) override;
    void Connect() override;
    void Disconnect(bool isLogout) override;
    void OnEnteredForeground() override;
    void Async(const std::string& message, const Value& payload) override;

private:
    void OnFetch(const std::string& error, const Value& data);
    void TakeBalance(const Value& data);
    void Fail(const std::string& error);
    void OnLoadPayouts(const std::string& error, const Value& data);
    void ClearOffers();

    WalletConfig config;
    std::unique_ptr<WalletAPI> api;
    int32_t balance = 0;
    /// The player was sent to a payment page, so the balance must be fetched again.
    bool fetchBalance = false;

    std::optional<PayoutSale> sale;
    std::vector<RedeemerItem> bonusItems;
    std::vector<IAP::Item> payouts;
    std::string trackingId;
    int32_t lastFetchTime = 0;
    /// Seconds from the login until the offers are asked for.
    int32_t fetchWait = 1;
    TaskHandle delayedFetch;
};

}  // namespace QZ::Lumox
