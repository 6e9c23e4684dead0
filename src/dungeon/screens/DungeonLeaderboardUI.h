#pragma once

#include "core/runtime/Action.h"
#include "dungeon/screens/DungeonPageUI.h"

namespace game {

class DungeonCarouselPanel;
class DungeonModel;

/// Ends a run in which the player has died. It stays until he goes on.
class DungeonLeaderboardUI : public DungeonPageUI {
    DESCRIBE(DungeonLeaderboardUI, DungeonPageUI)
public:
    static constexpr const char* TemplatePath = "UI/UI_DungeonLeaderboard_Container";

    QZ::Action<> ContinueEvent;
    Ref<DungeonCarouselPanel> dungeonPanel;

    /// Fills the screen, also with null, and closes the loading screen over it.
    void SetDungeonModel(DungeonModel* model);
    void OnContinue() { ContinueEvent(); }
    bool CanAutoBackstack() const override { return false; }
};

}  // namespace game
