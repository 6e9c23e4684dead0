/*
 * Builds the map screen of one chapter and walks the hero between its nodes. Opening the screen
 * fills mainMap from the stored chapter id, then creates the node objects, links, hero, star boxes
 * and numbers from it. A tap on a node starts a coroutine that scrolls the map, moves the hero and
 * ends in OnBuddyMoveToNode, where the node's state and type decide between a dialog, a story and
 * a server request. Results come back as events that refresh the objects already on screen.
 */
#include "features/campaigns/mainline/ChapterHudController.h"

#include "characters/looks/lookups/PlayerLooks.h"
#include "combat/story/StoryDrivers.h"
#include "core/runtime/Coroutines.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/device/Settings.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SetShown.h"
#include "engine/stage/Conversation.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "features/campaigns/CampaignEvents.h"
#include "features/campaigns/DungeonServerRequest.h"
#include "features/campaigns/mainline/CampaignItemTemplate.h"
#include "features/campaigns/mainline/ChapterDialogController.h"
#include "features/campaigns/mainline/MainLineDungeonMap.h"
#include "features/campaigns/maps/DungeonHudConfig.h"
#include "features/campaigns/maps/DungeonMapTouchLogic.h"
#include "gamedata/templates/world/OrvikTemplates.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "service/login/Account.h"
#include "shell/events/EventManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>
#include <array>
#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ChapterHudController, TopTran, BottomTran, DialogController, LinkNodeContainerTran,
                 LinkNodeObjInstance, StarNumLabel, StarBarSlider, ParcentBarLabel, BackBarSprite, BoxList,
                 needOpenBackPanel, OnNodeClick, OnStarBoxClick)

namespace {

constexpr char kViewName[] = "ZVChapterView";
constexpr float NodeDistance = 50;
/// In map units per frame.
constexpr float MoveSpeed = 30;
// Added to a node's position both for the hero and for the scroll target, so the two stay aligned.
constexpr Vec2 BuddyTexOffset{0, -90};
// Indexed by the box's place in BoxList, in step with OpenBoxSpriteName. Boxes after the third
// keep the sprite they have.
constexpr std::array CloseBoxSpriteName = {"Map_Icon_Chujibaoxiang1", "Map_Icon_Zhongjibaoxiang1",
                                           "Map_Icon_Chujibaoxiang1"};
constexpr std::array OpenBoxSpriteName = {"Map_Icon_Chujibaoxiang2", "Map_Icon_Zhongjibaoxiang2",
                                          "Map_Icon_Chujibaoxiang2"};

/// Kept when the screen is closed, because it is reopened without a parameter after a battle.
Global<std::string> chapterId(Lifetime::Account);

// Text that isn't a number counts as 0, which is below every real star count or chapter number.
int32_t ToNumber(const std::string& id) {
    return ParseInt32(id).value_or(0);
}

}  // namespace

// Returned by reference so that other screens can set it before they open this one.
// OpenRequestedCampaign sets it back to 0.
int32_t& ChapterHudController::sOpenCampaignID() {
    static Global<int32_t> id(Lifetime::Account);
    return *id;
}

void ChapterHudController::OnCreated() {
    Super::OnCreated();
    EventManager::AddListener(this, &ChapterHudController::OnCompleteNode);
    EventManager::AddListener(this, &ChapterHudController::OnGetStarRewardFunc);
}

// A param that isn't text empties the id. InitMap ignores an empty id, so mainMap then keeps what
// it held.
void ChapterHudController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    if (param) *chapterId = param.As<std::string>() ? param.ToText() : "";
}

// InitUI has to run before OpenRequestedCampaign, which looks up the node objects that it creates.
Task ChapterHudController::OnAddToStack() {
    GlobalMenuManager::PushCache(kViewName);
    InitUI();
    co_await Super::OnAddToStack();
    OpenRequestedCampaign();
}

// The walk is stopped first, because it would otherwise go on moving the map and the hero while
// the screen is being removed.
Task ChapterHudController::OnRemoveFromStack() {
    Coroutines::Stop(walk);
    co_await Super::OnRemoveFromStack();
}

