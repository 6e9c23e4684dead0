/*
 * Tests how views are loaded, opened, preloaded, closed and destroyed, through the global manager
 * and through single creators. The small screens at the top note each parameter they are opened
 * with, which shows how often and for what a view was really opened. MenusTest covers the general
 * behaviour; BundledMenusTest loads from a bundle, so that further calls can arrive while loading
 * still goes on. Since much of this ends in later frames, the tests run frames until a condition
 * holds and only then check.
 */
#include "content/testing/BundlesTest.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "gamedata/templates/progress/FuncTemplateManager.h"
#include "gamedata/testing/DeliverTables.h"
#include "practice/Server.h"
#include "service/Hub.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/testing/ScreenTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// A screen that keeps a list of what it was opened for.
class ShopView : public UIController {
    DESCRIBE(ShopView, UIController)
public:
    std::vector<std::string> openedFor;
    // The parameter is noted before the base class is awaited, so the entry doesn't depend on when
    // that ends.
    Task OnAddToStack() override {
        openedFor.push_back(mParam.ToText());
        co_await Super::OnAddToStack();
    }
    using UIController::DestroySelf;
};
DESCRIBE_MEMBERS(ShopView)

class FrontView : public UIController {
    DESCRIBE(FrontView, UIController)
public:
    bool IsFullscreen() const override { return true; }
};
DESCRIBE_MEMBERS(FrontView)

/// A screen that fades out and is made for one use.
class NoticeView : public ShopView {
    DESCRIBE(NoticeView, ShopView)
public:
    // The view lingers for 0.3 seconds after it is closed and then takes its object with it.
    // AScreenThatStillLeavesIsOpenedAnew uses this gap to ask for the view again.
    Task OnRemoveFromStack() override {
        co_await Seconds(0.3f);
        DestroySelf();
    }
};
DESCRIBE_MEMBERS(NoticeView)

class MenusTest : public ScreenTest {
protected:
    MenusTest() { RunFrames(1); }

    MenuCreator& AddCreator(std::string name, std::string templateName) {
        SceneObject& object = SceneObject::Create(std::move(name), &ui.GetSceneObject());
        // While the object is inactive the creator isn't enabled, so its template name is set
        // before OnEnabled first runs.
        object.SetActive(false);
        auto& creator = object.Add<MenuCreator>();
        creator.menuTemplateName = std::move(templateName);
        object.SetActive(true);
        RunFrames(1);
        return creator;
    }
    void WaitFor(const MenuCreator& creator) {
        // Ready says only that the view is loaded, not that it is open. Tests that need it open
        // check IsOpen as well.
        RunFramesUntil([&] { return creator.Ready(); });
    }

    GlobalMenuManager& menus = *GlobalMenuManager::Instance();
};

TEST_F(MenusTest, OpensAnyScreenByItsName) {
    auto& shop = Open<ShopView>("ShopView", "swords");
    menus.CloseMenu("ShopView");
    EXPECT_FALSE(shop.IsOpen());

    menus.Open("ShopView", "shields");
    // Both entries are in the same object, so closing merely hid the screen and the second opening
    // reused it.
    EXPECT_THAT(shop.openedFor, ElementsAre("swords", "shields")) << "it was kept";
    menus.CloseAllOpeningUI();
    EXPECT_FALSE(shop.IsOpen());

    // FrontView is opened first so that the queued ShopView has a screen to wait for.
    ui.LoadAndPlace("FrontView", eUIType::Dynamic)->Get<FrontView>()->Open();
    menus.Open("ShopView", "helmets", true);
    EXPECT_TRUE(stack.IsQueued(shop));
    menus.CloseMenu("ShopView");
    EXPECT_FALSE(stack.IsQueued(shop)) << "it would come later";
    stack.ExitStack(true);
    menus.Open("NoSuchView");

    menus.PreloadMenu("NoticeView");
    // GetMenu gives null until loading ends, so the view can't be asked about right after
    // PreloadMenu.
    RunFramesUntil([&] { return menus.GetMenu("NoticeView") != nullptr; });
    EXPECT_FALSE(menus.GetMenu("NoticeView")->IsOpen() || menus.GetMenu("NoticeView")->Visibility());
}

