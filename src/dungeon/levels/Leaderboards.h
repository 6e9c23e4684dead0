#pragma once

/// Reports the best scores of the player's characters to the server. Does nothing if no character is being played.
namespace game::Leaderboards {

/// The experience of all characters together.
void ReportAccountXP();
/// Each class has leaderboards of its own.
void ReportOffenseAndDefenseScores();
/// The score of the best spirit set.
void ReportSpiritScore();

}  // namespace game::Leaderboards
