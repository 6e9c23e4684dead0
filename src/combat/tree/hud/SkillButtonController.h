#pragma once

#include "combat/fighter/SkillData.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/widgets/Label.h"
#include "render/atlas/DynamicUISprite.h"

namespace game {

/// A skill button of the event-tree HUD. An empty one shows a placeholder.
class SkillButtonController : public Component {
    DESCRIBE(SkillButtonController, Component)
public:
    /// Shown while the skill can be chosen, with their tweens playing; and for a moment after a tap.
    Ref<SceneObject> SelectableSign, SelectableTopSign, ClickHighlight;
    Ref<DynamicUISprite> SkillIcon, HeroIcon;
    Ref<SceneObject> EffectStatus, CooldownStatus, DeathStatus;
    Ref<Label> CooldownLabel;
    Ref<BasicSprite> CooldownMask;
    Ref<SceneObject> NormalBorder, DeathBorder;
    Ref<SceneObject> PlaceHodler;
    Ref<BoxCollider> ButtonCollider;
    /// From 1 on.
    int32_t SkillIndex = 0;

    /// Null while the button is empty.
    const game::SkillData* SkillData() const { return skill ? &*skill : nullptr; }
    bool Empty() const { return !skill; }
    bool Disabled() const { return !ButtonCollider || !ButtonCollider->IsEnabled(); }

    void Init(const game::SkillData& skillData);
    void CleanUp();
    void EnableClick();
    void DisableClick();
    void DisableByCooldown();
    void DisableByDeath();
    void DisableByEffect();
    void ShowClickEffect(bool show);
    void OnButtonClick();

private:
    void SetClickable(bool isClickable);

    std::optional<game::SkillData> skill;
};

}  // namespace game
