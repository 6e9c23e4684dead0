#pragma once

#include "core/runtime/Action.h"
#include "features/common/PhotoDataApi.h"
#include "service/Manager.h"

namespace game {

/// Changes the player's avatar.
class JQHeadDataManager : public QZ::Lumox::SubSystem {
    MANAGER(JQHeadDataManager, QZ::Lumox::SubSystem)
public:
    /// When the server has accepted the avatar, updates the player's data and the main menu.
    void changeHeadUI(int32_t pid, const QZ::Action<bool>& callback = {});

private:
    PhotoDataApi Api;
};

}  // namespace game
