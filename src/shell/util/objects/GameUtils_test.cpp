/*
 * Runs the shared helpers against live scene objects, simulated frames and small tables of input
 * and expected result. Candle and Firework serve the copying test: one is a plain component, the
 * other derives from it and can be pooled, so copies by either route and field copies across a
 * base class can be told apart. The last two tests turn to awards: they replace the hook that
 * names an award and the message screen with lambdas, so what the player would read ends up in a
 * list of strings.
 */
#include "shell/util/objects/GameUtils.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/looks/Light.h"
#include "engine/stage/looks/Rendering.h"
#include "engine/testing/SceneTest.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Sprite.h"
#include "gamedata/Messages.h"
#include "practice/Server.h"
#include "service/Hub.h"
#include "shell/pools/IPoolable.h"
#include "shell/util/values/Awards.h"

namespace game {

// The values are declared out of order on purpose: GetRandomEnum must sort by value before it
// applies its offset. Sorted, they are Low, Middle, High, so an offset of 1 leaves out Low and not
// High, the first one declared.
ENUM(eTide, High = 3, Low = 1, Middle = 2)

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Candle : public Component {
    DESCRIBE(Candle, Component)
public:
    int brightness = 0;
};
DESCRIBE_MEMBERS(Candle, brightness)

class Firework : public Candle, public IPoolable {
    DESCRIBE(Firework, Candle)
public:
    // Firework's own described field, next to the brightness it inherits. AddComponent copies this
    // one only.
    int colour = 0;
    void OnPoolActivate() override {}
    void OnPoolDeactivate() override {}
};
DESCRIBE_MEMBERS(Firework, colour)

class GameUtilsTest : public SceneTest {};

// One "Hand" lies two levels below the root, under Right, and the other three levels below, under
// Left and Arm. Left is created first, so a search that went down each branch in turn would meet
// the deeper one first; the expected result proves a search level by level.
TEST_F(GameUtilsTest, FindsTheNearestObjectOfAName) {
    SceneObject& root = SceneObject::Create("Hero");
    SceneObject& left = SceneObject::Create("Left", &root);
    SceneObject& right = SceneObject::Create("Right", &root);
    SceneObject& deep = SceneObject::Create("Hand", &SceneObject::Create("Arm", &left));
    SceneObject& near = SceneObject::Create("Hand", &right);

    EXPECT_EQ(GameUtils::SearchHierarchyForBone(&root, "Hand"), &near);
    // A path also has to match the parent. The nearer Hand hangs below Right and not below Arm, so
    // the deeper one is found.
    EXPECT_EQ(GameUtils::SearchHierarchyForBone(&root, "Arm/Hand"), &deep);
    // Hand itself stays switched on, but its parent is now off. The plain search still returns it,
    // while ignoreDisabled passes over the whole branch and goes on to the deeper one.
    right.SetActive(false);
    EXPECT_EQ(GameUtils::SearchHierarchyForBone(&root, "Hand"), &near);
    EXPECT_EQ(GameUtils::SearchHierarchyForBone(&root, "Hand", true), &deep);
    // The root is exempt from the test for active objects, so it is found even when it is off.
    root.SetActive(false);
    EXPECT_EQ(GameUtils::SearchHierarchyForBone(&root, "Hero", true), &root);
    // Names are case-sensitive, and an empty name matches nothing, not even the root.
    for (const std::string name : {"hand", "Foot", ""}) {
        EXPECT_EQ(GameUtils::SearchHierarchyForBone(&root, name), nullptr) << name;
    }
    EXPECT_EQ(GameUtils::SearchHierarchyForBone(nullptr, "Hand"), nullptr);
}

// Covers copies by component, by pool and by single fields. The objects build on each other: the
// pooled firework is the source of the field copy, and the candle is the component of another
// class.
TEST_F(GameUtilsTest, MakesCopies) {
    SceneObject& prefab = SceneObject::CreateTemplate("Candle");
    prefab.Add<Candle>().brightness = 5;
    prefab.SetLocalPosition({1, 2, 3});
    // The template is switched off so that the check of IsActiveInTree below shows that the copy
    // is activated and doesn't just inherit the state.
    prefab.SetActive(false);
    SceneObject& parent = SceneObject::Create("parent");
    parent.SetPosition({10, 0, 0});
    Candle& candle = GameUtils::InstantiateEx(*prefab.Get<Candle>(), &parent, "Row0");
    EXPECT_EQ(candle.brightness, 5);
    EXPECT_EQ(candle.GetName(), "Row0");
    EXPECT_TRUE(candle.GetSceneObject().IsActiveInTree());
    // The copy keeps the template's local position (1, 2, 3) below a parent at (10, 0, 0), which
    // makes (11, 2, 3) in the world.
    EXPECT_EQ(candle.GetSceneObject().GetPosition(), Vec3(11, 2, 3));

    SceneObject& pooled = SceneObject::CreateTemplate("Firework");
    pooled.Add<Firework>();
    // The name tells which way a copy was made: one for a poolable template keeps the plain name
    // "Firework", while the candle, which isn't IPoolable, becomes "Candle(Clone)".
    SceneObject* firework = GameUtils::InstantiateThroughObjectManager(pooled, {0, 5, 0}, AngleAxis(90, worldUp));
    EXPECT_EQ(firework->GetName(), "Firework");
    EXPECT_EQ(firework->GetPosition(), Vec3(0, 5, 0));
    SceneObject* plain = GameUtils::InstantiateThroughObjectManager(prefab, {0, 5, 0}, {});
    EXPECT_EQ(plain->GetName(), "Candle(Clone)");
    EXPECT_EQ(plain->GetPosition(), Vec3(0, 5, 0));

    Firework& original = *firework->Get<Firework>();
    original.colour = 7;
    original.brightness = 8;
    // The cast is valid because AddComponent adds a component of the original's own class, here
    // Firework.
    auto& copy = static_cast<Firework&>(GameUtils::AddComponent(parent, original));
    EXPECT_EQ(copy.colour, 7);
    // The original has 8 here. The copy stays at the default 0, because brightness is described by
    // Candle and not by Firework.
    EXPECT_EQ(copy.brightness, 0) << "is the base's own";
    // The classes must be the same. Candle is the base of Firework, and even that isn't enough.
    EXPECT_FALSE(GameUtils::GetCopyOf(copy, candle));

    GameUtils::DestroyHierarchy();
    // Lets a frame pass before the roots are counted, so an object whose removal waits for the end
    // of the frame isn't counted.
    RunFrames(1);
    EXPECT_THAT(World::Get().GetRoots(), IsEmpty());
}

// Follows the camera from a scene without any to the delayed switch. The order matters: the
// untagged camera has to be found before a tagged one exists.
TEST_F(GameUtilsTest, SwitchesTheMainCameraOffWhenNobodyNeedsIt) {
    EXPECT_EQ(GameUtils::GetMainCamera(), nullptr);
    // Has to be harmless while the scene has no camera.
    GameUtils::SetMainCameraActive(false);
    auto& named = SceneObject::Create("Main Camera").Add<Camera>();
    EXPECT_EQ(GameUtils::GetMainCamera(), &named);
    auto& camera = SceneObject::Create("eye").Add<Camera>();
    camera.GetSceneObject().SetTag("MainCamera");
    // The tag "MainCamera" wins over the name "Main Camera", although the named object was created
    // first and is still there.
    EXPECT_EQ(GameUtils::GetMainCamera(), &camera);

    // Asks for off, then for on again 0.05 later. The three frames after that bring the total
    // since the first call to 0.2, more than the 0.15 that suffices below, so a delay that was
    // still pending would have shown.
    GameUtils::SetMainCameraActive(false);
    RunFrames(1, 0.05f);
    GameUtils::SetMainCameraActive(true);
    RunFrames(3, 0.05f);
    EXPECT_TRUE(camera.IsEnabled());
    GameUtils::SetMainCameraActive(false);
    // Still on directly after the call: switching off waits, and takes effect within the next
    // three frames.
    EXPECT_TRUE(camera.IsEnabled());
    RunFrames(3, 0.05f);
    EXPECT_FALSE(camera.IsEnabled());
    // The camera is off at this point, so GetMainCamera must find disabled ones too. No frame runs
    // before the check, since switching on is immediate.
    GameUtils::SetMainCameraActive(true);
    EXPECT_TRUE(camera.IsEnabled());
}

TEST_F(GameUtilsTest, LightsALevelThatSaysNothingElse) {
    // The scene has no "Main Light" yet, and the call must cope with that. The second call finds
    // the light and also moves it from (1, 2, 3) back to the origin.
    GameUtils::SetDefaultLighting();
    auto& light = SceneObject::Create("Main Light").Add<Light>();
    light.GetSceneObject().SetPosition({1, 2, 3});
    GameUtils::SetDefaultLighting();
    EXPECT_EQ(light.intensity, 0.25f);
    EXPECT_EQ(light.GetSceneObject().GetPosition(), Vec3(0));
    EXPECT_EQ(GetRendering().ambientLight, Colour(0.75f, 0.75f, 0.75f, 1));

    GameUtils::SetShaderDefaults();
    EXPECT_EQ(GetRendering().shaderValues.Get<Colour>("_FogColor"), Colour(1, 1, 1, 0));
}

// The sprite and the button sit on one object, and both must change: the sprite shows the "_Up"
// picture at once, and the button remembers it as its normal one. UpdateImageButtonSprite puts
// "Square_" before the colour, while ChangeBtnSprite uses the keyword as it is.
TEST_F(GameUtilsTest, DressesButtons) {
    SceneObject& object = SceneObject::Create("button");
    object.Add<Sprite>();
    auto& button = object.Add<ImageButton>();
    GameUtils::UpdateImageButtonSprite(object, "Green");
    EXPECT_EQ(object.Get<Sprite>()->GetSpriteName(), "Button_Square_Green_Up");
    EXPECT_EQ(button.GetNormalSprite(), "Button_Square_Green_Up");
    EXPECT_EQ(button.pressedSprite, "Button_Square_Green_Down");
    GameUtils::ChangeBtnSprite(button, "Close");
    EXPECT_EQ(object.Get<Sprite>()->GetSpriteName(), "Button_Close_Up");
    EXPECT_EQ(button.hoverSprite, "Button_Close_Down");
}

TEST_F(GameUtilsTest, MeasuresAndWritesTexts) {
    // Widths aren't byte counts: "英雄" takes six bytes in UTF-8 but four cells. The other rows hold
    // the exceptions: a half-width katakana letter counts one, a tab nothing, and the control
    // character 0x1F and a curly quote two each.
    const std::pair<std::string, int> widths[] = {{"ab", 2}, {"英雄", 4}, {"ｱ", 1}, {"\t", 0}, {"\x1F", 2}, {"“", 2}};
    for (const auto& [text, width] : widths) EXPECT_EQ(GameUtils::GetStringWidth(text), width) << text;

    // Spaces at the ends are dropped, but one between characters gets its own line. The emoji, a
    // surrogate pair in UTF-16, must stay in one piece.
    const std::pair<std::string, std::string> lines[] = {
        {" ab ", "a\nb"}, {"英 雄", "英\n \n雄"}, {"😀!", "😀\n!"}, {" ", ""}};
    for (const auto& [text, below] : lines) EXPECT_EQ(GameUtils::LineFeed(text), below);

    // Each capital starts a new word, so "ABC" falls into three.
    const std::pair<std::string, std::string> names[] = {
        {"fireBallDamage", "Fire Ball Damage"}, {"ABC", "A B C"}, {"", ""}};
    for (const auto& [code, name] : names) EXPECT_EQ(GameUtils::ConvertToFriendlyName(code), name);

    // A unit lasts up to and including 1024: 1 << 20 is still "1024 KB", and 1,300,000 / 1,048,576
    // = 1.2398 becomes "1.24 MB". Negative counts show as zero. The last count needs 64 bits, as
    // five times 2^30 doesn't fit in 32.
    const std::pair<int64_t, std::string> sizes[] = {
        {-5, "0 Bytes"},  {0, "0 Bytes"},       {1, "1 Bytes"},         {1024, "1024 Bytes"},
        {1536, "1.5 KB"}, {1 << 20, "1024 KB"}, {1'300'000, "1.24 MB"}, {int64_t{5} << 30, "5 GB"}};
    for (const auto& [count, text] : sizes) EXPECT_EQ(GameUtils::FormatBytes(count), text);
}

// Removing "a" at index 0 moves the last "b" there, which gives b, b, c: the order changes, but no
// other item is lost.
TEST_F(GameUtilsTest, FastRemoveKeepsTheOtherItemsAndRandomEnumsSkipTheLowest) {
    std::vector<std::string> list{"a", "b", "c", "b"};
    EXPECT_TRUE(GameUtils::FastRemove(list, std::string("a")));
    EXPECT_FALSE(GameUtils::FastRemove(list, std::string("a")));
    EXPECT_THAT(list, ElementsAre("b", "b", "c"));
    // Index 2 is the last item, so it goes without a move. The same index is then past the end,
    // and the second call does nothing.
    GameUtils::FastRemoveAt(list, 2);
    GameUtils::FastRemoveAt(list, 2);
    EXPECT_THAT(list, ElementsAre("b", "b"));

    std::set<eTide> tides;
    // With offset 1 the index is drawn from 1 and 2. If the draws are even, a hundred of them
    // practically can't miss either value, and the set then lists them by value.
    for (int i = 0; i < 100; ++i) tides.insert(GameUtils::GetRandomEnum<eTide>(1));
    EXPECT_THAT(tides, ElementsAre(eTide::Middle, eTide::High));
}

TEST_F(GameUtilsTest, TellsWhatThePlayerGot) {
    practice::Server server;
    QZ::Lumox::Hub::Create(server.GetConfig());
    // Supplies the text for the donation award, whose name comes from the localizer and not from
    // the getName hook.
    QZ::Localizer::LoadStringsInternal("ID_RESOURCE_NAME_ALLIANCE_DONATE,Donation points");
    std::vector<std::string> messages;
    GameUtils::GetAwardHooks().getName = [](const ShowItemData& award) { return award.type + ":" + award.id; };
    GetMessageScreen() = [&](int32_t id, const Table& parameters, const auto&) {
        // Parameter "0" is the award's name and "1" its count, so each recorded line reads message
        // id, name, count.
        messages.push_back(Format("{0} {1} {2}", id, parameters["0"], parameters["1"]));
    };
    // The first entry uses the long keys, the second the short ones. Its count 30 comes from the
    // text under "q", not from the 0 under "quantity".
    const Value list = List{Table{{"type", "gaminventory"}, {"data", 1001}, {"quantity", 2}},
                            Table{{"t", "res"}, {"n", "alliance-donate"}, {"quantity", 0}, {"q", "30"}}};
    GameUtils::ShowAwardMsg(GameUtils::ParseAwardArr(list));
    GameUtils::ShowAwardMsg({.type = "res", .id = "gold", .count = 5});
    EXPECT_THAT(messages, ElementsAre("901032 gaminventory:1001 2", "901056 Donation points 30", "901032 res:gold 5"));

    // A value that holds nothing gives no awards and logs one error, which TakeErrors collects.
    EXPECT_THAT(GameUtils::ParseAwardArr({}), IsEmpty());
    EXPECT_THAT(TakeErrors(), ElementsAre("ParseAwardArr arr=null"));
}

TEST_F(GameUtilsTest, AnAwardWithoutATypeHasShortNames) {
    const auto read = [](const Table& entry) {
        ShowItemData award;
        award.SetData(entry);
        return Format("{0} {1} {2}", award.type, award.id, award.count);
    };
    // A type under the long key decides for the whole entry: the short keys are ignored, even "q",
    // so the absent quantity reads as 0.
    EXPECT_EQ(read({{"type", "res"}, {"data", "gold"}, {"t", "hero"}, {"n", "1"}, {"q", 5}}), "res gold 0");
    // An empty type counts as absent, and then "data" and "quantity" are ignored in turn.
    EXPECT_EQ(read({{"type", ""}, {"data", "gold"}, {"quantity", 9}, {"t", "hero"}, {"n", "1"}, {"q", 5}}), "hero 1 5");
}

}  // namespace
}  // namespace game
