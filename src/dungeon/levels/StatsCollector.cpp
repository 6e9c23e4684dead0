/*
 * Collects gold and experience from events and reports the totals with the current scene when the
 * level ends. Init must be called first, as it registers the listeners and drops earlier totals.
 * The totals are kept after the report, until Clear or Init is called.
 */
#include "dungeon/levels/StatsCollector.h"

#include "content/assets/Scenes.h"
#include "dungeon/services/PlayerManager.h"
#include "engine/base/Global.h"
#include "shell/events/EventManager.h"
#include "shell/events/LevelEvents.h"

namespace game {

StatsCollector& StatsCollector::Instance() {
    static Global<StatsCollector> instance(Lifetime::Account);
    return *instance;
}

void StatsCollector::Init() {
    Clear();
    EventManager::AddListener(this, &StatsCollector::OnGoldGained);
    EventManager::AddListener(this, &StatsCollector::OnXPGained);
    EventManager::AddListener(this, &StatsCollector::OnLevelEnded);
}

void StatsCollector::OnLevelEnded(const LevelEndEvent&) {
    Table totals;
    for (const auto& [stat, total] : stats) totals.Set(stat, total);
    QZ::Lumox::PlayerManager::Instance().CompleteLevel(QZ::Assets::CurrentScene(), totals);
}

}  // namespace game
