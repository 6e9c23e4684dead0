#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

namespace game {

class CameraBase;

ENUM(eOpeningSequenceStage, cutToCloseUp = 0, autoPinch, none)
ENUM(eClosingSequenceStage, autoPinch = 0, none)

/// Frames a level with camera work, beside the main camera: it zooms out when the level opens, then hands control to
/// the player, and zooms in when the level closes.
///
/// No level starts either zoom yet: nothing brings the opening to its close-up, and PlayClosingSequence declines.
class OpeningAndClosingSequence : public Component {
    DESCRIBE(OpeningAndClosingSequence, Component)
public:
    using ClosingSequenceBeginDelegate = Delegate<void()>;
    using ClosingSequenceEndDelegate = Delegate<void()>;

    /// For editing; cleared in the next frame.
    bool debugStart = false;
    bool debugEnd = false;
    /// How long the zooms take, in seconds.
    float OpeningAutoPinchTime = 1.25f;
    float ClosingAutoPinchTime = 1;
    /// Who walks off at the end of the opening.
    Ref<SceneObject> player;

    /// The enabled one, or null.
    static OpeningAndClosingSequence* instance();

    void PlayOpeningSequence() {}
    void PlayOpeningSequenceAnimation() {}
    /// Zooms out of the close-up; nothing without one.
    void PlayOpeningSequenceAutoPinchOut();
    /// False if no sequence was started: there is no end to wait for.
    bool PlayClosingSequence() { return false; }

    /// Each callback is held once.
    void AddClosingSequenceBeginCallback(const ClosingSequenceBeginDelegate& callback);
    void RemoveClosingSequenceBeginCallback(const ClosingSequenceBeginDelegate& callback);
    void AddClosingSequenceEndCallback(const ClosingSequenceEndDelegate& callback);
    void RemoveClosingSequenceEndCallback(const ClosingSequenceEndDelegate& callback);

    /// These two move `player`, if it can move.
    void StartSwivel(const Vec3& direction);
    void StartWalk(const Vec3& direction);
    /// The hero's shout at the start or end of a dungeon.
    void PlayStartOrEndAnimationSound(bool isStart);
    void PlaySpecialAnimation(int32_t /*animation*/, SceneObject* /*character*/, bool /*doLoop*/) {}
    bool IsSpecialAnimationPlaying(const SceneObject* /*character*/) const { return false; }

    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    friend class OpeningAndClosingSequenceTest;

    void UpdateOpening();
    void UpdateClosing();
    Task WaitForClosingSequenceEnd();

    eOpeningSequenceStage openingStage = eOpeningSequenceStage::none;
    eClosingSequenceStage closingStage = eClosingSequenceStage::none;
    /// When the running zoom began, in game time.
    double autoPinchStartTime = -1;
    /// Where the closing zoom starts.
    float autoPinchStartZoom = -1;
    Vec3 spawnerFacingDirection{1, 0, 0};
    Ref<CameraBase> camera;
    ClosingSequenceBeginDelegate onClosingSequenceBegin;
    ClosingSequenceEndDelegate onClosingSequenceEnd;
};

}  // namespace game
