#pragma once

#include "gamedata/ShowItemData.h"
#include "gamedata/templates/heroes/CharacterTemplates.h"
#include "gamedata/templates/progress/EventTemplates.h"
#include "gamedata/templates/tables/TemplateId.h"

namespace game {

/// The sprites and rewards of the arena's screens.
namespace ArenaUtil {

std::string GetBattleResultIconName(bool win);
/// The icon for a battle in which the player attacked (true) or defended.
std::string GetBattleTypeIconName(bool challenge);

// Always empty: heroes have no quality mark in the arena.
inline std::string QualityLogo(const HeroStatTemplate&) {
    return "";
}
inline std::string QualityLogo(const TemplateId&) {
    return "";
}

// Empty for an unknown hero.
std::string CharacterIcon(const HeroStatTemplate& hero);
std::string CharacterIcon(const TemplateId& templateId);

/// The first two of a bracket's rewards in diamonds, gold and arena coins, since the cells only have room for two.
std::vector<ShowItemData> GetShownAwards(const ArenaAwardTemplate& bracket);

}  // namespace ArenaUtil

}  // namespace game
