#pragma once

#include "dungeon/services/CodeAPI.h"
#include "service/Manager.h"

#include <string>

namespace QZ::Lumox {

class PrizeAPI : public CodeAPI {
public:
    using CodeAPI::CodeAPI;

    void Claim(const std::string& prizeId, const CodeHandler& callback) {
        GetForCode("/prize/claim/" + prizeId, {}, callback);
    }
};

/// Claims prizes by their ids.
class PrizeManager : public Manager {
    MANAGER(PrizeManager, Manager)
public:
    void Claim(const std::string& prizeId, const Action<eResponseCode>& callback = {}) {
        api.Claim(prizeId, [callback](eResponseCode code, const Value&) { callback(code); });
    }

private:
    PrizeAPI api;
};

/// Does nothing; it exists because the hub's configuration lists it.
class PrizesManager : public Manager {
    MANAGER(PrizesManager, Manager)
};

}  // namespace QZ::Lumox
