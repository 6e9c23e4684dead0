#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/lottery/UILotteryScrollItemData.h"
#include "ui/common/progress/UIBackTimeComponent.h"

#include <vector>

namespace game {

/// One pool with its prices and free draws. Starts a draw if the player can pay for it.
class UILotteryLogic : public Component, public ILotteryPanel {
    DESCRIBE(UILotteryLogic, Component)
public:
    Ref<SceneObject> oneBlock;
    Ref<SceneObject> tenBlock;
    Ref<Label> oneCostLabel;
    Ref<Label> tenCostLabel;
    std::vector<Ref<Sprite>> costIcons;
    Ref<Label> freeTipLabel;
    Ref<UIBackTimeComponent> countdown;
    Ref<SceneObject> redPoint;

    // The following are null in the result screen.
    Ref<Label> titleLabel;
    Ref<Label> descLabel;
    /// Describes when the next partner is guaranteed.
    Ref<Label> oneDescLabel;
    Ref<Sprite> icon;
    Ref<Sprite> background;
    Ref<SceneObject> preview;

    void Init(const Table& drawParameters) override;
    void RefreshFree();
    bool IsFree() const { return m_IsFree; }
    void OnOneClick() { Draw(1); }
    void OnTenClick() { Draw(10); }
    void OnPreviewButtonClick();

private:
    const char* GetCurrency() const { return pool.is_gold ? "gold" : "hc"; }
    void ShowPool();
    void Draw(int32_t count);
    void DoLottery(int32_t count);

    UILotteryScrollItemData pool;
    bool m_IsFree = false;
};

}  // namespace game
