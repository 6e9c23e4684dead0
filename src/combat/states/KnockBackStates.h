#pragma once

#include "combat/states/ReactionActionState.h"

/// The knock-back is one move in four sections: the stagger, the flight, the bounce off the back of the stage, and the
/// way home.
namespace game {

class BackActionState : public SectionActionState {
public:
    static constexpr const char* backMoveName = "Back";

    /// Where the flight, the bounce and the return begin, in the move and in the world. A marker "BackWall" beside the
    /// slots moves the last two.
    float BackFrame = 0;
    float CollideFrame = 0;
    float ReturnFrame = 0;
    Vec3 BackPoint{0};
    Vec3 CollidePoint{0};
    Vec3 ReturnPoint{0};

    void Init(Combatant& combatant) override;

private:
    void InitBackPoint();
};

class BackStartActionState : public BackActionState {
public:
    void Init(Combatant& combatant) override;
    void Start() override;
    void End() override;
};

class FallBackActionState : public BackActionState {
public:
    void Init(Combatant& combatant) override;
    void Start() override;
    void End() override;

protected:
    void UpdateLocation(float frame) override;

private:
    bool IsReachedEndPoint() const;
};

class CollideActionState : public BackActionState {
public:
    void Init(Combatant& combatant) override;
    void Start() override;
    void End() override;

protected:
    void UpdateLocation(float frame) override { SetHeightInWorld(PointAt(frame).y); }
};

class ReturnActionState : public BackActionState {
public:
    void Init(Combatant& combatant) override;
    void Start() override;
    void End() override;

protected:
    void UpdateLocation(float frame) override;
};

}  // namespace game
