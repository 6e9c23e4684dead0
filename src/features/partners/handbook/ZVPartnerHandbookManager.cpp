/*
 * Connects the handbook screens' actions with the server and the local list. Moves of partners
 * show at once: the request goes out, the list changes and is marked dirty, and a failed reply
 * restores the former cards. Unlocks and break-throughs change nothing locally until the reply has
 * been processed. Initialize must run before the other methods, since they use the list that it
 * registers.
 */
#include "features/partners/handbook/ZVPartnerHandbookManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "ui/common/messages/Notices.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVPartnerHandbookManager)

void ZVPartnerHandbookManager::Initialize(const Lumox::Config&) {
    auto& tree = GameDataLumoxManager::Instance();
    TheHandbookList = tree.Register<HandbookList>(ListDataId);
    // The member has the same name as its type and hides it in here, hence the "game::".
    UnLockFlag = tree.Register<game::UnLockFlag>(UnLockFlagId);
    BreakThroughFlag = tree.Register<game::BreakThroughFlag>(BreakThroughId);
}

void ZVPartnerHandbookManager::GetHandbookList() {
    Api.GetHandbookList(-1, {this, &Self::FetchDataHandler});
}

void ZVPartnerHandbookManager::TakeTheField(const std::string& heroId, int32_t type, int32_t position) {
    // TakeBackIfRefused copies the cards when it is called, so it must come before Place.
    // Afterwards, it would save the changed cards and restore nothing.
    Api.TakeTheField(heroId, type, position, TakeBackIfRefused());
    TheHandbookList->Place(heroId, type, position);
    GameDataLumoxManager::Instance().SetDirty(ListDataId);
}

void ZVPartnerHandbookManager::QuitTheField(const std::string& heroId, int32_t type, int32_t position) {
    Api.QuitTheField(heroId, type, position, TakeBackIfRefused());
    TheHandbookList->TakeOff(heroId);
    GameDataLumoxManager::Instance().SetDirty(ListDataId);
}

void ZVPartnerHandbookManager::TransferField(const std::string& heroId, int32_t fromType, int32_t toType,
                                             int32_t fromPosition, int32_t toPosition) {
    Api.TransferField(heroId, fromType, toType, fromPosition, toPosition, TakeBackIfRefused());
    // Place itself clears the partner's old card, so the "from" values only matter to the request.
    TheHandbookList->Place(heroId, toType, toPosition);
    GameDataLumoxManager::Instance().SetDirty(ListDataId);
}

void ZVPartnerHandbookManager::UnLockCardPosition(int32_t type, int32_t position) {
    Api.UnLockCardPosition(type, position, FetchResult("mannualInfo.unlock.unlock"));
}

void ZVPartnerHandbookManager::BreakThrough(int32_t type) {
    Api.BreakThrough(type, FetchResult("mannualInfo.breakThrough.break"));
}

PartnerHandbookApi::DataHandler ZVPartnerHandbookManager::FetchResult(const char* flagPath) {
    const auto onReply = [this, flagPath](const Value& data) {
        FetchDataHandler(data);
        // The request class shows errors, but the server can also refuse without one.
        const bool isRefused = data && !Dot::Bool(flagPath, data, true);
        if (isRefused) ShowTip("ID_LUMOX_ERROR_UNKNOWN");
    };
    return {this, onReply};
}

PartnerHandbookApi::DataHandler ZVPartnerHandbookManager::TakeBackIfRefused() {
    std::vector<std::pair<HandbookPtr, std::vector<HandbookCardData>>> formerCards;
    // Keeps the pointer to each book but a copy of its cards, so that the old cards can go back
    // into the same objects that screens hold.
    for (const HandbookPtr& book : TheHandbookList->Handbooks) formerCards.emplace_back(book, book->CardsInfo);
    const auto onReply = [this, formerCards](const Value& data) {
        FetchDataHandler(data);
        // A reply with data needs no restoring. After a disconnect, the former cards no longer
        // matter and no new request should go out.
        if (data || State != Lumox::SubSystemState::Connected) return;
        for (const auto& [book, cards] : formerCards) book->CardsInfo = cards;
        GameDataLumoxManager::Instance().SetDirty(ListDataId);
        // The restored cards may include another change that will be refused.
        GetHandbookList();
    };
    return {this, onReply};
}

void ZVPartnerHandbookManager::FetchDataHandler(const Value& data) {
    // Leaves the list untouched on a failed request; restoring cards is up to the handler of
    // TakeBackIfRefused.
    if (!data) return Debug::LogWarning("Handbook Data is null");
    GameDataLumoxManager::Instance().ProcessIncomingData(data, false);
}

void ZVPartnerHandbookManager::MergeDataHandler(const Value& data) {
    if (data) GameDataLumoxManager::Instance().ProcessIncomingData(data, true);
}

}  // namespace game
