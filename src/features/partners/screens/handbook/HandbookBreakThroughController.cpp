/*
 * Shows a handbook's current and next break level with their score bonuses, and asks the manager
 * to raise the level. The click only sends the request; the new level arrives through the
 * listener, which writes it into the shared handbook and draws the levels again. Since the
 * handbook is held by pointer, the screen that passed it in sees the new level too.
 */
#include "features/partners/screens/handbook/HandbookBreakThroughController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/common/items/UIShowItem.h"
#include "features/partners/handbook/ZVPartnerHandbookManager.h"
#include "features/partners/screens/handbook/HandbookLook.h"
#include "playerdata/typed/GameDataLumoxManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(HandbookBreakThroughController, CurrentScore, CurrentBreakLevel, NextScore, NextBreakLevel, UseButton,
                 MaxLabel, Icon, BG, Name, NameShadow, Material, OnBreakThroughButtonClick)

void HandbookBreakThroughController::SetMenuData(const Value& param) {
    // A parameter that is no handbook, or a null one, leaves the current handbook in place, so
    // handbookData can be used without a null check.
    if (const auto* handbook = param.As<HandbookPtr>(); handbook && *handbook) handbookData = *handbook;
    const HandbookLook look = HandbookLook::Of(handbookData->HandbookId);
    Icon->SetSpriteName(look.icon);
    BG->SetSpriteName(look.background);
    Material->SetItemData({.type = "gaminventory", .id = look.material, .count = 10});
    ShowLevels();
}

Task HandbookBreakThroughController::OnAddToStack() {
    if (Firstin)
        GameDataLumoxManager::Instance().RegisterListener(ZVPartnerHandbookManager::BreakThroughId,
                                                          {this, &Self::OnBreakThroughListener});
    // This must come after the registration: the call made during it still finds Firstin true and
    // is ignored. Later calls pass, and adding the screen again registers nothing.
    Firstin = false;
    co_await Super::OnAddToStack();
}

Task HandbookBreakThroughController::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

static void ShowLevel(Label& levelLabel, Label& scoreLabel, int32_t level) {
    static constexpr int32_t _BreakPromotionPercent[] = {2, 4, 6, 8, 10, 12, 14, 16};
    levelLabel.SetText(Localizer::Format("ID_HANDBOOK_BREAK_LEVEL", level));
    // The level is the index into the table, so level 0 shows 2 and level 3 shows 8.
    scoreLabel.SetText(Localizer::Format("ID_HANDBOOK_BREAK_SCORE", _BreakPromotionPercent[level]));
}

void HandbookBreakThroughController::ShowLevels() {
    const int32_t id = handbookData->HandbookId;
    // Only the displayed level is clamped; the handbook keeps its own value.
    const int32_t level = std::clamp(handbookData->BreakLevel, 0, HandbookData::kTopBreakLevel);
    const bool canRise = level < HandbookData::kTopBreakLevel;
    const HandbookLook look = HandbookLook::Of(id);
    look.ShowName(*Name, *NameShadow, Format("{0}+{1}", HandbookLook::GetTitle(id), level), look.nameBorder);
    ShowLevel(*CurrentBreakLevel, *CurrentScore, level);
    // At the top level there is no next one, so both sides show the same level and bonus.
    ShowLevel(*NextBreakLevel, *NextScore, canRise ? level + 1 : level);
    SetShown(Material, canRise);
    SetShown(UseButton, canRise);
    SetShown(MaxLabel, !canRise);
}

void HandbookBreakThroughController::OnBreakThroughButtonClick() {
    if (handbookData->BreakLevel >= HandbookData::kTopBreakLevel)
        return Debug::LogError("you have achieve the max break through level");
    ZVPartnerHandbookManager::Instance().BreakThrough(handbookData->HandbookId);
}

void HandbookBreakThroughController::OnBreakThroughListener(const std::string&, INodeData&) {
    if (Firstin) return;
    BreakThroughFlag& flag = *ZVPartnerHandbookManager::Instance().BreakThroughFlag;
    // A level of 0 is accepted, a negative one is not. After a refusal the flag and the labels
    // stay as they are.
    if (!flag.BoolBreakThroughFlag || flag.CurrentLevel < 0)
        return Debug::LogError("The sever Fail to BreakThrough the handbook");
    // The level has to be taken from the flag before CleanUp, and stored before ShowLevels reads
    // it.
    handbookData->SetBreakLevel(flag.CurrentLevel);
    flag.CleanUp();
    ShowLevels();
}

}  // namespace game
