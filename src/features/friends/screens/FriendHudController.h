#pragma once

#include "features/friends/data/FriendList.h"
#include "features/friends/screens/FriendTabController.h"
#include "ui/framework/stack/UIController.h"

#include <map>

namespace engine {
class Button;
}

namespace game {

class FriendChatController;
class FriendItemDynamicScroll;

/// The friend screen. A parameter table with "uid" opens the chat with that player, and its "from" names the screen
/// that this chat leads back to (see FriendUtil).
class FriendHudController : public UIController {
    DESCRIBE(FriendHudController, UIController)
public:
    Ref<FriendTabController> TabController;
    /// Shown in place of the tabs.
    Ref<FriendChatController> ChatController;
    Ref<FriendItemDynamicScroll> DynamicScroll;
    Ref<SceneObject> RecentRedPoint;
    Ref<SceneObject> NewFriendApplyRedpoint;
    Ref<SceneObject> EmptyView;
    /// The buttons that act on the selection.
    Ref<SceneObject> Actions;
    Ref<Button> LikeBtn;

    static bool _IsOpen();
    /// Makes the close button lead back to the mine's tasks, once.
    static bool& IsOpenByTask();

    /// The selected row of the current tab; null if there is none.
    FriendPtr CurrentSelectData() const;
    void SetFriendData(const FriendPtr& row);
    void OpenFriendChat(const FriendData& partner);
    void CloseFriendChat();

    void OnHeadBtnClick();
    void OnLikeBtnClick();
    void OnPkBtnClick();
    void OnDeleteBtnClick();
    void OnRemoveBlacklistClick();
    void OnFindFriendsClick();

    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnCancelButtonClick() override;
    void OnFrame() override;

private:
    /// Null on the pages without a list.
    FriendList<FriendData>* GetCurrentList() const;
    void ListenToEvents();
    void OnListListener(const std::string& path, INodeData& node);
    void OnTargetFetched(int64_t uid);
    void DoSelectFriendAction();
    static void MoveToFirstAtRecently();

    /// By tab; uids, since a fetch may drop a row.
    std::map<eFriendTabType, int64_t> selection;
    /// The partner of the open chat; 0 for none.
    int64_t mTargetUid = 0;
    int32_t fromType = 0;
};

}  // namespace game
