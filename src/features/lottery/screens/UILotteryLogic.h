#pragma once

#include "engine/frame/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/lottery/UILotteryScrollItemData.h"
#include "ui/common/progress/UIBackTimeComponent.h"

#include <vector>

namespace game {

/// One pool with its prices and free draws. It starts a draw once the player can pay for it.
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

    // The panel in the result screen has none of these.
    Ref<Label> titleLabel;
    Ref<Label> descLabel;
    /// When the next partner is certain.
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
