#pragma once

#include "core/runtime/Action.h"
#include "playerdata/typed/GameDataLumoxManager.h"

namespace game {

class AllianceAPI;

/// Base of the four parts of the AllianceManager. Each has the data and the requests of one group of screens. Screens
/// use the GameDataLumoxManager to listen to the data nodes' paths.
class AlliancePart : public Tracked {
public:
    /// The parameter is true if the request succeeded. Errors have already been shown to the player.
    using Done = QZ::Action<bool>;
    /// Receives the server's reply, or null if the request failed.
    using DataHandler = QZ::Action<const Value&>;

    explicit AlliancePart(AllianceAPI& api) : api(api) {}

    /// Deletes the player's data, which the next player must not see.
    virtual void Forget();

    // Pass a reply to the data nodes, as a full or as a partial update.
    void FetchDataHandler(const Value& alliance);
    void MergeDataHandler(const Value& alliance);

protected:
    template <class Node>
    std::shared_ptr<Node> AddNode(const char* path) {
        auto node = GameDataLumoxManager::Instance().Register<Node>(path);
        // CleanUp would keep some of the data.
        forgetters.emplace_back([node] { *node = Node(); });
        return node;
    }

    DataHandler Fetch(const Done& done = {});
    DataHandler Merge(const Done& done = {});
    /// Changes the local data when the server has agreed, for replies that only confirm the request. Chain it before
    /// Fetch or Merge, so that the reply's own data comes last.
    DataHandler Agreed(const QZ::Action<>& change);
    static DataHandler Chain(DataHandler first, const DataHandler& second);
    static DataHandler ReportSuccess(const Done& done);

    AllianceAPI& api;

private:
    std::vector<QZ::Action<>> forgetters;
};

}  // namespace game
