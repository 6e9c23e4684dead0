/*
 * Runs the screen of a challenge level: it draws nodes, links and fog from a ChallengeDungeonMap
 * and takes the hero from node to node. A tap goes through OnNodeClick to StartMove, which plays
 * the whole walk and only then asks the server. Replies come back as events: OnMoveToNode triggers
 * the node that was reached, and OnCompleteNode redraws it and its neighbours. mIsMoving spans the
 * walk and the wait for the reply, and blocks further taps and the cancel button. InitUI rebuilds
 * everything, both on opening and on entering the next level.
 */
#include "features/campaigns/challenge/ChallengeLevelHudController.h"

#include "characters/moves/CombatantMoveState.h"
#include "characters/views/UI3DLobby.h"
#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Coroutines.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/widgets/Widget.h"
#include "features/battle/BattleReadyHudController.h"
#include "features/campaigns/CampaignEvents.h"
#include "features/campaigns/DungeonServerRequest.h"
#include "features/campaigns/challenge/ChallengeCampaignItemTemplate.h"
#include "features/campaigns/challenge/ChallengeDungeonMap.h"
#include "features/campaigns/challenge/ChallengeLookups.h"
#include "features/campaigns/challenge/DungeonBagView.h"
#include "features/campaigns/maps/DungeonMapTouchLogic.h"
#include "features/campaigns/maps/ZVMapSightHelper.h"
#include "gamedata/BattleType.h"
#include "gamedata/Messages.h"
#include "gamedata/PlayerData.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "scenes/MainLandLogic.h"
#include "scenes/SceneScreens.h"
#include "scenes/flow/IdleFlowAction.h"
#include "service/login/Account.h"
#include "shell/events/EventManager.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <utility>
#include <vector>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ChallengeLevelHudController, BuffDataLookup, EffectDataLookup, HpDataLookup, bagView, PortalTran,
                 AltarTran, TopTran, TopLeftTran, TopRightTran, BottomRightTran, ChildNodeContainerTran,
                 ChildNodeObjInstance, LobbyTran, SightHelper, childDistance, MoveSpeed, mapMoveTime,
                 MapBuddyMoveOffset, FogRange, OnNodeClick, OnPortalSelectBtnClick, OnAltarSelectBtnClick,
                 OnDialogCancelBtnClick, OnRuleBtnClick, OnClickBag)

using enum ChallengeNodeType;

constexpr char kViewName[] = "ZVChallengeLevelView";

// The server requests take numbers while the map uses text ids. An id that isn't a number becomes
// 0.
static int32_t GetNumber(const ChallengeDungeonNode& node) {
    return ParseInt32(node.NodeId()).value_or(0);
}

int32_t& ChallengeLevelHudController::level() {
    static Global<int32_t> shown(Lifetime::Account);
    return *shown;
}

void ChallengeLevelHudController::OnCreated() {
    Super::OnCreated();
    // Registered at creation and not in OnAddToStack, so a handler can run while no level is
    // built. That is why the node handlers look up their node and stop if it is missing.
    EventManager::AddListener(this, &ChallengeLevelHudController::OnMoveToNode);
    EventManager::AddListener(this, &ChallengeLevelHudController::OnCompleteNode);
    EventManager::AddListener(this, &ChallengeLevelHudController::OnNextLevel);
    SetShown(bagView, false);
}

void ChallengeLevelHudController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    // Text that isn't a number keeps the level that was shown last.
    level() = ParseInt32(param.ToText()).value_or(level());
}

Task ChallengeLevelHudController::OnAddToStack() {
    // Leave and OnRewardsTaken remove this entry again; every way out of the challenge has to do
    // so.
    GlobalMenuManager::PushCache(kViewName);
    InitUI();
    co_await Super::OnAddToStack();
}

Task ChallengeLevelHudController::OnRemoveFromStack() {
    // The walk must stop first, or it would go on moving the hero and finally send a move request
    // for a closed screen.
    Coroutines::Stop(move);
    ClearLevel();
    co_await Super::OnRemoveFromStack();
}

