#pragma once

#include "service/Id.h"

#include <string>
#include <string_view>

namespace QZ::Lumox {

/// One character of a player, in one world. There is one object for each, which the UserManager keeps up to date.
class User {
public:
    explicit User(Lumox::Id id) : Id(id) {}

    const Lumox::Id Id;
    std::string Name;
    std::string Email;
    std::string FacebookId;
    std::string GameCenterId;
    int32_t CohortDate = 0;
    int32_t Revenue = 0;
    int32_t WorldId = 0;
    int32_t RealmId = 0;
    int32_t Level = 0;
    std::string Icon;
    int32_t CharacterId = 0;
    int32_t Vip = 0;
    int32_t CreateTime = 0;

    bool HasName() const { return !Name.empty(); }
    bool HasEmail() const { return !Email.empty(); }
    bool HasFacebookId() const { return !FacebookId.empty(); }
    /// True for a user without an e-mail address, who can only play on this device.
    bool IsGuest() const { return !HasEmail(); }

    /// Updates the fields that the server's table has.
    void Update(const Value& data);

    /// Keeps the name in the signed settings.
    void Save(std::string_view key) const;
    void Load(std::string_view key);
};

}  // namespace QZ::Lumox
