#pragma once

#include "engine/stage/animation/AnimationClip.h"

#include <memory>
#include <string_view>

/// How the stand-in figure moves.
///
/// The graph "StandIns/Figure" has the states that the integer "State" enters: 0 Idle, 1 Locomation, 2
/// Moves.SKILL_Default, 3 Moves.HitReaction, 4 Death, 5 Victory, 6 Revive, 7 Entry, 8 Lobby.LobbyIdle, 9 Ready, 10
/// Launch, 11 Forward, 12 Backward. These and all other states play the Animator's own clip of their name, or else the
/// asset "StandIns/Clips/<name>", which exists for every name.
namespace engine {

/// The part of a strike's length at which the blow lands.
inline constexpr float kFigureHitTime = 0.5f;

/// A clip with the motion that its name suggests: those of the states above; "Back", "Down", "Fall", "Flow", "FlowHit"
/// and "LieHit"; digging for "dig" or "mining"; a dance or a wave for lobby poses. Any other name is one of several
/// strikes. A length of 0 stands for the motion's own.
std::unique_ptr<AnimationClip> MakeFigureClip(std::string_view name, float length = 0);

}  // namespace engine
