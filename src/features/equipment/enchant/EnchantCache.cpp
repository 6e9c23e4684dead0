#include "features/equipment/enchant/EnchantCache.h"

#include "core/json/JSON.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "features/equipment/Blacksmith.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/BalanceResourceUtil.h"
#include "playerdata/tree/DataLookupLumoxManager.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "service/Hub.h"
#include "ui/framework/screens/LoadingSpinner.h"
#include "ui/framework/stack/InputBlockerManager.h"

namespace game {

using namespace QZ;

static constexpr char kGold[] = "res.gold.v";

EnchantCache& EnchantCache::Instance() {
    static Global<EnchantCache> cache(Lifetime::Account);
    return *cache;
}

void EnchantCache::Raise(const std::string& inventoryId, int32_t toLevel, int32_t cost) {
    const std::string piece = "inventory." + inventoryId;
    const auto before = Enchantment::Read(piece);
    if (!before) return Debug::LogError("find enchantMents fail id={0}", inventoryId);
    saved.try_emplace(piece, *before);
    levels.Set(inventoryId, toLevel);
    spentGold += cost;
    before->RaisedTo(toLevel).Write(piece);
    Blacksmith::Store(kGold, BalanceResourceUtil::GetUserGold() - cost);
}

void EnchantCache::Save(UIServerRequest& request, const Delegate<void(bool)>& onSettled) {
    if (levels.Empty()) return onSettled(true);
    waiting.Add(onSettled);
    if (std::exchange(isSaving, true)) return;
    api = "/" + request.API;
    parameter = request.parameters.at(0).name;
    Send();
}

void EnchantCache::Send() {
    InputBlockerManager::Instance().Block(InputBlockReason::UI_SERVER_REQUEST, 30);
    LoadingSpinner::Show();
    DataLookupLumoxManager::Instance().Post(
        api, {{parameter, JSON::Stringify(levels).value_or("")}}, [](Lumox::Response& response) {
            LoadingSpinner::Hide();
            InputBlockerManager::Instance().UnBlock(InputBlockReason::UI_SERVER_REQUEST);
            if (!response.dropped) Instance().OnResponse(response);
        });
}

void EnchantCache::OnResponse(const Lumox::Response& response) {
    constexpr int32_t kNotSaved = 902079;
    if (response.sucessful) return Settle(true);
    if (response.fatal) {
        *this = {};
        return Lumox::Hub::Instance().FatalError(response.localizedError());
    }
    ShowMessage(kNotSaved, {}, [](int32_t button) {
        EnchantCache& cache = Instance();
        if (!cache.isSaving) return;
        if (button == 0) cache.Send();
        else cache.Undo();
    });
}

void EnchantCache::Undo() {
    for (const auto& [piece, enchantment] : saved) enchantment.Write(piece);
    Blacksmith::Store(kGold, BalanceResourceUtil::GetUserGold() + spentGold);
    Settle(false);
}

void EnchantCache::Settle(bool isSaved) {
    const EnchantCache settled = std::exchange(*this, {});
    settled.waiting(isSaved);
}

}  // namespace game
