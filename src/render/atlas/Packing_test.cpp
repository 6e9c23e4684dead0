/*
 * Checks two ways of placing sprites, free-form rectangles and power-of-two squares, and a
 * renderer with fixed cells. Add puts in textures made on the spot, so no loading is involved, and
 * the places are read back as rectangles. Fixed numbers pin down order and margins, while random
 * rounds check that places stay apart and inside the area. The grid test alone writes icons and
 * lets the renderer load them.
 */
#include "engine/base/maths/Random.h"
#include "engine/stage/looks/Material.h"
#include "render/atlas/DynamicAtlasRenderer.h"
#include "render/atlas/DynamicSpriteManagerPacker.h"
#include "render/testing/IconTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class PackingTest : public IconTest {
protected:
    static void Add(DynamicSpriteManagerBase& manager, const std::string& name, int width, int height) {
        manager.AddDynamicSpriteData(name, NewAsset<Texture>(name, width, height), eSpriteResTypes::Local_Resource);
    }

    // A margin of 2 gives the area including its padding, which must not overlap a neighbour's
    // either.
    static Rect PlaceOf(const SpriteData& sprite, float margin = 0) {
        return {sprite.x - margin, sprite.y - margin, sprite.width + 2 * margin, sprite.height + 2 * margin};
    }

    static bool AreApartAndInside(const std::vector<Rect>& places, float size) {
        for (size_t i = 0; i < places.size(); ++i) {
            const Rect& place = places[i];
            if (place.x < 0 || place.y < 0 || place.Max().x > size || place.Max().y > size) return false;
            for (size_t j = 0; j < i; ++j) {
                if (place.Overlaps(places[j])) return false;
            }
        }
        return true;
    }
};

TEST_F(PackingTest, PacksTheLargestFirstWithMargins) {
    DynamicSpriteManagerPacker atlas(512, 512);
    Add(atlas, "first", 100, 100);
    Add(atlas, "small", 50, 50);
    Add(atlas, "second", 100, 100);
    // A 100-pixel sprite takes 104 with its margins, so the places start at 2, 2 + 104 = 106 and 2
    // + 208 = 210. The small one comes last although it was added second.
    EXPECT_EQ(PlaceOf(*atlas.GetSpriteData("first")).Min(), Vec2(2, 2));
    EXPECT_EQ(PlaceOf(*atlas.GetSpriteData("second")).Min(), Vec2(2, 106));
    EXPECT_EQ(PlaceOf(*atlas.GetSpriteData("small")).Min(), Vec2(2, 210));
}

TEST_F(PackingTest, NoHeuristicOverlapsOrLosesARectangle) {
    for (int round = 0; round < 200; ++round) {
        // Alternating rotation and five heuristics give ten combinations, so 200 rounds try each
        // of them 20 times.
        DynamicSpritePacker packer(256, 256, round % 2 == 0);
        std::vector<Rect> waiting;
        for (int i = 0; i < 25; ++i)
            waiting.push_back(Rect(0, 0, GetRandom().Range(1, 100), GetRandom().Range(1, 100)));
        std::vector<Rect> placed;
        packer.Insert(waiting, placed, FreeRectChoiceHeuristic(round % 5));
        ASSERT_EQ(placed.size() + waiting.size(), 25u);
        ASSERT_TRUE(AreApartAndInside(placed, 256)) << round;
        // If something found no place, the bin must be reasonably full; if everything fitted, the
        // rectangles may be small, and more than zero is enough.
        ASSERT_GT(packer.Occupancy(), waiting.empty() ? 0 : 0.4f) << round;
    }
}

TEST_F(PackingTest, SpritesInUseKeepAPlaceWhileOthersComeAndGo) {
    DynamicSpriteManagerPacker atlas(256, 256);
    std::vector<std::string> inUse;
    for (int i = 0; i < 1000; ++i) {
        // At most nine are in use, and with margins none is over 64 pixels a side, so they need no
        // more than 36,864 of the 65,536 pixels.
        if (inUse.size() == 9) {
            const auto released = inUse.begin() + GetRandom().Range(0, 9);
            atlas.RemoveSpriteReference(*released);
            inUse.erase(released);
        }
        inUse.push_back(ToText(i));
        Add(atlas, inUse.back(), GetRandom().Range(8, 60), GetRandom().Range(8, 60));
        atlas.PackSprites();
        for (const std::string& name : inUse)
            ASSERT_TRUE(atlas.GetSpriteData(name) && atlas.GetSpriteData(name)->isPlaced);
        std::vector<Rect> places;
        for (const auto& sprite : atlas.GetDynamicSpriteDatas()) places.push_back(PlaceOf(*sprite, 2));
        ASSERT_TRUE(AreApartAndInside(places, 256)) << i;
    }
}

