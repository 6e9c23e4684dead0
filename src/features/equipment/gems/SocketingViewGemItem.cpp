/*
 * Moves gems between the socket page's list and the sockets of the chosen piece. MoveInto, after a
 * flight, or OnGemInset, at once, stores the gem's path in the socket's selection entry, from
 * which socketRequest takes the gem; the page empties the entry when the reply arrives. A socket
 * draws itself in UpdateEquipment from the piece's data, not from the choice, so a gem appears
 * there only once the data has changed. Removing and opening use the requests on the socket's
 * buttons.
 */
#include "features/equipment/gems/SocketingViewGemItem.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SetShown.h"
#include "features/equipment/Blacksmith.h"
#include "features/equipment/gems/NewUISocketController.h"
#include "features/equipment/gems/SocketWidgets.h"
#include "gamedata/Messages.h"
#include "playerdata/widgets/TooltipHooks.h"
#include "playerdata/widgets/items/UIImageDataLookup.h"
#include "playerdata/widgets/items/UIItemLvlDataLookup.h"
#include "playerdata/widgets/labels/UILabelDataLookup.h"
#include "playerdata/widgets/slots/ItemFlight.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(SocketingViewGemItem)
DESCRIBE_MEMBERS(SocketingViewGemsToSocketSlot, SlotIndex, socketRequest, OpenSocketButton, UnsocketGemButton,
                 AddGemNotice, LevelUpArrow, Extra)

using Socket = SocketingViewGemsToSocketSlot;
static constexpr char kNoPiece[] = "ID_GEM_NO_EQUIPMENT";

std::string SocketingViewGemItem::FindObjection() const {
    if (!GetLookupData<Value>(Socket::kPiece)) return kNoPiece;
    const auto attribute = GetLookupData<std::string>(FinalDataID() + ".attribute");
    // A piece takes only one gem per attribute, so the gem is compared with each filled socket.
    // OwnerList needs no check, because FindAvailableSlot returns before asking for an objection
    // if there is none.
    for (const auto& slot : OwnerList->GetSelectionSlots()) {
        const auto* socket = dynamic_cast<const Socket*>(slot.Get());
        if (!socket || socket->GemInventoryDataID().empty()) continue;
        const Value socketed = GetLookupData<Value>(socket->GemToSocketSlotFullDataID() + ".gemInfo.attribute");
        if (socketed && socketed.ToText() == attribute) return "ID_GEM_SAME_ATTRIBUTE";
    }
    return "";
}

void SocketingViewGemItem::TellObjection(const std::string& textId, Gesture gesture) const {
    if (textId == kNoPiece && gesture == Gesture::Drag) return ShowMessage(Blacksmith::kNoPieceChosen);
    // The wording depends on the gesture: if no socket is free, a click shows ID_GEM_SOCKETS_FULL
    // and a drag ID_GEM_NO_SOCKET.
    const bool areFull = textId == kNoFreeSlot && gesture == Gesture::Click;
    NewUISocketController::ShowInfo(Localizer::GetString(areFull ? "ID_GEM_SOCKETS_FULL" : textId));
}

bool SocketingViewGemItem::CheckType() const {
    constexpr int32_t kWrongType = 902084;
    if (TypeEquals(Socket::GemType())) return true;
    ShowMessage(kWrongType);
    return false;
}

