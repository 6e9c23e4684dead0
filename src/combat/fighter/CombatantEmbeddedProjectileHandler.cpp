/*
 * Finds the projectile's mesh by its row name in the fighter's CombinedMesh, hides it, and grows
 * it back by scaling its root bone. IgniteEmbeddedProjectile starts the growth at 0, and
 * OnLateFrame advances it until full size has been shown. The objects are looked up on each use,
 * and a missing one turns the step into a no-op.
 */
#include "combat/fighter/CombatantEmbeddedProjectileHandler.h"

#include "characters/looks/CombinedMesh.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/stage/looks/Renderer.h"

namespace game {

DESCRIBE_MEMBERS(CombatantEmbeddedProjectileHandler, EmbeddedProjectileCombinedMeshName, OnSpawnProjectile,
                 IgniteEmbeddedProjectile)

SceneObject* CombatantEmbeddedProjectileHandler::EmbeddedProjectile() const {
    const auto* mesh = GetSceneObject().Get<CombinedMesh>();
    if (!mesh) return nullptr;
    const auto row =
        std::ranges::find(mesh->_toCombine, EmbeddedProjectileCombinedMeshName, &CombinedMesh::ToCombineRow::Name);
    return row == mesh->_toCombine.end() ? nullptr : row->CombinedMesh.Get();
}

SceneObject* CombatantEmbeddedProjectileHandler::EmbeddedProjectileTrans() const {
    const SceneObject* projectile = EmbeddedProjectile();
    const auto* skin = projectile ? projectile->Get<SkinnedMeshRenderer>() : nullptr;
    return skin ? skin->rootBone.Get() : nullptr;
}

void CombatantEmbeddedProjectileHandler::HideEmbeddedProjectile() {
    if (SceneObject* projectile = EmbeddedProjectile()) projectile->SetActive(false);
}

void CombatantEmbeddedProjectileHandler::IgniteEmbeddedProjectile() {
    SceneObject* projectile = EmbeddedProjectile();
    if (!projectile) return;
    hasPendingIgnitingProjectile = true;
    ignitingProjectileCurrentScale = 0;
    // Shrinks the bone before the object is activated, or the mesh could appear at its former
    // size.
    ShowScale();
    projectile->SetActive(true);
}

void CombatantEmbeddedProjectileHandler::OnLateFrame() {
    if (!hasPendingIgnitingProjectile) return;
    ShowScale();
    // Tested before the scale advances, so that 1 is still shown. With frames of 0.1 s the calls
    // show 0, 0.5 and 1, and the third ends the growth.
    hasPendingIgnitingProjectile = ignitingProjectileCurrentScale < 1;
    ignitingProjectileCurrentScale =
        Clamp01(ignitingProjectileCurrentScale + GetClock().delta * IGNITE_PROJECTILE_SPEED);
}

void CombatantEmbeddedProjectileHandler::ShowScale() const {
    if (SceneObject* bone = EmbeddedProjectileTrans()) bone->SetLocalScale(Vec3(ignitingProjectileCurrentScale));
}

}  // namespace game
