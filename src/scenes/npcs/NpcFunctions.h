#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "gamedata/templates/progress/FuncTemplateManager.h"

#include <string>
#include <vector>

namespace game {

/// What an NPC offers in its menu: the functions of its row, and the line of its task.
class NpcFunctions {
public:
    /// The NPC's locator.
    std::string npc;
    std::string scene;
    /// In the order of the buttons.
    std::vector<FuncTemplate> m_Functions;

    /// Takes "npc", "scene" and "task", a table with "taskName" and a ValueFunction "callback".
    void SetMenuData(const Value& menuData);
    /// False for an empty slot and, with a message, for an activity that is closed.
    bool MayOpen(size_t slot) const;
    void OpenFunc(size_t slot) const;

    static bool IsCartUnderWay();
    /// Hands in the player's escort cart.
    static void DeliveryDart();
    static void DeliveryDart(const std::string& dartId);

private:
    void OpenTaskChase(const FuncTemplate& function) const;

    Value taskData;
};

}  // namespace game
