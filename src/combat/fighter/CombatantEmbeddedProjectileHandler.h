#pragma once

#include "characters/moves/events/EventInfo.h"
#include "engine/scene/SceneObject.h"

namespace game {

class Combatant;

/// For fighters whose model includes their projectile: hides that mesh when the projectile is fired, then lets it grow
/// back.
class CombatantEmbeddedProjectileHandler : public Component {
    DESCRIBE(CombatantEmbeddedProjectileHandler, Component)
public:
    static constexpr const char* EMBEDDED_PROJECTILE_COMBINED_MESH_DEFAULT_NAME = "EmbeddedProjectile";
    /// Growth per second.
    static constexpr float IGNITE_PROJECTILE_SPEED = 5;

    /// The row of the fighter's CombinedMesh.
    std::string EmbeddedProjectileCombinedMeshName = EMBEDDED_PROJECTILE_COMBINED_MESH_DEFAULT_NAME;

    /// The mesh's object, and its root bone; null if there is none.
    SceneObject* EmbeddedProjectile() const;
    SceneObject* EmbeddedProjectileTrans() const;
    void HideEmbeddedProjectile();

    // The receivers of move events.
    void OnSpawnProjectile(const MoveEditor::MoveMessage&) { HideEmbeddedProjectile(); }
    void IgniteEmbeddedProjectile();

    void OnStarted() override { HideEmbeddedProjectile(); }
    void OnLateFrame() override;

private:
    void ShowScale() const;

    bool hasPendingIgnitingProjectile = false;
    float ignitingProjectileCurrentScale = 0;
};

}  // namespace game
