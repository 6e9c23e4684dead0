#include "Pictures.h"
#include "engine/stage/looks/Texture.h"
#include "engine/window/Screen.h"
#include "render/atlas/DynamicAtlasManager.h"
#include "ui/testing/Tour.h"

#include <algorithm>
#include <cstdio>
#include <functional>
#include <string>
#include <vector>

namespace game {
namespace {

/// The slowest frame on the way to a view, in milliseconds.
struct Opening {
    std::string view;
    /// May take two frames at 60 a second: 33 ms.
    double first;
    /// A new view whose assets are there, as after a change of scene. May take a frame at 60 a second: 16 ms.
    double second;
};
std::vector<Opening> openings;

double MeasureVisit(Tour& tour) {
    TakePictures();
    EXPECT_TRUE(tour.Visit());
    const double slowest = TakePictures().slowest;
    tour.Leave();
    GlobalMenuManager::Instance()->DestroyMenus();
    // They are gone at the end of the frame.
    RunFrame(0);
    return slowest;
}

/// What players have waited for before they open a view: the window loads the graphics driver and draws the game, and
/// the atlases take their memory behind the loading screen.
void StartGame() {
    TakeScreenshot();
    DynamicAtlasManager::GetInstance();
}

void MeasureOpening(Tour& tour) {
    StartGame();
    const double first = MeasureVisit(tour);
    // A busy machine slows some of them down.
    const double second = std::min({MeasureVisit(tour), MeasureVisit(tour), MeasureVisit(tour)});
    openings.push_back({testing::UnitTest::GetInstance()->current_test_info()->name(), first, second});
}

class OpeningTimes : public testing::Environment {
    void SetUp() override { Tour::measure = MeasureOpening; }
    void TearDown() override {
        std::ranges::sort(openings, std::greater(), &Opening::second);
        for (const Opening& opening : openings)
            std::printf("%6.1f ms, the first time %6.1f: %s\n", opening.second, opening.first, opening.view.c_str());
    }
};
const auto* const openingTimes = testing::AddGlobalTestEnvironment(new OpeningTimes);

}  // namespace
}  // namespace game
