#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "mining/market/JQMarketShelf.h"

namespace game {

/// Shows a miner in the rows of the market screens.
class OfferView : public Component {
    DESCRIBE(OfferView, Component)
public:
    Ref<Label> m_NameLabel;
    Ref<Label> m_LevelLabel;
    Ref<Label> m_PriceLabel;
    Ref<Label> m_AbilityLabel;
    /// The frame for the miner's title.
    Ref<Sprite> m_iconSprite;

    void Show(const JQMarketCellData& offer);
};

}  // namespace game
