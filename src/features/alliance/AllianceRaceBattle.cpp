/*
 * Sends the race battle requests for the player's alliance and stores the replies in the battle
 * nodes. Applying and changing a position also alter the local data once the server has agreed,
 * before the reply is stored. The ranking is the exception: its reply goes straight to the caller.
 */
#include "features/alliance/AllianceRaceBattle.h"

#include "core/runtime/Debug.h"
#include "features/alliance/AllianceAPI.h"
#include "features/alliance/AllianceUtil.h"

namespace game {

using namespace QZ;

using AllianceUtil::GetAllianceId;

void AllianceRaceBattle::BattleApply(const Done& done) {
    const auto apply = [this] {
        // Set locally so that screens show the application even if the reply merely confirms it.
        BattleInfo->IsHaveApply = true;
        GameDataLumoxManager::Instance().SetDirty(battleInfoDataId);
    };
    api.BattleApply(GetAllianceId(), Chain(Agreed(apply), Merge(done)));
}

void AllianceRaceBattle::GetBattleBaseInfo(const Done& done) {
    const auto onReply = [done](bool success) {
        if (!success) Debug::LogError("GetBattleBaseInfo result=null");
        done(success);
    };
    api.GetBattleBaseInfo(GetAllianceId(), Fetch(onReply));
}

void AllianceRaceBattle::EnterBattleField(const Done& done) {
    api.EnterBattleField(GetAllianceId(), Fetch(done));
}

void AllianceRaceBattle::LeaveBattleField() {
    api.LeaveBattleField(GetAllianceId(), Fetch());
}

// The positions are captured by value, since the swap waits for the reply.
void AllianceRaceBattle::ChangePosition(const BattlePosition& from, const BattlePosition& to) {
    const auto swap = [this, from, to] { SwapMembers(from, to); };
    api.ChangePosition(GetAllianceId(), from, to, Chain(Agreed(swap), Fetch()));
}

void AllianceRaceBattle::SwapMembers(const BattlePosition& from, const BattlePosition& to) {
    // The position must exist, because at() throws for an index out of range.
    auto& moved = BattleMembers->FieldDic[from.battleField].Members.at(from.pos);
    // A message of the server may already have moved the member.
    if (!moved || moved->Uid != from.uid) return;
    // Swapping also covers an empty target: the member moves there and the old position becomes
    // empty. If both are taken, the two members change places.
    std::swap(moved, BattleMembers->FieldDic[to.battleField].Members.at(to.pos));
    GameDataLumoxManager::Instance().SetDirty(battleMembersDataId);
}

void AllianceRaceBattle::GetForwardSelectionInfo() {
    api.GetForwardSelectionInfo(GetAllianceId(), Fetch());
}

void AllianceRaceBattle::GetFinalsInfo() {
    api.GetFinalsInfo(GetAllianceId(), Fetch());
}

void AllianceRaceBattle::GetAwardInfo(const Done& done) {
    api.GetAwardInfo(GetAllianceId(), Fetch(done));
}

void AllianceRaceBattle::AssignBattleAward(int64_t uid, const std::string& boxName, const Done& done) {
    api.AssignBattleAward(GetAllianceId(), uid, boxName, Fetch(done));
}

void AllianceRaceBattle::GetAllianceFightRank(const DataHandler& done) {
    api.GetAllianceFightRank(GetAllianceId(), done);
}

}  // namespace game
