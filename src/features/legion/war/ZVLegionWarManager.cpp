/*
 * Feeds the lists of the legion war from replies, pushed messages and the player's own changes,
 * which show before the server has agreed. Initialize must run first, because it obtains the
 * shared nodes that the other methods dereference. Replies pass through FetchDataHandler into the
 * data tree. The field in entered decides whether a reply about a battle field still counts; a
 * refused change is rolled back and the field requested anew.
 */
#include "features/legion/war/ZVLegionWarManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "features/alliance/AllianceUtil.h"
#include "playerdata/typed/GameDataLumoxManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVLegionWarManager)

void ZVLegionWarManager::Initialize(const Lumox::Config&) {
    auto& tree = GameDataLumoxManager::Instance();
    LegionRankList = tree.Register<WarLegionRankList>(LegionRankListDataId);
    QualifyEnemyList = tree.Register<FlowEnemyList>(QualifyEnemyListDataId);
    PersonRankList = tree.Register<WarPersonRankList>(PersonRankListDataId);
    SemiFinalLegionList = tree.Register<FinalJoinList>(SemiFinalLegionListId);
    TheFinalLegionList = tree.Register<FinalJoinList>(FinalLegionListId);
    FinalPlayerDataList = tree.Register<FinalPlayerList>(FinalPlayerDataListId);
}

void ZVLegionWarManager::FetchDataHandler(const Value& data) {
    if (!data) return Debug::LogWarning("LegionWar Data is null");
    GameDataLumoxManager::Instance().ProcessIncomingData(data, false);
}

// Copies each row's contents together with its pointer, so that the rollback writes into the same
// objects that the screen shows. Callers change the rows only after this has returned; a snapshot
// taken later would restore the change itself.
ZVLegionWarApi::DataHandler ZVLegionWarManager::TakeBackIfRefused(const Field& field) {
    std::vector<std::pair<std::shared_ptr<FinalPlayerData>, FinalPlayerData>> former;
    for (const auto& team : {FinalPlayerDataList->HomeTeam, FinalPlayerDataList->AwayTeam}) {
        for (const auto& row : team) former.emplace_back(row, *row);
    }
    const auto onReply = [=, this](const Value& data) {
        // By now the node may be meant for another field, so the reply is neither stored nor used
        // for a rollback.
        if (field != entered) return;
        FetchDataHandler(data);
        if (data) return;
        for (const auto& [row, position] : former) *row = position;
        // The rows were written directly, past ProcessIncomingData, so the node has to be marked
        // as changed by hand.
        GameDataLumoxManager::Instance().SetDirty(FinalPlayerDataListId);
        // The restored positions may be outdated.
        EnterSemiFinalFiled(field.pairing, field.type);
    };
    return {this, onReply};
}

void ZVLegionWarManager::EnterSemiFinalFiled(int32_t FieldNumber, LegionWarField type) {
    // Set before the request goes out. The handler keeps a copy, so of two quick requests for
    // different fields only the later one's reply is stored.
    entered = {FieldNumber, type};
    const auto onReply = [this, field = entered](const Value& data) {
        if (field == entered) FetchDataHandler(data);
    };
    Api.EnterSemiFinalFiled(FieldNumber, int32_t(type), {this, onReply});
}

void ZVLegionWarManager::goIntoBattle(int32_t FieldNumber, LegionWarField type, int32_t position) {
    const int32_t aid = TestLegionRankData::PlayerData().LegionId;
    Api.changeBattleFieldPosition(FieldNumber, int32_t(type), position, aid, TakeBackIfRefused({FieldNumber, type}));
}

void ZVLegionWarManager::leaderChangeMemberPosition(int32_t FieldNumber, LegionWarField type, int32_t position1,
                                                    int32_t position2) {
    const int32_t aid = TestLegionRankData::PlayerData().LegionId;
    Api.leaderChangeMemberPosition(FieldNumber, int32_t(type), position1, position2, aid,
                                   TakeBackIfRefused({FieldNumber, type}));
}

void ZVLegionWarManager::Async(const std::string& message, const Value& payload) {
    if (message == "alliancePreBattlePlayers") {
        OnSettlement(Dot::Find("allianceWarSettlement", payload));
    } else if (message == "allianceBattleSemiAndFinalPlayers") {
        std::vector<FinalPlayerList> fields;
        // The pushed fields are read into temporary lists and handed to the listeners;
        // FinalPlayerDataList stays as it is.
        for (const Value& field : Dot::Array("battleField.battleField", payload)) fields.emplace_back().OnUpdate(field);
        onFieldsChanged(fields);
    }
}

/// Only updates the name and score, since the pushed message has no rank or badge.
template <class Row>
static void Settle(SharedRows<Row>& rows, int64_t id, const Value& winner) {
    for (const auto& row : rows) {
        // An id of 0 stands for a missing winner and matches no row.
        if (id == 0 || row->id != id) continue;
        row->Name = Dot::String("name", winner, row->Name.value_or(""));
        row->Score = Dot::Integer("score", winner, row->Score);
    }
}

void ZVLegionWarManager::OnSettlement(const Value& settlement) {
    const int64_t uid = Dot::Long("winner.uid", settlement, 0);
    Settle(PersonRankList->Rows, uid, Dot::Find("winner", settlement));
    Settle(LegionRankList->Rows, Dot::Integer("winAlliance.id", settlement, 0), Dot::Find("winAlliance", settlement));
    if (AllianceUtil::IsLocalPlayer(uid)) onOwnScore(Dot::Integer("winner.score", settlement, 0));
}

}  // namespace game
