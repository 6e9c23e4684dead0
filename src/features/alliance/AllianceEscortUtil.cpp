/*
 * Works out how many escorts, robberies, refreshes and helps the player has left, and leads to the
 * matching activities and the result view. The remaining counts are the VIP allowance minus the
 * used number in AllianceEscort's data, computed anew on each call. Results pass through one
 * shared record: OpenEscortResultHud writes it, and the view opens either at once or when
 * OpenPendingResult is called.
 */
#include "features/alliance/AllianceEscortUtil.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "engine/ui/widgets/Label.h"
#include "features/alliance/AllianceEscort.h"
#include "features/common/ActivityUtil.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/constants/GameStringValue.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "playerdata/vip/VIPTemplateManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game::AllianceEscortUtil {

using namespace QZ;

namespace {

using namespace VIPPrivilegeKey;

constexpr int32_t kEscortActivity = 9005;
constexpr int32_t kRobActivity = 9006;

constexpr int32_t kEscortIsClosed = 902057;
constexpr int32_t kNoEscortLeft = 902072;
constexpr int32_t kNoRobberyLeft = 902073;

struct LastResult {
    eDartResultType type = eDartResultType::TransferSuccess;
    bool isPending = false;
};

// Lives as long as the account's data, so a result doesn't carry over to another account.
Global<LastResult> lastResult(Lifetime::Account);

int32_t GetAllowance(const std::string& key) {
    return VIPTemplateManager::Instance().GetTotalNum(key);
}

// With an allowance of 5, 3 used leaves 2 and a negative count leaves the full 5. With 7 used the
// error is logged and the result is 0, so callers never get a negative number unless the allowance
// itself is negative.
int32_t GetResidue(const std::string& key, int32_t used, std::string_view overdrawnError) {
    const int32_t allowance = GetAllowance(key);
    if (used <= allowance) return allowance - std::max(used, 0);
    Debug::LogError(overdrawnError);
    return 0;
}

// A missing key is logged and gives an empty string, so callers have to cope with an empty name.
std::string FindByGrade(const OrderedMap<std::string, std::string>& table, const std::string& key) {
    if (const std::string* found = table.Find(key)) return *found;
    Debug::LogError("dartName error for {0}", key);
    return "";
}

bool GoToActivity(int32_t id) {
    const auto activity = EventTemplateManager::Instance().GetSpecialActivity(id);
    // False if the activity has no template; otherwise the result is that of the navigation.
    return activity && ActivityUtil::Navigate(activity->nav_type, activity->nav_parameter, id);
}

void OpenResultView() {
    // There may be no menu manager, in which case nothing opens.
    if (auto* menus = GlobalMenuManager::Instance()) menus->Open("ZVShowDartResultHud");
}

}  // namespace

int32_t GetResidueTransferDartNum() {
    const int32_t used = AllianceEscort::Instance().DartData->HaveEscortAndRobTimes;
    return GetResidue(EscortAndRobTimes, used, "transferDart ResidueTranferNum <0");
}

int32_t GetResidueRobDartNum() {
    // Escorts and robberies draw on the same counter and allowance: with 5 allowed and 3 used in
    // total, both report 2 left.
    const int32_t used = AllianceEscort::Instance().DartData->HaveEscortAndRobTimes;
    return GetResidue(EscortAndRobTimes, used, "robDart residueNum < 0");
}

int32_t GetResidueTransferRefreshNum() {
    const int32_t used = AllianceEscort::Instance().TransferDartInfo->HaveFreeRefreshNum;
    return GetResidue(EscortRefreshTimes, used, "transferDart ResidueRefreshNum <0");
}

int32_t GetResidueApplyHelpCount() {
    const int32_t used = AllianceEscort::Instance().ApplyHelpInfo->HaveApplyNum;
    return GetResidue(EscortHelpTimes, used, "apply help residueNum < 0");
}

int32_t GetResidueHelpApplyCount() {
    const int32_t used = AllianceEscort::Instance().HelpApplyInfo->HaveHelpNum;
    return GetResidue(EscortReinforceTimes, used, "help apply residueNum < 0");
}

// Not a pure query: it shows the player a message when it returns false, so don't call it just to
// update a label.
bool CheckEscortsLeft() {
    if (GetResidueTransferDartNum() > 0) return true;
    ShowMessage(kNoEscortLeft);
    return false;
}

bool CheckRobberiesLeft() {
    if (GetResidueRobDartNum() > 0) return true;
    ShowMessage(kNoRobberyLeft);
    return false;
}

bool GotoTranferDart() {
    // The opening time is checked before navigating, so a closed escort gives a message.
    // GotoRobDart has no such check of its own.
    if (ActivityUtil::IsTimeOk(kEscortActivity)) return GoToActivity(kEscortActivity);
    ShowMessage(kEscortIsClosed);
    return false;
}

bool GotoRobDart() {
    return GoToActivity(kRobActivity);
}

void FormatResidueTransferDartNum(TextWidget& label) {
    label.SetText(GameColorValue::FormatResidueStr(GetResidueTransferDartNum(), GetAllowance(EscortAndRobTimes)));
}

void FormatResidueRobDartNum(TextWidget& label) {
    label.SetText(GameColorValue::FormatResidueStr(GetResidueRobDartNum(), GetAllowance(EscortAndRobTimes)));
}

std::string LocalizeDartName(const std::string& key) {
    const std::string id = "ID_DART_NAME_" + ToUpper(key);
    // A key "green" looks for the text "ID_DART_NAME_GREEN". If there is none, the built-in table
    // is searched with the key in its original case.
    return Localizer::HasString(id) ? Localizer::GetString(id) : FindByGrade(GameStringValue::DartNameDic, key);
}

std::string GetDartQualityBGSpriteName(const std::string& key) {
    return FindByGrade(GameStringValue::DartQualityBGDic, key);
}

void OpenEscortResultHud(eDartResultType result) {
    lastResult->type = result;
    // A timeout isn't the answer to a player's action, so its view opens immediately; other
    // results wait for OpenPendingResult.
    if (result == eDartResultType::TransferFailByTimeout) OpenResultView();
    else lastResult->isPending = true;
}

void OpenPendingResult() {
    // The flag is cleared before the view opens, so a repeated call doesn't open it twice for one
    // result.
    if (std::exchange(lastResult->isPending, false)) OpenResultView();
}

eDartResultType GetLastResult() {
    // The type stays readable after the view has opened, because only the pending flag is cleared.
    return lastResult->type;
}

}  // namespace game::AllianceEscortUtil
