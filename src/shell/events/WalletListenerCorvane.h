#pragma once

#include "platform/store/WalletListener.h"

namespace game {

/// Passes the wallet's events to the scene's objects, and each purchase also to its subscribers.
class WalletListenerCorvane : public QZ::Lumox::DefaultWalletListener {
public:
    /// Gets the item and the store's transaction.
    Delegate<void(const QZ::IAP::Item&, const Value&)> OnPurchaseSucceded;

    void OnOfferPurchaseSuceeded(const QZ::IAP::Item& item, const Value& transaction) override {
        DefaultWalletListener::OnOfferPurchaseSuceeded(item, transaction);
        OnPurchaseSucceded(item, transaction);
    }
};

}  // namespace game
