#pragma once

#include "features/friends/data/FriendData.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class TextInput;
}

namespace game {

/// Sends a friend application with a text. The parameter is a table with "uid" and "addWay", an eFriendAddWay. For a
/// blacklisted player, it also has "callback", which runs when the player has been removed from the blacklist.
class FriendApplyController : public UIController {
    DESCRIBE(FriendApplyController, UIController)
public:
    Ref<TextInput> VerifyLabel;

    void OnSureBtnClick();

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
    Task OnRemoveFromStack() override;

private:
    bool CheckRejection() const;
    void Send(const std::string& greeting) const;

    eFriendAddWay mAddWay = eFriendAddWay::Normal;
    int64_t mUid = 0;
};

/// Removes a player from the blacklist, optionally with a friend application. The parameter is a table with "uid" and
/// "callback".
class FriendBlacklistRemoveController : public UIController {
    DESCRIBE(FriendBlacklistRemoveController, UIController)
public:
    void OnAddClick();
    void OnRemoveClick();

    bool ShowUIBlocker() const override { return true; }
    Task OnRemoveFromStack() override;
};

}  // namespace game
