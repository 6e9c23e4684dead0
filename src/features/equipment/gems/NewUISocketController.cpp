/*
 * Runs the socket page: the selected equipment slot decides which gems are listed, and the replies
 * to the sockets' requests end here in sounds, messages and list updates. OnStarted publishes the
 * page through instance(), by which the sockets reach it, and subscribes to their requests.
 * OnEnabled empties the chosen gems before a visit, and OnDisabled removes the chosen piece after
 * it. Combining is handed to another view by storing the gem's path as its target.
 */
#include "features/equipment/gems/NewUISocketController.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "features/equipment/EquipmentEffects.h"
#include "features/equipment/gems/GemCombination.h"
#include "features/equipment/gems/SocketingViewSocketButtonHandler.h"
#include "gamedata/Messages.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/slots/ItemFlight.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(SocketViewEquipController, m_SocketList)
DESCRIBE_MEMBERS(SocketGemUIListDataLookup)
DESCRIBE_MEMBERS(NewUISocketController, slotSelector, SocketSlotList, SocketGemSuccessSound, SocketRemoveSuccessSound,
                 GoToConvertClick, GoToShopClick, OnAutoInsetClick, OnAutoUninstallClick)

namespace {

using Socket = SocketingViewGemsToSocketSlot;

void ClearChosenGems() {
    // The list keeps an empty entry for each socket instead of being removed, because the sockets
    // address their entries by index.
    Blacksmith::Store(Socket::kChosenGems, List(std::vector<Value>(Blacksmith::kSockets)));
}

}  // namespace

// The search is case-sensitive, and the first match in the table's order wins. A bare name works
// like a path: "Weapon" alone also gives "2", which the sockets' GemType relies on.
std::string SocketViewEquipController::DataPathToEquipType(const std::string& path) {
    constexpr std::pair<const char*, const char*> kTypes[] = {
        {"Head", "1"}, {"Armor", "3"}, {"Weapon", "2"}, {"Brooch", "4"}, {"Medal", "5"}};
    for (const auto& [slot, type] : kTypes) {
        if (path.find(slot) != std::string::npos) return type;
    }
    Debug::Log("Socketview  SocketViewEquipController DataPathToEquipType Error path=={0}", path);
    return "0";
}

void SocketViewEquipController::OnPosClick(int slot) {
    Super::OnPosClick(slot);
    // The filter is built from the stored slot path, so this comes after the base class has
    // handled the click.
    RefreshGemList();
}

void SocketViewEquipController::RefreshGemList() {
    if (!HasStarted()) return;
    const auto slot = GetLookupData<std::string>(m_EquipPosTarget);
    if (slot.empty()) return Debug::LogError("SearchDataByID equipTarget is null");
    // The value is overwritten in place, so any other condition put last in the query would lose
    // its own. For a path with "Medal" it becomes "5".
    m_SocketList->PageSettings.at(0).InspectableFilter.Query.back().Value = DataPathToEquipType(slot);
    m_SocketList->ReDrawList();
}

Ref<NewUISocketController>& NewUISocketController::instance() {
    static Global<Ref<NewUISocketController>> page;
    return *page;
}

void NewUISocketController::OnStarted() {
    instance() = this;
    ListenToSockets(*this);
}

void NewUISocketController::OnEnabled() {
    ClearChosenGems();
    if (slotSelector) slotSelector->RefreshGemList();
    Blacksmith::Store("Frame", "enchant.socket");
}

void NewUISocketController::OnDisabled() {
    // MoveInto of a gem sets this mark and the reply resets it. The page may close before the
    // reply, so it is reset here as well.
    SetNeedPendingDestroy(false);
    EquipmentEffects::ClearDragCopies();
    Blacksmith::Store(Socket::kPiece, nullptr);
    Blacksmith::Store("Frame", nullptr);
}

void NewUISocketController::ShowInfo(const std::string& text) {
    ShowAlert(text);
}

void NewUISocketController::GoToCombineView(SocketingViewGemsToSocketSlot& socket) {
    if (socket.GemInventoryDataID().empty()) return;
    m_CurGem = &socket;
    // The target must be stored before the menu opens, because the combination reads its gem from
    // this path.
    Blacksmith::Store(GemCombination::kTarget, socket.GemInventoryDataID());
    GlobalMenuManager::Instance()->Open("NewCombine");
}

void NewUISocketController::GoToConvertClick() {
    GlobalMenuManager::Instance()->Open("GemConvertView");
}

void NewUISocketController::OnAutoUninstallClick() {
    // Sockets without a gem add 0, so prices of 100, 0 and 250 give 350. The flag is separate
    // because a sum of 0 can't tell a piece without gems from one whose gems cost nothing to
    // remove.
    int64_t price = 0;
    bool hasGems = false;
    for (const auto* socket : GetSceneObject().GetAllBelow<Socket>()) {
        price += socket->GetRemovalPrice();
        hasGems |= !socket->GemInventoryDataID().empty();
    }
    if (!hasGems) return;
    SocketingViewSocketButtonHandler::AskRemoval("ID_GEM_ASK_REMOVE_ALL", "res.gold.v", price,
                                                 {this, [this] { SocketSlotList->OnAutoUninstallClick(); }});
}

bool NewUISocketController::Report(const char* handler, const Lumox::Response& response, const char* failureId) {
    Debug::Log("[UISocketController]{0}: Socketing {1}!", handler, response.sucessful ? "done successfully" : "failed");
    // No message if the session has ended, because that shows its own.
    if (!response.sucessful && !response.dropped && !response.fatal) ShowTip(failureId);
    return response.sucessful;
}

void NewUISocketController::OnAutoInsetClick() {
    if (!DataLookup::GetLookupData<Value>(Socket::kPiece)) return ShowMessage(Blacksmith::kNoPieceChosen);
    SocketSlotList->OnAutoInsetClick();
}

void NewUISocketController::OnSocketResponse(const Lumox::Response& response) {
    SetNeedPendingDestroy(false);
    if (Report("OnRequestResponse", response, "ID_GEM_SOCKET_FAILED"))
        EquipmentEffects::PostSound(SocketGemSuccessSound);
    // This is done after a failure too: a socket with a stored choice doesn't count as empty, so a
    // leftover entry would keep it from accepting another gem.
    ClearChosenGems();
    SocketSlotList->OnSocketResponse();
    SocketSlotList->ReDrawList();
}

void NewUISocketController::OnRemoveSocketResponse(const Lumox::Response& response) {
    // Removal doesn't use the chosen gems, so there are no entries to clear here.
    if (Report("OnRemoveSocketResponse", response, "ID_GEM_REMOVE_FAILED"))
        EquipmentEffects::PostSound(SocketRemoveSuccessSound);
}

void NewUISocketController::OnOpenSocketResponse(const Lumox::Response& response) {
    Report("OnOpenSocketResponse", response, "ID_GEM_OPEN_FAILED");
}

}  // namespace game
