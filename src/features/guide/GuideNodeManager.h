#pragma once

#include "features/guide/GuideNodeAPI.h"
#include "features/guide/nodes/GuideNode.h"
#include "gamedata/templates/tables/OrderedMap.h"
#include "gamedata/templates/tables/Templates.h"
#include "service/Manager.h"

#include <memory>
#include <vector>

namespace game {

class CommonConditionParse;
class CommonExecuteParse;

/// The tutorial of new players. Its nodes form links. A link whose start condition is met runs node by node, and the
/// server stores that it is completed, so that each link runs only once per account.
class GuideNodeManager : public QZ::Lumox::SubSystem {
    MANAGER(GuideNodeManager, QZ::Lumox::SubSystem)
public:
    using Node = std::shared_ptr<GuideNode>;

    /// The maximum number of consecutive roll-backs to the same node.
    static constexpr int32_t RollbackMaxNum = 240;

    GuideNodeManager();
    ~GuideNodeManager() override;
    static GuideNodeManager& GetInstance() { return Instance(); }

    /// The next miner that the player buys is part of the guide, and free. Reset by the purchase screen.
    bool IsGuideBuyMiner = false;
    /// In seconds. A condition without an answer fails after this time; a command raises ExecuteTimeOut.
    float TimeOut = 3600;
    Delegate<void(eExecuteMessage)> ExecuteTimeOut;
    Delegate<void(eExecuteMessage)> ExecuteJump;

    /// Fetches the completed links and runs the others, once the mine's main menu has been shown. Does nothing unless
    /// GameEngine::IsFTE is set.
    void Open();
    /// The next Open continues with the current node.
    void Close();
    /// Closes the guide and marks all links as completed, permanently.
    void MainClose();
    /// Skips the rest of the current link.
    void Jump();
    bool IsOpen() const { return _isOpen; }
    /// True from Open until it is known whether a link starts.
    bool IsPreparing() const { return _cPrepare.IsRunning(); }
    /// True while a link runs, starting with the command of its start node.
    bool IsLeading() const { return _cProcess.IsRunning() && (isStarting || _currentGuideNode); }
    /// 0 while no link runs, and during a link's start node.
    int32_t CurrentStepID() const { return _currentGuideNode ? _currentGuideNode->StepID : 0; }

    /// Replaces all nodes. If several rows have the same id, the first is used.
    void SetGuideNodes(const Templates<GuideNodeTemplate>& listNodeTpl);
    /// False if the id already exists.
    bool AddNode(const GuideNodeTemplate& row);
    /// Null if there is no such node.
    Node GetNode(int32_t stepID) const;
    Node GetFirstNode(Node node) const;
    /// All nodes of the node's link, in order.
    std::vector<Node> GetLinkNodes(const Node& node) const;
    /// True if neither the node nor any before it has a command.
    bool IsForeOnlyCondition(const Node& node) const;

    bool IsLinkCompleted(const Node& node) const;
    /// isSave also adds the link to the list of completed links; isSend then sends that list to the server.
    void SetLinkCompleted(const Node& node, bool isSave, bool isSend);
    /// Reopens the link, so that it runs again even if it is running now.
    void SetLinkOnceUndone(const Node& node, bool isSave, bool isSend);
    /// Counts a roll-back to this node. False if there have been too many.
    bool IsRollBack(int32_t rollBackId);

    GuideNodeAPI& Api() { return api; }

    void Initialize(const QZ::Lumox::Config&) override;
    void Disconnect(bool isLogout) override;

private:
    Task PrepareOpen();
    /// Adds the links that the server has listed. Those completed here stay, since not all of them were sent.
    bool ReadSavedList();
    void AddToSavedList(int32_t firstId);
    void MarkCompletedLinks();
    void SendSavedList();
    void CompleteLink(const Node& node) { SetLinkCompleted(node, true, true); }
    /// The nodes before or after the given one, the nearest first.
    std::vector<Node> Walk(Node node, int32_t GuideNode::* link, std::string_view linkName) const;

    /// Starts the next link whenever none is running.
    Task Process();
    /// Runs the link of the current node.
    Task ProcessCurrent();
    Task RunStartNode(Node node);
    Task RunNode(Node node);
    /// True if this node or a later one of its link marks a button of the open message.
    bool LeadsIntoMessage(const Node& node) const;
    Task AwaitCondition(Node node);
    Task AwaitCommand(Node node);
    /// Checks consecutive nodes that have only conditions, up to the next command.
    Task RunConditionChain(Node node);
    /// The next node; null if the link has ended.
    Node AfterCommand(const Node& node, bool isStart);
    Node AfterFailedCondition(const Node& node);
    /// Null if the target is missing or there were too many roll-backs.
    Node RollBack(const Node& node);

    GuideNodeAPI api;
    OrderedMap<int32_t, Node> dicNode;
    std::vector<Node> listStartNode;
    /// The ids of the completed links' first nodes.
    std::vector<int32_t> listCompleteFirstStepID;
    /// The list of completed links as received since the last Open; empty until then.
    std::optional<std::string> _serverSaveStr;
    bool isReceiveGuideNodes = false;
    bool _isOpen = false;
    bool isStarting = false;
    Node _currentGuideNode;
    TaskHandle _cPrepare;
    TaskHandle _cProcess;
    TaskHandle _cProcessCurrent;
    std::unique_ptr<CommonConditionParse> _commonCondition;
    std::unique_ptr<CommonExecuteParse> _commonExecute;
    int32_t _beforeRollBackId = 0;
    int32_t _backNum = 0;
};

}  // namespace game
