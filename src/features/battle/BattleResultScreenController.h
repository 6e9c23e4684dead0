#pragma once

#include "combat/CombatLogic.h"
#include "engine/scene/Component.h"
#include "gamedata/BattleType.h"
#include "gamedata/ShowItemData.h"

namespace game {

class BoxRewardRatingZV;
class RatingDialog;
class UIServerRequest;
struct HideLoadingFinishedEvent;

/// "BattleResultScreen": shows how a battle has ended, with the rating dialog of its kind and the rewards, and leads
/// back to the scene. It is opened with {"battleType", "outCome", "campaignFinished"}, and isn't on the screen stack.
class BattleResultScreenController : public Component {
    DESCRIBE(BattleResultScreenController, Component)
public:
    /// Catches the press that continues; shown only while one is expected.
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
    /// Without it, a hero battle gets the campaign's dialog.
    Ref<RatingDialog> heroBattleResult;
    Ref<BoxRewardRatingZV> BoxRewardRating;

    /// Its first parameter gets the campaign's id.
    Ref<UIServerRequest> reviveRequest;
    /// In gold.
    int32_t reviveCost = 10;

    void SetMenuData(const Value& param);
    /// Does nothing but note the kind while a result is shown.
    void Show(eBattleType battleType, eCombatOutcome outcome, bool isCampaignFinished);
    /// The items, with equal ones added up, and then the gold.
    static std::vector<ShowItemData> GetRewardItemDatas();

    void OnContinueClick();
    void OnLeaveCampaignClick();
    void OnReviveClick();
    /// Leaves as soon as the victory's banner has played.
    void FadeVictory() { StartTask(LeaveAfterBanner()); }
    void Continue();
    /// Enters the scene of the server's play state, behind the loading screen.
    static void LeaveResultScreen();

    void OnCreated() override;
    void OnEnabled() override { Reset(); }
    void OnFrame() override;
    void OnDisabled() override { Reset(); }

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

    /// True while the box keeps the player here.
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
    /// The view of the game's flow in which the result was shown.
    std::string flowView;
    /// A request for the way out is under way.
    bool isLeaving = false;
};

}  // namespace game
