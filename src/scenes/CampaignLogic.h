#pragma once

#include "scenes/SceneLogic.h"

namespace game {

/// The scene logic of campaign scenes and of every other play state but the main land. It can walk the player from
/// monster to monster.
class CampaignLogic : public SceneLogic {
    DESCRIBE(CampaignLogic, SceneLogic)
public:
    /// Created by the first call.
    static CampaignLogic& GetInstance();
    /// Null before that, and after Dispose.
    static CampaignLogic* Find();
    static void Dispose();
    /// Removes the NPCs and players of the last campaign from the player's data.
    static void CleanCampaignData();

    /// The monster that the player has last run into.
    std::string m_AttackEnemyName;

    /// Creates the campaign, and then enters it.
    void RequestCreateCampaign(const std::string& campaignName);
    void RequestEnterCampaign(const std::string& campaignName, int64_t campaignId);
    /// The callback gets the error, or an empty text, before the reply is handled.
    void RequestEnterAllianceCampaign(const std::string& campaignName, int64_t campaignId,
                                      const QZ::Action<std::string>& callback);
    void RequestQuitCampaign();
    /// Leaves a campaign while the guide runs.
    void RequestLoginDataInGuide();
    void FixGuide();
    void ShowMonsterVictoryDialogue();

    bool CampaignAutoPathFind() const { return m_CampaignAutoPathFind; }
    void StartCampaignAutoPathFind(bool immediately);
    void StopCampaignAutoPathFind(bool immediately);
    /// For a dialogue: the switch stays on.
    void PauseCampaignAutoPathFind();
    void ResumeCampaignAutoPathFind();
    void StartCampaignMonsterAutoFinding();

    void GoToSceneViewInFSM() override { SendGameFlowEvent("GoToCampaignView"); }
    void OnNpcSpawnFinish() override;

private:
    void BeginRequest();
    /// Gives the scene back to the player after a request that has failed.
    void CancelRequest();
    void RejectSession(std::string_view fault);
    void OnCreateCampaign(Response& response);
    void OnCampaignEnter(Response& response);
    void OnQuitCampaign(Response& response) { OnLeft(response, "OnQuitCampaign", {}); }
    void OnRequestLoginDataInGuide(Response& response);
    void OnLeft(Response& response, std::string_view caller, const QZ::Action<>& onMerged);

    bool m_CampaignAutoPathFind = false;
    eSceneState stateBeforeRequest = eSceneState::NoneScene;
};

}  // namespace game
