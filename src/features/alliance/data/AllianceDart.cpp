/*
 * Reads the server's data on supply carts, robberies and requests for help into the nodes that
 * hold it. Most fields go through ReadField, so a key missing from an update keeps its former
 * value. Carts and help requests are keyed rows whose objects are reused across updates, while
 * robbery targets are created anew with each list. AllianceHelpApplyInfo alone tells partial
 * updates from full ones; the other nodes inherit an OnMerge that calls OnUpdate. Which cart
 * counts as current follows from the carts' own State.
 */
#include "features/alliance/data/AllianceDart.h"

#include "features/alliance/data/Reading.h"
#include "gamedata/templates/constants/GameStringValue.h"

namespace game {

using namespace QZ;

/// The best grade is 1; unknown grades are sorted after all others.
static int32_t GetGradeIndex(const std::string& grade) {
    const int32_t* index = GameStringValue::DartIndexDic.Find(grade);
    if (!index) Debug::LogWarning("sort DartIndex<0");
    return index ? *index : INT32_MAX;
}

static void ReadAwards(const Value& obj, std::vector<ShowItemData>& awards) {
    // Without an award list the former awards stay, which matters for carts, whose rows are
    // reused. An empty list does clear them.
    const auto* entries = Dot::Find("award", obj).As<List>();
    if (!entries) return;
    awards.clear();
    for (const Value& entry : *entries) awards.emplace_back().SetData(entry);
}

void AllianceDartConfig::OnUpdate(const Value& obj) {
    ReadField(obj, "transferDartTimeLimit", TransferDartTimeLimit);
    ReadField(obj, "attackRedNameLevelLimit", AttackRedNameLevelLimit);
    ReadField(obj, "robArenaRankLimit", RobArenaRankLimit);
}

void AllianceDartData::OnUpdate(const Value& obj) {
    ReadField(obj, "dartState", DartState);
    ReadField(obj, "state", State);
    ReadField(obj, "haveEscortAndRobTimes", HaveEscortAndRobTimes);
}

std::shared_ptr<TransferDartMember> AllianceTransferDartInfo::GetCurrentDart() const {
    // At most one cart is expected to be Received; if there were more, the first in Members would
    // win.
    return FindRow(Members, &TransferDartMember::State, eAllianceTransferState::Received);
}

std::string AllianceTransferDartInfo::GetCurrentDartId() const {
    const auto cart = GetCurrentDart();
    return cart ? cart->Id : "";
}

int32_t AllianceTransferDartInfo::GetCurrentDartIndex() const {
    const auto cart = GetCurrentDart();
    // The search compares pointers and must succeed, because the cart was just taken from Members.
    // A result of 0 can mean the first cart or no cart, so callers that need the difference must
    // test GetCurrentDart().
    return cart ? static_cast<int32_t>(std::ranges::find(Members, cart) - Members.begin()) : 0;
}

void AllianceTransferDartInfo::SetCurrentDartState(eAllianceTransferState state) {
    // Any state other than Received ends the cart's role as current cart: the GetCurrent methods
    // no longer find it, and a second call logs the warning.
    if (const auto cart = GetCurrentDart()) cart->State = state;
    else Debug::LogWarning("SetCurrentDartState fail");
}

static void ReadCart(TransferDartMember& cart, const Value& obj) {
    // ReadKeyedRows has already set Id from the entry's name, so an entry without "id" still gives
    // a usable row.
    ReadField(obj, "id", cart.Id);
    ReadField(obj, "dartName", cart.DartName);
    ReadField(obj, "targetScene", cart.TargetScene);
    ReadField(obj, "npcName", cart.TargetNpc);
    ReadAwards(obj, cart.Award);
    ReadField(obj, "transferState", cart.State);
}

void AllianceTransferDartInfo::OnUpdate(const Value& obj) {
    ReadField(obj, "info.transferEndTs", TransferEndTs);
    ReadField(obj, "info.nextRefreshTs", NextRefreshTs);
    ReadField(obj, "info.haveFreeRefreshNum", HaveFreeRefreshNum);
    // Unlike the fields above, a missing rate falls back to 0 instead of keeping its value.
    AdditionRate = Dot::Single("info.additionRate", obj, 0);

    const auto* carts = Dot::Find("list", obj).As<Table>();
    // The info fields above are already updated at this point; only the carts stay as they were.
    if (!carts) return Debug::LogWarning("alliance.transferDart.list = null");
    // The server sends either a complete list of new carts or only the carts that have changed.
    const bool isNewOffer = carts->Size() >= kCartCount;
    ReadKeyedRows(Members, *carts, isNewOffer ? RowUpdate::Replace : RowUpdate::Merge, &TransferDartMember::Id,
                  ReadCart);
    // A partial update isn't sorted, so the carts keep their positions and GetCurrentDartIndex
    // stays the same when only a state changes. For a new offer, descending indexes put the best
    // grade last: 1, 3, 2 becomes 3, 2, 1.
    if (isNewOffer)
        std::ranges::stable_sort(Members, std::greater(),
                                 [](const auto& cart) { return GetGradeIndex(cart->DartName); });
    // A merge appends carts with unknown ids, so one new id on top of three carts gives four. This
    // is only logged; no cart is dropped.
    if (Members.size() > kCartCount) Debug::LogWarning("tranferDart Members.count={0}", Members.size());
}

void AllianceRobDartInfo::OnUpdate(const Value& obj) {
    const auto* targets = Dot::Find("list", obj).As<List>();
    if (!targets) return;
    Members.clear();
    for (const Value& entry : *targets) {
        if (!entry) continue;
        RobDartMember& target = *Members.emplace_back(std::make_shared<RobDartMember>());
        ReadField(entry, "uid", target.Uid);
        ReadField(entry, "dartId", target.DartId);
        ReadField(entry, "dartName", target.DartName);
        ReadField(entry, "targetScene", target.TargetScene);
        ReadField(entry, "portrait", target.Portrait);
        ReadField(entry, "qualityLevel", target.QualityLevel);
        ReadField(entry, "playerLevel", target.PlayerLevel);
        ReadField(entry, "playerName", target.PlayerName);
        ReadAwards(entry, target.Award);
    }
    // Ascending indexes put the best grade first, the reverse of the transfer list. Targets of the
    // same grade keep the server's order.
    std::ranges::stable_sort(Members, {}, [](const auto& target) { return GetGradeIndex(target->DartName); });
}

static void ReadHelper(EscortHelper& helper, const Value& obj) {
    ReadField(obj, "uid", helper.Uid);
    ReadField(obj, "inviteId", helper.InviteId);
    ReadField(obj, "playerLevel", helper.PlayerLevel);
    ReadField(obj, "playerName", helper.PlayerName);
    ReadField(obj, "portrait", helper.Portrait);
    ReadField(obj, "qualityLevel", helper.QualityLevel);
}

static void ReadAskedMember(ApplyHelpNode& member, const Value& obj) {
    ReadHelper(member, obj);
    ReadField(obj, "state", member.State);
}

void AllianceApplyHelpInfo::OnUpdate(const Value& obj) {
    ReadField(obj, "info.haveApplyNum", HaveApplyNum);
    const auto* members = Dot::Find("list", obj).As<Table>();
    if (!members) return Debug::LogWarning("find alliance.applyHelp.list fail");
    // OnMerge leads here too, so a partial list also replaces all rows, and members that it lacks
    // disappear.
    ReadKeyedRows(ApplyHelpList, *members, RowUpdate::Replace, &EscortHelper::Uid, ReadAskedMember);
}

static void ReadHelpRequest(HelpApplyNode& request, const Value& obj) {
    ReadHelper(request, obj);
    ReadField(obj, "dartName", request.DartName);
    // The award is a single table here, not a list as for carts. Without it, a reused row keeps
    // its former award.
    if (const auto* award = Dot::Find("award", obj).As<Table>()) request.Award.SetData(*award);
    else Debug::LogWarning("helpApply awardObj==null");
}

void AllianceHelpApplyInfo::OnUpdate(const Value& obj) {
    ReadField(obj, "info.haveHelpNum", HaveHelpNum);
    if (const auto* requests = Dot::Find("list", obj).As<Table>())
        ReadKeyedRows(HelpApplyList, *requests, RowUpdate::Replace, &EscortHelper::Uid, ReadHelpRequest);
}

void AllianceHelpApplyInfo::OnMerge(const Value& obj) {
    ReadField(obj, "info.haveHelpNum", HaveHelpNum);
    // Requests that the partial list doesn't name stay, and a null entry removes the request with
    // that uid.
    ReadKeyedRows(HelpApplyList, Dot::Object("list", obj), RowUpdate::Merge, &EscortHelper::Uid, ReadHelpRequest);
}

}  // namespace game