void ChapterHudController::OnCancelButtonClick() {
    // Read before the base call, so that nothing done while closing can change the decision below.
    const bool opensWorldMap = needOpenBackPanel;
    Super::OnCancelButtonClick();
    GlobalMenuManager::RemoveCache(kViewName);
    if (opensWorldMap) GlobalMenuManager::Instance()->Open("ZVDungeonView");
}

void ChapterHudController::SetCurHudType(ChapterHudType type) {
    curHudType = type;
    for (const auto& part : {TopTran, BottomTran, NodeContainerTran, LinkNodeContainerTran})
        part->SetActive(type == ChapterHudType::HideDialog);
}

// ClearMap comes before InitMap because the items on screen point at nodes, and InitMap destroys
// the old nodes. The later steps all read mainMap and dereference its chapter, so they are skipped
// when the id has no template.
void ChapterHudController::InitUI() {
    ClearMap();
    mainMap.InitMap(*chapterId);
    const OrvikMainChapterTemplate* chapter = mainMap.ChapterTpl();
    BottomTran->SetActive(chapter != nullptr);
    if (!chapter) return;

    ChapterNameLabel->SetText(chapter->Name);
    ShowMap(chapter->ChapterBg);
    InitNodes();
    InitPlayerNode();
    InitBoxes();
    ShowNumbers();
}

void ChapterHudController::InitNodes() {
    for (const auto& node : mainMap.NodeList())
        AddNodeObject(node->NodeId(), node->CampaignsTpl().CampaignPos)
            .Get<CampaignItemTemplate>()
            ->SetCampaignData(node.get());

    // A second pass, because a child may come later in the list than its parent, and a link needs
    // the objects of both. Each link is kept in the parent's item under the child's id.
    for (const auto& node : mainMap.NodeList()) {
        CampaignItemTemplate& item = *FindItem(node->NodeId());
        for (const MainLineDungeonNode* child : node->ChildNodeList) {
            item.linkNodeObjDic[child->NodeId()] = AddLink(item.GetSceneObject(), *FindNodeObject(child->NodeId()),
                                                           *LinkNodeObjInstance, *LinkNodeContainerTran, NodeDistance);
        }
        item.SetAllLinkNode();
    }
}

// Puts the hero on the player's current campaign, or on the entry node if that campaign isn't in
// this chapter.
void ChapterHudController::InitPlayerNode() {
    const std::string curPoint = MainLineDungeonMap::GetMaxCampaignId();
    const auto furthest =
        curPoint.empty() ? nullptr : SceneTemplateManager::Instance().GetOrvikMainCampaignTplById(curPoint);
    // With the current campaign in chapter 3, opening chapter 3 gives 3 <= 3, true, and opening
    // chapter 2 gives 3 <= 2, false. A player without a current campaign also gets true, but an id
    // without a template gives false.
    isMaxChapter = furthest ? ToNumber(furthest->ChapterId) <= ToNumber(*chapterId) : curPoint.empty();

    MainLineDungeonNode* entry = mainMap.GetInitNodeId();
    MainLineDungeonNode* start = mainMap.GetNodeById(curPoint);
    if (!start && entry) {
        start = entry;
        auto& server = DungeonServerRequest::Instance();
        if (isMaxChapter) server.RequestMoveToMainCampaign(entry->NodeId());
        // An entry node without parents is Unknown until its own record is complete, because there
        // is no parent that could unlock it. Completing it here is what opens its children.
        if (entry->GetNodeState() == DungeonState::Unknown) server.RequestCompleteMainCampaign(entry->NodeId());
    }
    if (!start) return;

    mainMap.curStandNode = start;
    TouchLogic->MoveToNode(GetHeroPos(*start));
    CreateBuddyModel();
    PutHeroAt(GetHeroPos(*start));
    // This is the entry's story even if the hero stands on another node. PlayStory keeps it from
    // being repeated.
    if (entry) PlayStory(entry->CampaignsTpl().StoryId);
}

