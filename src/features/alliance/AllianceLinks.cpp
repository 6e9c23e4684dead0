#include "features/alliance/AllianceEscort.h"
#include "features/alliance/AllianceUtil.h"
#include "gamedata/AllianceHooks.h"
#include "service/Hooks.h"

namespace game {

// Implements the callbacks through which lower folders use the alliance.
static const QZ::Lumox::HubStart link("AllianceLinks", [](const QZ::Lumox::Config&) {
    AllianceHooks& hooks = GetAllianceHooks();
    hooks.open = [] { AllianceUtil::OpenHud(); };
    hooks.isMember = AllianceUtil::IsJoinedAlliance;
    hooks.isEscorting = AllianceUtil::IsInTransferDart;
    hooks.getRobArenaRankLimit = [] { return AllianceEscort::Instance().DartConfig->RobArenaRankLimit; };
});

}  // namespace game
