/*
 * Lists the owned partners that fit a handbook and lets the player place, remove or move them on
 * one selected card. The screen takes the handbook from the detail screen and the card's position
 * from its parameter. A change of the handbook list calls RefreshScroll, which sorts the partners
 * and hands them to the scroll. Each cell looks up its partner's placement to choose its button,
 * and its clicks send requests to the manager.
 */
#include "features/partners/screens/handbook/HandbookTakeTheFieldController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "features/partners/ZVPartnerDataManager.h"
#include "features/partners/handbook/ZVPartnerHandbookManager.h"
#include "features/partners/screens/handbook/HandbookLook.h"
#include "features/partners/screens/handbook/ZVPartnerHandbookDetailController.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "playerdata/widgets/items/UIItemLvlDataLookup.h"
#include "render/atlas/DynamicUISprite.h"

#include <algorithm>

namespace game {

using namespace QZ;

using Cell = HandbookTakeTheFieldDynamicCellController;

DESCRIBE_MEMBERS(HandbookTakeTheFieldDynamicCellController, Icon, IconFrame, Name, Score, BookName, TakeTheFieldBtn,
                 QuitBtn, TransferBtn, OnTakeTheFieldBtnClick, OnQuitBtnClick, OnTransferBtnClick)
DESCRIBE_MEMBERS(HandbookTakeTheFieldRowController, cellCtrls)
DESCRIBE_MEMBERS(HandbookTakeTheFieldScroll)
DESCRIBE_MEMBERS(HandbookTakeTheFieldController, _HandbookTakeTheFieldScroll, BookName, EmptyHint)

static ZVHandbookPartnerData GetPlacement(const std::string& heroId) {
    return ZVPartnerHandbookManager::Instance().TheHandbookList->GetPlacement(heroId);
}

void Cell::Fill(const PartnerPtr& partner) {
    // Clean switches the object off, so a cell that is used again must be switched on here.
    GetSceneObject().SetActive(true);
    const auto& screen = *GetSceneObject().GetInParents<HandbookTakeTheFieldController>();
    // The click handlers have no access to the partner, so the ids they send are stored here.
    heroId = ToText(partner->HeroId);
    handbookId = screen.HandbookId();
    selectedCardPosition = screen.CardPosition();

    const HeroInfoTemplate& hero = *partner->HeroInfo;
    Icon->SetSpriteName(hero.icon);
    IconFrame->SetSpriteName(UIItemLvlDataLookup::LvlToStr(ToText(hero.role_grade)));
    Name->SetText(hero.name);
    Score->SetText(Localizer::Format("ID_HANDBOOK_SCORE", HandbookCardData::GetScoreOfGrade(hero.role_grade)));

    const ZVHandbookPartnerData place = GetPlacement(heroId);
    BookName->SetText(place.TakeTheFieldState
                          ? Localizer::Format("ID_HANDBOOK_STANDS_IN", HandbookLook::GetTitle(place.FieldType))
                          : Localizer::GetString("ID_HANDBOOK_NOWHERE"));
    // The three conditions exclude each other, so one button is shown. A free partner can be
    // placed, one on this card can be removed, and one on any other card can be moved, even within
    // the same handbook.
    TakeTheFieldBtn->SetActive(!place.TakeTheFieldState);
    QuitBtn->SetActive(screen.IsOnCard(place));
    TransferBtn->SetActive(place.TakeTheFieldState && !screen.IsOnCard(place));
}

void Cell::Clean() {
    GetSceneObject().SetActive(false);
}

void Cell::OnTakeTheFieldBtnClick() {
    ZVPartnerHandbookManager::Instance().TakeTheField(heroId, handbookId, selectedCardPosition);
}

void Cell::OnQuitBtnClick() {
    ZVPartnerHandbookManager::Instance().QuitTheField(heroId, handbookId, selectedCardPosition);
}

void Cell::OnTransferBtnClick() {
    // The source is looked up at the click, not at the time of Fill. The request names both
    // handbooks first, then both positions, each time the source before the target.
    const ZVHandbookPartnerData from = GetPlacement(heroId);
    ZVPartnerHandbookManager::Instance().TransferField(heroId, from.FieldType, handbookId, from.FieldCardPosition,
                                                       selectedCardPosition);
}

void HandbookTakeTheFieldController::SetMenuData(const Value& param) {
    // If the detail screen has no handbook, the present one is kept, so the pointer is not null.
    if (const HandbookPtr& shown = ZVPartnerHandbookDetailController::handbookData()) handbook = shown;
    if (!param) return Debug::LogError("I dont know the position of selected card");
    // Text that is not a number selects position 0.
    _CardPosition = ParseInt32(param.ToText()).value_or(0);
}

Task HandbookTakeTheFieldController::OnAddToStack() {
    BookName->SetText(HandbookLook::GetTitle(HandbookId()));
    // The list is filled from this listener, as nothing else in this class calls RefreshScroll.
    GameDataLumoxManager::Instance().RegisterListener(ZVPartnerHandbookManager::ListDataId,
                                                      {this, &Self::OnListChanged});
    co_await Super::OnAddToStack();
}

Task HandbookTakeTheFieldController::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

bool HandbookTakeTheFieldController::IsOnCard(const ZVHandbookPartnerData& place) const {
    // The state is tested as well, because the handbook and position of a partner that is not
    // placed could match by chance.
    return place.TakeTheFieldState && place.FieldType == HandbookId() && place.FieldCardPosition == _CardPosition;
}

void HandbookTakeTheFieldController::RefreshScroll() {
    const auto& manager = ZVPartnerDataManager::Instance();
    // The handbook id doubles as the filter: as an element for the element handbooks, otherwise as
    // a race.
    PartnerList partners = handbook->IsOfElement()
                               ? manager.GetOwnPartnerListByCharType(static_cast<eRoleAttr>(HandbookId()))
                               : manager.GetOwnPartnerListByRace(HandbookId());
    std::ranges::stable_sort(partners, {}, [this](const PartnerPtr& partner) {
        const ZVHandbookPartnerData place = GetPlacement(ToText(partner->HeroId));
        // False sorts before true, and the negated grade puts high grades first. With one partner
        // on this card, free ones of grades 4 and 5, and one of grade 6 on another card, the order
        // is: this card, 5, 4, 6. Equal partners keep the manager's order.
        return std::tuple(!IsOnCard(place), place.TakeTheFieldState, -partner->HeroInfo->role_grade);
    });
    _HandbookTakeTheFieldScroll->SetItemDatas(partners);
    EmptyHint->SetActive(partners.empty());
}

}  // namespace game
