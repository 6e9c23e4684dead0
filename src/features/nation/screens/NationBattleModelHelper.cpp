/*
 * Moves one fighter along its path by the seconds it has marched, while its model loads in the
 * background. A set cellData means that the fighter is still alive: Dismiss clears it, and the
 * other methods check it before they go on. At the end of the path, Place removes the cell from
 * the battle and dismisses the fighter.
 */
#include "features/nation/screens/NationBattleModelHelper.h"

#include "characters/looks/CharacterVariant.h"
#include "characters/moves/MoveController.h"
#include "characters/views/PooledCharacter.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "features/nation/NationManager.h"
#include "shell/pools/ObjectManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NationBattleModelHelper, ModelScale, ModelRotation)

void NationBattleModelHelper::SetData(std::shared_ptr<BattleCellData> data, const PathEntry& pathEntry) {
    cellData = std::move(data);
    path = pathEntry;
    // A fighter that set out 4 seconds ago starts 4 seconds along the path, not at its beginning.
    secondsMarched = cellData->moveTime();
    cellData->modelTrans = &GetSceneObject();
    Place();
    // Place may just have dismissed the fighter, and then no model is needed.
    if (!cellData) return;
    // The callback has no owner, so that the model returns to its pool even if this object no longer exists.
    const auto onLoaded = [fighter = Ref(this)](SceneObject* variantObj) {
        if (fighter) fighter->InitModel(variantObj);
        else if (variantObj) ObjectManager::DestroyManagedObject(variantObj);
    };
    ObjectManager::GetNextAsync(CharacterVariant::PathOf(cellData->model + "-I"), Vec3(0), Quat(), onLoaded);
}

void NationBattleModelHelper::InitModel(SceneObject* variantObj) {
    if (!variantObj) return;
    // The fighter can be dismissed while its model loads. The model then goes straight back to the
    // manager.
    if (!cellData || !variantObj->Get<CharacterVariant>()) return ObjectManager::DestroyManagedObject(variantObj);
    variant = variantObj->Get<CharacterVariant>();
    variantObj->SetParent(&GetSceneObject());
    // Defenders walk the path the other way, so they are turned by 180 degrees.
    const Vec3 angles = ModelRotation + Vec3(0, cellData->IsAttacker() ? 0 : 180, 0);
    SceneObject* hero = PlaceCharacter(*variant, GetSceneObject(), {.angles = angles, .scale = ModelScale});
    auto* moves = hero ? hero->Get<MoveController>() : nullptr;
    if (moves) {
        moves->Initialize();
        moves->TransitionTo(CombatantMoveState::kLocomotion);
    }
}

void NationBattleModelHelper::OnEnabled() {
    // While another screen covered the map, no frames were counted.
    if (cellData) secondsMarched = std::max(secondsMarched, cellData->moveTime());
}

void NationBattleModelHelper::OnLateFrame() {
    if (!cellData) return;
    if (variant && variant->CharacterInstance()) DrawAbovePanel(*variant->CharacterInstance());
    secondsMarched += Time::deltaTime();
    Place();
}

void NationBattleModelHelper::Place() {
    if (const auto position = path.GetPosition(secondsMarched, cellData->IsAttacker()))
        return GetSceneObject().SetLocalPosition(*position);
    // Needs cellData, so it has to come before Dismiss clears it.
    NationManager::Instance().BattleSyncData->Remove(cellData);
    Dismiss();
}

void NationBattleModelHelper::Dismiss() {
    if (!cellData) return;
    // Both links are cut first, so a second call returns at once and the cell no longer points to
    // a dying object.
    std::exchange(cellData, nullptr)->modelTrans = nullptr;
    // The character has to leave before its parent object is destroyed.
    if (variant) ReturnCharacter(*variant);
    Destroy(&GetSceneObject());
}

}  // namespace game
