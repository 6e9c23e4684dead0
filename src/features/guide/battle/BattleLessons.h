#pragma once

#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"
#include "features/guide/battle/Spotlight.h"

namespace game {

/// Base of the helpers on the battle's HUD that teach one action each. Their object is only active during the lesson.
/// If there is nothing to show in the battle, the lesson ends in the next frame.
class BattleLesson : public Component {
    DESCRIBE(BattleLesson, Component)
public:
    /// Markers for the attacker and the target. Both are optional.
    Ref<SceneObject> SenderTipPrefab;
    Ref<SceneObject> TargetTipPrefab;

    bool IsGuiding() const { return isGuiding; }
    /// Ends the lesson without calling the callback.
    virtual void CleanGuide();

    void OnFrame() override;

protected:
    /// Starts the lesson. Returns the current battle, or null.
    GuidedBattle* Begin(const Delegate<void()>& callback);
    /// By default, true at the first touch.
    virtual bool IsOver() const;
    void PlaceMarkers(const GuidedBattle& battle, const GuidedBattle::Event& skill);

    Spotlight spotlight;
    bool showsSomething = false;

private:
    SceneObject* PlaceMarker(const SceneObject* prefab, SceneObject& fighter);

    Delegate<void()> OnFinish;
    std::vector<Ref<SceneObject>> markers;
    bool isGuiding = false;
};

/// Teaches how to pick the target of a skill.
class SelectTargetHelper : public BattleLesson {
    DESCRIBE(SelectTargetHelper, BattleLesson)
public:
    /// The button of the skill whose target is being picked.
    Ref<SceneObject> ButtonController;
    int32_t IndexOnTeam = 0;

    void SetupGuide(const std::string& tip, const Delegate<void()>& callback);

protected:
    bool IsOver() const override;
};

/// Shows who is about to attack whom.
class NormalAttackHelper : public BattleLesson {
    DESCRIBE(NormalAttackHelper, BattleLesson)
public:
    void SetupGuide(const Delegate<void()>& callback);
};

/// Points out a combo skill: its name on the HUD, or the fighters in it.
class ComboSkillHelper : public BattleLesson {
    DESCRIBE(ComboSkillHelper, BattleLesson)
public:
    void SetupComboTipGuide(const Delegate<void()>& callback);
    void SetupComboStateGuide(const Delegate<void()>& callback);
    void CleanGuide() override;

private:
    std::optional<GuidedBattle::Event> BeginCombo(const Delegate<void()>& callback);

    /// An object as large as the skill's name, over which the mask places its hole.
    Ref<SceneObject> wrapper;
    bool showsHole = false;
};

/// These two would tell a step which button of the HUD to use. Nothing reads them yet.
class SelectSkillHelper : public Component {
    DESCRIBE(SelectSkillHelper, Component)
public:
    Ref<SceneObject> SkillButton;
};
class SkipSelectHelper : public Component {
    DESCRIBE(SkipSelectHelper, Component)
public:
    Ref<SceneObject> SkipButton;
};

}  // namespace game