void ChallengeLevelHudController::InitUI() {
    Coroutines::Stop(move);
    // A walk that was stopped halfway sends no request, so no reply would ever clear the flag.
    mIsMoving = false;
    // Has to come before InitMap, which destroys the nodes that the old items point to.
    ClearLevel();
    mainMap.InitMap(ToText(level()));
    SetCurState(HudState::HideDialog);
    ChapterNameLabel->SetText(Localizer::Format(DungeonHudConfig::ChallengeLevelName, level()));

    ShowMap(mainMap.GetMapName());
    // The helper never shows its last circle, so it needs one more than there are nodes.
    SightHelper->InitMapSight(mainMap.NodeList().size() + 1);
    InitAllNode();
    CreateBuddyModel();
    InitCurStandNode();
    BuffDataLookup->SetDefaultDataID(mainMap.GetPath("buffs"));
    EffectDataLookup->SetDefaultDataID(mainMap.GetPath("effect"));

    // InitMap has just reset IsMapSight, so an earlier reveal is worked out again from the dice in
    // the player's data. Without one, the fog opens only around the known nodes.
    if (mainMap.HadOpenSightDiceNum()) OpenAllNode();
    else InitPastMapSight();
}

// Works from the outside in: enemies, then the objects that hold them, and last the nodes that
// those objects were given.
void ChallengeLevelHudController::ClearLevel() {
    // The enemies go back to their pool; otherwise they would be destroyed with their nodes, and loaded again.
    for (const Ref<SceneObject>& node : nodeObjList) {
        if (node) node->Get<ChallengeCampaignItemTemplate>()->DestoryMonster();
    }
    ClearMap();
    // A reply that comes after the screen was closed must find no node, since it has no object any more.
    mainMap.Clear();
}

void ChallengeLevelHudController::InitAllNode() {
    for (const auto& node : mainMap.NodeList())
        AddNodeObject(node->NodeId(), node->GetNodePos())
            .Get<ChallengeCampaignItemTemplate>()
            ->SetCampaignData(node.get());

    // A second pass, because a link needs the objects at both ends and a child may come later in
    // the list than its parent. Each item's links are complete before SetAllLinkNode runs.
    for (const auto& node : mainMap.NodeList()) {
        ChallengeCampaignItemTemplate& item = *GetCampaignItemById(node->NodeId());
        for (const ChallengeDungeonNode* child : node->ChildNodeList) {
            item.linkNodeObjDic[child->NodeId()] =
                AddLink(item.GetSceneObject(), *FindNodeObject(child->NodeId()), *ChildNodeObjInstance,
                        *ChildNodeContainerTran, childDistance);
        }
        item.SetAllLinkNode();
    }
}

void ChallengeLevelHudController::InitCurStandNode() {
    const ChallengeDungeonNode* stand = mainMap.GetCurStandNode();
    if (!stand) return;
    // The hero is put on the start node without a walk, so OnMoveToNode doesn't trigger it; its
    // completion is requested here instead.
    if (stand->GetNodeType() == InitPoint)
        DungeonServerRequest::Instance().RequestCompleteChallengeCampaign(GetNumber(*stand));
    PutHeroOnStandNode();
    SightHelper->AddRangeWithoutUpdate(GetRange(*stand));
}

// Places the hero when a level is built and also undoes a refused walk. Only x and y change; the
// hero's object keeps its own depth.
void ChallengeLevelHudController::PutHeroOnStandNode() {
    const ChallengeDungeonNode* stand = mainMap.GetCurStandNode();
    if (!stand) return;
    TouchLogic->MoveToNode(stand->GetNodePos());
    LobbyTran->SetLocalPosition(Vec3(stand->GetNodePos(), LobbyTran->GetLocalPosition().z));
}

ChallengeCampaignItemTemplate* ChallengeLevelHudController::GetCampaignItemById(const std::string& id) const {
    const SceneObject* object = FindNodeObject(id);
    return object ? object->Get<ChallengeCampaignItemTemplate>() : nullptr;
}

// The node must belong to the current map, since InitAllNode gives each of those an item and the
// result isn't checked for null.
void ChallengeLevelHudController::Redraw(const ChallengeDungeonNode& node) {
    ChallengeCampaignItemTemplate& item = *GetCampaignItemById(node.NodeId());
    item.SetNodeInfo();
    item.SetAllLinkNode();
}

