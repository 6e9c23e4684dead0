#include "combat/hud/CombatPreferences.h"
#include "combat/testing/PracticeStage.h"
#include "content/texts/Localizer.h"
#include "engine/frame/Frame.h"
#include "gamedata/testing/DeliverTables.h"
#include "practice/GameServer.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "ui/framework/stack/PlaceStack.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

namespace game {
namespace {

/// A player who lets auto mode fight.
class Spectator {
public:
    Spectator() {
        QZ::Localizer::LoadAllFromResources(QZ::Language::English, true);
        DeliverTables();
        ui = &Clone(*LoadAsset<SceneObject>("UI/MainHudUI"));
        PlaceStack(*ui->Get<UIHierarchyHelper>());
        CombatPreferences::SaveAutoMode(true);
    }

    void Begin(int32_t combatId) {
        game.TakeRequests();
        stage.Begin(combatId, *ui);
        while (!stage.Driver().BattleStartFXPlayed) RunFrame(0.05f);
    }
    bool IsOver() const { return stage.Driver().HasPlayedLastEvent(); }

private:
    practice::GameServer game{{"CombatManager"}};
    Ref<SceneObject> ui;
    PracticeStage stage;
};

/// Everything but the drawing. May take a sixteenth of a frame at 60 a second: 1.04 ms.
void FrameOfTwelveFighters(benchmark::State& state) {
    Spectator spectator;
    spectator.Begin(PracticeStage::kSixAgainstSix);
    for (auto _ : state) RunFrame(1.f / 60);
}
// Fifteen seconds, in which nobody falls for good.
BENCHMARK(FrameOfTwelveFighters)->Iterations(900)->Unit(benchmark::kMillisecond);

/// The heap may not grow once the first battles have filled the pools and caches.
void HundredBattles(benchmark::State& state) {
    constexpr int kWarmUp = 10;
    Spectator spectator;
    double warm = 0;
    int battles = 0;
    for (auto _ : state) {
        spectator.Begin(PracticeStage::kShortWin);
        while (!spectator.IsOver()) RunFrame(0.05f);
        if (++battles == kWarmUp) warm = double(mallinfo2().uordblks);
    }
    state.counters["heapMB"] = warm / 1e6;
    state.counters["grownKB"] = (double(mallinfo2().uordblks) - warm) / 1e3;
}
BENCHMARK(HundredBattles)->Iterations(100)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
