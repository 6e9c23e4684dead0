/*
 * Writes an offer to the widgets of a row. Show overwrites all five, so a caller that wants
 * another value in one of them must set it afterwards.
 */
#include "mining/market/screens/OfferView.h"

#include "engine/base/Describe.h"
#include "features/common/PhotoDataApi.h"

namespace game {

DESCRIBE_MEMBERS(OfferView, m_NameLabel, m_LevelLabel, m_PriceLabel, m_AbilityLabel, m_iconSprite)

void OfferView::Show(const JQMarketCellData& offer) {
    m_NameLabel->SetText(offer.name);
    m_LevelLabel->SetText(offer.level);
    m_PriceLabel->SetText(offer.price);
    m_AbilityLabel->SetText(offer.ability);
    m_iconSprite->SetSpriteName(PhotoDataApi::MinerDataBgDic(offer.grade));
}

}  // namespace game
