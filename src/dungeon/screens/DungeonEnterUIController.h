#pragma once

#include "characters/data/AutoAttackSetModel.h"
#include "engine/scene/SceneObject.h"

#include <array>
#include <memory>
#include <string>
#include <vector>

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

class AbilityComponent;
class CombatController;
class InventoryComponent;
class SpiritInstance;
class UITextureAsync;

/// An ability with the gesture that casts it.
class DungeonEnterAbilityController : public Component {
    DESCRIBE(DungeonEnterAbilityController, Component)
public:
    Ref<UITextureAsync> abilityIcon;
    Ref<Sprite> gestureIcon;
    Ref<Sprite> emptyIcon;
    Ref<Sprite> gestureFrame;

    void SetAbility(const std::string& abilityTexturePath, const std::string& gestureIconName);
    void SetEmpty(const std::string& emptyIconName);
};

/// Plays when the player arrives in a dungeon: the spirits turn into their abilities, which fly to their buttons in the
/// HUD. It removes itself at the end.
class DungeonEnterUIController : public Component {
    DESCRIBE(DungeonEnterUIController, Component)
public:
    // One for each slot; the first ability is the basic attack.
    std::vector<Ref<SceneObject>> spiritSlots;
    std::vector<Ref<SceneObject>> spiritFXTargets;
    std::vector<Ref<SceneObject>> spiritHolders;
    std::vector<Ref<SceneObject>> abilityHolders;
    std::vector<Ref<SceneObject>> abilitySlots;

    Ref<SceneObject> spiritPrefab;
    Ref<SceneObject> abilityPrefab;
    Ref<Label> spiritSetTitle;

    /// Does nothing: dungeons don't use this animation, and CheckIfShow is always false.
    static void Show() {}
    static bool CheckIfShow() { return false; }

    void StartAnimation();

    // The pictures of the gestures. Abilities are numbered from 0, without the basic attack.
    static std::string GetAttackGesture(eElement element);
    static std::string GetAbilityGesture(size_t index, eElement element);
    static std::string GetEmptyIcon(size_t index);

    void OnDestroyed() override;

private:
    /// The objects of the HUD that the abilities fly to.
    static constexpr std::array<const char*, 5> _abilityNames = {"UI_AutoAttack", "UI_Ability_1", "UI_Ability_2",
                                                                 "UI_Ability_3", "UI_Ability_4"};

    void CreateUIBlocker();
    void GetComponentsFromPlayer();
    void SetSpirits();
    void SetAbilitys();
    /// Null if there is no object for it.
    DungeonEnterAbilityController* AddAbility(size_t slot);
    Task ShowEnterDungeonUIAnimation();
    Task PlaySpiritFX();
    Task CreateElementFX(std::shared_ptr<SpiritInstance> spirit, Ref<SceneObject> target);
    Task AbilityFly();
    static const SceneObject* GetElementFxPrefab(const SpiritInstance* spirit, int index);

    Ref<InventoryComponent> _inventoryComponent;
    Ref<AbilityComponent> _abilityComponent;
    Ref<CombatController> _combatController;
    Ref<SceneObject> _uiBlocker;
};

}  // namespace game