TEST_F(MenusTest, OpensTheScreensOfFunctions) {
    practice::Server server;
    QZ::Lumox::Hub::Create(server.GetConfig());
    // Ties function 7 to ShopView. OpenFunc needs this table, so it is delivered first; the call
    // then leads from id 7 to the view's name and passes "swords" on as its parameter.
    DeliverTables("Guide", R"({"functions": [{"id": 7, "ui_model": "ShopView"}]})");
    FuncTemplateManager::OpenFunc(7, "swords");
    RunFramesUntil([&] { return menus.GetMenu("ShopView") != nullptr; });
    EXPECT_THAT(menus.GetMenu<ShopView>("ShopView")->openedFor, ElementsAre("swords"));
}

TEST_F(MenusTest, AScreenThatDestroysItselfIsLoadedAnew) {
    MenuCreator& creator = AddCreator("shop", "ShopView");
    creator.CreateMenu();
    WaitFor(creator);
    creator.Menu()->Close();
    dynamic_cast<ShopView&>(*creator.Menu()).DestroySelf();
    // The creator's reference turns null with the object, although the creator took no part in
    // destroying it. The next CreateMenu therefore has to load a new view.
    EXPECT_EQ(creator.Menu(), nullptr);
    creator.CreateMenu("again");
    WaitFor(creator);
    EXPECT_TRUE(creator.Menu()->IsOpen());
}

TEST_F(MenusTest, AScreenThatStillLeavesIsOpenedAnew) {
    // The view is looked up anew each time, because the first one destroys itself during the test
    // and a kept pointer would dangle.
    const auto isOpen = [&] { return menus.GetMenu("NoticeView") && menus.GetMenu("NoticeView")->IsOpen(); };
    menus.Open("NoticeView", "first");
    RunFramesUntil(isOpen);
    menus.CloseMenu("NoticeView");
    // The first view is still fading out here. Both calls have to wait for its end, and "third"
    // replaces "second", so the new view's list holds one entry.
    menus.Open("NoticeView", "second");
    menus.Open("NoticeView", "third");
    EXPECT_FALSE(isOpen());
    RunFramesUntil(isOpen);
    // These frames give the end of the old view time to do harm: it must neither hide nor destroy
    // its successor.
    RunFrames(10);
    EXPECT_TRUE(isOpen() && menus.GetMenu("NoticeView")->Visibility());
    EXPECT_THAT(menus.GetMenu<NoticeView>("NoticeView")->openedFor, ElementsAre("third"));

    menus.CloseMenu("NoticeView");
    menus.Open("NoticeView");
    // Here no view is open yet, only an opening that waits for the old view to leave. Closing has
    // to cancel that too, or the view would come back later.
    menus.CloseMenu("NoticeView");
    RunFrames(10);
    EXPECT_FALSE(isOpen());
}

TEST_F(MenusTest, AViewIsPreloadedAWhileAfterItsCreatorIsShown) {
    MenuCreator& creator = AddCreator("shop", "ShopView");
    creator.preloadDelay = 0.5f;
    // AddCreator has already enabled the creator with a delay of 0. Switching the object off and
    // on runs OnEnabled again, this time with half a second.
    creator.GetSceneObject().SetActive(false);
    creator.GetSceneObject().SetActive(true);
    RunFrames(3);
    EXPECT_FALSE(creator.MenuObject());
    WaitFor(creator);
    EXPECT_FALSE(creator.Menu()->Visibility());

    // With the loaded view gone, enabling the creator again starts a new wait. The second
    // DestroyMenu finds no view, only this wait, and has to stop it.
    creator.DestroyMenu();
    creator.GetSceneObject().SetActive(false);
    creator.GetSceneObject().SetActive(true);
    creator.DestroyMenu();
    RunFrames(20);
    EXPECT_FALSE(creator.MenuObject()) << "destroying the view cancels its preloading";
}

