#pragma once

#include "engine/base/Delegate.h"
#include "realtime/replication/IOwnerCallsOnly.h"
#include "shell/util/objects/BaseComponent.h"

namespace game {

class ICharacterRecord;

/// The experience and kills that a hero earns in a dungeon. The experience is kept apart from the record until the
/// level ends.
class XPComponent : public BaseComponent, public QZ::Replication::IOwnerCallsOnly {
    DESCRIBE(XPComponent, BaseComponent)
public:
    static constexpr std::string_view kPeerMethods = "UpdateKillCount";

    /// Called with the new TemporaryXP.
    Delegate<void(int32_t)> onXPChange;
    Delegate<void(int32_t)> onKillCountChange;
    int32_t TemporaryXP = 0;

    // From the balance data's list of experience caps; 0 if the list is too short.
    static int32_t MaxLevel();
    static int32_t MaxXP();
    static int32_t GetLevelFromXP(int32_t xp);
    static int32_t GetXPCapForLevel(int32_t level);

    /// The record's experience; 0 without a record.
    int32_t XP() const;
    /// The sum of both kinds of experience, limited to the second-last cap.
    int32_t GetTotalXP() const;
    int32_t Level() const { return _level; }
    /// Also sets the level of the stats.
    void SetLevel(int32_t level);
    bool IsAtMaxLevel() const { return _level >= MaxLevel(); }
    int32_t KillCount() const { return _killCount; }

    /// Only has an effect on the owning client.
    void AddXP(int32_t xp, bool isKiller);
    void UpdateXP(int32_t xp);
    void UpdateKillCount(int32_t killCount);

    void OnCreated() override;

private:
    Ref<ICharacterRecord> _characterRecord;
    int32_t _level = 1;
    int32_t _killCount = 0;
};

}  // namespace game
