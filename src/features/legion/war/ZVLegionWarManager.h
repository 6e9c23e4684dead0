#pragma once

#include "features/legion/war/LegionWarData.h"
#include "features/legion/war/ZVLegionWarApi.h"
#include "service/Manager.h"

namespace game {

/// The weekly war between legions: its lists, requests and pushes.
class ZVLegionWarManager : public QZ::Lumox::SubSystem {
    MANAGER(ZVLegionWarManager, QZ::Lumox::SubSystem)
public:
    static constexpr char LegionRankListDataId[] = "allianceWar.allianceRankList";
    static constexpr char QualifyEnemyListDataId[] = "allianceWar.preList";
    static constexpr char PersonRankListDataId[] = "allianceWar.personRankList";
    static constexpr char SemiFinalLegionListId[] = "allianceWar.initSemi.semiAlliance";
    static constexpr char FinalLegionListId[] = "allianceWar.initSemi.finalAlliance";
    static constexpr char FinalPlayerDataListId[] = "allianceWar.SemibattleField";

    std::shared_ptr<WarLegionRankList> LegionRankList;
    std::shared_ptr<FlowEnemyList> QualifyEnemyList;
    std::shared_ptr<WarPersonRankList> PersonRankList;
    std::shared_ptr<FinalJoinList> SemiFinalLegionList;
    std::shared_ptr<FinalJoinList> TheFinalLegionList;
    /// The last battle field that the player has entered.
    std::shared_ptr<FinalPlayerList> FinalPlayerDataList;

    /// Raised with the player's new score after a victory in the qualifying stage.
    Delegate<void(int32_t)> onOwnScore;
    /// Raised when positions have changed. The fields are in the order of LegionWarField.
    Delegate<void(const std::vector<FinalPlayerList>&)> onFieldsChanged;

    /// The filter gets the text of an error, and decides whether the player is told.
    void GetQualifyWarEnemyList(const ZVLegionWarApi::ErrorFilter& onError) {
        Api.GetQualifyWarEnemyList(FetchDataHandler, onError);
    }
    void StartChallenge(const std::string& tuid) { Api.StartChallenge(tuid); }
    void EnterQualifyWar() { Api.EnterQualifyWar(); }
    void OnOpenQualifyWar() { Api.OnOpenQualifyWar(); }
    void GetPersonRank() { Api.GetPersonRank(FetchDataHandler); }
    void GetLegionRank() { Api.GetLegionRank(FetchDataHandler); }
    void InitSemiFinal() { Api.InitSemifinal(FetchDataHandler); }
    void startSemiOrFinalBattle() { Api.startSemiOrFinalBattle(); }
    void EnterSemiFinalFiled(int32_t FieldNumber, LegionWarField type);
    // The screen shows these two changes at once. After a refusal, they are undone, and the field is requested again.
    void goIntoBattle(int32_t FieldNumber, LegionWarField type, int32_t position);
    void leaderChangeMemberPosition(int32_t FieldNumber, LegionWarField type, int32_t position1, int32_t position2);

    static void FetchDataHandler(const Value& data);

    void Initialize(const QZ::Lumox::Config& config) override;
    void Async(const std::string& message, const Value& payload) override;
    void Disconnect(bool) override { State = QZ::Lumox::SubSystemState::Disconnected; }

private:
    /// A battle field of one of the pairings.
    struct Field {
        int32_t pairing = 0;
        LegionWarField type = LegionWarField::None;
        bool operator==(const Field&) const = default;
    };

    /// Stores the current positions, and returns a reply handler that restores them if the request fails. Call it
    /// before changing the field.
    ZVLegionWarApi::DataHandler TakeBackIfRefused(const Field& field);
    void OnSettlement(const Value& settlement);

    ZVLegionWarApi Api;
    /// The last field that was requested. Replies about others come too late: the node has one field only.
    Field entered;
};

}  // namespace game
