/*
 * Holds the constants and lookup tables that map code shares: picture sizes, model placement, and
 * the models, icons and text ids of nodes. The tables are constant maps without an entry for every
 * key, so readers have to look up with find and handle a miss.
 */
#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/maths/Maths.h"

#include <map>
#include <string>

namespace game {

// Unknown is zero, so a value-initialised state counts as Unknown.
ENUM(DungeonState, Unknown = 0, UnComplated, Complated)

ENUM(ChallengeNodeType, InitPoint = 20, PortalPoint, NormalPoint, ElitePoint, BossPoint, BoxPoint, EmptyPoint,
     BuffHpPoint, BuffElementPoint, DebuffElementPoint, DebuffHpPoint, AltarPoint)

/// The sizes of the map pictures, and the appearance of nodes.
namespace DungeonHudConfig {

// Serves both as a key of MapSizeDic and as the name under which the world map's placeholder is
// registered, so the two can't drift apart.
inline constexpr char WorldMapName[] = "Map_Shijieditu";

/// In map units.
inline const std::map<std::string, Vec2> MapSizeDic = {
    {WorldMapName, {6046, 5114}},
    {"Map_Zhangjieditu_0", {3344, 1881}},
    {"Map_Zhangjieditu_1", {5460, 3072}},
    {"Map_Zhangjieditu_2", {5460, 3072}},
};

inline constexpr Vec3 GeneralModelPos{0, 0, -500};
inline constexpr Vec3 GeneralModelScale{300, 300, 300};
// MakeBuilding builds the inverse of this rotation into the altar and trap placeholders, so a
// change here also changes their meshes.
inline constexpr Vec3 GeneralModelRotation{10, 100, -35};
// The chest has its own rotation, which its placeholder cancels in the same way.
inline constexpr Vec3 BoxModelRotation{23.4f, -128.5f, 28.4f};
inline constexpr Vec3 MonsterPos{-100, 0, -500};
inline constexpr Vec3 MonsterRotation{10, 170, 0};
inline constexpr Vec3 MonsterScale{130, 130, 130};

inline const std::map<ChallengeNodeType, std::string> NodeTypeModel = {
    {ChallengeNodeType::AltarPoint, "ChallengeJiTan"},
    {ChallengeNodeType::DebuffHpPoint, "ChallengeXianJing"},
    {ChallengeNodeType::BoxPoint, "ChallengeBaoXiang"},
};

// InitPoint and EmptyPoint have no icon here.
inline const std::map<ChallengeNodeType, std::string> ChallengeNodeTypeSprite = {
    {ChallengeNodeType::PortalPoint, "Map_Icon_Chuansongzhen"},
    {ChallengeNodeType::NormalPoint, "Map_Icon_Putong"},
    {ChallengeNodeType::ElitePoint, "Map_Icon_Jingying"},
    {ChallengeNodeType::BossPoint, "Map_Icon_Shouling"},
    {ChallengeNodeType::BoxPoint, "Map_Icon_Gaojibaoxiang1"},
    {ChallengeNodeType::BuffHpPoint, "Map_Icon_Xueping"},
    {ChallengeNodeType::BuffElementPoint, "Map_Icon_Zengyi"},
    {ChallengeNodeType::DebuffElementPoint, "Map_Icon_Jianyi"},
    {ChallengeNodeType::DebuffHpPoint, "Map_Icon_Xianjing"},
    {ChallengeNodeType::AltarPoint, "Map_Icon_Jitan"},
};

// Text ids
inline constexpr char ChallengeLevelName[] = "ID_CHALLENGE_LEVEL_NAME";
inline constexpr char ChallengeQuitLabel[] = "ID_CHALLENGE_QUIT";
inline constexpr char ChallengeRuleLabel[] = "ID_CHALLENGE_RULES";

// In both pairs, the digit 2 marks the known state and 1 the unknown one.
inline constexpr char KnownSpriteName[] = "Map_Icon_Zhandian2";
inline constexpr char UnKnownSpriteName[] = "Map_Icon_Zhandian1";
inline constexpr char KnownLinkNodeName[] = "Map_Icon_Zhandian2_Lu";
inline constexpr char UnKnownLinkNodeName[] = "Map_Icon_Zhandian1_Lu";

}  // namespace DungeonHudConfig

}  // namespace game
