#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

namespace game {

class CameraBase;

ENUM(eOpeningSequenceStage, cutToCloseUp = 0, autoPinch, none)
ENUM(eClosingSequenceStage, autoPinch = 0, none)

/// The camera movements at the start and end of a level, on the main camera's object: zooms out when the level opens,
/// then gives the player control, and zooms in when the level closes.
///
/// Neither zoom is used yet: no level starts the opening in its close-up, and PlayClosingSequence always returns false.
class OpeningAndClosingSequence : public Component {
    DESCRIBE(OpeningAndClosingSequence, Component)
public:
    using ClosingSequenceBeginDelegate = Delegate<void()>;
    using ClosingSequenceEndDelegate = Delegate<void()>;

    /// For testing in an editor; reset in the next frame.
    bool debugStart = false;
    bool debugEnd = false;
    /// The duration of the zooms in seconds.
    float OpeningAutoPinchTime = 1.25f;
    float ClosingAutoPinchTime = 1;
    /// The character that starts to walk at the end of the opening.
    Ref<SceneObject> player;

    /// The enabled component, or null.
    static OpeningAndClosingSequence* instance();

    void PlayOpeningSequence() {}
    void PlayOpeningSequenceAnimation() {}
    /// Zooms out of the close-up. Does nothing if there is none.
    void PlayOpeningSequenceAutoPinchOut();
    /// False if no sequence was started: there is no end to wait for.
    bool PlayClosingSequence() { return false; }

    /// Adding a callback twice has no effect.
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
    /// The game time at which the current zoom began.
    double autoPinchStartTime = -1;
    /// The zoom value at which the closing zoom starts.
    float autoPinchStartZoom = -1;
    Vec3 spawnerFacingDirection{1, 0, 0};
    Ref<CameraBase> camera;
    ClosingSequenceBeginDelegate onClosingSequenceBegin;
    ClosingSequenceEndDelegate onClosingSequenceEnd;
};

}  // namespace game