void ChallengeLevelHudController::SetCurState(HudState state) {
    curState = state;
    const bool isChoosing = state == HudState::ShowDialog;
    for (const auto& part :
         {TopTran, TopLeftTran, TopRightTran, BottomRightTran, LobbyTran, NodeContainerTran, ChildNodeContainerTran})
        part->SetActive(!isChoosing);

    // The dialog is picked by the node where the hero stands, not by the one that was tapped. Set
    // ShowDialog only once the player's data has the hero on a portal or altar; elsewhere the map
    // would be hidden with no dialog in its place.
    const ChallengeDungeonNode* stand = isChoosing ? mainMap.GetCurStandNode() : nullptr;
    PortalTran->SetActive(stand && stand->GetNodeType() == PortalPoint);
    AltarTran->SetActive(stand && stand->GetNodeType() == AltarPoint);
}

// Converts a position measured from the map's centre to a fraction of the map's size, as the fog
// needs it. On a map of 1000 by 800, (-250, 200) becomes (250, 600) and then (0.25, 0.75). The
// minimum size of 1 prevents a division by zero.
Vec4 ChallengeLevelHudController::GetRange(const ChallengeDungeonNode& node) const {
    const Vec2 size = glm::max(MapTran->Get<Widget>()->GetSize(), Vec2(1));
    return {(node.GetNodePos() + glm::trunc(size / 2.f)) / size, FogRange, 0};
}

void ChallengeLevelHudController::InitPastMapSight() {
    std::vector<Vec4> ranges;
    for (const ChallengeDungeonNode* node : mainMap.GetKnownNodeList()) ranges.push_back(GetRange(*node));
    // OpenAllNode may have hidden the fog on the previous level.
    SetShown(SightHelper, true);
    SightHelper->InitPastMapSight(ranges);
}

void ChallengeLevelHudController::OpenAllNode() {
    // Set before redrawing, because GetNodeState reads it.
    mainMap.IsMapSight = true;
    for (const auto& node : mainMap.NodeList()) Redraw(*node);
    SetShown(SightHelper, false);
}

void ChallengeLevelHudController::OnNodeClick(ChallengeCampaignItemTemplate* item) {
    ChallengeDungeonNode* node = item ? item->MainNode() : nullptr;
    if (!node || !Lobby || mIsMoving) return;
    ChallengeDungeonNode* stand = mainMap.GetCurStandNode();
    // Tapping the hero's own node triggers it again without a move or a check of camp points. This
    // brings back a dialog that was closed, or a fight that wasn't won.
    if (node == stand) return OnNodeTrigger(*node);

    const auto check = mainMap.IsCanMoveTo(*node);
    if (check.messageId > 0) ShowMessage(check.messageId);
    if (!check.isAllowed) return;
    // Stays set after the walk has ended; only the reply, a failure or a rebuild clears it.
    mIsMoving = true;
    move = Coroutines::Run(StartMove(stand, node));
}

// The three parts run in sequence: scroll to the hero, walk, then centre the map on the target.
// Only failure gets a callback, since success arrives as an OnMoveToChallengeNode event.
Task ChallengeLevelHudController::StartMove(Ref<ChallengeDungeonNode> start, Ref<ChallengeDungeonNode> end) {
    co_await BringInSight(start->GetNodePos());
    co_await MoveModel(end->GetNodePos());
    co_await MoveMap(end->GetNodePos());
    DungeonServerRequest::Instance().RequestMoveToChallengeCampaign(GetNumber(*start), GetNumber(*end), {},
                                                                    {this, &ChallengeLevelHudController::OnMoveFailed});
}

Task ChallengeLevelHudController::BringInSight(Vec2 target) {
    const Vec3 from(TouchLogic->GetViewPos(), 0), to(target, 0);
    Vec3 view = from;
    // Also stop at the target, because a node at the map's edge may never count as in sight.
    for (int step = 0; view != to && !TouchLogic->IsNodeInSight(to); ++step) {
        // Measured from the starting point by the number of steps, so rounding errors don't add
        // up. With the default speed, step 4 is 25 * 4 * 1.5 = 150 units along.
        view = MoveTowards(from, to, MoveSpeed * float(step) * 1.5f);
        TouchLogic->MoveToNode(view);
        co_await NextFrame();
    }
}