TEST_F(PackingTest, GivesUpTheNearestUnusedSpriteAndReportsWhatStillDoesNotFit) {
    // The widths with margins, 134 + 204, fill the 338 exactly. The new sprite needs 132, so
    // giving up the 130 one wastes the least, and the wide one stays.
    DynamicSpriteManagerPacker atlas(338, 134);
    Add(atlas, "near", 130, 130);
    Add(atlas, "wide", 200, 130);
    atlas.RemoveSpriteReference("near");
    atlas.RemoveSpriteReference("wide");
    Add(atlas, "new", 128, 128);
    atlas.PackSprites();
    EXPECT_FALSE(atlas.GetSpriteData("near"));
    EXPECT_TRUE(atlas.GetSpriteData("wide"));

    // With margins it is 135 high, more than the area's 134, so giving up other sprites can't make
    // room.
    Add(atlas, "tall", 10, 131);
    atlas.PackSprites();
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("CAN NOT pack")));
    EXPECT_FALSE(atlas.GetSpriteData("tall")->isPlaced);
    EXPECT_TRUE(atlas.GetSpriteData("new")->isPlaced);
}

TEST_F(PackingTest, SquaresMergeBackIntoTheWholeArea) {
    SquareAllocator allocator(600);
    auto* first = allocator.Allocate(64, 64);
    auto* second = allocator.Allocate(40, 64);
    // 600 is floored to 512, and 40 by 64 rounds up to a square of 64. Of the three free ones of
    // that size, (0, 64) has the smallest X.
    EXPECT_EQ(Vec2(second->X, second->Y), Vec2(0, 64));
    allocator.Free(first);
    EXPECT_FALSE(allocator.Allocate(512, 512));
    allocator.Free(second);
    EXPECT_TRUE(allocator.Allocate(512, 512));
    EXPECT_FALSE(allocator.Allocate(1, 1));
}

TEST_F(PackingTest, ASquareIsFreedOnceWhenItsSuccessorDoesNotFit) {
    DynamicSpriteManagerSquare atlas(128, 128);
    Add(atlas, "old", 100, 60);
    atlas.RemoveSpriteReference("old");
    // The request for 600 makes the old sprite give up its square and then fails. Were that square
    // put on the free list twice, next and last would both get it.
    Add(atlas, "long", 600, 10);
    EXPECT_FALSE(atlas.GetSpriteData("long"));
    Add(atlas, "next", 100, 60);
    Add(atlas, "last", 100, 60);
    EXPECT_EQ(PlaceOf(*atlas.GetSpriteData("next")), Rect(0, 0, 100, 60));
    EXPECT_THAT(TakeErrors(), ElementsAre("Failed to allocate squre![long]", "Failed to allocate squre![last]"));
}

TEST_F(PackingTest, TheGridRendererKeepsCellZeroForItsDefaultIcon) {
    WriteIcon("Icons/sword", 8, 8, Colour::red);
    WriteIcon("Icons/shield", 4, 4, Colour::blue);
    auto& picture = NewAsset<Texture>("atlas", 16, 8);
    auto& defaultIcon = NewAsset<Texture>("default", 8, 8);
    defaultIcon.Fill(Colour::green);
    auto& grid = SceneObject::Create("grid").Add<DynamicAtlasRenderer>();
    grid.mDefaultIconPath = "Icons/";
    grid.mDynamicMaterial = &NewAsset<Material>("atlas");
    grid.mDynamicMaterial->SetMainTexture(&picture);
    grid.mDefaultSpriteMaterial = &NewAsset<Material>("default");
    grid.mDefaultSpriteMaterial->SetMainTexture(&defaultIcon);
    RunFrames(1);

    grid.LoadTextures({"sword", "shield"});
    RunFrames(1);
    // The 16 by 8 picture has two cells, and the default icon takes the first, so the sword leaves
    // no room for the shield until its use is gone.
    EXPECT_FALSE(grid.GetSprite("shield"));
    EXPECT_EQ(picture.GetPixel(15, 0), Colour::red);
    grid.RemoveReference("sword");
    grid.LoadTexture("shield");
    RunFrames(1);
    EXPECT_EQ(picture.GetPixel(15, 0), Colour::blue);
    EXPECT_EQ(picture.GetPixel(7, 0), Colour::green);
}

}  // namespace
}  // namespace game
