#pragma once

#include <string>
#include <vector>

namespace game {

/// The game's managers, in the order in which the hub creates them. Both trees of the player's data come first, so that
/// they are updated before the manager that a message is for gets it.
inline const std::vector<std::string> kGameComponents = {
    "GameDataLumoxManager",
    "DataLookupLumoxManager",
    "MessageManager",
    "AutoRefreshingManager",
    "CharacterNotificationManager",
    "PlayerManager",
    "PartyManager",
    "TeamManager",
    "SocialManager",
    "LevelManager",
    "PrizeManager",
    "PrizesManager",
    "ResourcesManager",
    "InventoryManager",
    "OverworldManager",
    "BuffManager",
    "SceneManager",
    "InvitesManager",
    "SocialIntactManager",
    "TaskManager",
    "BroadcastMessageManager",
    "AlliancesManager",
    "LegionLogic",
    "ZVHeroBattleLogic",
    "FriendManager",
    "MailBoxManager",
    "ArenaManager",
    "WelfareManager",
    "LadderManager",
    "InfiniteChallengeManager",
    "ZVResourseInstanceManager",
    "WingManager",
    "CombatManager",
    "ZVPartnerHandbookManager",
    "ZVPartnerDataManager",
    "JQMinerDataManager",
    "JQMineFieldDataManager",
    "JQMarketManager",
    "JQSettingManager",
    "ZVFormationDataManager",
    "ZVLegionWarManager",
    "JQHeadDataManager",
    "JQspreadDataManage",
    "JQExchangeManager",
    "NationManager",
    "GuideNodeManager",
    "JQMineRoadDataManager",
    "JQDorinLogic",
    "JQUGoldLogic",
    "JQRankListManager",
    "JQMinerIconManager",
    "JQVisitDorinLogic",
    "EnvironmentModelManager",
    "JQBallQuizDataManager",
};

}  // namespace game