Task ChallengeLevelHudController::MoveModel(Vec2 target) {
    const Vec3 modelStart = LobbyTran->GetLocalPosition(), modelTarget(target, modelStart.z);
    const Vec3 mapStart(TouchLogic->GetViewPos(), 0);
    // The map covers only part of its way while the hero walks, and MoveMap does the rest. With
    // the defaults and a view 500 units from the target, it scrolls 400 units in 16 steps; a hero
    // with 600 units to walk needs 24.
    const Vec3 mapTarget = mapStart + (modelTarget - mapStart) * MapBuddyMoveOffset;

    StartWalking(modelStart, modelTarget);
    for (int step = 0; !Approximately(LobbyTran->GetLocalPosition(), modelTarget); ++step) {
        LobbyTran->SetLocalPosition(MoveTowards(modelStart, modelTarget, MoveSpeed * float(step)));
        TouchLogic->MoveToNode(MoveTowards(mapStart, mapTarget, MoveSpeed * float(step)));
        co_await NextFrame();
    }
    StopWalking();
}

Task ChallengeLevelHudController::MoveMap(Vec2 target) {
    const Vec3 from(TouchLogic->GetViewPos(), 0), to(target, 0);
    // Timed in seconds, unlike the walk, which advances by frames. If mapMoveTime is 0, the loop
    // is skipped and nothing is divided by it.
    for (float seconds = 0; seconds < mapMoveTime; seconds += GetClock().delta) {
        TouchLogic->MoveToNode(Slerp(from, to, seconds / mapMoveTime));
        co_await NextFrame();
    }
}

void ChallengeLevelHudController::OnMoveFailed() {
    mIsMoving = false;
    // The node comes from the player's data, so the hero returns to where that data has them, not
    // to where the walk began on screen.
    PutHeroOnStandNode();
}

void ChallengeLevelHudController::OnMoveToNode(const OnMoveToChallengeNode& event) {
    mIsMoving = false;
    if (auto* start = GetCampaignItemById(event.startId)) start->SetNodeInfo();
    ChallengeDungeonNode* end = mainMap.GetNodeById(event.endId);
    if (!end) return;
    // Only the first arrival adds a circle, because InitMapSight reserved a fixed number of them.
    // IsArrived must be set before OnNodeTrigger, as the redraw there uses it to decide whether a
    // portal or altar reveals its neighbours.
    if (!std::exchange(end->IsArrived, true)) SightHelper->AddRange(GetRange(*end));
    OnNodeTrigger(*end);
}

void ChallengeLevelHudController::OnNodeTrigger(const ChallengeDungeonNode& node) {
    if (node.IsNodeCompleted()) return;
    if (node.HasChoice()) {
        SetCurState(HudState::ShowDialog);
        // The node isn't completed yet. The call is made for its redraw, which shows the
        // neighbours that the arrival has revealed.
        return SetNodeComplete(node.NodeId());
    }
    // Keeps the number and not the node, because the battle screen may call this after the level
    // has been cleared.
    const auto complete = [id = GetNumber(node)] {
        DungeonServerRequest::Instance().RequestCompleteChallengeCampaign(id);
    };
    if (node.HadMonster()) BattleReadyHudController::Open(eBattleType::ChallengeCampaign, complete);
    else complete();
}

void ChallengeLevelHudController::OnCompleteNode(const OnCompleteChallengeNode& event) {
    SetNodeComplete(event.nodeId);
}

// Handles both a completion and the arrival at a portal or altar. Direct neighbours are redrawn as
// well, since their visibility depends on this node.
void ChallengeLevelHudController::SetNodeComplete(const std::string& nodeId) {
    const ChallengeDungeonNode* node = mainMap.GetNodeById(nodeId);
    if (!node) return;
    Redraw(*node);
    for (const ChallengeDungeonNode* child : node->ChildNodeList) Redraw(*child);
    for (const ChallengeDungeonNode* parent : node->ParentNodeList) Redraw(*parent);

    if (node->GetNodeType() != AltarPoint) return PlayNodeEffect(node->GetNodeType());
    if (node->GetDiceNum() == 1) OpenAllNode();
    // Arriving at an altar also leads here, before the player has chosen anything, so the cards
    // wait for the actual completion.
    if (node->IsNodeCompleted()) GlobalMenuManager::Instance()->Open("ZVChallengeDungeonCardView");
}

