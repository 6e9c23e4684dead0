/*
 * Lets the client play on replies whose contents are damaged at random, and expects it to keep
 * running. The first test damages the replies through the fixture's own hook, then ends the damage
 * and checks that a fresh login restores the player. The other two leave the damage to a
 * DamageHunt: one gives it a whole visit to repeat, the other gives it a view that is already
 * open. In a visit, random presses on the view's controls alternate with waits for the server.
 */
#include "practice/Damage.h"

#include "core/json/JSON.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/events/HitTest.h"
#include "engine/ui/widgets/UIRoot.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "service/login/LoginManager.h"
#include "ui/testing/DamageHunt.h"
#include "ui/testing/GameTest.h"
#include "ui/testing/ScreenCheck.h"

namespace game {
namespace {

using QZ::Lumox::Hub;
using QZ::Lumox::HubState;

/// Opens screens and presses their controls while the server sends damaged data.
class DamageTest : public GameTest {
protected:
    DamageTest() : GameTest(AllManagers()) {}

    void BeginDamage(uint64_t seed, float probability) {
        // Each path has its own damage, so that the result doesn't depend on the order of the requests.
        game.Spoil(
            [=, damages = std::map<std::string, practice::Damage>()](const std::string& path, Table& reply) mutable {
                // The seed depends on the path alone, and try_emplace keeps the first Damage of a
                // path. A second request for the same path therefore continues with that object
                // instead of starting again from the seed.
                const uint64_t pathSeed = seed + std::hash<std::string>()(path);
                practice::Damage& damage = damages.try_emplace(path, pathSeed, probability).first->second;
                // Only these three parts are damaged. Each one travels in a table of its own, so
                // Apply can't reach the rest of the reply.
                for (const char* part : {"result", "async", "payload"}) {
                    Table data{{part, reply[part]}};
                    damage.Apply(data);
                    reply.Set(part, data[part]);
                }
            });
    }

    void Visit(const std::string& view) {
        GlobalMenuManager::Instance()->Open(view);
        WaitForAnswers();
        for (int press = 0; press < 6; ++press) {
            const SceneObject* shown = FindShownView(view);
            // Looked up again before each press, because the last answer may have closed the view
            // or rebuilt its controls. A view that is gone or has no controls ends the visit
            // early.
            const auto controls = shown ? FindControls(*shown) : std::vector<SceneObject*>();
            if (controls.empty()) return;
            const SceneObject& control = *controls[random.Range(0, int(controls.size()))];
            GetInput().PressFinger(0, UIRoot::ToPixels(control.ToWorld(control.Get<BoxCollider>()->centre)));
            RunFrame(user.frameSeconds);
            GetInput().Release(0);
            WaitForAnswers();
        }
    }

    /// The session may end in the meantime.
    static void WaitForAnswers() {
        // The first frames let a press send its requests; without them the server could still be
        // idle and the wait would end at once. The last frames let the screens take in the
        // answers.
        RunFrames(3);
        RunFramesUntil(practice::GameServer::IsIdle);
        RunFrames(3);
    }

    Random random{1};
};

TEST_F(DamageTest, DamagedAnswersLeaveAGameThatGoesOn) {
    const std::string player = QZ::JSON::Stringify(QZ::Lumox::LoginManager::Instance().LoginData()).value();
    uint64_t seed = 0;
    for (const float probability : {0.01f, 0.05f, 0.2f}) {
        BeginDamage(++seed, probability);
        game.Push("DataLookupLumoxManager", "sync", QZ::JSON::Parse(player));
        for (const char* view : {"InventoryView", "ZVPartnerView", "ArenaHudUI", "JQMinerUI", "MailView"}) Visit(view);
        // The damage has to end before the new login. Only then do the connected state and level
        // 30 show that the client has recovered, and not what the damage did to the login itself.
        game.Spoil({});
        game.LogInAgain();
        EXPECT_EQ(Hub::Instance().State(), HubState::Connected);
        EXPECT_EQ(QZ::Dot::Integer("level", GetPlayerData(), 0), 30);
    }
    // The damaged data may cause any errors in the log.
    TakeErrors();
}

/// Runs a part of the search that docs/testing.md describes. DAMAGE_STEPS=0 runs all of it.
TEST_F(DamageTest, EachDamagedFieldIsSurvived) {
    DamageHunt hunt(game, DamageHunt::ReadOptions(12));
    for (const char* view : {"MailView", "StoreView", "ArenaHudUI", "RankView"})
        hunt.Repeat(view, [this, view] { Visit(view); });
    TakeErrors();
}

TEST_F(DamageTest, OpenScreensSurviveEachDamagedFieldOfThePlayer) {
    DamageHunt hunt(game, DamageHunt::ReadOptions(60));
    for (const char* view : {"InventoryView", "ZVPartnerView", "JQMinerUI", "NormalTaskView", "ZVMainMenuHud"}) {
        // The view opens and gets its answers first, so the damage meets a screen that is already
        // built.
        GlobalMenuManager::Instance()->Open(view);
        WaitForAnswers();
        hunt.DamagePlayer(view);
    }
    TakeErrors();
}

}  // namespace
}  // namespace game
