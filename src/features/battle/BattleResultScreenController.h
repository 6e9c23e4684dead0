#pragma once

#include "combat/CombatLogic.h"
#include "engine/scene/Component.h"
#include "gamedata/BattleType.h"
#include "gamedata/ShowItemData.h"
#include "ui/framework/stack/IBackKeyHandler.h"

namespace game {

class BoxRewardRatingZV;
class RatingDialog;
class UIServerRequest;
struct HideLoadingFinishedEvent;

/// The kind of a battle, by the name that the server gives it.
struct BattleResult {
    static constexpr char ROB_BATTLE[] = "rob_battle";
    static constexpr char CAMPAIGN_BATTLE[] = "campaign_battle";

    std::string type;
};

/// "BattleResultScreen": shows a battle's outcome, rating and rewards, and then returns to the scene. The parameter is
/// a table with "battleType", "outCome" and "campaignFinished". This screen isn't on the UI stack.
class BattleResultScreenController : public Component, public IBackKeyHandler {
    DESCRIBE(BattleResultScreenController, Component)
public:
    /// Receives the tap that continues. Only active while the player can continue.
    Ref<SceneObject> ScreenCollider;
    Ref<SceneObject> VictoryMessage;
    Ref<SceneObject> DefeatMessage;

    Ref<RatingDialog> CampaignRating;
    Ref<RatingDialog> ChallengeCampaignRating;
    Ref<RatingDialog> ExpeditionRating;
    Ref<RatingDialog> LadderRating;
    Ref<RatingDialog> TreasuryRating;
    Ref<RatingDialog> ExpSpringRating;
    Ref<RatingDialog> UltimateChallengeRating;
    Ref<RatingDialog> AllianceCopyRating;
    Ref<RatingDialog> ArenaRating;
    /// Optional. If null, CampaignRating is used.
    Ref<RatingDialog> heroBattleResult;
    Ref<BoxRewardRatingZV> BoxRewardRating;

    /// Its first parameter is the campaign's id.
    Ref<UIServerRequest> reviveRequest;
    /// The price in gold.
    int32_t reviveCost = 10;

    void SetMenuData(const Value& param);
    /// If a result is already visible, only updates the battle type and isCampaignFinished.
    void Show(eBattleType battleType, eCombatOutcome outcome, bool isCampaignFinished);
    /// The items, with equal ones combined, followed by the gold.
    static std::vector<ShowItemData> GetRewardItemDatas();

    void OnContinueClick();
    void OnLeaveCampaignClick();
    void OnReviveClick();
    /// Leaves the screen when the animation of the victory banner has finished.
    void FadeVictory() { StartTask(LeaveAfterBanner()); }
    void Continue();
    /// Shows the loading screen and enters the scene in which the player is according to the server.
    static void LeaveResultScreen();

    void OnCreated() override;
    void OnEnabled() override { Reset(); }
    void OnFrame() override;
    void OnDisabled() override { Reset(); }
    /// The same as a tap, once the player can continue.
    bool OnBackKey() override;

private:
    void Reset();
    void HidePanels();
    void RecordBattle() const;
    Task ShowOutcome();
    void ShowWin();
    void ShowLoss();
    void ShowDefeatMessage();
    void ShowBattleResult();
    RatingDialog& ChooseRating() const;
    bool WaitsForRating() const;
    void OnRatingShownAnimFinished();

    /// Returns true if the player must wait for the reward box.
    bool ShowRewardBox();
    void SafeContinue();
    void FadeOutRating();
    void OnVictoryFadedOut();
    Task LeaveAfterBanner();
    void OnReviveRequest(QZ::Lumox::Response& response);
    void OnLoadingHidden(const HideLoadingFinishedEvent& event);

    eBattleType _battleType = eBattleType::CampaignBattle;
    eCombatOutcome m_CombatResult = eCombatOutcome::Win;
    bool _isCampaignFinished = false;
    bool _isShowingBattleResult = false;
    bool _isShowingRating = false;
    bool hasRatingDialog = false;
    /// The game's view when the result was shown.
    std::string flowView;
    /// True while waiting for the reply to the request to leave.
    bool isLeaving = false;
};

}  // namespace game