UIBindableItemDataLookup* SocketingViewGemItem::MoveInto(UIBindableItemDataLookup& slot, Gesture gesture) {
    const Ref socket = dynamic_cast<Socket*>(&slot);
    // Sockets inherit this method, so the check of IsSelectionSlot keeps a socketed gem from being
    // moved to another socket.
    if (!socket || IsSelectionSlot || (gesture == Gesture::Click && !CheckType())) return nullptr;
    // The state is shared by the items: until the flight ends, CanBeChosen refuses other gems, and
    // sockets ignore a double click.
    GetItemSlotState().isInTransition = true;
    SetNeedPendingDestroy(true);
    // The last gem of a stack disappears from the list at once, while a stack of 3 stays visible.
    if (CurrentQuantityNum() <= 1) SetForceEmpty(true);
    // The callback runs after the flight, so it holds the socket by Ref and the gem's path by
    // value and doesn't use this item, which may have changed by then. If no request is sent, no
    // reply will reset the pending mark, so the callback does it.
    DefferedInteraction(&slot, [socket, gem = FinalDataID()] {
        GetItemSlotState().isInTransition = false;
        // If the page was closed during the animation, don't send the request.
        if (socket && socket->ActiveInHierarchy()) Blacksmith::Store(socket->SelectionDataID(), gem);
        else SetNeedPendingDestroy(false);
    });
    return &slot;
}

/// Only one gem of the stack flies.
void SocketingViewGemItem::PrepareFlyingCopy(UIBindableItemDataLookup& copy) {
    // The cast is unchecked: the copy must be an item of this class or, as for sockets, of a
    // derived one.
    const auto& quantity = static_cast<SocketingViewGemItem&>(copy).QuantityLabel;
    if (quantity) Destroy(&quantity->GetSceneObject());
}

bool SocketingViewGemItem::OnGemInset() {
    const auto* socket = CanBeChosen() ? dynamic_cast<Socket*>(FindAvailableSlot(Gesture::Click)) : nullptr;
    if (!socket || !CheckType()) return false;
    // Once the path is stored, the socket no longer counts as empty, so the next gem finds a
    // different one without waiting for the reply.
    Blacksmith::Store(socket->SelectionDataID(), FinalDataID());
    return true;
}

// The socket

void Socket::OnStarted() {
    IsSelectionSlot = true;
    // The inventory is included because the gem's level and quality are stored there and not in
    // the piece, so a change to them redraws the socket as well.
    dataIDList = {SelectionDataID(), kPiece, "inventory"};
    Super::OnStarted();

    // The part in braces is replaced by the path stored there. If the piece's entry holds
    // "inventory.12", the parameter is read from "inventory.12.inventory_id", so the request
    // carries the id and not the path.
    const ServerParameter piece{"inventoryId", "", "{" + std::string(kPiece) + "}.inventory_id"};
    const ServerParameter number{"slotNum", ToText(SlotIndex), ""};
    OpenSocketButton->parameters = {piece, number};
    UnsocketGemButton->parameters = {piece, number};
    socketRequest->parameters = {piece, number, {"gemId", "", "{" + SelectionDataID() + "}.inventory_id"}};
    socketRequest->SetDefaultDataID(SelectionDataID());
}

int32_t Socket::GemType() {
    const auto type = GetLookupData<std::string>("{" + std::string(kPiece) + "}.equipment_type");
    if (type.empty()) return 0;
    // The type is either a number or the name of a slot.
    if (const auto number = ParseInt32(type)) return *number;
    // "Weapon" gives 2. A name that isn't in the table gives 0, the same as no piece.
    return ParseInt32(SocketViewEquipController::DataPathToEquipType(type)).value_or(0);
}

std::string Socket::GemToSocketSlotFullDataID() const {
    return "{" + std::string(kPiece) + "}.slot[" + ToText(SlotIndex) + "]";
}

std::string Socket::SelectionDataID() const {
    return Format("{0}[{1}]", kChosenGems, SlotIndex);
}

std::string Socket::GemInventoryDataID() const {
    const auto id = GetLookupData<std::string>(GemToSocketSlotFullDataID() + ".gem_id");
    // The piece stores only the gem's id; an id of 41 becomes the path "inventory.41".
    return id.empty() ? "" : "inventory." + id;
}

int32_t Socket::GemLevel() const {
    return Dot::Integer("level", GetLookupData<Value>(GemInventoryDataID()), 0);
}

