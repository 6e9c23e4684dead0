#pragma once

#include "service/LumoxAPI.h"

#include <string>

namespace game {

/// The node guide's requests. None of them shows the busy spinner.
class GuideNodeAPI : public QZ::Lumox::LumoxAPI {
public:
    /// The instance of the hub's GuideNodeManager.
    static GuideNodeAPI& GetInstance();

    /// The result's "guideNodeInfo" has the ids of the completed links' first nodes, such as "10001%10005".
    void GetGuideNodeCompleted(const DataHandler& done) { PostQuietly("/users/guide_getCompleted", {}, done); }

    // If one of these requests fails, the player sees no error, and the result is empty.
    void SaveGuideNode(const std::string& data);
    /// The result's "initDorin" is the amount of the mine's first coin.
    void GetGuideDorin(const DataHandler& done);
    /// Claims the first coin, see GetGuideDorin.
    void SendGuideDorin(const DataHandler& done = {});

private:
    void PostUnnoticed(std::string_view path, const Table& fields, const DataHandler& done);
};

}  // namespace game
