/*
 * Checks the hero attributes, the portrait and the icon lookup against the heroes and templates
 * that GameTest provides. The expected names and numbers depend on that data, so a change to
 * heroes 101 or 102 or their templates has to be matched here. Besides the usual results, the
 * tests cover missing heroes and templates, which must leave things empty.
 */
#include "engine/assets/Resources.h"
#include "engine/base/text/Format.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "render/atlas/DynamicUISprite.h"
#include "ui/common/heroes/BuddyAttributesManager.h"
#include "ui/common/heroes/HeroDataLookups.h"
#include "ui/common/heroes/HeroPortraitController.h"
#include "ui/testing/GameTest.h"

#include <algorithm>

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

using HeroesTest = GameTest;

TEST_F(HeroesTest, AttributesComeFromTheTemplateTheLevelUpgradesAndStars) {
    using BuddyAttributesManager::GetAttributsByBuddyInventoryID;
    // With this growth of 1800 and upgrades of 500, the health comes to 7520 for star -1, 3600 for
    // star 1 and 11000 for star 9. For star 0 none is expected.
    constexpr double kGrowth = 30 * 60;
    constexpr double kUpgrades = 50 + 100 + 150 + 200;
    // Two holes are lit, besides all those of the lower stars.
    for (const auto& [star, health] : {std::pair{-1, (1200 * 2.5 + kGrowth) * 1.15 + kUpgrades + 1500},
                                       {0, 0.0},
                                       {1, 1200 + kGrowth + kUpgrades + 100},
                                       {9, (1200 * 2.5 + kGrowth) * 1.25 + kUpgrades + 4500}}) {
        // The tolerance absorbs rounding, and the star is printed because all cases fail on the
        // same line.
        EXPECT_NEAR(GetAttributsByBuddyInventoryID("heroStats.101", false, star)->m_MaxHP, health, 0.01) << star;
    }
    EXPECT_FALSE(GetAttributsByBuddyInventoryID("heroStats.null", false));
    EXPECT_EQ(BuddyAttributesManager::AttributeLogo(BuddyAttributesManager::GetAttributeType(10012)), "Ty_Mu");
    // Numbers that stand for no race give an empty name here, without the default that the
    // portrait's own AttributeLogo puts in.
    for (const int race : {-1, 0, 6}) EXPECT_EQ(BuddyAttributesManager::AttributeLogo(race), "");
}

TEST_F(HeroesTest, ThePortraitShowsTheLeadHeroAtThePlayersLevel) {
    auto& portrait =
        *Clone(*LoadAsset<SceneObject>("HeroPortrait"), &ui.GetSceneObject()).Get<HeroPortraitController>();
    // Joins the icon, the level and the number of active stars with spaces, so an empty icon
    // leaves a leading space, as in " 0 0".
    const auto describe = [&] {
        const auto stars = std::ranges::count_if(portrait.stars, [](const auto& star) { return star->IsActive(); });
        return Format("{0} {1} {2}", portrait.iconSprite->GetSpriteName(), portrait.levelLabel->GetText(), stars);
    };
    portrait.Fill(101);
    EXPECT_EQ(describe(), "Icon_Mira_Main 30 3");
    portrait.Fill(102);
    EXPECT_EQ(describe(), "Icon_Toran_Main 26 2");
    // The portrait still holds hero 102, so this also proves that a missing hero clears the old
    // icon and stars.
    portrait.Fill(9);
    EXPECT_EQ(describe(), " 0 0");
    // Exactly one error is expected, as Fill looks up the table once.
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("dataId = heroStats.9")));
}

TEST_F(HeroesTest, TheIconFollowsTheTemplateIdInTheData) {
    auto& sprite = SceneObject::Create("icon").Add<Sprite>();
    auto& lookup = sprite.GetSceneObject().Add<HeroIconDataLookup>();
    lookup.m_PostFix = "big";
    lookup.dataIDList = {"heroStats.101.template_id"};
    // The lookup needs a frame to start and read its path.
    RunFrames(1);
    EXPECT_EQ(sprite.GetSpriteName(), "Icon_Mira_big");
    // The change must reach the sprite at once, with no frame in between. Template 7 yields no
    // icon, so the name becomes empty and not "_big".
    DataLookupsCache::Instance().CacheData("heroStats.101.template_id", 7);
    EXPECT_EQ(sprite.GetSpriteName(), "");
}

}  // namespace
}  // namespace game
