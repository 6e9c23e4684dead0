#pragma once

#include "combat/states/ReactionActionState.h"
#include "gamedata/templates/heroes/BuffTemplateManager.h"

namespace game {

/// Base of the reactions that leave the fighter on its feet.
class StaggerActionState : public AnimationOnceReactionActionState {
public:
    void Init(Combatant& combatant) override;
    void End() override;
};

class BlockActionState : public StaggerActionState {
public:
    static constexpr const char* blockMoveName = "Block";

    void Init(Combatant& combatant) override;
};

/// The flinch. A fighter that is frozen or turned to stone is held in it, with that look, until the buff ends.
class HitActionState : public StaggerActionState {
public:
    static constexpr const char* defaultHitMoveName = "HitReaction";

    void Init(Combatant& combatant) override;
    void Start() override;
    void Update() override;
    void End() override;
    void Stop() override;

    void SetSpecialBuffAction(eSpecialBuffState currentBuffState, eSpecialBuffState previousBuffState);
    void StopSpecialBuffAction();

protected:
    bool IsHeld() const override { return m_buffActionState != eSpecialBuffState::None; }

private:
    void RestoreLook();
    void Tint(const Colour& colour);

    /// The current special look. Init keeps this value, so that a reused state can still remove the look.
    eSpecialBuffState m_buffActionState = eSpecialBuffState::None;
};

}  // namespace game
