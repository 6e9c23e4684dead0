/*
 * Maps the key of an equipment function to a function id, looks up the level that this id needs
 * and compares it with the player's level. Only GetStrengthenIsOpen tells the player about a
 * locked function. A key outside the map has the needed level 0.
 */
#include "features/levels/OpenLevelController.h"

#include "core/runtime/Debug.h"
#include "engine/base/Ref.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/progress/FuncTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"

#include <map>

namespace game {

using namespace QZ;

constexpr int32_t kOpensAtLevel = 902014;

static const std::map<std::string, int32_t> StrengthenDic{
    {"0_Enchant", 10038}, {"1_Refine", 10039}, {"2_Forge", 10040}, {"3_Socket", 10041}, {"4_Craft", 10042},
};

int32_t OpenLevelController::RoleLevel() {
    int32_t level = 0;
    if (!DataLookupsCache::Instance().SearchDataByID("level", level)) Debug::LogError("SearchDataByID level fail");
    return level;
}

int32_t OpenLevelController::GetNeedLevel(const std::string& key) {
    if (!StrengthenDic.contains(key)) return 0;
    const auto function = FuncTemplateManager::Instance().GetFunc(StrengthenDic.at(key));
    return function ? function->NeedLevel() : 0;
}

// A key that isn't in the map is logged and counts as open. Otherwise the needed level itself is
// enough: for 20, level 20 opens the function, while 19 shows the message with 20 in it.
bool OpenLevelController::GetStrengthenIsOpen(const std::string& key) {
    if (!StrengthenDic.contains(key)) {
        Debug::LogError("!StrengthenDic.ContainsKey(modelName) modelName={0}", key);
        return true;
    }
    const int32_t level = GetNeedLevel(key);
    if (RoleLevel() >= level) return true;
    TipMessage(level);
    return false;
}

void OpenLevelController::TipMessage(int32_t level) {
    ShowMessage(kOpensAtLevel, {{"0", level}});
}

}  // namespace game
