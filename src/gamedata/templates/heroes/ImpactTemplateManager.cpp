/*
 * Keeps the impact templates by ImpactId. InitTemplateFromCache receives the same kind of combat
 * tables as the buffs' manager, but passes the impact rows through ParseImpact, and GetTemplate
 * looks up the results.
 */
#include "gamedata/templates/heroes/ImpactTemplateManager.h"

#include "engine/base/Global.h"
#include "gamedata/schema/Combat.h"
#include "gamedata/templates/tables/TableReader.h"

namespace game {

// Constructed at program start for its effect alone: it hands over the method that takes the
// tables.
static const TableReader reader(Reader::ImpactTemplateManager, &ImpactTemplateManager::InitTemplateFromCache);

// The numbered columns are gathered in order, so Param1 comes first in Param and Upgrade5 last in
// Upgrade.
static ImpactTemplate ParseImpact(const VQ::DataCache::ImpactsTemplate& row) {
    return {
        .ImpactId = row.ImpactId(),
        .LogicId = row.LogicId(),
        .Param = {row.Param1(), row.Param2(), row.Param3(), row.Param4(), row.Param5()},
        .Upgrade = {row.Upgrade1(), row.Upgrade2(), row.Upgrade3(), row.Upgrade4(), row.Upgrade5()},
    };
}

ImpactTemplateManager& ImpactTemplateManager::Instance() {
    static Global<ImpactTemplateManager> manager;
    return *manager;
}

void ImpactTemplateManager::InitTemplateFromCache(const VQ::DataCache::ConditionCombat& tables) {
    impacts.Read(tables.Impacts(), ParseImpact, &ImpactTemplate::ImpactId, "");
}

std::shared_ptr<const ImpactTemplate> ImpactTemplateManager::GetTemplate(int32_t id) const {
    return impacts.Get(id, "GetTemplate: impact not found, id = {0}");
}

}  // namespace game
