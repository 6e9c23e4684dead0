#pragma once

#include "gamedata/templates/heroes/CharacterTemplates.h"
#include "gamedata/templates/tables/TemplateIndex.h"
#include "gamedata/templates/tables/TemplateList.h"

namespace VQ::DataCache {
struct ConditionCharacter;
}

namespace game {

/// Heroes, monsters, and how partners grow. What players own stands among their data.
class CharacterTemplateManager {
public:
    static CharacterTemplateManager& Instance();

    void InitFromDataCache(const VQ::DataCache::ConditionCharacter& tables);

    // These give null, with a warning, when there is none.
    std::shared_ptr<const HeroStatTemplate> GetHeroStat(const TemplateId& tplId) const;
    std::shared_ptr<const HeroInfoTemplate> GetHeroInfo(const TemplateId& id) const;
    std::shared_ptr<const MonsterInfoTemplate> GetMonsterInfo(const TemplateId& id) const;
    bool HasHeroInfo(const TemplateId& id) const { return heroInfos.Find(id) != nullptr; }

    /// By ascending ids.
    const TemplateIndex<int32_t, HeroStatTemplate>& GetHeroStats() const { return heroStats; }
    const TemplateIndex<int32_t, HeroInfoTemplate>& GetHeroInfos() const { return heroInfos; }

    /// In the player's language.
    std::string GetHeroName(int32_t characterId) const;
    /// The character id of a hero, as a text; empty if there is no such hero.
    std::string TemplateidToCharacterid(const TemplateId& id) const;

    // How partners grow. These return null, without a warning, if the tables have no such level.
    std::shared_ptr<const EvolutionInfoTemplate> GetEvolutionInfo(int32_t level, eRoleAttr char_type) const;
    std::shared_ptr<const HeroLevelInfoTemplate> GetHeroLevelInfo(int32_t level) const;
    std::shared_ptr<const StarInfoTemplate> GetStarInfoByLevelHole(int32_t starLevel, int32_t starHole) const;
    Templates<StarInfoTemplate> GetStarInfoListByStarLevel(int32_t starLevel) const;
    /// The upgrades that a partner has passed up to an upgrade id.
    Templates<UpGradeInfoTemplate> GetPassedUpGrades(int32_t upGradeId) const;
    /// The holes that a partner has lit, those of its former stars included.
    Templates<StarInfoTemplate> GetLitStarHoles(int32_t starLevel, int32_t starHole) const;
    /// The total experience that a partner needs to reach the level.
    int32_t GerHeroPastExpSum(int32_t level) const;

private:
    TemplateIndex<int32_t, HeroStatTemplate> heroStats;
    TemplateIndex<int32_t, HeroInfoTemplate> heroInfos;
    TemplateIndex<int32_t, MonsterInfoTemplate> monsters;
    TemplateIndex<std::string, UpGradeInfoTemplate> upGrades;
    TemplateList<StarInfoTemplate> stars;
    TemplateList<EvolutionInfoTemplate> evolutions;
    TemplateList<HeroLevelInfoTemplate> levels;
};

}  // namespace game
