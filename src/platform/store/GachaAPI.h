#pragma once

#include "platform/ServiceAPI.h"

#include <vector>

namespace QZ::Lumox {

class GachaAPI : public ServiceAPI {
public:
    void FetchSets(const std::vector<std::string>& groups, const Callback& callback);
    /// Draws once. The payment is "token" or a currency.
    void PickFromBox(const std::string& group, const std::string& version, const std::string& set,
                     const std::string& box, const std::string& payment, const Callback& callback);
    void SyncTokens(const Callback& callback) { Get("/gacha/getTokens", {{"api", kVersion}}, callback); }
    void GetLiveHash(const Callback& callback) { Ask(GetPatiently("/gacha/getTimestamp"), {}, callback); }

private:
    static constexpr int kVersion = 5;

    /// A GET request with three retries.
    std::shared_ptr<Request> GetPatiently(std::string_view path) const;
};

}  // namespace QZ::Lumox