int32_t Socket::GetRemovalPrice() const {
    return GetLookupData<int32_t>(GemToSocketSlotFullDataID() + ".gemInfo.unsocketGold");
}

bool Socket::ShowEmpty() const {
    // A gem that is chosen but not yet confirmed also occupies the socket, so no second gem is
    // sent there while the request is running.
    return GemInventoryDataID().empty() && !GetLookupData<Value>(SelectionDataID());
}

void Socket::SetInFlyingState(bool isFlying) {
    flying = isFlying;
    // When the flag is cleared, this catches up on changes skipped during the flight; when it is
    // set, the call returns at once.
    UpdateEquipment();
}

void Socket::OnLookupUpdate(const std::string&, const Value&) {
    if (!IsDragClone()) UpdateEquipment();
}

void Socket::UpdateEquipment() {
    if (flying) return;
    const Value record = GetLookupData<Value>(GemToSocketSlotFullDataID());
    const std::string gem = GemInventoryDataID();
    // A record without "open" counts as open. Without a record the socket is locked but offers no
    // button for opening it; that needs a record in which "open" is false.
    const bool isOpen = record && Dot::Bool("open", record, true);
    SetLocked(!isOpen);
    ShowGem(gem);
    Extra->SetDefaultDataID(gem.empty() ? "" : gem + ".inventory_id");
    SetShown(Extra, !gem.empty());
    SetShown(OpenSocketButton, record && !isOpen);
    SetShown(UnsocketGemButton, !gem.empty());
    SetShown(AddGemNotice, isOpen && gem.empty());
    // The arrow is shown up to level 9 and disappears at level 10.
    SetShown(LevelUpArrow, !gem.empty() && GemLevel() < kTopGemLevel);
}

void Socket::ShowGem(const std::string& gem) {
    Image->SetDefaultDataID(gem.empty() ? "" : gem + ".economy_id");
    if (LvlBorder) LvlBorder->SetDefaultDataID(gem.empty() ? "" : gem + ".qualityLevel");
}

void Socket::PrepareFlyingCopy(UIBindableItemDataLookup& copy) {
    Super::PrepareFlyingCopy(copy);
    static_cast<Socket&>(copy).ShowGem(GemInventoryDataID());
}

void Socket::FlyTrail() {
    const Ref page = NewUISocketController::instance();
    if (!page || GemInventoryDataID().empty()) return;
    // If the list has no cell for the gem, there is no flight, but UnSocketGem still sends the
    // request.
    if (auto* cell = page->SocketSlotList->GetUnSocketTargetItem(GemInventoryDataID())) FlyAnim(*cell);
}

void Socket::UnSocketGem() {
    // The flight comes first, while the socket still has the gem's path by which the target cell
    // is found.
    FlyTrail();
    UnSocketGemNoFly();
}

bool Socket::UnSocketGemNoFly() {
    if (!GemInventoryDataID().empty()) UnsocketGemButton->SendRequest();
    return true;
}

std::string Socket::PrepareTooltip() {
    if (const Ref page = NewUISocketController::instance()) page->m_CurGem = this;
    return GemInventoryDataID();
}

void Socket::GotoGemCombine() {
    // An empty socket has level 0 and takes this way too, but GoToCombineView ignores it. A gem of
    // the top level can't be improved, so its tooltip is shown instead.
    if (GemLevel() < kTopGemLevel) return OnDoubleClickSelection();
    GetTooltipHooks().showSlotItem(*this);
    AddLoadListener();
}

void Socket::OnToolTipSelection() {
    if (!GetItemSlotState().isInTransition) UnSocketGem();
}

void Socket::OnDoubleClickSelection() {
    const Ref page = NewUISocketController::instance();
    // Opening another view during a flight could hide the socket, and the callback in MoveInto
    // would then drop the player's choice.
    if (page && !GetItemSlotState().isInTransition) page->GoToCombineView(*this);
}

}  // namespace game
