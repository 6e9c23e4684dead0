#pragma once

#include "combat/sync/CombatSyncEvents.h"
#include "engine/ui/widgets/Widget.h"
#include "ui/common/textures/ZVIconMaskHelper.h"

namespace game {

/// A fighter's portrait in auto mode. A tap chooses between its common and its special skill.
class AutoCombatItem : public Component {
    DESCRIBE(AutoCombatItem, Component)
public:
    Ref<SceneObject> CommonLabel, SpecialLabel;
    /// Shown for the special skill.
    Ref<Widget> Selected;
    /// Its object is the button.
    Ref<ZVIconMaskHelper> Icon;

    bool IsCommonSkill = true;
    CombatCharacterPtr ItemCharSyncData;
    /// In the team, by action order.
    size_t Position = 0;

    void Fill(const CombatCharacterPtr& fighter, size_t position);
    void OnItemClick() { Choose(IsCommonSkill); }
    void SetCommonSkill() { Choose(false); }
    void SetSpecialSkill() { Choose(true); }
    /// Raises the item while its fighter acts.
    void DoAction() { Lift(1); }
    void FinishAction() { Lift(-1); }
    void SetDeadOrNot();

private:
    void Choose(bool special);
    void Lift(float direction);
};

}  // namespace game
