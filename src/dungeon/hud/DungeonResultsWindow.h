#pragma once

#include "dungeon/hud/UIModalWindow.h"

namespace engine {
class Sprite;
}

namespace game {

/// A thing that was found in a dungeon.
class DungeonLootIcon : public Component {
    DESCRIBE(DungeonLootIcon, Component)
public:
    Ref<Sprite> frame;
    Ref<Sprite> icon;
    /// The player has never had such a spirit before.
    Ref<SceneObject> newMark;
};

/// Shows a won dungeon with all that the player has found there.
class DungeonResultsWindow : public UIModalWindow {
    DESCRIBE(DungeonResultsWindow, UIModalWindow)
public:
    Ref<SceneObject> loot;
    Ref<DungeonLootIcon> lootTemplate;

    /// Shows the loot of a UIModalDungeonSuccessModel.
    void SetModel(const UIModalModel& model) override;

private:
    void AddLoot(const std::string& frame, const std::string& icon, bool isNew);
};

}  // namespace game
