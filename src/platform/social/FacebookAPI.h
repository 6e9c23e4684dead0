#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Enum.h"
#include "engine/frame/Task.h"
#include "service/Id.h"

#include <string>

namespace QZ::Lumox {

/// Sends requests to the social network's own server, whose address is the build setting "socialGraph". A failed
/// request is repeated up to four times, unless the status is 4xx. Nothing uses it yet.
class FacebookAPI {
public:
    /// Takes the error, "" on success, and the reply.
    using Callback = Action<std::string, Value>;

    explicit FacebookAPI(std::string accessToken) : accessToken(std::move(accessToken)) {}

    TaskHandle Get(const std::string& uri, const Table& parameters, const Callback& callback) const;
    TaskHandle Post(const std::string& uri, const Table& parameters, const Callback& callback) const;

private:
    std::string accessToken;
};

ENUM(FacebookImageType, square, small, normal, large)

/// A player's profile on the social network.
struct FacebookUser {
    explicit FacebookUser(std::string facebookId) : FacebookId(std::move(facebookId)) {}

    Id UserId;
    std::string FacebookId;
    std::string FirstName;
    std::string LastName;
    std::string Email;
    std::string Locale;
    bool IsAppUser = false;
    std::string GameCenterId;

    void Update(const Value& data);

    std::string GetImageUrl(FacebookImageType type) const { return GetImageUrlForUser(FacebookId, type); }
    static std::string GetImageUrlForUser(const std::string& fbId, FacebookImageType type);
    static std::string GetImageUrlForUser(const std::string& fbId, int width, int height);
};

}  // namespace QZ::Lumox
