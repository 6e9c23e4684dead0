#pragma once

#include "engine/base/Enum.h"

namespace game {

/// The kinds of battles, with their numbers in the tables and on the server.
ENUM(eBattleType, None, CampaignBattle, CityRobBattle, PVPBattle, HantBattle, ArenaBattle, ExpeditionBattle,
     AllianceQualifyBattle, TreasuryBattle, ExpSpringBattle, GhostBattle, BossBattle, InfiniteChallenge, LadderBattle,
     TransferOrRob, RedName, FastCampaignBattle, ComboTest, AllianceCampaignBattle, MainCampaignBattle,
     ChallengeCampaign, FirstBattle, AllieanceFinalBattle, HeroBattle, NationBattle)

}  // namespace game
