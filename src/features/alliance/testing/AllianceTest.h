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
