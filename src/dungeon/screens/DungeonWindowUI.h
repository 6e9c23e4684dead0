#pragma once

#include "ui/framework/stack/CorvaneScreenUI.h"

namespace game {

/// A dungeon screen that only covers a part of the display, and dims the rest.
class DungeonWindowUI : public CorvaneScreenUI {
    DESCRIBE(DungeonWindowUI, CorvaneScreenUI)
public:
    bool IsFullscreen() const override { return false; }
    bool ShowUIBlocker() const override { return true; }
};

}  // namespace game
