/*
 * Picks the sprite names and the reward cells for the arena's screens; a template id is first
 * resolved to its hero's stat template, whose character_id then leads to the icon.
 */
#include "features/pvp/ArenaUtil.h"

#include "gamedata/templates/heroes/CharacterTemplateManager.h"

namespace game {

std::string ArenaUtil::GetBattleResultIconName(bool win) {
    return win ? "Ty_Thewall_victory" : "Ty_Thewall_Defeat";
}

std::string ArenaUtil::GetBattleTypeIconName(bool challenge) {
    return challenge ? "Arena_Icon_Gongji" : "Arena_Icon_Fangshou";
}

std::string ArenaUtil::CharacterIcon(const HeroStatTemplate& hero) {
    const auto info = CharacterTemplateManager::Instance().GetHeroInfo(hero.character_id);
    return info ? info->icon : "";
}

std::string ArenaUtil::CharacterIcon(const TemplateId& templateId) {
    const auto hero = CharacterTemplateManager::Instance().GetHeroStat(templateId);
    return hero ? CharacterIcon(*hero) : "";
}

std::vector<ShowItemData> ArenaUtil::GetShownAwards(const ArenaAwardTemplate& bracket) {
    std::vector<ShowItemData> items = {{"res", "hc", double(bracket.hc)},
                                       {"res", "gold", double(bracket.gold)},
                                       {"res", "arena-gold", double(bracket.arena_gold)}};
    // Zero amounts go before the cut to two, so they take no cell: hc 0, gold 500 and arena_gold
    // 20 leave gold and arena-gold.
    std::erase_if(items, [](const ShowItemData& item) { return item.count == 0; });
    // There are at most three items, so one pop is enough, and it drops the arena coins.
    if (items.size() > 2) items.pop_back();
    return items;
}

}  // namespace game
