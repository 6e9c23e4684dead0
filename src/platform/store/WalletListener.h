#pragma once

#include "core/util/Util.h"

namespace QZ::Lumox {

/// Whom the WalletManager tells about the player's money and the store. The ids are those that Credit and Debit gave.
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
};

}  // namespace QZ::Lumox
