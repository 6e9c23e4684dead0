#pragma once

#include "core/Names.h"
#include "ui/framework/menus/MenuCreator.h"

namespace game {

/// Preloads its view only in the kinds of scene that the view is meant for.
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

/// The creator of the sign-in view. It hears no menu events: only the menu manager above it opens the view.
class SigninMenuCreator : public MenuCreator {
    DESCRIBE(SigninMenuCreator, MenuCreator)
public:
    /// True until such a creator has started outside of a guide.
    static bool FirstOpen();
    static void SetFirstOpen(bool value);

    void OnStarted() override;
};

}  // namespace game
