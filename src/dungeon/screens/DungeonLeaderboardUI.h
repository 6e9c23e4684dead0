#pragma once

#include "core/runtime/Action.h"
#include "dungeon/screens/DungeonPageUI.h"

namespace game {

class DungeonCarouselPanel;
class DungeonModel;

/// The last screen of a run in which the player has died, or of an event's run. It stays until the player continues.
class DungeonLeaderboardUI : public DungeonPageUI {
    DESCRIBE(DungeonLeaderboardUI, DungeonPageUI)
public:
    static constexpr const char* TemplatePath = "UI/UI_DungeonLeaderboard_Container";

    QZ::Action<> ContinueEvent;
    Ref<DungeonCarouselPanel> dungeonPanel;

    /// The dungeon that was won, or null if the player has died: then the panel shows its empty page. Closes the
    /// loading screen over this one.
    void SetDungeonModel(DungeonModel* model);
    void OnContinue() { ContinueEvent(); }
    bool CanAutoBackstack() const override { return false; }
};

}  // namespace game
