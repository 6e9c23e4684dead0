/*
 * Sends the chosen avatar to the server and, once it is accepted, updates the cached player data
 * and the main menu's icon.
 */
#include "mining/account/JQHeadDataManager.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/common/MainMenuState.h"
#include "playerdata/tree/DataLookupsCache.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQHeadDataManager)

void JQHeadDataManager::changeHeadUI(int32_t pid, const Action<bool>& callback) {
    Api.ChangeHeadIcon(pid, [pid, callback](const Value& result) {
        // A refusal leaves both the data and the icon unchanged.
        if (!result) return callback(false);
        DataLookupsCache::Instance().CacheData("player.photo", pid);
        if (const auto& avatar = GetMainMenuState()._HeadIcon) avatar->SetSpriteName(PhotoDataApi::PhotoDataDic(pid));
        callback(true);
    });
}

}  // namespace game
