#pragma once

#include "engine/stage/contacts/Collider.h"
#include "engine/ui/events/HitTest.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/widgets/UIRoot.h"
#include "service/EndPoint.h"
#include "service/Hub.h"
#include "ui/framework/stack/CorvaneScreenUI.h"
#include "ui/testing/DamageHunt.h"
#include "ui/testing/Gallery.h"
#include "ui/testing/GameTest.h"
#include "ui/testing/HurryHunt.h"
#include "ui/testing/LossHunt.h"
#include "ui/testing/RefusalHunt.h"
#include "ui/testing/ScreenCheck.h"

#include <cstdlib>
#include <functional>
#include <set>

/// Says how a player gets to a view, which is then checked, pictured, opened again, and has each control pressed:
///
///     TOUR(MailBoxView) { Open("MailBoxView"); }
///     TOUR(MailBoxView, Gifts) { Open("MailBoxView"), Press("tabs/1"); }      // a second picture of the same view
///
/// The view is named as the game opens it, or by its class. The body runs several times, each time with no screen open.
#define TOUR(View, ...)                                                                                         \
    namespace {                                                                                                 \
    class TourTo##View##__VA_ARGS__ : public game::Tour {                                                       \
        void Reach() override;                                                                                  \
        static inline const bool isRegistered =                                                                 \
            Register<TourTo##View##__VA_ARGS__>(#View, #View __VA_OPT__("_" #__VA_ARGS__), __FILE__, __LINE__); \
    };                                                                                                          \
    }                                                                                                           \
    void TourTo##View##__VA_ARGS__::Reach()

namespace game {

/// The test that every view gets, in a game with all managers of the test program. See TOUR.
///
/// With the variable HUNT it looks for other faults, which takes longer: "damage" damages each field of the server's
/// answers, "refusals" refuses each request, "losses" loses each with the connection, and "hurry" doesn't wait for the
/// answers. docs/testing.md says more.
class Tour : public GameTest {
public:
    /// Takes the place of the checks when it is set, for bench/game.
    static inline void (*measure)(Tour& tour) = nullptr;

    /// Goes to the view; false if it doesn't open.
    bool Visit() {
        Reach();
        Settle();
        // Pushes and bundles come outside of the requests that Settle waits for.
        if (!FindShownView(viewName)) RunFramesUntil([&] { return FindShownView(viewName) != nullptr; });
        Settle();
        view = FindShownView(viewName);
        return bool(view);
    }
    void Leave() { CloseScreens(); }

protected:
    Tour() : GameTest(AllManagers()) {}

    // For the body of a TOUR, besides `game` and `user`. Each waits for the server's answers and for animations.

    void Open(const std::string& viewname, const Value& param = {}) {
        GlobalMenuManager::Instance()->Open(viewname, param);
        Settle();
    }
    void Press(std::string_view path) {
        Settle();
        user.Click(path);
        Settle();
    }
    /// Keeps the tour from pressing a control, such as one that logs out. The path starts below the view.
    void Spare(std::string path) { spared.insert(std::move(path)); }

    /// Runs frames until the server has answered everything and a second of game time has passed since.
    void Settle(const std::function<void()>& onFrame = {}) {
        constexpr int kQuietFrames = 10, kMostRequests = 50;
        for (int quiet = 0, requests = 0; quiet < kQuietFrames && requests < kMostRequests; ++quiet) {
            RunFrame(0.1f);
            if (onFrame) onFrame();
            if (practice::GameServer::IsIdle()) continue;
            RunFramesUntil(practice::GameServer::IsIdle);
            quiet = 0;
            ++requests;
        }
    }

    virtual void Reach() = 0;

    template <class Stop>
    static bool Register(const char* view, const char* name, const char* file, int line) {
        return testing::RegisterTest("Tour", name, nullptr, nullptr, file, line, [=]() -> Tour* {
            Tour* stop = new Stop;
            stop->viewName = view;
            stop->pictureName = name;
            return stop;
        });
    }

private:
    void TestBody() override {
        const char* const variable = std::getenv("HUNT");
        const std::string_view hunt = variable ? variable : "";
        if (hunt == "damage") DamageAnswers();
        else if (hunt == "refusals") PressAll<RefusalHunt>();
        else if (hunt == "losses") PressAll<LossHunt>();
        else if (hunt == "hurry") PressAll<HurryHunt>();
        else if (measure) measure(*this);
        else CheckView();
    }

    void DamageAnswers() {
        if (!Visit()) return;
        DamageHunt hunt(game, DamageHunt::ReadOptions());
        hunt.Repeat("opening it", [this] { Return(); });
        std::vector<std::string> paths;
        if (Return()) {
            for (const SceneObject* control : FindControls(*view)) paths.push_back(GetPathInView(*view, *control));
        }
        for (const std::string& path : paths) {
            if (path != "backButton" && !spared.contains(path))
                hunt.Repeat("a press on " + path, [this, path] { TapAgain(path); });
        }
        hunt.RepeatWithDamagedPlayer("opening it", [this] { Return(); });
        TakeErrors();
    }

