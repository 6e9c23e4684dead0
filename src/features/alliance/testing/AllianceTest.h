#pragma once

#include "core/json/JSON.h"
#include "core/runtime/Time.h"
#include "features/alliance/AllianceManager.h"
#include "features/alliance/AllianceUtil.h"
#include "service/Hub.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/GameTest.h"

namespace game {

/// Tests with the practice player, who owns alliance 17. Its members include Rowan (uid 11, extra owner), Lys (12,
/// admin) and Hakon (13, member).
class AllianceTest : public GameTest {
protected:
    AllianceTest() : GameTest({"InvitesManager", "AlliancesManager", "AutoRefreshingManager"}) {}

    static Value Json(std::string_view text) { return QZ::JSON::Parse(text); }
    void Merge(std::string_view json) { alliance.MergeDataHandler(Json(json)); }

    /// Runs frames until all requests are answered, including those that are sent after a reply.
    void AwaitReplies() {
        for (int round = 0; round < 4; ++round) {
            RunFrames(2, 0.1f);
            RunFramesUntil(practice::GameServer::IsIdle);
        }
    }

    /// Returns these fields, as JSON, of each request that was sent to the path since the last call.
    std::vector<std::string> TakeFields(const std::string& path, std::initializer_list<const char*> names) {
        AwaitReplies();
        std::vector<std::string> found;
        for (const auto& request : game.TakeRequests()) {
            if (request.path != path) continue;
            List fields;
            for (const char* name : names) fields.Add(request.data[name]);
            found.push_back(QZ::JSON::Stringify(fields).value());
        }
        return found;
    }

    /// Sets the server's time, which the next reply replaces. 2026-01-04 is a Sunday.
    static void SetLocalTime(std::string_view time) {
        QZ::Time::SetNow(static_cast<double>(DateTime::Parse(time)->ToUtc().ToUnixSeconds()));
    }

    AllianceMembership& alliance = AllianceMembership::Instance();
    AllianceRaceBattle& battle = AllianceRaceBattle::Instance();
    AllianceEscort& escort = AllianceEscort::Instance();
    AllianceDungeon& dungeon = AllianceDungeon::Instance();
};

}  // namespace game
