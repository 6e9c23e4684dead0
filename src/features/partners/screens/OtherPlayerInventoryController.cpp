/*
 * Shows another player's team, with a model and a card for each position. OnAddToStack reads the
 * parameters and passes InitUI as the callback for when the data is ready. InitUI converts that
 * player's entry, stores it under one shared root in the data cache, and fills the cards from
 * there. It then starts a task that builds the models, which removal from the stack stops before
 * the models are destroyed.
 */
#include "features/partners/screens/OtherPlayerInventoryController.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/partners/OtherPlayerDataUtil.h"
#include "features/partners/SkillGrid.h"
#include "features/partners/UIBuddyShowItem.h"
#include "features/partners/view3d/InventoryView3DCharacterSpawner.h"
#include "gamedata/PlayerData.h"
#include "playerdata/widgets/DataLookup.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(OtherPlayerInventoryController, m_Buddys, m_BuddyCards, m_BuddyController, m_SkillGrid, OnPosClick)

static std::string GetPositionPath(size_t position) {
    return Format("{0}.buddyinventory.pos{1}", OtherPlayerDataUtil::kRoot, position);
}

void OtherPlayerInventoryController::ShowCheckHudByLocalData(int64_t uid, const std::string& type, const Table& data) {
    // Stored before the screen opens, because InitUI reads the player's entry from the cache by
    // uid.
    DataLookupsCache::Instance().CacheDataIgnoreNull(OtherPlayerDataUtil::GetPath(uid), data);
    GlobalMenuManager::Instance()->Open("OtherPlayerInventoryView",
                                        Table{{"uid", uid}, {"type", type}, {"data_type", "mirror"}, {"data", data}});
}

Task OtherPlayerInventoryController::OnAddToStack() {
    co_await Super::OnAddToStack();
    // These must be set before InitCheckOnly, since InitUI uses both uid and teamType.
    uid = Dot::Long("uid", mParam, 0);
    teamType = Dot::String("type", mParam, "normal");
    OtherPlayerDataUtil::InitCheckOnly(uid, teamType, Dot::String("data_type", mParam, "mirror"),
                                       Dot::Object("data", mParam), {this, &Self::InitUI});
}

void OtherPlayerInventoryController::InitUI() {
    const Value& entry = Dot::Find(OtherPlayerDataUtil::GetPath(uid), GetPlayerData());
    // Replaced, not merged, so that no data of the previously shown player remains.
    DataLookupsCache::Instance().SetCache(OtherPlayerDataUtil::kRoot,
                                          OtherPlayerDataUtil::OtherPlayerData(entry, teamType), true);
    m_BuddyController->SetActive(true);
    SetShown(m_SkillGrid, true);
    for (size_t position = 0; position < m_BuddyCards.size(); ++position) {
        // The buddyid is itself a path to the hero's data. The braces ask for what it points to;
        // for an empty position that isn't a table, so the card is hidden.
        const auto hero = DataLookup::GetLookupData<Value>("{" + GetPositionPath(position) + ".buddy.buddyid}");
        SetShown(m_BuddyCards[position], hero.As<Table>() != nullptr);
        if (hero.As<Table>()) m_BuddyCards[position]->ShowUI(*hero.As<Table>());
    }
    StartInitBuddysAsync();
}

void OtherPlayerInventoryController::OnPosClick(int32_t position) {
    m_SkillGrid->RenderBuddySkillPanel(GetPositionPath(position), position);
}

void OtherPlayerInventoryController::StartInitBuddysAsync() {
    // Stops an earlier build first, so that two tasks don't fill the same slots.
    DistroyBuddys();
    building = StartTask(InitBuddys());
}

Task OtherPlayerInventoryController::InitBuddys() {
    for (const Ref<InventoryView3DCharacterSpawner>& slot : m_Buddys) {
        // The models are built one after another, and each is shown as soon as it is ready.
        co_await slot->InitCharacterAsync();
        slot->ShowCharacter();
    }
}

void OtherPlayerInventoryController::DistroyBuddys() {
    // Stopped before the models go; a task still running could create a new one in a slot that has
    // just been emptied.
    building.Stop();
    for (const Ref<InventoryView3DCharacterSpawner>& slot : m_Buddys) slot->DestroyCharacter();
}

Task OtherPlayerInventoryController::OnRemoveFromStack() {
    DistroyBuddys();
    co_await Super::OnRemoveFromStack();
    // Last, because the base class still needs this object while it is awaited above.
    DestroySelf();
}

}  // namespace game
