#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "mining/market/JQMarketShelf.h"

namespace game {

/// What every row of the market shows of a miner.
class OfferView : public Component {
    DESCRIBE(OfferView, Component)
public:
    Ref<Label> m_NameLabel;
    Ref<Label> m_LevelLabel;
    Ref<Label> m_PriceLabel;
    Ref<Label> m_AbilityLabel;
    /// The frame of its title.
    Ref<Sprite> m_iconSprite;

    void Show(const JQMarketCellData& offer);
};

}  // namespace game