TEST_F(MenusTest, MissingTemplatesAreReported) {
    MenuCreator& creator = AddCreator("broken", "NoSuchView");
    std::vector<bool> ready;
    // The pointer is stored as a bool: true for a view, false for null.
    creator.CreateMenu({}, false, [&](SceneObject* view) { ready.push_back(view); });
    RunFramesUntil([&] { return !ready.empty(); });
    EXPECT_THAT(ready, ElementsAre(false));
    // The message is compared as a whole, so a change of its wording has to be made here too.
    EXPECT_THAT(TakeErrors(), testing::Contains("MenuCreater.OnAssetReady: load NoSuchView failed"));
}

TEST_F(MenusTest, ScenesAnswerForTheirOwnScreens) {
    MenuCreator& creator = AddCreator("shopOfThisScene", "ShopView");
    // The creator's object has another name, so it is found by its template. As it answers, the
    // global manager makes no creator of its own.
    menus.Open("ShopView");
    EXPECT_FALSE(menus.HasMenuCreator("ShopView"));
    WaitFor(creator);
    EXPECT_TRUE(creator.Menu()->IsOpen());

    SceneObject& hud = SceneObject::Create("CityHud", &ui.GetSceneObject());
    auto& map = SceneObject::Create("Map", &hud).Add<ShopView>();
    // The manager collects its screens when it is created, so Map has to be below the object by
    // then.
    hud.Add<MenuManager>();
    EXPECT_FALSE(map.Visibility());
    // The event names the manager's own object and so opens the HUD, which is Map, the first
    // screen found.
    EventManager::Raise(ShowMenu{.menuName = "CityHud", .menuParam = "north"});
    EXPECT_TRUE(map.IsOpen());
    menus.CloseMenu("Map");
    EXPECT_FALSE(map.IsOpen());
    menus.Open("Map");
    // Disabling the manager closes its screens, including Map, which was opened by name.
    hud.SetActive(false);
    EXPECT_FALSE(map.IsOpen());
}

TEST_F(MenusTest, BringsBackTheScreensThatWereOpenBefore) {
    for (const char* name : {"ShopView", "Other", "ShopView"}) GlobalMenuManager::PushCache(name);
    GlobalMenuManager::RemoveCache("Other");
    EXPECT_TRUE(GlobalMenuManager::IsContain("ShopView"));
    // ShopView was pushed twice and Other was removed. Popping has to empty the list and open
    // ShopView, which then loads over the next frames.
    GlobalMenuManager::PopCaches();
    EXPECT_FALSE(GlobalMenuManager::IsContain("ShopView"));
    RunFramesUntil([&] { return menus.GetMenu("ShopView") && menus.GetMenu("ShopView")->IsOpen(); });
}

/// With a view that comes in a bundle, which takes a while.
class BundledMenusTest : public VQ::BundlesTest {
protected:
    BundledMenusTest() {
        AddAssetFolder("assets");
        PlaceStack(*Clone(*LoadAsset<SceneObject>("UI/MainHudUI")).Get<UIHierarchyHelper>());
        WriteAsset("Shop/BundledShop.template.json", R"({"@class": "ShopView"})");
        WriteAsset("Helper/UIHelperPrefab.template.json", "{}");
        WriteAsset("GeneralAssets/Shared.txt", "shared");
        Update();
    }

    static MenuCreator& AddCreator(std::string name) {
        auto& creator = SceneObject::Create(std::move(name), &UIStack::Instance()->GetSceneObject()).Add<MenuCreator>();
        creator.menuTemplateName = "BundledShop";
        return creator;
    }
    static void WaitFor(const MenuCreator& creator) {
        RunFramesUntil([&] { return creator.Ready(); });
    }
};

