/*
 * Adds up the current and maximum health of the challenge team. It walks the formation stored in
 * the player data, finds each hero's template through heroStats, and prefers the health stored
 * with the team to the template's base value.
 */
#include "features/battle/ChallengeTeam.h"

#include "core/json/Dot.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"

namespace game {

using namespace QZ;

ChallengeTeam::Health ChallengeTeam::GetHpSum() {
    const Table team = Dot::Object(Format("userTeam.{0}", kName), GetPlayerData());
    Health sum;
    for (const Value& member : Dot::Array("formation_info", team)) {
        const std::string heroId = Dot::String("hero_id", member, "");
        if (heroId.empty()) continue;
        const std::string templateId = Dot::String("heroStats." + heroId + ".template_id", GetPlayerData(), "");
        const auto hero = templateId.empty() ? nullptr : CharacterTemplateManager::Instance().GetHeroStat(templateId);
        const double full = hero ? hero->base_MaxHP : 0;
        sum.maximum += full;
        // With a base of 1000 and a stored hp of 400, the hero adds 1000 to the maximum and 400 to
        // the current sum. Without a template the base is 0, but a stored hp still counts.
        sum.current += Dot::Double("stats_info." + heroId + ".hp", team, full);
    }
    return sum;
}

}  // namespace game
