#pragma once

#include "features/pvp/herobattle/HeroBattleData.h"
#include "features/pvp/herobattle/ZVHeroBattleAPI.h"
#include "service/Manager.h"

namespace game {

/// The hero battle: two players are matched, ban and pick heroes in turns, and then fight with their picks. Sends the
/// requests for the events that screens raise on ZVHeroBattleEvent. The server controls phases, turns and deadlines.
class ZVHeroBattleLogic : public QZ::Lumox::SubSystem {
    MANAGER(ZVHeroBattleLogic, QZ::Lumox::SubSystem)
public:
    void Initialize(const QZ::Lumox::Config& config) override;
    void Async(const std::string& message, const Value& payload) override;
    void Connect() override { State = QZ::Lumox::SubSystemState::Connected; }
    void Disconnect(bool isLogout) override;

private:
    const HeroBattleMatchData* OnGetMatchData();
    void PostStartMatch();
    void PostQuitMatch() { QuitMatch(false); }
    void PoseQuitMatchAndClose() { QuitMatch(true); }
    void QuitMatch(bool closesLobby);
    void PostGetReward();
    void TakeReply(const Value& result);

    void OnChangeHeroType(eRoleAttr type);
    void OnChoiceHero(int32_t tplId);
    void OnChoiceSuitIndex(int32_t index);
    void OnTouchSuitIndexTips(int32_t index);
    void OnConfirmBanHero();
    void OnConfirmChoiceHero();

    void NotifyRefreshChoiceState(const HeroBattleChoiceData& data);
    void OnNotifyHeroBattleDelayToScene();
    void OnNotifyHeroBattleFinish();

    ZVHeroBattleAPI api;
    /// True while the battle is being started.
    bool _HeroBattleFinish = false;
};

}  // namespace game
