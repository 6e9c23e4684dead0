#pragma once

#include "engine/base/Delegate.h"
#include "realtime/replication/IOwnerCallsOnly.h"
#include "shell/util/BaseComponent.h"

namespace game {

class ICharacterRecord;

/// The experience and kills that a hero earns in a dungeon. The experience is kept apart from the record until the
/// level ends.
class XPComponent : public BaseComponent, public QZ::Replication::IOwnerCallsOnly {
    DESCRIBE(XPComponent, BaseComponent)
public:
    static constexpr std::string_view kPeerMethods = "UpdateKillCount";

    /// With the new TemporaryXP.
    Delegate<void(int32_t)> onXPChange;
    Delegate<void(int32_t)> onKillCountChange;
    int32_t TemporaryXP = 0;

    // From the balance data's list of experience caps. They give 0 where that list is too short.
    static int32_t MaxLevel();
    static int32_t MaxXP();
    static int32_t GetLevelFromXP(int32_t xp);
    static int32_t GetXPCapForLevel(int32_t level);

    /// That of the record; 0 without one.
    int32_t XP() const;
    /// Both kinds of experience, up to the last cap but one.
    int32_t GetTotalXP() const;
    int32_t Level() const { return _level; }
    /// Also sets that of the stats.
    void SetLevel(int32_t level);
    bool IsAtMaxLevel() const { return _level >= MaxLevel(); }
    int32_t KillCount() const { return _killCount; }

    /// Acts only on the owning client.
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
