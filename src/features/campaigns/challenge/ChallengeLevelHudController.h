#pragma once

#include "core/Names.h"
#include "engine/base/maths/Maths.h"
#include "features/campaigns/challenge/ChallengeDungeonMap.h"
#include "features/campaigns/maps/DungeonHudConfig.h"
#include "features/campaigns/maps/MapScreen.h"

#include <string>

namespace game {

class ChallengeBuffDataLookup;
class ChallengeCampaignItemTemplate;
class ChallengeDungeonNode;
class ChallengeEffectDataLookup;
class ChallengeHpDataLookup;
class DungeonBagView;
struct OnCompleteChallengeNode;
struct OnEnterNextLevel;
struct OnMoveToChallengeNode;
class ZVMapSightHelper;

/// "ZVChallengeLevelView": a level of the challenge campaign, with fog of war. The parameter is the level's number.
class ChallengeLevelHudController : public NodeMapScreen {
    DESCRIBE(ChallengeLevelHudController, NodeMapScreen)
public:
    enum class HudState { ShowDialog, HideDialog };

    Ref<ChallengeBuffDataLookup> BuffDataLookup;
    Ref<ChallengeEffectDataLookup> EffectDataLookup;
    Ref<ChallengeHpDataLookup> HpDataLookup;
    Ref<DungeonBagView> bagView;
    Ref<SceneObject> PortalTran;
    Ref<SceneObject> AltarTran;
    Ref<SceneObject> TopTran;
    Ref<SceneObject> TopLeftTran;
    Ref<SceneObject> TopRightTran;
    Ref<SceneObject> BottomRightTran;
    Ref<SceneObject> ChildNodeContainerTran;
    Ref<SceneObject> ChildNodeObjInstance;
    /// The object that moves the hero's widget over the map.
    Ref<SceneObject> LobbyTran;
    Ref<ZVMapSightHelper> SightHelper;
    /// The distance between the dots, in map units.
    float childDistance = 50;
    /// In map units per frame.
    float MoveSpeed = 25;
    /// The duration in seconds of the scroll at the end of a move.
    float mapMoveTime = 0.35f;
    /// The distance that the map scrolls during a move, relative to the distance that the hero walks.
    float MapBuddyMoveOffset = 0.8f;
    float FogRange = 0.2f;

    /// The shown level. Kept when the screen is closed, because it is reopened without a parameter after a battle.
    static int32_t& level();

    HudState CurState() const { return curState; }
    void SetCurState(HudState state);
    bool IsMoving() const { return mIsMoving; }

    void OnNodeClick(ChallengeCampaignItemTemplate* item);
    /// 1 leaves with the rewards, 2 continues with the next level, and any other value just closes the dialog.
    void OnPortalSelectBtnClick(int index);
    /// 0 uses the altar; any other value just closes the dialog.
    void OnAltarSelectBtnClick(int index);
    void OnDialogCancelBtnClick() { SetCurState(HudState::HideDialog); }
    void OnRuleBtnClick();
    void OnClickBag();

    void SetMenuData(const Value& param) override;
    void OnCancelButtonClick() override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnCreated() override;

private:
    void InitUI();
    void ClearLevel();
    void InitAllNode();
    void InitCurStandNode();
    void PutHeroOnStandNode();
    ChallengeCampaignItemTemplate* GetCampaignItemById(const std::string& id) const;
    void Redraw(const ChallengeDungeonNode& node);

    Vec4 GetRange(const ChallengeDungeonNode& node) const;
    void InitPastMapSight();
    void OpenAllNode();

    Task StartMove(Ref<ChallengeDungeonNode> start, Ref<ChallengeDungeonNode> end);
    Task BringInSight(Vec2 target);
    Task MoveModel(Vec2 target);
    Task MoveMap(Vec2 target);
    void OnMoveFailed();

    void OnNodeTrigger(const ChallengeDungeonNode& node);
    void SetNodeComplete(const std::string& nodeId);
    void PlayNodeEffect(ChallengeNodeType type);
    void Leave();
    void LeaveWithRewards();
    void OnRewardsTaken();

    void OnMoveToNode(const OnMoveToChallengeNode& event);
    void OnCompleteNode(const OnCompleteChallengeNode& event);
    void OnNextLevel(const OnEnterNextLevel& event);

    ChallengeDungeonMap mainMap;
    HudState curState = HudState::HideDialog;
    /// True from the tap until the server has replied.
    bool mIsMoving = false;
    TaskHandle move;
};

}  // namespace game
