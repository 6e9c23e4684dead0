/*
 * Leads the player through links of guide nodes; a node has a condition, may have a command, and
 * names the nodes before and after it. Open starts PrepareOpen, which waits for the table and the
 * saved list, marks finished links and starts two tasks that run until Close. Process looks for a
 * start node whose condition holds, and ProcessCurrent runs the rest of that link. They hand over
 * through _currentGuideNode: while it is set, Process waits. A completed link is saved by the id
 * of its first node.
 */
#include "features/guide/GuideNodeManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "engine/frame/Clock.h"
#include "features/common/MainMenuState.h"
#include "features/guide/MengBanController.h"
#include "features/guide/nodes/CommonConditionParse.h"
#include "features/guide/nodes/CommonExecuteParse.h"
#include "gamedata/templates/progress/GuideNodeTemplateManager.h"
#include "shell/boot/GameEngine.h"
#include "ui/framework/stack/UIStack.h"

#include <algorithm>

namespace game {

using namespace QZ;
using Node = GuideNodeManager::Node;

DESCRIBE_MEMBERS(GuideNodeManager)

GuideNodeManager::GuideNodeManager() = default;
GuideNodeManager::~GuideNodeManager() = default;

void GuideNodeManager::Initialize(const Lumox::Config&) {
    auto& templates = GuideNodeTemplateManager::Instance();
    templates.setGuideNodes = {this, &GuideNodeManager::SetGuideNodes};
    // The delegate above receives tables that come later; one that is already loaded is taken over
    // at once.
    if (!templates.GetNodes().empty()) SetGuideNodes(templates.GetNodes());
}

void GuideNodeManager::Disconnect(bool) {
    State = Lumox::SubSystemState::Disconnected;
    Close();
    MengBanController::Dismiss();
    // The next session may belong to another player.
    _currentGuideNode = nullptr;
    listCompleteFirstStepID.clear();
    for (const auto& [id, node] : dicNode) node->ClearMarks();
    IsGuideBuyMiner = false;
}

// Opening and closing

void GuideNodeManager::Open() {
    if (!GameEngine::IsAvailable() || !GameEngine::Instance().IsFTE) return;
    // Ends the tasks of an earlier opening, which would otherwise run beside the new ones.
    Close();
    _cPrepare = StartTask(PrepareOpen());
    api.GetGuideNodeCompleted({this, [this](const Value& result) {
                                   if (result) _serverSaveStr = Dot::String("guideNodeInfo", result, "");
                                   else _cPrepare.Stop();
                               }});
}

/// The guide's mask would cover the buttons of a message or question.
static bool MustWait() {
    return UIStack::Instance()->IsAsking();
}

Task GuideNodeManager::PrepareOpen() {
    // _serverSaveStr is tested for presence, not content, so an answer without saved ids also ends
    // the wait.
    while (!isReceiveGuideNodes || !_serverSaveStr || !GetMainMenuState().isGetIncome || MustWait())
        co_await NextFrame();
    if (!ReadSavedList()) {
        Debug::LogError("GuideNode Table error so check StepID. So guide not run. ");
        co_return;
    }
    MarkCompletedLinks();
    if (!_commonCondition) _commonCondition = std::make_unique<CommonConditionParse>();
    _commonExecute = std::make_unique<CommonExecuteParse>(*this);
    _isOpen = true;
    _cProcess = StartTask(Process());
    _cProcessCurrent = StartTask(ProcessCurrent());
}

// "10001%10005" yields two ids, and empty pieces are skipped. A piece that isn't a number returns
// false, and PrepareOpen then doesn't start the guide.
bool GuideNodeManager::ReadSavedList() {
    for (const std::string& piece : Split(*_serverSaveStr, '%')) {
        if (piece.empty()) continue;
        const auto id = ParseInt32(piece);
        if (!id) return false;
        AddToSavedList(*id);
    }
    return true;
}

void GuideNodeManager::AddToSavedList(int32_t firstId) {
    if (std::ranges::count(listCompleteFirstStepID, firstId) == 0) listCompleteFirstStepID.push_back(firstId);
}

void GuideNodeManager::MarkCompletedLinks() {
    listStartNode.clear();
    for (const auto& [id, node] : dicNode) {
        node->firstNodeStepID = GetFirstNode(node)->StepID;
        if (node->ForeID == 0) listStartNode.push_back(node);
    }
    for (const int32_t id : listCompleteFirstStepID) {
        // isSave is false because saving could append to the list that this loop is iterating
        // over.
        if (const Node node = GetNode(id)) SetLinkCompleted(node, false, false);
    }
}

// Leaves _currentGuideNode as it is, so a guide that is opened again goes on with that node;
// Disconnect and MainClose clear it themselves. Resetting _serverSaveStr makes the next
// PrepareOpen wait for a fresh answer.
void GuideNodeManager::Close() {
    _cPrepare.Stop();
    _cProcess.Stop();
    _cProcessCurrent.Stop();
    if (_commonExecute) _commonExecute->Dispose();
    _commonExecute = nullptr;
    _serverSaveStr.reset();
    _isOpen = false;
    isStarting = false;
}

void GuideNodeManager::MainClose() {
    Close();
    _currentGuideNode = nullptr;
    if (listStartNode.empty()) return;
    for (const Node& node : listStartNode) {
        // Otherwise, a reopened link would ignore its completion.
        node->ClearMarks();
        SetLinkCompleted(node, true, false);
    }
    // One request after the loop, instead of one for each link.
    SendSavedList();
}

void GuideNodeManager::Jump() {
    const Node node = _currentGuideNode;
    if (!node) return;
    CompleteLink(node);
    // Once the receipt has come, AwaitCommand no longer waits for the command, so there is nothing
    // left to jump over.
    if (!node->isExecuteReceipt) ExecuteJump(node->ExecuteCmd);
}

// Nodes and links

void GuideNodeManager::SetGuideNodes(const Templates<GuideNodeTemplate>& listNodeTpl) {
    dicNode = {};
    for (const auto& row : listNodeTpl) AddNode(*row);
    isReceiveGuideNodes = true;
    // After a change of language in mid-game, completed links mustn't run again.
    if (_isOpen) MarkCompletedLinks();
}

// The first row of a step id wins; a later duplicate is left out and gives false.
bool GuideNodeManager::AddNode(const GuideNodeTemplate& row) {
    return !GetNode(row.step_id) && dicNode.Set(row.step_id, std::make_shared<GuideNode>(row));
}

Node GuideNodeManager::GetNode(int32_t stepID) const {
    const Node* node = dicNode.Find(stepID);
    return node ? *node : nullptr;
}

// Follows one of the two link fields, nearest node first and without the starting node. In a chain
// 1, 2, 3, NextID from 1 gives 2, 3, and ForeID from 3 gives 2, 1. A missing node ends the list
// early.
std::vector<Node> GuideNodeManager::Walk(Node node, int32_t GuideNode::* link, std::string_view linkName) const {
    std::vector<Node> nodes;
    // The limit ends the loop if the table has a cycle.
    while ((*node).*link != 0 && nodes.size() < dicNode.Size()) {
        const int32_t id = (*node).*link;
        node = GetNode(id);
        if (!node) {
            Debug::LogError("miss node {0}={1}", linkName, id);
            break;
        }
        nodes.push_back(node);
    }
    return nodes;
}

// If a ForeID isn't in the table, the last node that could be reached counts as the first, so the
// result isn't null.
Node GuideNodeManager::GetFirstNode(Node node) const {
    for (size_t steps = 0; steps < dicNode.Size() && node->ForeID != 0; ++steps) {
        const Node before = GetNode(node->ForeID);
        if (!before) break;
        node = before;
    }
    return node;
}

// For node 2 of a chain 1, 2, 3, ForeID gives 1, the node itself follows, and NextID adds 3. The
// result holds at least the node, so callers may use front().
std::vector<Node> GuideNodeManager::GetLinkNodes(const Node& node) const {
    std::vector<Node> link = Walk(node, &GuideNode::ForeID, "ForeID");
    std::ranges::reverse(link);
    // If the table was replaced while a node was running, use the node's new version.
    const Node newest = GetNode(node->StepID);
    link.push_back(newest ? newest : node);
    std::ranges::copy(Walk(node, &GuideNode::NextID, "NextID"), std::back_inserter(link));
    return link;
}

bool GuideNodeManager::IsForeOnlyCondition(const Node& node) const {
    const auto isOnlyCondition = [](const Node& each) { return each->isOnlyCondition; };
    return node->isOnlyCondition && std::ranges::all_of(Walk(node, &GuideNode::ForeID, "ForeID"), isOnlyCondition);
}

bool GuideNodeManager::IsLinkCompleted(const Node& node) const {
    const Node first = GetNode(node->firstNodeStepID);
    return node->IsCompleted() || (first && first->IsCompleted());
}

static std::string Describe(const std::vector<Node>& link) {
    const std::string first = ToText(link.front()->StepID);
    return link.size() == 1 ? first : first + "- " + ToText(link.back()->StepID);
}

void GuideNodeManager::SetLinkCompleted(const Node& node, bool isSave, bool isSend) {
    const std::vector<Node> link = GetLinkNodes(node);
    for (const Node& each : link) each->SetCompleted();
    if (!isSave) return;
    // SetCompleted can leave a node uncompleted, and then the link isn't added to the saved list.
    if (link.front()->IsCompleted()) {
        AddToSavedList(link.front()->StepID);
        Debug::Log("<color=#00ff00ff>完成StepID = {0}</color>", Describe(link));
    }
    if (isSend) SendSavedList();
}

void GuideNodeManager::SetLinkOnceUndone(const Node& node, bool isSave, bool isSend) {
    const std::vector<Node> link = GetLinkNodes(node);
    for (const Node& each : link) each->SetOnceUndone();
    if (!isSave) return;
    std::erase(listCompleteFirstStepID, link.front()->StepID);
    Debug::Log("<color=#00ff00ff>{0}激活StepID = {1}</color>", link.size() == 1 ? "" : "重新", Describe(link));
    if (isSend) SendSavedList();
}

// The ids 10001 and 10005 become "10001%10005", the form that ReadSavedList splits.
void GuideNodeManager::SendSavedList() {
    std::string text;
    for (const int32_t id : listCompleteFirstStepID) text += (text.empty() ? "" : "%") + ToText(id);
    api.SaveGuideNode(text);
}

// Running

Task GuideNodeManager::Process() {
    while (true) {
        // A copy, since the table may be replaced while a node waits.
        const std::vector<Node> startNodes = listStartNode;
        for (const Node& listed : startNodes) {
            while (_currentGuideNode) co_await NextFrame();
            const Node node = GetNode(listed->StepID);
            if (!node || node->IsCompleted()) continue;
            co_await RunStartNode(node);
            const bool hasBegun = node->isConditionSucess && node->isExecuteSucess;
            // The next pass begins at the top of the list, so earlier start nodes are tried first
            // again.
            if (hasBegun) break;
        }
        co_await NextFrame();
    }
}

Task GuideNodeManager::RunStartNode(Node node) {
    co_await AwaitCondition(node);
    // The node is left uncompleted, so Process tries it again on a later pass.
    if (!node->isConditionSucess) co_return;
    isStarting = true;
    if (node->isOnlyCondition) {
        co_await RunConditionChain(GetNode(node->NextID));
    } else {
        co_await AwaitCommand(node);
        _currentGuideNode = AfterCommand(node, true);
    }
    isStarting = false;
}

Task GuideNodeManager::ProcessCurrent() {
    while (true) {
        // The limit prevents a cycle of nodes that finish at once from freezing the game.
        for (size_t count = 0; _currentGuideNode && count <= dicNode.Size(); ++count) {
            const Node node = _currentGuideNode;
            co_await RunNode(node);
            const bool hasSucceeded = node->isConditionSucess && node->isExecuteSucess;
            // The next node follows without waiting for a frame just if this one succeeded and
            // both are isNoWait.
            if (!hasSucceeded || !node->isNoWait || !_currentGuideNode || !_currentGuideNode->isNoWait) break;
        }
        co_await NextFrame();
    }
}

Task GuideNodeManager::RunNode(Node node) {
    co_await AwaitCondition(node);
    if (!node->isConditionSucess) {
        _currentGuideNode = AfterFailedCondition(node);
    } else if (node->isOnlyCondition) {
        co_await RunConditionChain(GetNode(node->NextID));
    } else {
        co_await AwaitCommand(node);
        _currentGuideNode = AfterCommand(node, false);
    }
}

// The time starts once no message is open. After TimeOut the wait ends without a receipt, and
// callers go by isConditionSucess as it stands.
Task GuideNodeManager::AwaitCondition(Node node) {
    while (MustWait()) co_await NextFrame();
    node->DispatchCondition();
    const double start = GetClock().RealTime();
    while (!node->isConditionReceipt && GetClock().RealTime() - start <= TimeOut) co_await NextFrame();
}

Task GuideNodeManager::AwaitCommand(Node node) {
    node->DispatchExecute();
    double start = GetClock().RealTime();
    // A timeout doesn't end the wait: it calls ExecuteTimeOut and starts a new period. With a
    // TimeOut of 10, that happens after about 10, 20 and 30, until the receipt comes.
    while (!node->isExecuteReceipt) {
        if (GetClock().RealTime() - start > TimeOut) {
            start = GetClock().RealTime();
            ExecuteTimeOut(node->ExecuteCmd);
        }
        co_await NextFrame();
    }
}

// Checks condition-only nodes in order. The first node with a command becomes current but isn't
// run here: ProcessCurrent does that, and checks its condition first.
Task GuideNodeManager::RunConditionChain(Node node) {
    for (size_t count = 0; node && node->isOnlyCondition && count < dicNode.Size(); ++count) {
        co_await AwaitCondition(node);
        if (!node->isConditionSucess) {
            _currentGuideNode = RollBack(node);
            co_return;
        }
        node = GetNode(node->NextID);
    }
    _currentGuideNode = node;
}

// Success leads to NextID. A failure of type 1 rolls back, and one of another type leads to
// SkipToID. If that next id is 0 or has no node, the link is completed.
Node GuideNodeManager::AfterCommand(const Node& node, bool isStart) {
    if (!node->isExecuteSucess && node->ExecuteFailType == 1) {
        const Node target = GetNode(node->RollBackID);
        if (!target) Debug::LogError(" GuideNode {0}no RollBackID", node->StepID);
        if (!target || IsRollBack(target->StepID)) return target;
        // Too many rollbacks complete the link, except after a start node, which stays open so
        // that Process can try it again.
        if (!isStart) CompleteLink(target);
        return nullptr;
    }

    const int32_t nextId = node->isExecuteSucess ? node->NextID : node->SkipToID;
    if (const Node next = nextId != 0 ? GetNode(nextId) : nullptr) return next;
    if (!node->isExecuteSucess && nextId != 0) Debug::LogError("GuideNode SkipToID {0}no found,so Completed. ", nextId);
    CompleteLink(node);
    return nullptr;
}

Node GuideNodeManager::AfterFailedCondition(const Node& node) {
    // For a start node, Process checks the condition again later.
    if (node->ForeID == 0) return nullptr;
    const Node target = RollBack(node);
    // RollBack gives null if the target is missing or was used too often. Completing the link then
    // keeps the guide from trying it forever.
    if (!target) CompleteLink(node);
    return target;
}

Node GuideNodeManager::RollBack(const Node& node) {
    const Node target = GetNode(node->RollBackID);
    return target && IsRollBack(target->StepID) ? target : nullptr;
}

// Counts consecutive rollbacks to one target. With a RollbackMaxNum of 2, the first two calls for
// node 7 give true; the third gives false and resets the count, so a fourth would give true again.
// Another target restarts the count.
bool GuideNodeManager::IsRollBack(int32_t rollBackId) {
    if (std::exchange(_beforeRollBackId, rollBackId) != rollBackId) _backNum = 0;
    if (++_backNum <= RollbackMaxNum) return true;
    _backNum = 0;
    return false;
}

}  // namespace game
