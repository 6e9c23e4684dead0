#pragma once

#include "features/guide/GuideNodeAPI.h"
#include "features/guide/nodes/GuideNode.h"
#include "gamedata/templates/OrderedMap.h"
#include "gamedata/templates/Templates.h"
#include "service/Manager.h"

#include <memory>
#include <vector>

namespace game {

class CommonConditionParse;
class CommonExecuteParse;

/// The tutorial of new players. Its nodes are joined into links; a link whose start condition holds runs node by node,
/// and once it has ended the server remembers that, so each link runs once for an account.
class GuideNodeManager : public QZ::Lumox::SubSystem {
    MANAGER(GuideNodeManager, QZ::Lumox::SubSystem)
public:
    using Node = std::shared_ptr<GuideNode>;

    /// The most roll-backs in a row to one node.
    static constexpr int32_t RollbackMaxNum = 240;

    GuideNodeManager();
    ~GuideNodeManager() override;
    static GuideNodeManager& GetInstance() { return Instance(); }

    /// The next miner that the player buys is the guide's, and costs nothing. The purchase screen clears it.
    bool IsGuideBuyMiner = false;
    /// Seconds after which a condition fails, and a command that hasn't answered raises ExecuteTimeOut.
    float TimeOut = 3600;
    Delegate<void(eExecuteMessage)> ExecuteTimeOut;
    Delegate<void(eExecuteMessage)> ExecuteJump;

    /// Fetches the completed links and runs the others. Does nothing unless GameEngine::IsFTE is on,
    /// and waits until the mine's main menu has been shown.
    void Open();
    /// The next Open goes on with the current node.
    void Close();
    /// Closes the guide and completes every link for good.
    void MainClose();
    /// Gives up the current link.
    void Jump();
    bool IsOpen() const { return _isOpen; }
    /// True from Open until it is known whether a link starts.
    bool IsPreparing() const { return _cPrepare.IsRunning(); }
    /// True while a link runs, from the command of its start node on.
    bool IsLeading() const { return _cProcess.IsRunning() && (isStarting || _currentGuideNode); }
    /// 0 while no link runs, and during the start node of one.
    int32_t CurrentStepID() const { return _currentGuideNode ? _currentGuideNode->StepID : 0; }

    /// Replaces all nodes. Of several rows with one id, the first counts.
    void SetGuideNodes(const Templates<GuideNodeTemplate>& listNodeTpl);
    /// False when the id is taken.
    bool AddNode(const GuideNodeTemplate& row);
    /// Null when there is none.
    Node GetNode(int32_t stepID) const;
    Node GetFirstNode(Node node) const;
    /// The node's whole link, in order.
    std::vector<Node> GetLinkNodes(const Node& node) const;
    /// True when neither the node nor any before it has a command.
    bool IsForeOnlyCondition(const Node& node) const;

    bool IsLinkCompleted(const Node& node) const;
    /// isSave also records it in the list of completed links; isSend then sends that list.
    void SetLinkCompleted(const Node& node, bool isSave, bool isSend);
    /// Reopens the link, so that it runs again even if it is running now.
    void SetLinkOnceUndone(const Node& node, bool isSave, bool isSend);
    /// Counts a roll-back to that node; false when there have been too many.
    bool IsRollBack(int32_t rollBackId);

    GuideNodeAPI& Api() { return api; }

    void Initialize(const QZ::Lumox::Config&) override;
    void Disconnect(bool isLogout) override;

private:
    Task PrepareOpen();
    bool ReadSavedList();
    void MarkCompletedLinks();
    void SendSavedList();
    void CompleteLink(const Node& node) { SetLinkCompleted(node, true, true); }
    /// The nodes before or behind one, the nearest first.
    std::vector<Node> Walk(Node node, int32_t GuideNode::* link, std::string_view linkName) const;

    /// Looks for a link to start while none runs.
    Task Process();
    /// Runs the link of the current node.
    Task ProcessCurrent();
    Task RunStartNode(Node node);
    Task RunNode(Node node);
    Task AwaitCondition(Node node);
    Task AwaitCommand(Node node);
    /// Passes nodes that are only conditions, up to the next command.
    Task RunConditionChain(Node node);
    /// The node to go on with; null ends the link's run.
    Node AfterCommand(const Node& node, bool isStart);
    Node AfterFailedCondition(const Node& node);
    /// Null when the target is missing or the roll-back is refused.
    Node RollBack(const Node& node);

    GuideNodeAPI api;
    OrderedMap<int32_t, Node> dicNode;
    std::vector<Node> listStartNode;
    /// The first ids of the completed links.
    std::vector<int32_t> listCompleteFirstStepID;
    /// That list as the server has sent it since the last Open.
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
