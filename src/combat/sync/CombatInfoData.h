#pragma once

#include "combat/sync/CombatSyncEvents.h"
#include "core/runtime/Action.h"

namespace game {

/// A developer's log of the running battle, one line of coloured markup per event. It records nothing unless active.
class CombatInfoData {
public:
    using GetCombatCharacter = Delegate<CombatCharacterPtr(int32_t actorId)>;

    static CombatInfoData& GetInstance();

    std::vector<std::string> combatLog;
    /// Off in the game; a developer switches it on.
    bool isActive = false;
    /// Echoes the important lines to the program's log.
    bool isDebugLog = true;
    bool isShowOtherID = true;
    /// If the log has become longer than this, it is cleared when the next battle begins.
    size_t maxClearNum = 9999;

    void LogTurn(int32_t turn);
    void LogTeamData(const CombatTeamSyncData& teamData);
    void LogInitCharacter(const CombatCharacterSyncData& fighter);
    void LogUpdateCharacter(const CombatCharacterSyncData& fighter);
    void LogBuffData(const CombatCharacterSyncData& fighter);
    void LogSkill(int32_t source, int32_t target, int32_t skillID, const GetCombatCharacter& getCombat, bool isCombo);
    void LogDamage(int32_t source, int32_t target, int32_t intDamgae, float damage, bool isCrit,
                   const GetCombatCharacter& getCombat, int32_t initAbsorbDamage);
    void LogError(const std::string& msgStr, const std::string& msgDetail);
    void LogAction(int32_t actionID);
    void LogResumeCombat(int64_t combatID);
    void LogJoinCombat(int64_t combatID);

    /// Pads the text with transparent characters, so that what follows lines up.
    static std::string GetLockLength(const std::string& str, size_t length);

private:
    void Add(std::string line);
    void AddAndEcho(std::string line);

    int32_t lastTurn = -1;
};

}  // namespace game