void ChapterHudController::InitBoxes() {
    const auto& boxes = mainMap.ChapterTpl()->BoxDic;
    // At least 1, so that the division below also works for a chapter without star rewards.
    const float most = float(std::max(mainMap.GetMaxStarNum(), 1));
    size_t slot = 0;
    for (const auto& [stars, boxId] : boxes) {
        if (slot == BoxList.size()) break;
        SceneObject& box = *BoxList[slot++];
        // The name carries the star count. ShowBoxSprites and OnStarBoxClick read it back as a
        // number, so it must stay plain digits.
        box.SetName(ToText(stars));
        box.FindPath("Star/Label")->Get<Label>()->SetText(Format("x{0}", stars));
        // Places the box along the bar, measured from its centre. With most = 30 and a width of
        // 600, 10 stars give (1/3 - 0.5) * 600 = -100, and 30 stars give 300, the right end.
        const float x = (float(stars) / most - 0.5f) * float(BackBarSprite->GetWidth());
        box.SetLocalPosition({x, box.GetLocalPosition().y, 0});
    }
    ShowFirst(BoxList, int64_t(slot));
    ShowBoxSprites();
}

void ChapterHudController::ShowBoxSprites() {
    for (size_t i = 0; i < std::min(BoxList.size(), OpenBoxSpriteName.size()); ++i) {
        const bool isOpen = mainMap.IsStarBoxHadGot(ToNumber(BoxList[i]->GetName()));
        BoxList[i]->FindPath("Sprite")->Get<Sprite>()->SetSpriteName(isOpen ? OpenBoxSpriteName[i]
                                                                            : CloseBoxSpriteName[i]);
    }
}

void ChapterHudController::ShowNumbers() {
    const int32_t stars = mainMap.GetCurStarNum(), most = mainMap.GetMaxStarNum();
    StarNumLabel->SetText(Format("{0}/{1}", stars, most));
    StarBarSlider->SetValue(most > 0 ? float(stars) / float(most) : 0);
    // The fraction is cut off, not rounded: 2 of 3 nodes show 66%, and 100% needs every node.
    ParcentBarLabel->SetText(Format("{0}%", int(mainMap.GetMapCompletionPercent() * 100)));
}

void ChapterHudController::OpenRequestedCampaign() {
    // Taking the request also clears it, so reopening the screen later doesn't select the same
    // campaign again.
    const int32_t campaignId = std::exchange(sOpenCampaignID(), 0);
    if (campaignId < 1) return;
    needOpenBackPanel = false;
    // The id may belong to another chapter. FindItem then returns null, which OnNodeClick ignores.
    OnNodeClick(FindItem(ToText(campaignId)));
}

CampaignItemTemplate* ChapterHudController::FindItem(const std::string& nodeId) const {
    const SceneObject* object = FindNodeObject(nodeId);
    return object ? object->Get<CampaignItemTemplate>() : nullptr;
}

Vec2 ChapterHudController::GetHeroPos(const MainLineDungeonNode& node) const {
    return node.CampaignsTpl().CampaignPos + BuddyTexOffset;
}

void ChapterHudController::PutHeroAt(const Vec2& position) {
    LobbyTexture->GetSceneObject().SetLocalPosition(Vec3(position, 0));
}

void ChapterHudController::OnNodeClick(CampaignItemTemplate* item) {
    MainLineDungeonNode* node = item ? item->MainNode() : nullptr;
    if (!node) return;
    // Locked nodes can't be visited. Init nodes are exempt, because they are Unknown until the
    // server has completed them.
    if (node->NodeType() != MainLineNodeType::Init && node->GetNodeState() == DungeonState::Unknown) return;
    // Stop the current walk, because two walks would scroll the map in different directions and might never end.
    Coroutines::Stop(walk);
    walk = Coroutines::Run(GoTo(node));
}

// Walks to a neighbour of the current node, but jumps to any other node or when there is no Lobby.
// curStandNode changes only on arrival, so after a walk that was stopped halfway the next one
// starts from the node the hero had left.
Task ChapterHudController::GoTo(Ref<MainLineDungeonNode> node) {
    const Vec2 target = GetHeroPos(*node);
    if (Lobby && mainMap.IsNodeNearBy(node->NodeId())) {
        const Vec2 start = GetHeroPos(*mainMap.curStandNode);
        // Scroll back to the hero first, because the player may have dragged the map away and
        // MoveModel sets the view to him from its first frame.
        co_await MoveMap(start);
        co_await MoveModel(start, target);
    } else {
        co_await MoveMap(target);
        PutHeroAt(target);
    }
    if (Lobby) StopWalking();
    OnBuddyMoveToNode(*node);
}

