#pragma once

#include "features/friends/data/FriendData.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class TextInput;
}

namespace game {

/// Sends an application with a greeting. Its parameter table has "uid", "addWay" (an eFriendAddWay) and, for a
/// blacklisted player, a "callback" that runs once that player is off the blacklist.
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

/// Takes a player off the blacklist, with or without an application. Its parameter table has "uid" and "callback".
class FriendBlacklistRemoveController : public UIController {
    DESCRIBE(FriendBlacklistRemoveController, UIController)
public:
    void OnAddClick();
    void OnRemoveClick();

    bool ShowUIBlocker() const override { return true; }
    Task OnRemoveFromStack() override;
};

}  // namespace game