void ChallengeLevelHudController::PlayNodeEffect(ChallengeNodeType type) {
    constexpr int32_t kHealed = 902263, kTrapped = 902264;
    // Without a hero model the message is left out along with the effect.
    if (!Lobby) return;
    if (type == DebuffHpPoint) {
        Lobby->SetCharMoveState(CombatantMoveState::kHitReaction, true);
        Lobby->PlayFx("fx_TY_jianyi");
        ShowMessage(kTrapped);
    } else if (type == BuffHpPoint) {
        Lobby->PlayFx("fx_p_TY_zhiliao");
        ShowMessage(kHealed);
    } else if (type == BoxPoint) {
        Lobby->PlayFx("fx_zd_baoxiangjiangli");
    }
}

void ChallengeLevelHudController::OnPortalSelectBtnClick(int index) {
    constexpr int kLeave = 1, kNextLevel = 2;
    SetCurState(HudState::HideDialog);
    if (index == kLeave) return LeaveWithRewards();
    if (index != kNextLevel) return;
    // Copied before RestHpSum clears the stored value, so that a failed request can restore it.
    // The callback holds its own copy because it runs after this method has returned.
    const Value wounds = DataLookupsCache::CloneData(Dot::Find(ChallengeHpDataLookup::curHpInfoPath, GetPlayerData()));
    const auto takeWoundsBack = [wounds] {
        DataLookupsCache::Instance().CacheData(ChallengeHpDataLookup::curHpInfoPath, wounds);
    };
    ChallengeHpDataLookup::RestHpSum();
    DungeonServerRequest::Instance().RequestMoveToNextLevel({}, takeWoundsBack);
}

void ChallengeLevelHudController::OnAltarSelectBtnClick(int index) {
    SetCurState(HudState::HideDialog);
    const ChallengeDungeonNode* altar = mainMap.GetCurStandNode();
    // Completion comes back through OnCompleteNode, which reveals the map or opens the cards.
    if (index == 0 && altar) DungeonServerRequest::Instance().RequestCompleteChallengeCampaign(GetNumber(*altar));
}

void ChallengeLevelHudController::OnNextLevel(const OnEnterNextLevel&) {
    // A missing level reads as 0; the current level then stays on screen.
    if (ChallengeDungeonMap::GetCurLevel() < 1) return;
    level() = ChallengeDungeonMap::GetCurLevel();
    InitUI();
}

void ChallengeLevelHudController::OnCancelButtonClick() {
    // A move may still be waiting for its reply, so leaving isn't offered until that has come.
    if (mIsMoving) return;
    MessageDialog::Ask({.title = Localizer::GetString("ID_COMBAT_EXIT_COMBAT_TITLE"),
                        .content = Localizer::GetString(DungeonHudConfig::ChallengeQuitLabel)},
                       {this, &ChallengeLevelHudController::Leave});
}

// Gives up the rewards, so unlike LeaveWithRewards it closes without waiting for the server. The
// callback is a static function and doesn't need this screen to exist any more.
void ChallengeLevelHudController::Leave() {
    Close();
    GlobalMenuManager::RemoveCache(kViewName);
    DungeonServerRequest::Instance().RequestLeaveChallengeChapter(false, &ChallengeHpDataLookup::RestHpSum);
    GlobalMenuManager::Instance()->Open("ZVChallengeDungeonView");
}

void ChallengeLevelHudController::LeaveWithRewards() {
    // If the request fails, stay here, because the player can only get the rewards from this screen.
    DungeonServerRequest::Instance().RequestLeaveChallengeChapter(true,
                                                                  {this, &ChallengeLevelHudController::OnRewardsTaken});
}

void ChallengeLevelHudController::OnRewardsTaken() {
    ChallengeHpDataLookup::RestHpSum();
    // Otherwise this level would be reopened after the next battle.
    GlobalMenuManager::RemoveCache(kViewName);
    Close();
    // After a login during a challenge, the main land hasn't been loaded, so load it now.
    const bool hasLand = !MainLandLogic::GetInstance().CurrentEnvironmentName().empty();
    if (!hasLand) SceneScreens::ShowLoading(IdleFlowAction::EnterPlayState);
}

void ChallengeLevelHudController::OnRuleBtnClick() {
    GlobalMenuManager::Instance()->Open("RuleUIView", Localizer::GetString(DungeonHudConfig::ChallengeRuleLabel));
}

void ChallengeLevelHudController::OnClickBag() {
    SetShown(bagView, true);
    // Filled at each opening, so the bag matches the level that is shown now.
    DungeonBagModel::GetInstance().SetBagItemData(level());
}

}  // namespace game
