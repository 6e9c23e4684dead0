/*
 * Draws one card of a handbook and handles its click, and loads the large portrait by name. Show
 * picks the look from the card's state and calls ShowPartner only for a card that is neither
 * locked nor empty. A click on a locked card leads to the purchase of the slot, any other click to
 * the choice of a partner. The portrait component loads its texture through a callback and gives
 * it up when it is disabled.
 */
#include "features/partners/screens/handbook/HandbookCardItem.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "features/partners/ZVPartnerDataManager.h"
#include "features/partners/handbook/ZVPartnerHandbookManager.h"
#include "features/partners/screens/handbook/HandbookLook.h"
#include "features/partners/screens/handbook/ZVPartnerHandbookDetailController.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/messages/OfferTopUp.h"
#include "ui/common/util/ZVUIUtil.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(HandbookCardTextureCmp, m_TextureName, m_UseObjectNameAsTexture, m_IsRelease, target)
DESCRIBE_MEMBERS(HandbookCardItem, BG, Lock, Empty, Filled, UnLockPrice, HandbookPartnerScore, Portrait, Star, Name,
                 OnCardClick)

static constexpr int32_t kConfirmUnlock = 902123;

void HandbookCardTextureCmp::SetSpriteName(const std::string& name) {
    // Setting the name that is already stored does nothing, so drawing a card again does not
    // reload its portrait.
    if (std::exchange(m_TextureName, name) != name) UpdateTexture();
}

void HandbookCardTextureCmp::UpdateTexture() {
    // The old picture is removed first, so that it does not stay visible under the new name while
    // the load runs.
    target->SetTexture(nullptr);
    picture.Load(m_TextureName, {this, &HandbookCardTextureCmp::SetTextureAction});
}

void HandbookCardTextureCmp::SetTextureAction(const std::string& name, Texture* texture, bool success) {
    target->SetTexture(TextureOrDefault(name, texture, success));
}

void HandbookCardTextureCmp::OnEnabled() {
    if (m_UseObjectNameAsTexture) SetSpriteName(GetName());
}

void HandbookCardTextureCmp::OnDisabled() {
    if (target) target->SetTexture(nullptr);
    m_IsRelease ? picture.Release() : picture.Abandon();
    // Without this, setting the same name after the object is enabled again would count as no
    // change and the picture would stay blank.
    m_TextureName.clear();
}

void HandbookCardItem::Show(const HandbookData& handbook, int32_t position) {
    // The position is an index from 0; at() throws if the handbook has no such card.
    const HandbookCardData& card = handbook.CardsInfo.at(position);
    handbookId = handbook.HandbookId;
    CardPosition = position;
    State = card.State;
    Lock->SetActive(State == HandbookCardState::Lock);
    Empty->SetActive(State == HandbookCardState::Empty);
    // Filled is whatever is neither locked nor empty, so it has to be set after the other two.
    Filled->SetActive(!Lock->IsActive() && !Empty->IsActive());
    BG->SetSpriteName(HandbookLook::Of(handbookId).background);
    BG->SetColour(Lock->IsActive() ? ZVUIUtil::DisenableColor : ZVUIUtil::NormalColor);
    UnLockPrice->SetText(card.UnLockPrice);
    if (Filled->IsActive()) ShowPartner(card);
}

void HandbookCardItem::ShowPartner(const HandbookCardData& card) {
    // An id that is not a number becomes -1 for the lookup. If no partner is found, Filled is
    // hidden again, and none of the three state objects is shown.
    const PartnerPtr partner =
        ZVPartnerDataManager::Instance().GetPartnerByHeroId(ParseInt32(card.BuddyId).value_or(-1));
    if (!partner) return Filled->SetActive(false);
    // This replaces the handbook's background from Show with that of the partner's element, whose
    // values match the handbook ids 1 to 3.
    BG->SetSpriteName(HandbookLook::Of(static_cast<int32_t>(partner->HeroInfo->char_type)).background);
    Portrait->SetSpriteName(partner->HeroInfo->portrait);
    HandbookPartnerScore->SetText(Localizer::Format("ID_HANDBOOK_SCORE", card.originScore()) +
                                  Format("(+[47F8CAFF]{0}[-])", HandbookData::GetScorePromotion(card.BreakLevel)));
    ShowFirst(Star, partner->Star());
    Name->SetText(partner->HeroInfo->name);
}

void HandbookCardItem::OnCardClick() {
    if (State == HandbookCardState::Lock) return OfferUnlock();
    // Going through the detail screen applies its limit of one pop-up at a time.
    GetSceneObject().GetInParents<ZVPartnerHandbookDetailController>()->OpenPopUp("ZVPartnerHandbookTakeTheFieldView",
                                                                                  CardPosition);
}

void HandbookCardItem::OfferUnlock() {
    constexpr int32_t kPrice = HandbookCardData::UnLockPrice;
    // A balance equal to the price is enough.
    if (BalanceResourceUtil::GetUserDiamond() < kPrice) return OfferTopUp();
    // The ids are captured by value, so the answer applies to the card that was clicked even if
    // this item has since been filled with another.
    AskToConfirm(kConfirmUnlock, {{"0", kPrice}}, [id = handbookId, position = CardPosition] {
        ZVPartnerHandbookManager::Instance().UnLockCardPosition(id, position);
    });
}

}  // namespace game
