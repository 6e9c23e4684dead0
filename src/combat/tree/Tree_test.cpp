#include "combat/events/CombatGameEvents.h"
#include "combat/fighter/Combatant.h"
#include "combat/testing/CannedBattle.h"
#include "combat/tree/ResultScreenLinks.h"
#include "engine/frame/Clock.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "shell/events/EventManager.h"
#include "ui/testing/Tour.h"

namespace game {
namespace {

using testing::ElementsAre;

constexpr float kFrame = 0.05f;

class TreeBattle : public GameTest {
protected:
    TreeBattle() : GameTest({"CombatEventManager"}) {}

    template <class Condition>
    static void PlayUntil(Condition condition) {
        for (int frames = 0; frames < 4000 && !condition(); ++frames) RunFrame(kFrame);
        EXPECT_TRUE(condition());
    }
    void WaitForChoice() {
        PlayUntil([&] { return !battle.Hud().IsRequestSend(); });
        RunFrames(10, kFrame);
    }
    int32_t Hp(int team, int slot) const {
        const Combatant* fighter = battle.Driver().GetCombatant({team, slot});
        return fighter ? fighter->GetHP() : -1;
    }

    CannedBattle battle;
};

TEST_F(TreeBattle, IsPlayedFromTheEntranceToTheEnd) {
    bool hasLeft = false;
    GetResultScreenLinks().leave = [&] { hasLeft = true; };
    const Table challenge{{"skillType", "Circle"}, {"qte_a", "50"}, {"qte_b", "30"}};
    DataLookupsCache::Instance().CacheData("combat.skillBar", List{Table(), challenge});
    std::vector<int> waves;
    EventManager::AddListener<CombatBatchNumberEvent>({&ui, [&](auto& event) {
                                                           if (event.Index.Team == 1)
                                                               waves.push_back(event.Index.Batch);
                                                       }});

    battle.Begin(ui.GetSceneObject());
    WaitForChoice();
    EXPECT_EQ(battle.Driver().GetCombatants().size(), 4u);
    EXPECT_EQ(Hp(1, 0), 80);
    EXPECT_EQ(Hp(0, 1), 340);

    EXPECT_TRUE(battle.Hud().SkillButtons[1]->Disabled()) << "this skill hasn't recovered";
    user.Click("PlayerSkillButton/ButtonCollider");
    user.Click("QuickTime/Circle");
    EXPECT_FALSE(battle.Hud().IsRequestSend());
    user.Click("QuickTime/Circle");
    EXPECT_TRUE(battle.Hud().IsRequestSend());

    PlayUntil([&] { return Hp(1, 0) == 0 && Hp(1, 1) == 0 && Hp(0, 1) == 365; });
    PlayUntil([&] { return battle.Driver().GetCombatants().size() == 3; });
    EXPECT_THAT(waves, ElementsAre(0, 1));

    PlayUntil([&] { return Hp(1, 0) == 50; });
    game.Answer("/combat/resume", Table{});
    battle.Driver().PauseCombat();
    RunFrames(100, kFrame);
    EXPECT_EQ(Hp(1, 0), 50);
    game.TakeRequests();
    battle.Driver().ResumeCombat();
    RunFramesUntil([&] { return !CombatLogic::Instance().Paused; });
    EXPECT_THAT(game.TakePaths(), ElementsAre("/combat/resume"));

    PlayUntil([&] { return hasLeft; });
    EXPECT_TRUE(battle.Driver().IsBattleOver());
    EXPECT_EQ(battle.Driver().WonTeam(), 0);
    EXPECT_EQ(Hp(1, 0), 0);
    battle.Driver().ExitCombat();
    RunFrames(3, kFrame);
    EXPECT_TRUE(battle.Driver().GetCombatants().empty());
}

}  // namespace
}  // namespace game
