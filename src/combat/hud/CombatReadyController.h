#pragma once

#include "ui/framework/stack/UIController.h"

namespace game {

/// A screen without any code; its template has everything. Nothing opens it yet.
class CombatReadyController : public UIController {
    DESCRIBE(CombatReadyController, UIController)
};

}  // namespace game
