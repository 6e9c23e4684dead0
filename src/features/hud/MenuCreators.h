#pragma once

#include "core/Names.h"
#include "ui/framework/menus/MenuCreator.h"

namespace game {

// No screen has these two: a view gets a plain MenuCreator when it is first opened.

/// Preloads its view only in the selected kinds of scenes.
class ConditionMenuCreator : public MenuCreator {
    DESCRIBE(ConditionMenuCreator, MenuCreator)
public:
    bool expectForMainlandView = false;
    bool expectForCampaignView = false;
    bool expectForCombatView = false;

    bool CheckCondition() const;

protected:
    void TryPreloadMenu() override;
};

/// For the sign-in view, which is only opened by its menu manager and not by menu events.
class SigninMenuCreator : public MenuCreator {
    DESCRIBE(SigninMenuCreator, MenuCreator)
public:
    /// True until a SigninMenuCreator has started while no tutorial was running.
    static bool FirstOpen();
    static void SetFirstOpen(bool value);

    void OnStarted() override;
};

}  // namespace game
