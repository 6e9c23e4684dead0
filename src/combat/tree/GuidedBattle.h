#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/base/maths/Maths.h"

#include <cstdint>
#include <optional>
#include <vector>

namespace engine {
class SceneObject;
}

namespace game {

/// The interface of a battle for the guide's lessons. The driver of a battle that can be guided implements it and sets
/// Current().
class GuidedBattle {
public:
    struct Place {
        int32_t team = 0;
        int32_t slot = 0;
        friend bool operator==(const Place&, const Place&) = default;
    };
    struct Fighter {
        Place place;
        /// With a CharacterColorScale and an FXHelper.
        Ref<SceneObject> body;
        Vec3 hitPoint{0};
        bool isThreatening = false;

        Vec3 GetHeadPosition() const;
    };
    /// A node of the battle's event tree.
    struct Event {
        bool isSkill = false;
        /// True if the event follows its parent, rather than a moment such as a combo.
        bool isAutomatic = true;
        Place sender;
        Place target;
        /// The sender and all targets.
        std::vector<Place> involved;
        std::vector<Event> children;
    };
    /// The guide event at which the battle has stopped, and its parent.
    struct Stop {
        Event event;
        Event parent;
    };
    struct Skill {
        int32_t templateId = 0;
        int32_t ownerTeam = 0;
    };
    struct Countdown {
        float totalSeconds = 0;
        /// 0 freezes the countdown.
        double waitingEndTime = 0;
    };

    /// None outside of such a battle.
    static Ref<GuidedBattle>& Current();

    virtual int32_t GetDefenderWave() const = 0;
    virtual int32_t GetTurn() const = 0;
    /// Team by team, slot by slot.
    virtual std::vector<Fighter> GetFighters() const = 0;
    virtual std::optional<Stop> GetStop() const = 0;

    virtual Skill GetSkill(const SceneObject& skillButton) const = 0;
    /// True once the player has chosen a target for that skill, or the turn's choices have been sent.
    virtual bool HasChosen(const SceneObject& skillButton) const = 0;
    /// The newest skill name on the HUD, or null.
    virtual SceneObject* GetLastSkillTip() const = 0;

    virtual Countdown GetCountdown() const = 0;
    virtual void SetWaitingEndTime(double time) = 0;
    virtual void RestartCountdown(int32_t seconds) = 0;
    /// Removes the finger that points at a skill when the player hesitates.
    virtual void ClearSkillGuide() = 0;
    virtual void PauseCombat() = 0;
    virtual void ResumeCombat() = 0;

    /// Keeps the turn from ending while the player reads a tip.
    void HoldTurn();
    std::optional<Fighter> FindFighter(Place place) const;

protected:
    ~GuidedBattle() = default;
};

}  // namespace game
