#pragma once

#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/lottery/screens/UILotteryItem.h"
#include "features/lottery/screens/UILotteryLogic.h"
#include "gamedata/ShowItemData.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "service/Response.h"
#include "ui/framework/stack/UIController.h"

#include <set>
#include <string>
#include <vector>

namespace game {

/// "UILotteryResult": sends a draw and reveals the items. Opened with a pool's table and "lottery_time".
class UILotteryResultController : public UIController {
    DESCRIBE(UILotteryResultController, UIController)
public:
    /// Its parameters are the number of draws and the pool's type.
    Ref<UIServerRequest> m_Request;
    Ref<Sprite> m_BGTexture;
    Ref<SceneObject> m_SmallChestBoxVFX;
    Ref<SceneObject> m_BigChestBoxVFX;
    /// Shows the item of a single draw.
    Ref<UILotteryItem> m_LotteryItemTemplate;
    std::vector<Ref<UILotteryItem>> m_TenItems;
    /// The buttons for the next draw. Shown after all items.
    Ref<UILotteryLogic> m_UILotteryLogic;

    Ref<Label> m_Title;
    // The title's text ids, with placeholders for the number of draws, and for the item that comes with each draw.
    std::string m_GoldTitleStr;
    std::string m_BlueTitleStr;
    int32_t m_GoldTargetID = 0;
    int32_t m_HcTargetID = 0;

    /// Does nothing while the last draw is still being revealed.
    void DrawAgain(const Table& parameters);

    bool ShowUIBlocker() const override { return true; }
    /// Does nothing before the reply, so that the player sees what the paid draw has brought.
    void OnCancelButtonClick() override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

private:
    enum class DrawState { Waiting, Drawn, Failed };

    void Reset();
    void LotteryRequest();
    void OnLotteryRequest(QZ::Lumox::Response& response);
    void OfferRetry(const std::string& error);
    Task DoShowLottery();
    void ShowChest(bool isShown);
    void ShowTitle();

    Table m_param;
    int32_t m_LotteryTime = 1;
    DrawState m_DataOk = DrawState::Waiting;
    /// Stored before the request, since the player's data already has the new partners when the reply is read.
    std::set<std::string> ownedPartners;
    std::vector<ShowItemData> m_LotteryItemDatas;
    TaskHandle show;
};

}  // namespace game
