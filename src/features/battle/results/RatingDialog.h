#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/scene/Component.h"

namespace game {

class UIBuddyShowItem;

/// Base of the panels in which the result screen rates a battle. A dialog fills itself from the player's data when its
/// object is shown, in OnEnabled, and its tasks end when that is hidden.
class RatingDialog : public Component {
    DESCRIBE(RatingDialog, Component)
public:
    /// Set before the dialog is shown.
    bool IsWon = true;
    /// To be called once the player may leave.
    QZ::Action<> onShownAnimCompleted;

    /// Jolts the UI's camera for two frames, after the delay. It uses the main one when there is no other.
    static Task DoUICameraShake(Ref<SceneObject> camera = nullptr, float delay = 0.2f);
    /// A partner's full health; 0 for an unknown one. The lead hero has the player's level.
    static double GetHp(const std::string& heroId, bool isHero);

protected:
    /// Shows the one of the two objects that fits the outcome.
    void ShowOutcome(SceneObject& victory, SceneObject& defeat) const;
    /// Fills the cards with a team's members and hides the spare ones. Each filled slot is reported with its hero id.
    static void ShowTeam(const std::string& teamName, const std::vector<Ref<UIBuddyShowItem>>& cards,
                         const Delegate<void(size_t slot, const std::string& heroId)>& onFilled);
    /// Lets a panel grow at one height and then slide to another.
    static Task PopIn(Ref<SceneObject> panel, float fromY, float toY);
};

}  // namespace game
