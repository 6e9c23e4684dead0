#pragma once

#include "core/util/ObjectTrees.h"
#include "platform/store/StoreItem.h"

namespace QZ::Lumox {

/// Gets the WalletManager's events about the player's money and the store. The ids are those that Credit and Debit
/// gave.
class WalletListener {
public:
    virtual ~WalletListener() = default;
    virtual void OnBalanceUpdated(int balance) = 0;
    virtual void OnCreditSuceeded(int id) = 0;
    virtual void OnDebitFailed(int id) = 0;
    virtual void OnDebitSuceeded(int id) = 0;
    /// The catalogue is there, or can't be had.
    virtual void OnOffersFetched() = 0;
    virtual void OnOffersFetchSuceeded() = 0;
    /// The store has sold an offer; the transaction is what it says about that.
    virtual void OnOfferPurchaseSuceeded(const IAP::Item& item, const Value& transaction) = 0;
};

/// Tells the scene's objects.
class DefaultWalletListener : public WalletListener {
public:
    void OnBalanceUpdated(int balance) override { Util::BroadcastMessage("OnBalanceUpdated", balance); }
    void OnCreditSuceeded(int id) override { Util::BroadcastMessage("OnCreditSuceeded", id); }
    void OnDebitFailed(int id) override { Util::BroadcastMessage("OnDebitFailed", id); }
    void OnDebitSuceeded(int id) override { Util::BroadcastMessage("OnDebitSuceeded", id); }
    void OnOffersFetched() override { Util::BroadcastMessage("OnOffersFetched"); }
    void OnOffersFetchSuceeded() override { Util::BroadcastMessage("OnOffersFetchOver"); }
    void OnOfferPurchaseSuceeded(const IAP::Item& item, const Value&) override {
        Util::BroadcastMessage("OnOfferPurchaseSuceeded", Value::Of(item));
    }
};

}  // namespace QZ::Lumox
