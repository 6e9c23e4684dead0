#pragma once

#include "playerdata/widgets/UIServerRequest.h"

namespace engine {
class Label;
}

namespace game {

/// Shows the next purchase of vigor, and makes it.
class UIVigorBuyLogic : public Component {
    DESCRIBE(UIVigorBuyLogic, Component)
public:
    Ref<UIServerRequest> m_ServerRequest;
    Ref<Label> m_VigorGetNumLabel;
    Ref<Label> m_BlueCostNumLabel;
    Ref<Label> m_TimesLabel;
    /// If the player has at least this much vigor, buying more requires a confirmation.
    int32_t m_MaxVigor = 999;

    void UpdateUI();
    void OnOnceClick();
    void BuyOne();
    void OnOneResponse(const QZ::Lumox::Response& response);

    void OnCreated() override;

private:
    int64_t GetRemaining() const { return int64_t(m_AllTimes) - m_UsedTimes; }

    int32_t m_UsedTimes = 0;
    int32_t m_AllTimes = 50;
    int32_t m_BlueCost = 0;
    /// The price of the purchase in the last request.
    int32_t blueCostCache = 0;
    int32_t vigorGetCache = 0;
};

}  // namespace game
