#pragma once

#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "mining/market/JQMarketShelf.h"
#include "mining/market/JQMarketSort.h"
#include "mining/market/screens/OfferView.h"
#include "mining/screens/MineScreen.h"
#include "playerdata/typed/INodeData.h"
#include "ui/framework/lists/DynamicGridScroll.h"

#include <string>
#include <vector>

namespace game {

/// An offer of another player.
class JQMarketDynamicCellController : public DynamicCellController<MarketOffer> {
    DESCRIBE(JQMarketDynamicCellController, DynamicCellController<MarketOffer>)
public:
    Ref<OfferView> view;
    Ref<Sprite> m_BG;

    void Fill(const MarketOffer& offer) override;
    void Clean() override {}
    void OnIconClick();
    void OnBuyClick();

private:
    JQMarketCellData m_ItemData;
};

class JQMarketScroll : public DynamicGridScroll<JQMarketDynamicCellController> {
    DESCRIBE(JQMarketScroll, DynamicGridScroll<JQMarketDynamicCellController>)
    /// Each press of "Buy" fetches the offers again, and must not scroll back to the first one.
    void Reposition() override { LayOutCells(); }
};

/// The list of other players' offers ("JQMarketView").
class JQMarketController : public MineScreen {
    DESCRIBE(JQMarketController, MineScreen)
public:
    Ref<Label> m_SortTypeLabel;
    Ref<JQMarketScroll> m_ScrollView;
    Ref<SceneObject> emptyHint;

    void SetSortType(JQMarketSortType rule);
    void OnRuleBtnClick() { OpenRules("ID_TALENTS_MARKET_RULE"); }
    void OnSortButtonClick();
    void OnSellButtonClick();

    Task OnAddToStack() override;

private:
    void OnDataListener(const std::string&, INodeData&) { SetSortType(_SortTypeEnum); }
    void OnSortEventListener(const JQMarketSortEvent& event) { SetSortType(event.type); }

    JQMarketSortType _SortTypeEnum = JQMarketSortType::Time;
};

/// Lets the player select the market's sort order ("JQMarketSortView"). The parameter is the current order.
class JQMarketSortController : public MineDialog {
    DESCRIBE(JQMarketSortController, MineDialog)
public:
    /// In the order of JQMarketSortType.
    std::vector<Ref<Toggle>> m_Toggles;

    void OnSort(JQMarketSortType rule);

    void SetMenuData(const Value& param) override;
};

}  // namespace game
