/*
 * Tests the news panels and their links: which template an entry gets, what the panel shows of the
 * entry's data, when the callback comes and where a link leads. Entry builds the data, and
 * UINewsTemplate::Create makes a panel from it. The tests with a callback count its calls, so that
 * one too many is noticed as well as one too few.
 */
#include "dungeon/hud/news/UINewsTemplate.h"
#include "dungeon/records/DungeonModel.h"
#include "engine/ui/widgets/Label.h"
#include "ui/framework/widgets/UITextureAsync.h"
#include "ui/testing/ScreenTest.h"

namespace game {
namespace {

using QZ::Lumox::eEventType, QZ::Lumox::MOTDEntryData;

class NewsTest : public ScreenTest {
protected:
    NewsTest() { AddAssetFolder("src/dungeon/testdata"); }

    static MOTDEntryData Entry(eEventType type, const char* name, const Table& data) {
        MOTDEntryData entry;
        entry.Type = type;
        entry.TemplateName = name;
        entry.Data = data;
        return entry;
    }
};

TEST_F(NewsTest, TypeAndThemeChooseTheTemplate) {
    struct Case {
        eEventType type;
        const char* name;
        const char* path;
    };
    // The theme is the part after the last underscore, and its case matters: "Event_dungeon" leads
    // to "Dungeon_1", but "Event_Dungeon" has no theme and leads to plain "1". The small ad
    // ignores the theme, so "Event_store" still gives "SmallAd_1".
    for (const Case& item : {Case{eEventType::NewsIconList, "Event_dungeon", "Dungeon_1"},
                             {eEventType::NewsIconList, "Event_Dungeon", "1"},
                             {eEventType::NewsBulletList, "a_b_store", "Shop_2"},
                             {eEventType::NewsBulletList, "spirits", "Spirits_2"},
                             {eEventType::NewsSmallAd, "Event_store", "SmallAd_1"},
                             {eEventType::NewsMultiple, "", "News_1"},
                             {eEventType::NewsSingle, "", "News_2"}}) {
        const std::string path =
            UINewsTemplate::TemplateStyleToPrefabPath(item.type, UINewsTemplate::ParseTemplateTheme(item.name));
        EXPECT_EQ(path, std::string("UI/MOTDTemplates/MOTD_EventTemplate_") + item.path);
        // Create returns null if the prefab is missing or has no UINewsTemplate, so this also
        // checks the asset behind the path.
        EXPECT_TRUE(UINewsTemplate::Create(Entry(item.type, item.name, {}), {})) << path;
    }
}

TEST_F(NewsTest, OnlyWhatTheEntryHasIsShown) {
    int done = 0;
    auto& news = *UINewsTemplate::Create(
        Entry(eEventType::NewsSingle, "", Table{{"title", "Harvest"}, {"line1", "Apples"}, {"line3", "Pears"}}),
        [&] { ++done; });
    EXPECT_EQ(done, 1) << "there is no picture to wait for";
    EXPECT_EQ(news.subjectLabel->GetText(), "Harvest");
    ASSERT_EQ(news.lines.size(), 6u);
    // Keys count from 1 and labels from 0, so "line1" and "line3" are the labels 0 and 2.
    for (size_t i = 0; i < 6; ++i) EXPECT_EQ(news.lines[i]->GetSceneObject().IsActive(), i == 0 || i == 2) << i;
}

TEST_F(NewsTest, ThePicturesAreWaitedFor) {
    int done = 0;
    // The empty backgroundImage loads the standard picture and makes the panel wait for it. The
    // three icons load nothing: "x" is no known kind, "s" has no colon and "no" isn't a number.
    auto& news = *UINewsTemplate::Create(
        Entry(eEventType::NewsIconList, "",
              Table{{"backgroundImage", ""}, {"icons0", "x:1"}, {"icons1", "s"}, {"icons2", "s:no"}}),
        [&] { ++done; });
    news.GetSceneObject().SetParent(&ui.GetSceneObject(), false);
    RunFramesUntil([&] { return done > 0; });
    // Runs on after the first callback, so that a second one would show in the count.
    RunFrames(20, 0.1f);
    EXPECT_EQ(done, 1);
    const auto isShown = [&](int icon) { return news.textures[icon]->GetSceneObject().GetParent()->IsActive(); };
    EXPECT_FALSE(isShown(0));
    EXPECT_TRUE(isShown(1)) << "half a reference leaves the icon as it is";
    EXPECT_FALSE(isShown(2));
}

TEST_F(NewsTest, LinksLeadToShopsAndDungeons) {
    const DungeonModel& gatehouse = *LoadAsset<DungeonModel>("Bundles/DataModels/Dungeons/Gatehouse");
    const std::string dungeon = "d:" + ToText(gatehouse.GetId());
    // A dungeon link needs the id of a dungeon that is in a group. An unknown number, a text that
    // isn't a number and a bare "d" all give None.
    for (const auto& [link, target] : {std::pair<std::string, eNewsLink>{"store", eNewsLink::Store},
                                       {"relic_shop", eNewsLink::RelicShop},
                                       {dungeon, eNewsLink::Dungeon},
                                       {"d:987654", eNewsLink::None},
                                       {"d:x", eNewsLink::None},
                                       {"d", eNewsLink::None},
                                       {"", eNewsLink::None}})
        EXPECT_EQ(NewsLink(link).Target(), target) << link;
    NewsLink("store").Follow();
    RunFrame(0.05f);
    EXPECT_TRUE(ui.GetSceneObject().FindName("UI_Store_Container(Clone)") ||
                ui.GetSceneObject().FindName("UI_Store_Container"));
}

}  // namespace
}  // namespace game
