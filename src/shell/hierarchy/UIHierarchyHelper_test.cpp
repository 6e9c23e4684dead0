/*
 * Runs the helper on the packaged UI and checks where objects end up, what reaches the screen
 * stack and when containers are visible. Each test sets only the stack callbacks it needs; the
 * others answer as if no screen were open. Fades are awaited by running frames of a quarter of a
 * second, so the number of frames decides whether a fade is still under way or finished.
 */
#include "shell/hierarchy/UIHierarchyHelper.h"

#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/device/Folders.h"
#include "engine/device/ScreenSize.h"
#include "engine/testing/SceneTest.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/Widget.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookupDragDrop.h"
#include "shell/events/EventManager.h"
#include "shell/hierarchy/ScreenStack.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::SizeIs;

/// A screen for the loader to place.
class Chat : public Component {
    DESCRIBE(Chat, Component)
};
DESCRIBE_MEMBERS(Chat)

/// With the user interface that the client is delivered with.
class UIHierarchyHelperTest : public engine::SceneTest {
protected:
    static UIHierarchyHelper& LoadUI() {
        // The folder has to be known before the template in it can be loaded. The function is
        // static since it initializes a member, and a test may call it again for a second UI.
        AddAssetFolder(GetFolders().packaged);
        return *Clone(*LoadAsset<SceneObject>("UI/MainHudUI")).Get<UIHierarchyHelper>();
    }
    static float GetAlpha(const Ref<SceneObject>& container) { return container->Get<Panel>()->GetAlpha(); }

    ScreenStackHooks& stack = GetScreenStackHooks();
    UIHierarchyHelper& ui = LoadUI();
};

TEST_F(UIHierarchyHelperTest, PutsThingsAtTheirSideOfAContainer) {
    EXPECT_EQ(UIHierarchyHelper::Instance(), &ui);
    EXPECT_THAT(ui.GetSceneObject().GetAllBelow<Label>(), testing::IsEmpty()) << "it shows nothing of its own";
    const std::string root = ui.GetName() + "/";
    auto placeOf = [&](eUIType type, std::optional<ScreenSide> side) {
        // Gives the path of the parent, not of the object, and relies on the object having been
        // placed.
        return GetTransformPath(*ui.LoadAndPlace("Chat", type, side)->GetParent());
    };
    EXPECT_EQ(placeOf(eUIType::Dynamic, ScreenSide::TopRight), root + "Dynamic/Anchor_TopRight");
    EXPECT_EQ(placeOf(eUIType::HUD_Static, ScreenSide::Left), root + "HUD_Static/Anchor_SideLeft");
    EXPECT_EQ(placeOf(eUIType::HUD_Dynamic, {}), root + "HUD_Dynamic/NoAnchorHuds");
    // The path of the root itself has no separator at its end, so one is added for the comparison.
    EXPECT_EQ(placeOf(eUIType::None, {}) + "/", root);
}

TEST_F(UIHierarchyHelperTest, PanelsOfTheirOwnGoWithWhatIsInThem) {
    SceneObject* first = ui.LoadAndPlace("Chat", eUIType::NewPanel, ScreenSide::Center);
    SceneObject* second = ui.LoadAndPlace("Chat", eUIType::NewPanel);
    // With a side there is an anchor in between, so the panel is two levels above the object. The
    // second object has no side and lies directly in its panel.
    const Ref panel = first->GetParent()->GetParent();
    EXPECT_NE(panel, second->GetParent());
    RunFrames(2);
    EXPECT_TRUE(panel);

    Destroy(first);
    // The panel can't go in the same step as its content: the object goes first, then the empty
    // anchor, then the empty panel.
    RunFrames(3);
    EXPECT_FALSE(panel);
}

TEST_F(UIHierarchyHelperTest, ScreensOpenOrWaitForTheLoadingScreen) {
    std::vector<std::string> calls;
    stack.enstacksOnCreate = [](SceneObject&) { return true; };
    stack.open = [&](SceneObject&) { calls.push_back("open"); };
    stack.queue = [&](SceneObject&) { calls.push_back("queue"); };

    // No callback for loading is set yet, so this screen opens at once.
    ui.LoadAndPlace("Chat", eUIType::Dynamic);
    stack.isLoading = [] { return true; };
    // Refused before anything is placed, so it adds no call. Of the three loads only the first and
    // the forced one appear in the list.
    EXPECT_EQ(ui.LoadAndPlace("Chat", eUIType::Dynamic), nullptr);
    ui.LoadAndPlace("Chat", eUIType::Dynamic, {}, true);

    EXPECT_THAT(calls, ElementsAre("open", "queue"));
}

