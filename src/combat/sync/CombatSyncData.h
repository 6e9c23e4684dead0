#pragma once

#include "combat/CombatLogic.h"
#include "combat/sync/CombatSyncEvents.h"
#include "core/runtime/Collections.h"
#include "gamedata/templates/heroes/BuffTemplateManager.h"
#include "shell/events/GameEvent.h"

namespace game {

struct CombatSyncActionGameEvent : GameEvent {};

/// The store between the server's numbered messages and the driver. It parses the messages strictly in order, keeps the
/// records of teams and fighters, and queues what the driver must play.
class CombatSyncData {
public:
    static CombatSyncData& Instance();

    /// The number of the last parsed message; 0 before the first.
    int32_t EId = 0;
    /// The number that was last found missing, and how many further polls missed it.
    int32_t WaitEID = 0;
    int32_t WaitEIDTimes = 0;
    int32_t Turn = 0;
    /// The in-game id of the fighter whose action the last message described.
    int32_t ActionId = 0;

    std::map<int32_t, CombatTeamSyncData> TeamDataDic;
    /// By team number, in the order in which the teams first appeared.
    std::vector<std::pair<int32_t, CombatCharacterList>> CharacterDataDic;
    QZ::Collections::Queue<std::shared_ptr<const CombatSyncEventBase>> EventQueue;
    /// The damage that the driver has collected for the skill that is being played.
    std::vector<CombatDamageSyncData> DamageDatas;
    std::vector<CombatBuffSyncData> BuffDatas;

    bool CharacterDataLoadOK = false;
    bool StartConversationFlag = false;
    /// The server waits for the player's choice; exactly one is sent.
    bool NeedSetSkill = false;
    /// Received messages by number.
    std::map<int32_t, Table> PendingEvents;
    /// A resume was requested, so the server may restart its numbering once.
    bool isResume = false;

    int32_t CombatId() const { return CombatLogic::Instance().CombatId; }

    /// Parses the pending messages that are next in order. False if one is missing and polling should go on.
    bool ParseAll();
    void Parse(const Table& data);
    static eCombatDataSyncEventType ParseEventType(std::string_view eventStr);
    static eCombatSyncAction ParseActionType(std::string_view actionStr);
    static void ParseBuffData(const Value& eventData, CombatCharacterSyncData& characterData);
    /// Gives the fighters their addresses, once per battle.
    void SortIndexInTeam();

    /// Takes one attacker's damage to one target out of DamageDatas, newest first, padded to hitTimes with zeros.
    std::vector<CombatDamageSyncData> GetDamageDataList(int32_t hitTimes, const CombatantIndex& sourceIndex,
                                                        const CombatantIndex& targetIndex, int32_t skillid);

    // Both return null if there is no such fighter.
    CombatCharacterPtr GetCharacterData(int32_t actor_id) const;
    CombatCharacterPtr GetCurrentActor() const { return GetCharacterData(ActionId); }
    // If there is no such fighter or team, these log an error and return an empty value or 0.
    std::optional<CombatantIndex> GetCombatantIndex(int32_t actor_id) const;
    int32_t GetActionId(const CombatantIndex& c_idx) const;
    CombatCharacterList GetCharacterList(int32_t teamID) const;

    CombatCharacterList GetCharacterList() const;
    int32_t GetTeamCount(int32_t teamId) const;
    int32_t GetTeamCount(CombatLogic::CombatTeam team) const { return GetTeamCount(static_cast<int32_t>(team)); }
    /// All zeros until the server has described the team.
    CombatTeamSyncData GetMyTeamData() const;

    // Both count the fighter's own buffs and all buffs of the skill being played, whatever their targets.
    eSpecialBuffState GetCurrentBuffState(const CombatCharacterSyncData& characterData) const;
    bool GetIsExistSpecialBuffState(const CombatCharacterSyncData& characterData, eSpecialBuffState buffState) const;

    void CombatResume(int32_t eid) { EId = eid; }
    /// Drops the unparsed messages and accepts the server's next reset.
    void PrepareResume();
    /// Cancels pending requests for a choice, including those that are still queued.
    void WithdrawRequestsForSkills();
    void CleanUp() { *this = {}; }

private:
    /// False when it is time to give up.
    bool KeepWaitingFor(int32_t eid);
    void ParseEvent(const Value& event);
    void ParseTeam(const Value& event);
    void ParseCharacter(const Value& event);
    void ParseSkill(const Value& event);
    void ParseDamage(const Value& event);
    void ParseBuff(const Value& event);
    void ParseAction(const Value& event);
    template <class Record>
    void Enqueue(Record record) {
        EventQueue.Enqueue(std::make_shared<Record>(std::move(record)));
    }

    CombatantIndex AddressOf(int32_t actorId) const { return GetCombatantIndex(actorId).value_or(CombatantIndex()); }
    const CombatCharacterList* FindTeam(int32_t team) const;
    CombatCharacterList& GetOrAddTeam(int32_t team);
    std::vector<eSpecialBuffState> GetBuffStates(const CombatCharacterSyncData& fighter) const;

    bool hasSortIndexInTeam = false;
};

}  // namespace game