TEST_F(BundledMenusTest, TheHelperOfTheUIComesInABundle) {
    UIStack& stack = *UIStack::Instance();
    stack.LoadUIHelper();
    RunFramesUntil([] { return SceneObject::FindInScene("UIHelperPrefab(Clone)") != nullptr; });
    const SceneObject& helper = *SceneObject::FindInScene("UIHelperPrefab(Clone)");
    // The helper first appears in the scene and is then moved below the UI's object, hence the
    // second wait.
    RunFramesUntil([&] { return helper.GetParent() == &UIHierarchyHelper::Instance()->GetSceneObject(); });
}

TEST_F(BundledMenusTest, TheLastCallCountsWhileAViewIsLoaded) {
    MenuCreator& creator = AddCreator("shop");
    std::vector<bool> ready;
    const MenuCreator::OnReady note = [&](SceneObject* view) { ready.push_back(view); };
    creator.CreateMenu("first", false, note);
    creator.CreateMenu("second", false, note);
    WaitFor(creator);
    RunFrames(1);
    // The first call loses its parameter but not its callback: each caller is told once that the
    // view is there.
    EXPECT_THAT(ready, ElementsAre(true, true));
    EXPECT_THAT(dynamic_cast<ShopView&>(*creator.Menu()).openedFor, ElementsAre("second"));
}

TEST_F(BundledMenusTest, AViewThatIsClosedMeanwhileStaysHidden) {
    MenuCreator& creator = AddCreator("shop");
    creator.CreateMenu();
    // Closing doesn't stop the loading, it only withdraws the wish to show the view. WaitFor
    // therefore still ends.
    creator.CloseMenu();
    WaitFor(creator);
    EXPECT_FALSE(creator.Menu()->IsOpen() || creator.Menu()->Visibility());

    // Another view from the same bundle isn't harmed when this one goes.
    MenuCreator& other = AddCreator("other");
    other.CreateMenu();
    WaitFor(other);
    creator.CloseAndDestroyMenu();
    // Leaves time for a release of the shared assets to take effect, which would show in the other
    // view.
    RunFrames(30);
    EXPECT_TRUE(other.Menu()->IsOpen());
}

TEST_F(BundledMenusTest, ABundleIsntKeptForViewsThatAreGone) {
    const auto hasBundle = [] {
        return std::ranges::any_of(GetAllAssets(), [](const Asset* asset) { return asset->GetName() == "shop"; });
    };
    MenuCreator& creator = AddCreator("shop");
    creator.CreateMenu();
    WaitFor(creator);
    EXPECT_TRUE(hasBundle());
    // Such as when the loading screen empties the queue.
    Destroy(creator.MenuObject());
    RunFrames(1);
    // The view was destroyed without the creator, which still holds the template's assets. Loading
    // again must not leave an extra hold behind, or the bundle would outlast the final
    // CloseAndDestroyMenu.
    creator.CreateMenu();
    WaitFor(creator);
    creator.CloseAndDestroyMenu();
    RunFrames(30);
    EXPECT_FALSE(hasBundle());
}

TEST_F(BundledMenusTest, AViewThatIsGivenUpMeanwhileIsNeverSeen) {
    MenuCreator& creator = AddCreator("shop");
    std::vector<bool> ready;
    creator.CreateMenu({}, false, [&](SceneObject* view) { ready.push_back(view); });
    creator.CloseAndDestroyMenu();
    // Giving up a view still answers the caller, once and with null, so code that waits for the
    // callback doesn't hang.
    RunFramesUntil([&] { return !ready.empty(); });
    EXPECT_THAT(ready, ElementsAre(false));
    EXPECT_EQ(creator.MenuObject(), nullptr);
    RunFrames(1);
    // A null MenuObject alone would not prove this, since a stray clone could stay in the scene
    // without its creator knowing it.
    EXPECT_EQ(SceneObject::FindInScene("BundledShop(Clone)"), nullptr);
}

}  // namespace
}  // namespace game
