/*
 * Checks head bars from the outside: bars are requested with SetBarHudState on spawned characters
 * or on a bare HeadBars2D, and the tests then search a clone of the pools for those that are
 * shown. The clone has to exist before a bar is requested, since a kind without a pool shows
 * nothing. Position checks compare the bar with the projected feet of its character, in pixels.
 */
#include "characters/headbars/HeadBars2D.h"
#include "characters/headbars/LockBarHud.h"
#include "characters/headbars/TaskBarHUD.h"
#include "characters/headbars/TransferRobHeadBarHud.h"
#include "characters/testing/WorldTest.h"
#include "engine/ui/widgets/UIRoot.h"

namespace game {
namespace {

using namespace testing;
using enum eHeadBarHud;

class HeadBarTest : public WorldTest {
protected:
    template <class Bar>
    std::vector<Bar*> Shown() const {
        return pools.GetAllBelow<Bar>();
    }

    SceneObject& pools = Clone(*LoadAsset<SceneObject>("UI/HeadBars"), &ui.GetSceneObject());
};

TEST_F(HeadBarTest, ABarFollowsItsCharacterAndIsParkedWhileThatIsUnseen) {
    EnemyController& npc = SpawnNpc("N001-Variant", {-3, 0, 3});
    npc.SetBarHudState(TaskBarHud, Table{{"state", "acceptable"}}, true);
    // The same kind again updates the bar that is there, hence one bar with the mark of the second
    // state.
    npc.SetBarHudState(TaskBarHud, Table{{"state", "running"}}, true);
    ASSERT_THAT(Shown<TaskBarHUD>(), SizeIs(1));
    const TaskBarHUD& bar = *Shown<TaskBarHUD>()[0];
    EXPECT_EQ(bar.mark->GetSpriteName(), bar.qgraymark);
    const auto offsetFromFeet = [&] {
        return UIRoot::ToPixels(bar.GetSceneObject().GetPosition()) - OnScreen(npc.GetSceneObject().GetPosition());
    };
    EXPECT_NEAR(offsetFromFeet().x, 0, 20);
    EXPECT_THAT(offsetFromFeet().y, AllOf(Gt(50), Lt(250)));

    npc.DisAppearBody();
    EXPECT_GT(offsetFromFeet().y, 5000);
    npc.AppearBody();
    RunFrame(kFrame);
    EXPECT_LT(offsetFromFeet().y, 250);
    // The bar has come back to the head; now the character itself leaves the screen, which must
    // park the bar too.
    npc.GetSceneObject().SetPosition({25, 0, 25});
    RunFrames(2, kFrame);
    EXPECT_GT(offsetFromFeet().y, 5000);

    npc.Destroy();
    EXPECT_THAT(Shown<TaskBarHUD>(), IsEmpty());
}

TEST_F(HeadBarTest, AnEmptyPoolGrowsAndKeepsWhatComesBack) {
    const auto show = [&] {
        auto& object = SceneObject::Create("building");
        object.Add<HeadBars2D>().SetBarHudState(TaskBarHud, Table{{"state", "finished"}}, true);
        return &object;
    };
    // Ten requests in two rounds must leave five bars in all, so the second round has to reuse
    // what the first gave back.
    for (int round = 0; round < 2; ++round) {
        const std::vector objects{show(), show(), show(), show(), show()};
        EXPECT_THAT(Shown<TaskBarHUD>(), SizeIs(5));
        for (SceneObject* object : objects) DestroyNow(object);
    }
    EXPECT_THAT(pools.GetAllBelow<TaskBarHUD>(Search::All), SizeIs(5));
}

TEST_F(HeadBarTest, EachKindShowsItsData) {
    SpawnNpc("N002-Variant", {-3, 0, 3}).SetBarHudState(LockBarHud, Table{{"LockState", 1}}, true);
    // Qualified because the enumerator LockBarHud, brought in by using enum, hides the class of
    // that name.
    const auto& lock = *Shown<game::LockBarHud>().at(0);
    EXPECT_EQ(lock.m_Lock->GetColour(), lock.m_Colors.at(0));

    SpawnNpc("M001-Variant", {2, 0, 6}).SetBarHudState(FightStateHud, {}, true);
    player.SetBarHudState(TransferOrRob, Table{{"state", int(eDartState::Transfer_Di)}}, true);
    const auto& escort = *Shown<TransferRobHeadBarHud>().at(0);
    EXPECT_EQ(escort.m_DartSprite->GetSpriteName(), "Yunbiao_Icon_di");
    player.SetBarHudState(TransferOrRob, Table{{"state", int(eDartState::Rob)}}, true);
    EXPECT_FALSE(escort.m_DartSprite->GetSceneObject().IsActive());
    // 0 is None, which has no cart and is not Rob either, so the bar logs it.
    player.SetBarHudState(TransferOrRob, Table{{"state", 0}}, true);
    EXPECT_THAT(TakeErrors(), ElementsAre("dartState error =None"));
}

}  // namespace
}  // namespace game
