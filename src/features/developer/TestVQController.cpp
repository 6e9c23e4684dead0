/*
 * Gives the player resources, partner experience and a gift at the press of a button, and shows a
 * tip once the request has succeeded. The xp, hc and gold buttons share AddResource, which turns
 * an amount into a new total, while partners and the gift have requests of their own. The panel
 * puts itself into a global reference when it is created and destroys itself when it leaves the
 * stack.
 */
#include "features/developer/TestVQController.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/Ref.h"
#include "engine/base/text/Numbers.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/alliance/AllianceUtil.h"
#include "features/equipment/InventoryManager.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/tree/DataLookupLumoxManager.h"
#include "playerdata/tree/ResourcesManager.h"
#include "scenes/UIControllerBase.h"
#include "service/Response.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include <algorithm>
#include <limits>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(TestVQController, Name, NameShadow, OnUpgradeClick, OnAddHcClick, OnAddGoldClick,
                 OnPartnerUpgradeClick, OnGiftClick, OnFirstCombatClick)

static Global<Ref<TestVQController>> instance;

TestVQController* TestVQController::Instance() {
    return instance->Get();
}

void TestVQController::OnCreated() {
    Super::OnCreated();
    *instance = this;
}

Task TestVQController::OnAddToStack() {
    const std::string uid = ToText(AllianceUtil::GetLocalUid());
    Name->SetText(uid);
    NameShadow->SetText(uid);
    co_await Super::OnAddToStack();
}

// The panel is destroyed here and the base class isn't called, so it isn't kept for another
// opening.
Task TestVQController::OnRemoveFromStack() {
    DestroySelf();
    co_return;
}

Value TestVQController::GetHeroStats(int32_t heroId) {
    // Hero 12 is looked up at "heroStats.12". Anything but a table at that path counts as not
    // found.
    const std::string path = "heroStats." + ToText(heroId);
    const Value hero = Dot::Find(path, GetPlayerData());
    if (hero.As<Table>()) return hero;
    Debug::LogError("HeroPortraitController: heroStats not found, dataId = {0}", path);
    return {};
}

/// Shows the given text after a success, otherwise the error.
static Action<Lumox::Response&> ThenConfirm(const std::string& textId) {
    // The text id is captured by value because the response can arrive after the click handler and
    // its strings are gone.
    return [textId](Lumox::Response& response) {
        if (!eResponseCodeUIExtensions::CheckAndShowModal(response)) return;
        ShowTip(textId);
    };
}

static void AddResource(const std::string& type, int32_t amount, const std::string& textId) {
    // The request sets a total, so the amount is added here. The owned part is lowered first to
    // keep the sum within int32_t: for 5'000'000 the limit is 2'142'483'647, so owning more than
    // that gives exactly 2'147'483'647. The amount must not be negative, or the subtraction itself
    // would overflow.
    const int32_t owned =
        std::min(BalanceResourceUtil::GetResValue(type), std::numeric_limits<int32_t>::max() - amount);
    Lumox::ResourcesManager::Instance().SetResRPC(type, owned + amount, ThenConfirm(textId));
}

void TestVQController::OnUpgradeClick() {
    AddResource("xp", 5'000'000, "ID_CHEAT_XP_DONE");
}

void TestVQController::OnAddHcClick() {
    AddResource("hc", 10'000, "ID_CHEAT_HC_DONE");
}

void TestVQController::OnAddGoldClick() {
    AddResource("gold", 100'000, "ID_CHEAT_GOLD_DONE");
}

void TestVQController::OnPartnerUpgradeClick() {
    // The amount itself is sent, not a total as in AddResource, so nothing is read or capped
    // first.
    DataLookupLumoxManager::Instance().PostOnce("/userres/debugAddBuddyXp", {{"xp", 5'000'000}},
                                                ThenConfirm("ID_CHEAT_PARTNERS_DONE"));
}

void TestVQController::OnGiftClick() {
    InventoryManager::Instance().AddItemToInv("5019", 1, [](bool isAdded) {
        // The callback gets only a bool and no response to examine, so a failure is shown with the
        // unknown code.
        if (!isAdded) return eResponseCodeUIExtensions::ShowErrorModal(Lumox::eResponseCode::Unknown);
        ShowTip("ID_CHEAT_GIFT_DONE");
    });
}

void TestVQController::OnFirstCombatClick() {
    Close();
    UIControllerBase::PrepareFirstCombat();
}

}  // namespace game
