/*
 * Shows one handbook with its cards, grade progress and break-through bonus, and opens the pop-ups
 * for placing partners and raising the level. The handbook is kept in a shared holder, from which
 * the placement pop-up reads it as well. SetMenuData fills the holder before the screen draws, and
 * removal empties it. Drawing starts in ShowHandbook, which runs on focus and after a card is
 * unlocked, and does nothing without a handbook.
 */
#include "features/partners/screens/handbook/ZVPartnerHandbookDetailController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/widgets/Label.h"
#include "features/partners/handbook/ZVPartnerHandbookManager.h"
#include "features/partners/screens/handbook/HandbookCardItem.h"
#include "features/partners/screens/handbook/HandbookLook.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "ui/common/progress/GetShare.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVPartnerHandbookDetailController, CardsItem, ProgressBar, fullBarWidth, TitleLabel, ProgressScore,
                 ProgressLevel, ProgressInfo, BreakThroughInfo, OnBreakThrouthBtnClick)

HandbookPtr& ZVPartnerHandbookDetailController::handbookData() {
    // There is one holder for all instances of the screen. The function returns a reference, so
    // callers can replace the handbook as well as read it.
    static Global<HandbookPtr> shown(Lifetime::Account);
    return *shown;
}

void ZVPartnerHandbookDetailController::SetMenuData(const Value& param) {
    const auto* handbook = param.As<HandbookPtr>();
    // A parameter of another type clears the holder, so that no earlier handbook is shown by
    // mistake.
    handbookData() = handbook ? *handbook : nullptr;
}

Task ZVPartnerHandbookDetailController::OnAddToStack() {
    co_await Super::OnAddToStack();
    if (isListening) co_return;
    GameDataLumoxManager::Instance().RegisterListener(ZVPartnerHandbookManager::ListDataId,
                                                      {this, &Self::OnListChanged});
    GameDataLumoxManager::Instance().RegisterListener(ZVPartnerHandbookManager::UnLockFlagId,
                                                      {this, &Self::OnUnLockListener});
    // This is set after both registrations, because registering calls a listener at once and
    // OnUnLockListener must ignore that old result. It also keeps a second call from registering
    // again.
    isListening = true;
}

Task ZVPartnerHandbookDetailController::OnRemoveFromStack() {
    // The holder is emptied before the wait, so a listener that is called during it finds no
    // handbook and returns.
    handbookData() = nullptr;
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

void ZVPartnerHandbookDetailController::OnFocus() {
    // Getting the focus back means that the pop-up is gone, so OpenPopUp may open the next one.
    HasAPopUpWindow = false;
    ShowHandbook();
    Super::OnFocus();
}

void ZVPartnerHandbookDetailController::ShowHandbook() {
    const HandbookPtr handbook = handbookData();
    if (!handbook) return;
    // The smaller size is used, so neither a layout with too few items nor a handbook with too few
    // cards is read past its end.
    const auto count = static_cast<int32_t>(std::min(CardsItem.size(), handbook->CardsInfo.size()));
    ShowFirst(CardsItem, count);
    for (int32_t position = 0; position < count; ++position) CardsItem[position]->Show(*handbook, position);
    SetProgressBarAndInfo(*handbook);
}

void ZVPartnerHandbookDetailController::SetProgressBarAndInfo(const HandbookData& handbook) {
    const int32_t score = handbook.Score();
    if (score < 0) return Debug::LogError("The handbook score is less than 0");
    const HandbookGrade grade = HandbookGrade::OfScore(score);
    // This is the part of the score within its band: a score of two bands plus 30 gives 30. The
    // check above keeps the remainder from being negative.
    const int32_t progress = score % HandbookGrade::kBand;
    const std::string kind = HandbookLook::GetKindName(handbook.HandbookId);

    TitleLabel->SetText(HandbookLook::GetTitle(handbook.HandbookId));
    ProgressLevel->SetText(grade.letter);
    ProgressScore->SetText(Format("{0}/{1}", progress, grade.progressLimit));
    // The cast cuts off the fraction: a share of 0.5 of a width of 301 gives 150.
    ProgressBar->SetWidth(static_cast<int>(GetShare(progress, grade.progressLimit) * fullBarWidth));
    ProgressInfo->SetText(Localizer::Format("ID_HANDBOOK_BONUS", kind, grade.bonusPercent));
    BreakThroughInfo->SetText(Localizer::Format("ID_HANDBOOK_BREAK_BONUS", kind, handbook.BreakLevel,
                                                HandbookData::GetScorePromotion(handbook.BreakLevel)));
}

void ZVPartnerHandbookDetailController::OnUnLockListener(const std::string&, INodeData&) {
    const HandbookPtr handbook = handbookData();
    if (!isListening || !handbook) return;
    UnLockFlag& flag = *ZVPartnerHandbookManager::Instance().UnLockFlag;
    // The position is checked before it is used as an index; a refused result changes neither the
    // card nor the flag.
    if (!flag.BoolUnLockFlag || flag.Position < 0 || flag.Position >= std::ssize(handbook->CardsInfo))
        return Debug::LogWarning("The sever Fail to unlock the card");
    // The card is opened locally, so the screen need not wait for a new list. The position must be
    // read before CleanUp.
    handbook->CardsInfo[flag.Position].State = HandbookCardState::Empty;
    flag.CleanUp();
    ShowHandbook();
}

void ZVPartnerHandbookDetailController::OpenPopUp(const std::string& viewname, const Value& param) {
    // The flag is set by the same call that tests it, so a quick second click is refused until
    // OnFocus clears it.
    if (std::exchange(HasAPopUpWindow, true)) return Debug::LogError("There is already a pop-window");
    GlobalMenuManager::Instance()->Open(viewname, param);
}

void ZVPartnerHandbookDetailController::OnBreakThrouthBtnClick() {
    // The pop-up gets the same handbook object, so the level it sets is drawn here on the next
    // focus.
    OpenPopUp("ZVPartnerHandbookBreakThroughView", Value::Of(handbookData()));
}

}  // namespace game
