/*
 * Presents the player's offers with at least one cell per sale slot, where a null offer stands for
 * a free slot. Filling and cleaning a cell both go through Refresh, and OnFrame then keeps the
 * remaining time current.
 */
#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "mining/market/screens/OfferView.h"
#include "mining/screens/MineScreen.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace game {

/// A slot for one of the player's offers: empty, on sale, or expired.
class JQMarketSellMinerDynamicCellController : public DynamicCellController<MarketOffer> {
    DESCRIBE(JQMarketSellMinerDynamicCellController, DynamicCellController<MarketOffer>)
public:
    Ref<SceneObject> m_Empty;
    Ref<SceneObject> m_OnSale;
    // Shown while sale time is left. At zero, m_TimeUp takes its place.
    Ref<SceneObject> m_UnShelve;
    Ref<SceneObject> m_TimeUp;
    Ref<OfferView> view;
    Ref<Label> m_RemainTimeLabel;

    void Fill(const MarketOffer& offer) override { Refresh(offer); }
    void Clean() override { Refresh(nullptr); }
    /// Cancels the offer.
    void OnConfirmButtonClick();
    // Starts the choice of a miner to sell, if a slot is free.
    void OnPutAwayButtonClick();

    void OnFrame() override { RefreshTime(); }

private:
    void Refresh(const MarketOffer& offer);
    void RefreshTime();

    // Null for a free slot. Otherwise shared with the shelf, so a changed start time reaches the
    // countdown without a refill.
    MarketOffer m_ItemData;
};

class JQMarketSellMinerScroll : public DynamicGridScroll<JQMarketSellMinerDynamicCellController> {
    DESCRIBE(JQMarketSellMinerScroll, DynamicGridScroll<JQMarketSellMinerDynamicCellController>)
};

/// The player's own offers ("JQMarketSellMinerView").
class JQMarketSellMinerController : public MineDialog {
    DESCRIBE(JQMarketSellMinerController, MineDialog)
public:
    Ref<Label> m_PositionNumLabel;
    Ref<JQMarketSellMinerScroll> m_ScrollView;

    Task OnAddToStack() override;

private:
    void UpdateUI();
};

}  // namespace game