TEST_F(UIHierarchyHelperTest, CinematicsHideTheHud) {
    // Starts from containers that are fully visible, with their flags set.
    ui.Reload();
    const CinematicSwitches switches{.HideUI = true};
    // Without a type the event counts as the start of a cinematic.
    EventManager::Raise(CinematicEvent{.switches = switches});
    EXPECT_FALSE(ui.WasShown(eContainers::HUD_Static));
    // Six frames make 1.5 seconds, longer than the HUD's fade of one second. The flag above
    // changes without waiting for it.
    RunFrames(6, 0.25f);
    EXPECT_EQ(GetAlpha(ui.hudStaticContainer), 0);
    EXPECT_EQ(GetAlpha(ui.dynamicContainer), 1);

    EventManager::Raise(CinematicEvent{.type = CinematicEvent::eType::ending, .switches = switches});
    RunFrames(6, 0.25f);
    EXPECT_EQ(GetAlpha(ui.hudStaticContainer), 1);
}

TEST_F(UIHierarchyHelperTest, TheNextPlayerSeesTheHudWhateverTheLastOneWatched) {
    ui.ShowRegularHUD(false);
    // Half a second is only the middle of the fade, so the reload meets a tween that is still
    // running. The frames after it show that the old fade doesn't continue.
    RunFrames(2, 0.25f);
    ui.Reload();
    RunFrames(6, 0.25f);
    EXPECT_EQ(GetAlpha(ui.hudStaticContainer), 1);
}

TEST_F(UIHierarchyHelperTest, NothingComesUpBelowABlockingScreen) {
    stack.isBlocking = [] { return true; };
    // Hiding is allowed below the blocking screen, and the request to show that follows is
    // ignored. The fade time of 0 lets the alpha be checked without running frames.
    ui.ShowContainers(eContainers::Dynamic, false, 0);
    EXPECT_EQ(GetAlpha(ui.dynamicContainer), 0);
    ui.ShowContainers(eContainers::Dynamic, true, 0);
    EXPECT_EQ(GetAlpha(ui.dynamicContainer), 0);
}

TEST_F(UIHierarchyHelperTest, ItemSlotsFindWhatTheyNeed) {
    EXPECT_TRUE(UIBindableItemDataLookupDragDropContainer::Instance());
    EXPECT_FALSE(ui.IsBlockPanelOn());
    // An active object is enough here, since only its state is asked and not whether the stack
    // opened it.
    ui.blockPanel = &SceneObject::Create("block");
    EXPECT_TRUE(ui.IsBlockPanelOn());
}

TEST_F(UIHierarchyHelperTest, LoadsAPartOfTheHudOnce) {
    // ChatTab is number 17, so 18 sets are needed and the last one is its own.
    ui.uiHudElementModels.resize(int(eHUDElement::ChatTab) + 1);
    ui.uiHudElementModels.back() = {.prefabs = {"Chat"}, .uiType = eUIType::HUD_Static};
    ui.CreateHUDElement(eHUDElement::ChatTab);
    const Ref chat = ui.GetFirstHUDElement(eHUDElement::ChatTab);
    ui.CreateHUDElement(eHUDElement::ChatTab);
    EXPECT_EQ(ui.GetFirstHUDElement(eHUDElement::ChatTab), chat.Get());
    // ButtonMail is number 2 and has a set, but nothing of it was loaded.
    EXPECT_EQ(ui.GetFirstHUDElement(eHUDElement::ButtonMail), nullptr);
}

TEST_F(UIHierarchyHelperTest, AnimationsStartOutOfSight) {
    auto& object = SceneObject::Create("title", &ui.GetSceneObject());
    auto& title = object.Add<Widget>();
    auto& tween = object.Add<TweenAlpha>();
    tween.from = 0;
    // Matches the default group of PlayUIAnimation(); a tween of another group would be skipped.
    tween.group = 10;
    ui.PlayUIAnimation();
    // Three frames make 0.75 seconds, less than the default delay of one second, so the title is
    // still hidden. Six more bring it to 2.25 seconds, when the tween is over.
    RunFrames(3, 0.25f);
    EXPECT_EQ(title.GetAlpha(), 0);
    RunFrames(6, 0.25f);
    EXPECT_EQ(title.GetAlpha(), 1);
}

TEST_F(UIHierarchyHelperTest, WideScreensHaveLimitsOfTheirOwn) {
    EXPECT_EQ(ui.GetSceneObject().Get<UIRoot>()->minimumHeight, 320);
    // Set before the second UI is loaded, because the size is read on creation. 2340 / 1080 is
    // about 2.17 and above the limit of 1.35; the first UI kept the 320 of its template.
    GetScreenSize() = {.width = 2340, .height = 1080};
    EXPECT_EQ(LoadUI().GetSceneObject().Get<UIRoot>()->minimumHeight, 1356);
}

}  // namespace
}  // namespace game
