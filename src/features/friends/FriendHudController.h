#pragma once

#include "features/friends/data/FriendList.h"
#include "features/friends/screens/FriendTabController.h"
#include "ui/framework/stack/UIController.h"

#include <map>

namespace engine {
class Button;
}

namespace game {

class FriendItemDynamicScroll;

/// Implemented by the component for private messages.
class IPrivateChat {
public:
    virtual ~IPrivateChat() = default;
    virtual void Show(int64_t uid, const std::string& name) = 0;
};

/// The friends screen. If the parameter is a table with "uid", the chat with that player is opened. "from" is the
/// screen to return to after the chat; see FriendUtil.
class FriendHudController : public UIController {
    DESCRIBE(FriendHudController, UIController)
public:
    Ref<FriendTabController> TabController;
    /// Shown instead of the tabs. Has an IPrivateChat.
    Ref<SceneObject> ChatController;
    Ref<FriendItemDynamicScroll> DynamicScroll;
    Ref<SceneObject> RecentRedPoint;
    Ref<SceneObject> NewFriendApplyRedpoint;
    Ref<SceneObject> EmptyView;
    /// The buttons for the selected player.
    Ref<SceneObject> Actions;
    Ref<Button> LikeBtn;

    static bool _IsOpen();
    /// If true, the close button opens the mine's tasks. Reset when that has happened.
    static bool& IsOpenByTask();
    /// Moves a player to the start of a friend list.
    static void MoveToFirst(eFriendType type, int64_t uid);

    /// The selected row of the current tab, or null.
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
    /// Null on the search and application pages.
    FriendList<FriendData>* GetCurrentList() const;
    void ListenToEvents();
    void OnListListener(const std::string& path, INodeData& node);
    void OnTargetFetched(int64_t uid);
    void DoSelectFriendAction();
    static void MoveToFirstAtRecently();

    /// The uid of the selected player for each tab. Rows can't be stored here, because an update may remove them.
    std::map<eFriendTabType, int64_t> selection;
    /// The other player in the open chat; 0 if there is none.
    int64_t mTargetUid = 0;
    int32_t fromType = 0;
};

}  // namespace game
