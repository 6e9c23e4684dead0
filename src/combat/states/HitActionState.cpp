/*
 * Plays the block and the flinch, after which the fighter returns to its place. For a flinch,
 * Start also compares the fighter's buff state with the one stored at the last hit, and applies
 * the matching look and pause. While such a look is set, the reaction does not follow the
 * animator, so the state lasts until it is ended or stopped, or until StopSpecialBuffAction
 * releases it.
 */
#include "combat/states/HitActionState.h"

#include "combat/fighter/Combatant.h"
#include "core/runtime/Debug.h"
#include "engine/stage/looks/Material.h"

namespace game {

/// The opacity says how much of the colour covers the fighter.
constexpr Colour kNoTint{1, 1, 1, 0};
constexpr Colour kFrozenTint{1, 0.965f, 0, 0.408f};

void StaggerActionState::Init(Combatant& combatant) {
    AnimationOnceReactionActionState::Init(combatant);
    // Must follow the base Init, which clears both flags.
    RotateToIdle = UseDefaultMove = true;
}

void StaggerActionState::End() {
    IsEnd = true;
    TryReturnToOriginPosition();
}

void BlockActionState::Init(Combatant& combatant) {
    StaggerActionState::Init(combatant);
    MoveName = blockMoveName;
}

void HitActionState::Init(Combatant& combatant) {
    StaggerActionState::Init(combatant);
    MoveName = defaultHitMoveName;
}

void HitActionState::Start() {
    StaggerActionState::Start();
    // The base Start may already have ended the state; a look applied now could be left on the
    // fighter.
    if (IsEnd) return;
    const eSpecialBuffState current = Fighter().GetCurrentBuffState();
    SetSpecialBuffAction(current, std::exchange(Fighter().SpecialBuffState, current));
}

void HitActionState::Update() {
    // The ready pose that follows passes the fighter on to its death.
    if (IsHeld() && !Fighter().IsAlive()) End();
    else StaggerActionState::Update();
}

void HitActionState::End() {
    StopSpecialBuffAction();
    StaggerActionState::End();
}

void HitActionState::Stop() {
    StopSpecialBuffAction();
    StaggerActionState::Stop();
}

// The old look goes before the new one comes, because RestoreLook also resets the tint, the shader
// and the pause. From Frozen to Stone, the tint is cleared, then the stone shader is set and the
// animation paused again. A second hit in the same state skips the restore.
void HitActionState::SetSpecialBuffAction(eSpecialBuffState currentBuffState, eSpecialBuffState previousBuffState) {
    Combatant& fighter = Fighter();
    m_buffActionState = currentBuffState;
    if (currentBuffState != previousBuffState) {
        QZ::Debug::Log("set buffState:{0} cbt:{1}", ToText(currentBuffState),
                       fighter.Data ? fighter.Data->ToString() : "");
        RestoreLook();
    }
    if (currentBuffState == eSpecialBuffState::Stone) fighter.ReplaceAsStoneMaterialShader();
    if (currentBuffState == eSpecialBuffState::Frozen) Tint(kFrozenTint);
    if (IsHeld()) fighter.PauseAnimation(0);
}

void HitActionState::StopSpecialBuffAction() {
    // Makes a repeated call harmless, such as End after the buff has already been released.
    if (!IsHeld()) return;
    m_buffActionState = eSpecialBuffState::None;
    RestoreLook();
}

void HitActionState::RestoreLook() {
    Tint(kNoTint);
    Fighter().RestoreMaterialShader();
    Fighter().PauseAnimation(-1);
}

void HitActionState::Tint(const Colour& colour) {
    for (auto* skin : Body().GetAllBelow<SkinnedMeshRenderer>()) {
        for (Material* material : skin->GetMaterials()) {
            if (!material) continue;
            material->Set("_FinalColor", colour);
            material->Set("_ContrastIntansity", 1);
            material->Set("_Brightness", 0);
            material->Set("_GrayScale", 0);
        }
    }
}

}  // namespace game