// Each position is computed from the fixed start, so no error adds up. A distance of 100 gives 0,
// 30, 60, 90 and 100. The loop ends only on an exact match, so MoveTowards must return the target
// itself and not pass it.
Task ChapterHudController::MoveMap(Vec2 target) {
    const Vec3 from(TouchLogic->GetViewPos(), 0), to = TouchLogic->GetStandardPos(Vec3(target, 0));
    Vec3 view = from;
    for (int step = 0; view != to; ++step) {
        view = MoveTowards(from, to, MoveSpeed * float(step));
        TouchLogic->MoveToNode(view);
        co_await NextFrame();
    }
}

Task ChapterHudController::MoveModel(Vec2 from, Vec2 to) {
    StartWalking(from, to);
    Vec2 place = from;
    for (int step = 0; place != to; ++step) {
        place = MoveTowards(Vec3(from, 0), Vec3(to, 0), MoveSpeed * float(step));
        PutHeroAt(place);
        TouchLogic->MoveToNode(place);
        co_await NextFrame();
    }
}

// A completed main battle only shows its dialog again, with no story or request. Other completed
// nodes do nothing, and neither does an entry that is still Unknown.
void ChapterHudController::OnBuddyMoveToNode(MainLineDungeonNode& node) {
    using enum MainLineNodeType;
    mainMap.curStandNode = &node;
    const MainLineNodeType type = node.NodeType();
    const DungeonState state = node.GetNodeState();
    if (state == DungeonState::Complated && type == MainBattle) return DialogController->ShowDialog(&node);
    if (state != DungeonState::UnComplated) return;

    auto& server = DungeonServerRequest::Instance();
    if (isMaxChapter) server.RequestMoveToMainCampaign(node.NodeId());
    // These types have no dialog, so arriving is enough to complete them.
    if (type != Starorb && type != PasswordBox && type != MainBattle)
        return server.RequestCompleteMainCampaign(node.NodeId());
    // The dialog waits for the story to end. The node is captured as a Ref because this runs after
    // the function has returned.
    PlayStory(node.CampaignsTpl().StoryId,
              {this, [this, shown = Ref(&node)] { DialogController->ShowDialog(shown.Get()); }});
}

void ChapterHudController::PlayStory(const std::string& storyId, const Delegate<void()>& callback) {
    const std::string key = ToText(PlayerLooks::GetLocalUserId()) + storyId;
    // A missing setting reads as 1, so a story is due until the 0 below has been stored.
    const bool isDue = !storyId.empty() && GetSettings().GetInt(key, 1) > 0;
    // If the story can't start now, it is played the next time.
    MainPlot* plot = isDue && !IsConversationRunning() ? MainPlot::Instance() : nullptr;
    if (!plot) return callback();
    plot->Enter(callback, storyId);
    GetSettings().SetInt(key, 0);
}

// A box named 15 does nothing at 12 stars or once it has been taken. The sprite changes only when
// the reward event arrives.
void ChapterHudController::OnStarBoxClick(SceneObject* boxObj) {
    const int32_t stars = ToNumber(boxObj->GetName());
    if (mainMap.GetCurStarNum() < stars || mainMap.IsStarBoxHadGot(stars)) return;
    DungeonServerRequest::Instance().RequestGetStarReward(stars, mainMap.MapId());
}

void ChapterHudController::OnCompleteNode(const OnCompleteMainLineNode& event) {
    CampaignItemTemplate* item = FindItem(event.nodeId);
    if (!item) return;
    // The node is the same, but its state is read from the player data, so setting it again shows
    // the new state. The children are updated too, because this node may have unlocked them.
    item->SetCampaignData(item->MainNode());
    item->SetAllLinkNode();
    for (MainLineDungeonNode* child : item->MainNode()->ChildNodeList)
        FindItem(child->NodeId())->SetCampaignData(child);
    ShowNumbers();
}

}  // namespace game
