/*
 * Puts the figure of one character record under this object and dresses it through the
 * InventoryComponent beside it. SetPlayerUI drops the old figure, picks a template by the
 * character's model and gender, lets CreateFigure build it, then has the inventory initialized and
 * the pose set. Both member references describe the latest call, even one that ended early.
 */
#include "dungeon/inventory/PlayerUIController.h"

#include "characters/looks/CharacterVariant.h"
#include "characters/moves/MoveController.h"
#include "content/assets/Assets.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/records/CharacterRecord.h"
#include "engine/base/Describe.h"
#include "engine/stage/animation/Animator.h"

namespace game {

DESCRIBE_MEMBERS(PlayerUIController)

namespace {

void StandReady(SceneObject& figure) {
    constexpr auto kReady = CombatantMoveState::kReady;
    // A figure with a MoveController is posed through it, otherwise the first animator found gets
    // the state as a number. With neither, the pose stays as it is.
    if (auto* moves = figure.Get<MoveController>()) {
        // If the initialization ran in the first frame, it would reset the character to idle.
        moves->Initialize();
        moves->TransitionTo(kReady);
    } else if (auto* animator = figure.GetBelow<Animator>(Search::All)) {
        animator->SetInteger("State", static_cast<int>(kReady));
    }
}

}  // namespace

void PlayerUIController::SetPlayerUI(CharacterRecord& characterRecord) {
    // The old figure goes before anything can fail, so an early return leaves no figure and not
    // the previous character.
    engine::Destroy(_skinnedRigPrefabInstance.Get());
    _skinnedRigPrefabInstance = nullptr;
    _characterModel = characterRecord.GeneralRecord.CharacterModel();
    if (!_characterModel) {
        return LogWarning("The character " + ToText(characterRecord.Id) + " has an unknown class and isn't shown");
    }

    const std::string templateName = _characterModel->PrefabNameFromGender(characterRecord.GetGender());
    SceneObject* figure = CreateFigure(templateName);
    if (!figure) return LogError("There is no figure " + templateName + " to show");
    _skinnedRigPrefabInstance = figure;
    figure->SetName(_characterModel->prefabName);
    figure->SetTag("CharacterMesh");
    figure->SetParent(&GetSceneObject());
    figure->SetLocalPosition(Vec3(0));
    figure->SetLocalRotation(Quat(1, 0, 0, 0));
    figure->SetLocalScale(Vec3(1));

    if (auto* inventory = GetSceneObject().Get<InventoryComponent>()) inventory->Initialize(true, &characterRecord, {});
    else LogError(GetName() + " has no InventoryComponent and shows its character without equipment");
    StandReady(*figure);
}

SceneObject* PlayerUIController::CreateFigure(const std::string& templateName) {
    const auto* prefab = QZ::Assets::Load<SceneObject>(templateName);
    if (!prefab) return nullptr;
    SceneObject& figure = Clone(*prefab, &GetSceneObject());
    auto* variant = figure.Get<CharacterVariant>();
    // Without a variant the clone itself is the figure.
    if (!variant) return &figure;

    variant->InstantiateCharacter();
    // The variant is only needed for pooling.
    engine::Destroy(&figure);
    return variant->CharacterInstance();
}

}  // namespace game
