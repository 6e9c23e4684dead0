/*
 * Builds the server requests for the player's balance and for the store's offers, and passes the
 * answers to the caller's callback without reading them. Credit and debit share one helper and
 * return a request id, which their callback gets back; the other requests have no id. Nothing is
 * stored here, so keeping the balance and the offers is up to the caller.
 */
#pragma once

#include "core/util/Version.h"
#include "platform/ServiceAPI.h"

namespace QZ::Lumox {

/// The requests around the player's money. They are sent one after the other.
class WalletAPI : public ServiceAPI {
public:
    void Fetch(const Callback& callback) { Get("/wallet/balance", {}, callback); }
    int Credit(int32_t value, const std::string& reason, const IdCallback& callback) {
        return Change("credit", value, reason, callback);
    }
    int Debit(int32_t value, const std::string& reason, const IdCallback& callback) {
        return Change("debit", value, reason, callback);
    }

    // The game's version goes along with the platform, so the answer can depend on both.
    void FetchPayouts(const std::string& platform, const Callback& callback) {
        Get("/store/payouts", {{"platform", platform}, {"version", Version::GetVersion()}}, callback);
    }
    /// Answers with the address of a page.
    void FetchOfferUrl(const std::string& platform, const std::string& offerName, const Callback& callback) {
        Get("/store/offerurl", {{"offer", offerName}, {"platform", platform}}, callback);
    }
    void GetPayouts(const std::string& transactionId, int32_t payoutId, const std::string& platform,
                    const List& redeemers, const Callback& callback) {
        Post("/store/getPayouts",
             {{"transactionid", transactionId},
              {"payoutid", payoutId},
              {"platform", platform},
              {"redeemers", redeemers}},
             callback);
    }

private:
    // The change is the last part of the path, "credit" or "debit", and so sets the direction; the
    // value itself carries no sign. A value of 0 or less and an empty reason are left out:
    // Credit(0, "gift") sends only the reason.
    int Change(const std::string& change, int32_t value, const std::string& reason, const IdCallback& callback) {
        Table fields;
        if (value > 0) fields.Set("value", value);
        if (!reason.empty()) fields.Set("reason", reason);
        return AskWithId(GetEndPoint().Post("/wallet/" + change), fields, callback);
    }
};

}  // namespace QZ::Lumox
