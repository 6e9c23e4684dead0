#pragma once

#include "playerdata/widgets/UIServerRequest.h"

namespace engine {
class Label;
}

namespace game {

class DynamicUISprite;
class GoldBuyResult;

/// Shows the next purchase of gold, and makes it. Its first data path is the number of today's purchases.
class UIGoldBuyLogic : public DataLookup {
    DESCRIBE(UIGoldBuyLogic, DataLookup)
public:
    Ref<UIServerRequest> m_ServerRequest;
    Ref<Label> m_GoldGetNumLabel;
    Ref<DynamicUISprite> m_GoldIcon;
    Ref<Label> m_BlueCostNumLabel;
    Ref<Label> m_TimesLabel;
    Ref<GoldBuyResult> m_GoldBuyResult;
    /// The number of purchases that the second button makes at once.
    int32_t m_ConcatTimes = 5;

    void UpdateUI();
    void OnOnceClick();
    void OnMultiClick();
    void OnOneResponse(const QZ::Lumox::Response& response);

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnCreated() override;

private:
    int64_t GetRemaining() const { return int64_t(m_AllTimes) - m_UsedTimes; }

    int32_t m_UsedTimes = 0;
    int32_t m_AllTimes = 0;
    int64_t m_BlueCost = 0;
    /// The price of the purchase in the last request.
    int64_t blueCostCache = 0;
};

}  // namespace game
