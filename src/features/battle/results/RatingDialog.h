#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/scene/Component.h"

namespace game {

class UIBuddyShowItem;

/// Base of the panels that show a battle's result in the BattleResultScreenController. Derived classes read the result
/// from the player's data in OnEnabled. Their tasks end when the panel is hidden.
class RatingDialog : public Component {
    DESCRIBE(RatingDialog, Component)
public:
    /// Set before the dialog is shown.
    bool IsWon = true;
    /// Derived classes call this as soon as the player can leave.
    QZ::Action<> onShownAnimCompleted;

    /// After the delay, moves a camera by each offset for one frame. The default is the main UI camera.
    static Task DoUICameraShake(Ref<SceneObject> camera = nullptr, std::vector<Vec3> offsets = {{2, 2, 0}, {-2, -2, 0}},
                                float delay = 0.2f);
    /// A partner's maximum health; 0 if the partner is unknown. isHero is true for the lead hero, whose level is that
    /// of the player.
    static double GetHp(const std::string& heroId, bool isHero);

protected:
    /// Activates one of the two objects, depending on IsWon.
    void ShowOutcome(SceneObject& victory, SceneObject& defeat) const;
    /// Shows the team's members on the cards, and hides unused cards. onFilled is called for each member.
    static void ShowTeam(const std::string& teamName, const std::vector<Ref<UIBuddyShowItem>>& cards,
                         const Delegate<void(size_t slot, const std::string& heroId)>& onFilled);
    /// Scales the panel up at fromY, and then moves it to toY.
    static Task PopIn(Ref<SceneObject> panel, float fromY, float toY);
};

}  // namespace game
