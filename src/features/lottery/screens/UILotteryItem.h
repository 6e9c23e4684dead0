#pragma once

#include "features/common/items/UIShowItem.h"
#include "gamedata/ShowItemData.h"

namespace game {

/// A drawn item in the result screen.
class UILotteryItem : public UIShowItem {
    DESCRIBE(UILotteryItem, UIShowItem)
public:
    /// Reveals the item. A partner is first presented on a separate screen, until the player closes it.
    Task Play(ShowItemData item);
    void Reset() { m_ItemContainer->SetActive(false); }

private:
    Task PresentPartner();

    bool isPresenting = false;
};

}  // namespace game
