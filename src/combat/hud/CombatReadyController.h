#pragma once

#include "ui/framework/stack/UIController.h"

namespace game {

/// A screen that shows only what its template has.
class CombatReadyController : public UIController {
    DESCRIBE(CombatReadyController, UIController)
};

}  // namespace game
