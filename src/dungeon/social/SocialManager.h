#pragma once

#include "core/runtime/Action.h"
#include "dungeon/services/CodeAPI.h"
#include "dungeon/social/FriendsData.h"
#include "engine/base/DateTime.h"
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

    /// The server that takes portraits; null while there is none.
    void SetSocialEndpoint(EndPoint* endPoint) { socialEndPoint = endPoint; }

    void FindUidByName(const std::string& name, const CodeHandler& callback);
    void GetAdHocPortraitInfo(const std::vector<Id>& uidList, const CodeHandler& callback);
    void GetFriendsPortraitInfo(const CodeHandler& callback);
    /// Throws std::logic_error without a social endpoint.
    void UploadPortrait(int32_t characterId, const std::string& portraitInBase64, const CodeHandler& callback);

private:
    Ref<EndPoint> socialEndPoint;
};

/// The latest portrait of a user counts, whatever its priority.
ENUM(PortraitPriority, High = 0, Mid, Low)

/// Knows which portraits players have uploaded, and where they lie.
class SocialManager : public SubSystem {
    MANAGER(SocialManager, SubSystem)
public:
    using CodeCallback = Action<eResponseCode>;

    /// Ignores negative ids and a missing portrait.
    void SetPortrait(int64_t uid, const std::optional<std::string>& portraitId, PortraitPriority priority);
    /// The signed-in player has a portrait.
    bool IsPlayerPortraitSet() const;
    /// Where the user's portrait lies; "" while the portrait server isn't known.
    std::string GetPlayerImageUrl(Id uid) const;

    void FindUidByName(const std::string& name, const Action<eResponseCode, std::vector<FriendInfoData>>& callback);
    // These two wait until the server may be asked again.
    void GetFriendsPortraitInfo(const CodeCallback& callback = {});
    void GetAdHocPortraitInfo(const std::vector<Id>& uidList, const CodeCallback& callback = {});
    void UploadPortrait(int32_t characterId, const std::string& portraitInBase64, const CodeCallback& callback = {});

    void Initialize(const Config& config) override;
    void Connect() override;
    void Disconnect(bool isLogout) override;

private:
    /// One kind of portrait request, and when the server may be asked again.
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
    /// Counts the sessions: what one player's screens have asked for isn't asked for the next.
    int session = 0;

    /// Stands behind addresses without a portrait id, so that old pictures leave the cache after a while.
    std::string uniqueTimestamp;
    DateTime timestampRenewal;
};

}  // namespace QZ::Lumox
