/*
 * Reads the player's own membership and both lists of applications from the server's data, and
 * passes each result on to the LegionModel. In the lists, an update replaces the rows and a merge
 * changes them. Applications sent by the player are keyed by alliance, received ones by applicant.
 */
#include "features/alliance/data/AllianceAccount.h"

#include "features/alliance/AllianceUtil.h"
#include "features/alliance/data/Reading.h"
#include "features/alliance/legion/LegionModel.h"

namespace game {

using namespace QZ;

void AllianceDonate::Read(const Value& obj) {
    ReadField(obj, "gold", Gold);
    ReadField(obj, "hc", HC);
    ReadField(obj, "times", Times);
}

void AllianceAccount::OnUpdate(const Value& obj) {
    ReadField(obj, "state", State);
    ReadField(obj, "aid", AllianceId);
    ReadField(obj, "joinTime", JoinTime);
    ReadField(obj, "applyTime", ApplyTime);
    ReadField(obj, "leaveTime", LeaveTime);
    TotalDonated.Read(Dot::Object("totalDonated", obj));
    ReadField(obj, "donateDegree", DonateDegree);
    // The current history is passed as the default, so an update without a list keeps it, while an
    // empty list clears it.
    History = AllianceUtil::ParseIntergerArray("history", obj, History);
    // Comes last, so that the model is given the account with all fields of this update already
    // read.
    LegionModel::GetInstance().SetAllianceAccount(*this);
}

// Resets only the donations and the history; the state, the alliance id and the times are left as
// they are.
void AllianceAccount::CleanUp() {
    TotalDonated = {};
    History.clear();
}

static void ReadOwnApply(AllianceApply& apply, const Value& obj) {
    ReadField(obj, "aid", apply.AllianceId);
    ReadField(obj, "uid", apply.Uid);
    ReadField(obj, "name", apply.Name);
    ReadField(obj, "applyTime", apply.ApplyTime);
}

// Reads the fields shared with the player's own applications first, then the applicant's details,
// which ReadOwnApply leaves at 0.
static void ReadApplicant(AllianceApply& apply, const Value& obj) {
    ReadOwnApply(apply, obj);
    ReadField(obj, "race", apply.Race);
    ReadField(obj, "donateDegree", apply.DonateDegree);
    ReadField(obj, "level", apply.Level);
}

void AllianceAccountApplies::OnUpdate(const Value& obj) {
    ReadKeyedRows(AccountApplies, obj, RowUpdate::Replace, &AllianceApply::AllianceId, ReadOwnApply);
    LegionModel::GetInstance().SetApplyItemDatas(AccountApplies);
}

void AllianceAccountApplies::OnMerge(const Value& obj) {
    ReadKeyedRows(AccountApplies, obj, RowUpdate::Merge, &AllianceApply::AllianceId, ReadOwnApply);
    LegionModel::GetInstance().SetApplyItemDatas(AccountApplies);
}

void AllianceDetailApplies::OnUpdate(const Value& obj) {
    // Keyed by uid because the applicants all address the same alliance, so its id couldn't tell
    // the rows apart.
    ReadKeyedRows(DetailApplies, obj, RowUpdate::Replace, &AllianceApply::Uid, ReadApplicant);
    LegionModel::GetInstance().SetAllianceApplys(DetailApplies);
}

void AllianceDetailApplies::OnMerge(const Value& obj) {
    ReadKeyedRows(DetailApplies, obj, RowUpdate::Merge, &AllianceApply::Uid, ReadApplicant);
    LegionModel::GetInstance().SetAllianceApplys(DetailApplies);
}

}  // namespace game
