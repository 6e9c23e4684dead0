/*
 * Shows the handbooks of the selected tab in a grid and opens the detail screen for the one that
 * is clicked. Opening the screen asks the manager for the list, and a listener draws the grid when
 * the list changes. Tab changes, focus and list changes all end in ShowHandbooks, which filters
 * the manager's list again each time. The cells hold pointers to the manager's handbooks, so the
 * detail screen works on the same objects.
 */
#include "features/partners/screens/handbook/ZVPartnerHandbookController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/motion/Tween.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/partners/handbook/ZVPartnerHandbookManager.h"
#include "features/partners/screens/handbook/HandbookLook.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(DynamicHandBookItemCellController, Icon, BG, Name, NameShadow, Score, Star, OnItemClick)
DESCRIBE_MEMBERS(PartnerHandbookScroll)
DESCRIBE_MEMBERS(ZVPartnerHandbookController, _PartnerHandbookScroll, Content, OnPropertyTabClick, OnRacialTabClick,
                 OnTipsButtonClick, StartAnimation)

void DynamicHandBookItemCellController::Fill(const HandbookPtr& handbook) {
    ItemData = handbook;
    const HandbookLook look = HandbookLook::Of(handbook->HandbookId);
    Icon->SetSpriteName(look.icon);
    BG->SetSpriteName(look.background);
    // The lower name colour is nameGradient here, while the break-through screen uses nameBorder.
    look.ShowName(*Name, *NameShadow, HandbookLook::GetTitle(handbook->HandbookId), look.nameGradient);
    Score->SetText(HandbookGrade::OfScore(handbook->Score()).letter);
    ShowFirst(Star, handbook->Star());
}

void DynamicHandBookItemCellController::OnItemClick() {
    // ItemData is null until Fill has run for the first time.
    if (!ItemData) return Debug::LogError("ItemData == null");
    GlobalMenuManager::Instance()->Open("ZVPartnerHandbookDetailView", Value::Of(ItemData));
}

Task ZVPartnerHandbookController::OnAddToStack() {
    ZVPartnerHandbookManager::Instance().GetHandbookList();
    GameDataLumoxManager::Instance().RegisterListener(ZVPartnerHandbookManager::ListDataId,
                                                      {this, &Self::OnListChanged});
    co_await Super::OnAddToStack();
}

Task ZVPartnerHandbookController::OnRemoveFromStack() {
    ZVPartnerHandbookManager::Instance().TheHandbookList->CleanUp();
    DestroySelf();
    co_return;
}

void ZVPartnerHandbookController::OnFocus() {
    // Other screens can change a handbook while this one is covered, so the cells are filled again
    // on return.
    ShowHandbooks();
    Super::OnFocus();
}

std::vector<HandbookPtr> ZVPartnerHandbookController::BookDataCreator(ZVBookTabValue tab) {
    // Both bounds are inclusive. With the ids 2, 5 and 8 in the list, Property keeps 2 and Racial
    // keeps 8; 5 is in neither range.
    const auto [first, last] = tab == ZVBookTabValue::Property ? std::pair(1, 3) : std::pair(7, 11);
    // The vector is a copy, so erasing from it leaves the manager's list whole.
    std::vector<HandbookPtr> books = ZVPartnerHandbookManager::Instance().TheHandbookList->Handbooks;
    std::erase_if(books, [&](const HandbookPtr& book) { return book->HandbookId < first || book->HandbookId > last; });
    return books;
}

void ZVPartnerHandbookController::ShowHandbooks() {
    _PartnerHandbookScroll->SetDataItems(BookDataCreator(_ZVBookTabValue));
}

void ZVPartnerHandbookController::SetCurrentBookTabValue(ZVBookTabValue tab) {
    // Clicking the tab that is already selected fills the grid again but does not replay the
    // animation.
    if (std::exchange(_ZVBookTabValue, tab) != tab) StartAnimation();
    ShowHandbooks();
}

void ZVPartnerHandbookController::StartAnimation() {
    RestartTweens(*Content);
}

void ZVPartnerHandbookController::OnTipsButtonClick() {
    std::string rules = Localizer::GetString("ID_HANDBOOK_RULE_1");
    // The line break goes before each added rule, so the text of five rules neither starts nor
    // ends with one added here.
    for (int line = 2; line <= 5; ++line) rules += "\n" + Localizer::GetString(Format("ID_HANDBOOK_RULE_{0}", line));
    GlobalMenuManager::Instance()->Open("RuleUIView", rules);
}

}  // namespace game
