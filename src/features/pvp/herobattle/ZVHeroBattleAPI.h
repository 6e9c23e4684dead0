#pragma once

#include "playerdata/typed/INodeData.h"
#include "service/PaidAPI.h"

#include <vector>

namespace game {

/// The requests of the hero battle, and the two data nodes that the server updates. The replies to a match, ban or pick
/// request are only confirmations: the results are pushed.
class ZVHeroBattleAPI : public QZ::Lumox::PaidAPI {
public:
    struct ClientSideData {
        int64_t Uid = 0;
        std::string Name;
        int32_t Level = 0;
        std::vector<std::string> BandTplIds;
        std::vector<std::string> SelectHeroIds;
    };

    /// The running match. Updates are passed on to the model.
    struct HeroBattleData : INodeData {
        std::vector<ClientSideData> Sides;
        std::string Status;
        int64_t OpenUid = 0;
        int32_t NextTS = 0;

        void OnUpdate(const Value& obj) override;
        void OnMerge(const Value& obj) override { OnUpdate(obj); }
        void CleanUp() override { *this = {}; }
    };

    /// The player's current run. Updates are passed on to the model.
    struct HeroBattleMatchBase : INodeData {
        int32_t VictoryCount = 0;
        int32_t DefeatCount = 0;
        bool IsGetReward = false;
        std::vector<std::string> FreeHeros;
        std::vector<std::string> BaseHeroes;

        void OnUpdate(const Value& obj) override;
        void OnMerge(const Value& obj) override { OnUpdate(obj); }
        void CleanUp() override { *this = {}; }
    };

    void GetMatchBaseInfo(const DataHandler& done) { Post("/clashofheroes/getInfo", {}, done); }
    void StartMatchOther(const DataHandler& done, const ErrorFilter& filter) {
        PostOnce("/clashofheroes/match", {}, done, filter);
    }
    void QuitMatchOther(const DataHandler& done) { Post("/clashofheroes/quitMatch", {}, done); }
    void GetReward(const DataHandler& done) { PostOnce("/clashofheroes/getReward", {}, done); }
    void BanOtherHero(int32_t tplId, const ErrorFilter& filter) {
        Post("/clashofheroes/heroBan", {{"tplID", std::to_string(tplId)}}, {}, filter);
    }
    void ChoiceHero(int32_t tplId, int32_t suitId, const ErrorFilter& filter) {
        Post("/clashofheroes/heroChoice", {{"tplID", std::to_string(tplId)}, {"suitID", suitId}}, {}, filter);
    }
};

}  // namespace game
