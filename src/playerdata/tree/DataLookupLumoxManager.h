#pragma once

#include "service/EndPoint.h"
#include "service/Manager.h"

#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <utility>

namespace game {

/// Merges the server's data into DataLookupsCache: the payloads of push messages, and the replies to requests that are
/// sent through here. Widgets then show them by themselves:
///
///     DataLookupLumoxManager::Instance().PostOnce("/inventory/sort", {{"bag", 1}});
class DataLookupLumoxManager : public QZ::Lumox::SubSystem {
    MANAGER(DataLookupLumoxManager, QZ::Lumox::SubSystem)
public:
    using ResponseHandler = QZ::Action<QZ::Lumox::Response&>;

    /// Posts the fields and merges the reply. Does nothing while an equal request waits for its reply.
    void PostOnce(std::string_view path, const Table& fields = {}, const ResponseHandler& callback = {});

    /// The endpoint for creating other requests.
    QZ::Lumox::EndPoint& EndPoint() const;
    /// With cacheData, the result is merged before the callback gets it, and the error of a failed request stands at
    /// "serverError" until another one succeeds. When the session ends before the reply comes, the callback gets a
    /// dropped response: the reply may be about another player.
    void Service(std::shared_ptr<QZ::Lumox::Request> request, const ResponseHandler& callback, bool cacheData);

    void HandleIncomingData(const Table& data);

    /// Called for every message of the server, whichever manager it is for: after GameDataLumoxManager and before that
    /// manager.
    void OnHandleMessage(const std::string& component, const std::string& message, const Value& payload);

    /// Excludes a message from merging. Its name is compared without regard to case.
    void AddExclude(const Manager& manager, std::string_view message);
    void RemoveExclude(const Manager& manager, std::string_view message);
    bool ShouldExclude(const Manager* manager, std::string_view message) const;

    void Initialize(const QZ::Lumox::Config& config) override;
    void Async(const std::string& message, const Value& payload) override;
    /// Merges the login's data, before the game's other managers get it.
    void OnLoggedIn() override;
    void Disconnect(bool isLogout) override;

private:
    Task Finish(QZ::Lumox::Response response, ResponseHandler callback, bool cacheData, int sessionOfReply);

    std::set<std::pair<const Manager*, std::string>> m_excludes;
    /// The number of sessions so far, to recognise replies to an old one.
    int session = 0;
};

}  // namespace game
