#pragma once

#include "service/LumoxAPI.h"

#include <string>

namespace game {

/// The node guide's requests. None of them shows the busy spinner.
class GuideNodeAPI : public QZ::Lumox::LumoxAPI {
public:
    /// The one of the hub's GuideNodeManager.
    static GuideNodeAPI& GetInstance();

    /// The result's "guideNodeInfo" has the first ids of the completed links: "10001%10005".
    void GetGuideNodeCompleted(const DataHandler& done) { PostQuietly("/users/guide_getCompleted", {}, done); }

    // The player isn't told when one of these fails; the result is none then.
    void SaveGuideNode(const std::string& data);
    /// The result's "initDorin" is the amount of the mine's first coin.
    void GetGuideDorin(const DataHandler& done);
    /// Claims that coin.
    void SendGuideDorin(const DataHandler& done = {});

private:
    void PostUnnoticed(std::string_view path, const Table& fields, const DataHandler& done);
};

}  // namespace game
