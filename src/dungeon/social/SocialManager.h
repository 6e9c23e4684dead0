#pragma once

#include "core/runtime/Action.h"
#include "dungeon/services/CodeAPI.h"
#include "dungeon/social/FriendsData.h"
#include "engine/base/system/DateTime.h"
#include "service/EndPoint.h"
#include "service/Id.h"
#include "service/Manager.h"

#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

namespace QZ::Lumox {

class SocialAPI : public CodeAPI {
public:
    using CodeAPI::CodeAPI;

    /// The server for portraits; null if there is none.
    void SetSocialEndpoint(EndPoint* endPoint) { socialEndPoint = endPoint; }

    void FindUidByName(const std::string& name, const CodeHandler& callback);
    void GetAdHocPortraitInfo(const std::vector<Id>& uidList, const CodeHandler& callback);
    void GetFriendsPortraitInfo(const CodeHandler& callback);
    /// Throws std::logic_error without a social endpoint.
    void UploadPortrait(int32_t characterId, const std::string& portraitInBase64, const CodeHandler& callback);

private:
    Ref<EndPoint> socialEndPoint;
};

/// Ignored: the latest portrait of a user is always used.
ENUM(PortraitPriority, High = 0, Mid, Low)

/// Stores the players' uploaded portraits and their addresses.
class SocialManager : public SubSystem {
    MANAGER(SocialManager, SubSystem)
public:
    using CodeCallback = Action<eResponseCode>;

    /// Ignores negative ids and a missing portrait.
    void SetPortrait(int64_t uid, const std::optional<std::string>& portraitId, PortraitPriority priority);
    /// True if the logged-in player has a portrait.
    bool IsPlayerPortraitSet() const;
    /// The address of the user's portrait; "" if the portrait server isn't known.
    std::string GetPlayerImageUrl(Id uid) const;

    void FindUidByName(const std::string& name, const Action<eResponseCode, std::vector<FriendInfoData>>& callback);
    // Both wait until the next request is allowed.
    void GetFriendsPortraitInfo(const CodeCallback& callback = {});
    void GetAdHocPortraitInfo(const std::vector<Id>& uidList, const CodeCallback& callback = {});
    void UploadPortrait(int32_t characterId, const std::string& portraitInBase64, const CodeCallback& callback = {});

    void Initialize(const Config& config) override;
    void Connect() override;
    void Disconnect(bool isLogout) override;

private:
    /// One kind of portrait request, and the time of the next allowed request.
    struct Pull {
        int cooldownSeconds;
        DateTime allowedFrom;
    };
    using Ask = Action<SocialAPI::CodeHandler>;

    /// Waits for its turn; a new session ends the wait.
    Task Request(Pull SocialManager::* pull, Ask ask, CodeCallback callback);
    Task KeepTimestampFresh();
    void OnPushConnected() { GetFriendsPortraitInfo(); }
    void OnPushDisconnected();
    void StorePortraits(const Value& result);
    void RenewTimestamp();

    SocialAPI api;
    std::unique_ptr<EndPoint> socialEndPoint;
    std::string imageBaseUrl;
    std::unordered_map<int64_t, std::string> portraits;

    Pull friends{.cooldownSeconds = 10};
    Pull adHoc{.cooldownSeconds = 3};
    bool isPulling = false;
    /// The number of sessions so far, to drop pending requests of the previous player's screens.
    int session = 0;

    /// Appended to addresses without a portrait id, so that cached pictures expire after a while.
    std::string uniqueTimestamp;
    DateTime timestampRenewal;
};

}  // namespace QZ::Lumox
