#pragma once

#include "engine/base/Enum.h"

namespace game {

/// What players fight for, as the tables and the server number it.
ENUM(eBattleType, None, CampaignBattle, CityRobBattle, PVPBattle, HantBattle, ArenaBattle, ExpeditionBattle,
     AllianceQualifyBattle, TreasuryBattle, ExpSpringBattle, GhostBattle, BossBattle, InfiniteChallenge, LadderBattle,
     TransferOrRob, RedName, FastCampaignBattle, ComboTest, AllianceCampaignBattle, MainCampaignBattle,
     ChallengeCampaign, FirstBattle, AllieanceFinalBattle, HeroBattle, NationBattle)

}  // namespace game
