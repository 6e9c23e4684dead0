/*
 * Sends the wing requests and feeds their replies into the player's data: first into the typed
 * data, then into the lookup cache. The static queries find the manager through the hub, so that
 * callers need no instance.
 */
#include "playerdata/wings/WingManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(WingManager)

namespace {

void MergeDataHandler(const Value& result) {
    // Without a result there is nothing to merge, and the data stays as it was.
    if (!result) return;
    GameDataLumoxManager::Instance().ProcessIncomingData(result, true);
    DataLookupsCache::Instance().CacheData(result);
}

WingAPI::DataHandler ReportThenMerge(const Action<bool>& callback) {
    return [callback](const Value& result) {
        // The callback runs before the merge, so it still sees the old wing data. Train does it
        // the other way round.
        callback(bool(result));
        MergeDataHandler(result);
    };
}

const WingList* FindWings() {
    const auto* manager = Lumox::Hub::Instance().GetManager<WingManager>();
    // Null also if the manager has no List yet, as before Initialize.
    return manager ? manager->List.get() : nullptr;
}

}  // namespace

void WingManager::Initialize(const Lumox::Config&) {
    List = GameDataLumoxManager::Instance().Register<WingList>(WingListDataId);
}

void WingManager::OnLoggedIn() {
    if (!Lumox::LoginManager::Instance().LoginData().Remove("wingData"))
        Debug::LogWarning("WingManager.OnLoggedIn: wingData not found in LoginData");
}

void WingManager::Equip(int32_t id, const Action<bool>& callback) {
    Api.Equip(id, ReportThenMerge(callback));
}

void WingManager::Uninstall(int32_t id, const Action<bool>& callback) {
    Api.Uninstall(id, ReportThenMerge(callback));
}

void WingManager::Train(int32_t id, const Action<int32_t>& callback) {
    Api.Train(id, [callback](const Value& result) {
        MergeDataHandler(result);
        // A bare confirmation changes nothing on the screen, so it needs the message of an ordinary training.
        const bool isBareConfirmation = result && !Dot::Find("wingData", result);
        // A critical of 2 in wingData gives 2, a reply without wingData gives 1, and wingData
        // without critical gives 0.
        callback(Dot::Integer("wingData.critical", result, isBareConfirmation ? 1 : 0));
    });
}

CombatAttributes WingManager::GetAllAttrValue() {
    const WingList* wings = FindWings();
    return wings ? wings->GetAllAttrValue() : WingList().GetAllAttrValue();
}

int32_t WingManager::GetWingNum(const TemplateId& modelId) {
    const WingList* wings = FindWings();
    // An id that is not a number gives 0 here, without the error that the list logs for an unknown
    // model.
    return wings && modelId.Number() ? wings->GetWingNum(*modelId.Number()) : 0;
}

}  // namespace game