    void TapAgain(const std::string& path) {
        if (!IsShown() && !Return()) return;
        const auto controls = FindControls(*view);
        const auto isMeant = [&](const SceneObject* control) { return GetPathInView(*view, *control) == path; };
        const auto control = std::ranges::find_if(controls, isMeant);
        if (control == controls.end()) return;
        const Screens before = GetOpenScreens();
        Tap(**control);
        CloseScreens(before);
    }

    template <std::derived_from<PressHunt> Hunt>
    void PressAll() {
        const auto isSpared = [this](const std::string& path) {
            return std::ranges::any_of(spared, [&](const std::string& end) { return path.ends_with("/" + end); });
        };
        const auto arrive = [this] { return Return(); };
        const auto settle = [this](auto& onFrame) { Settle(onFrame); };
        Hunt(game, arrive, settle, isSpared).Run();
        TakeErrors();
    }

    void CheckView() {
        ASSERT_TRUE(Visit()) << viewName << " isn't shown at the end of its tour line";
        AddToGallery(pictureName, *view);
        Check("when it opens");
        if (HasFailure()) return;
        CloseScreens();
        ASSERT_TRUE(Visit()) << viewName << " doesn't open a second time";
        Check("when it opens a second time");
        if (!HasFailure()) PressControls();
        CloseScreens();
    }

    void Check(const std::string& when) {
        for (const std::string& line : TakeErrors())
            ADD_FAILURE() << viewName << " logs an error " << when << ": " << line;
        EXPECT_EQ(FindPracticeComplaint(), "") << when;
        if (!IsShown()) return;
        for (const std::string& fault : FindFaults(*view)) ADD_FAILURE() << viewName << ", " << when << ": " << fault;
    }

    bool IsShown() const { return view && view == FindShownView(viewName); }

    /// A press may show further controls, such as those of another tab, so they are looked for anew each time.
    void PressControls() {
        constexpr int kMostPresses = 60;
        for (int presses = 0; presses < kMostPresses && !HasFailure(); ++presses) {
            const SceneObject* control = TakeNextControl();
            if (!control) return;
            const std::string path = GetPathInView(*view, *control);
            const Screens before = GetOpenScreens();
            Tap(*control);
            Check("after a press on " + path);
            CloseScreens(before);
            if (!IsShown() && !Return()) return;
        }
    }

    /// Reachable and not pressed yet. The back button is left out: the view has been closed before.
    const SceneObject* TakeNextControl() {
        for (const SceneObject* control : FindControls(*view)) {
            const std::string path = GetPathInView(*view, *control);
            if (path == "backButton" || FindHit(Aim(*control), ControlScheme::Touch).object != control) continue;
            if (!spared.contains(path) && pressed.insert(path).second) return control;
        }
        return nullptr;
    }

    static Vec2 Aim(const SceneObject& control) {
        return UIRoot::ToPixels(control.ToWorld(control.Get<BoxCollider>()->centre));
    }

    void Tap(const SceneObject& control) {
        while (UIEvents::IsTooSoon(control, Aim(control))) RunFrame(user.frameSeconds);
        GetInput().PressFinger(0, Aim(control));
        RunFrame(user.frameSeconds);
        GetInput().Release(0);
        Settle();
    }

    /// What was pressed may have taken the way away, as deleting a letter does. The tour ends there.
    bool Return() {
        CloseScreens();
        try {
            Reach();
        } catch (const std::runtime_error&) {
            return false;
        }
        Settle();
        view = FindShownView(viewName);
        return bool(view);
    }

    using Screens = std::vector<Ref<StackableScreen>>;

    bool IsOpen(const StackableScreen& screen) const {
        if (const auto* view = dynamic_cast<const UIController*>(&screen)) return view->IsOpen() && !view->IsHudUI();
        return dynamic_cast<const CorvaneScreenUI*>(&screen) && stack.IsStacked(screen);
    }

    Screens GetOpenScreens() const {
        Screens open;
        for (StackableScreen* screen : ui.GetSceneObject().GetAllBelow<StackableScreen>(Search::All)) {
            if (IsOpen(*screen)) open.push_back(screen);
        }
        return open;
    }

    void CloseScreens(const Screens& kept = {}) {
        bool hasClosed = false;
        for (const Ref<StackableScreen>& screen : GetOpenScreens()) {
            if (!screen || !IsOpen(*screen) || std::ranges::find(kept, screen) != kept.end()) continue;
            if (auto* view = dynamic_cast<UIController*>(screen.Get())) view->Close();
            else UIStack::Close(*screen);
            hasClosed = true;
        }
        if (hasClosed) Settle();
    }

    std::string viewName;
    std::string pictureName;
    Ref<SceneObject> view;
    std::set<std::string> spared;
    std::set<std::string> pressed;
};

}  // namespace game
