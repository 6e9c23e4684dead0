#pragma once

#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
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

/// Sends a draw and reveals what it has brought ("UILotteryResult"); opened with a pool's table and "lottery_time".
class UILotteryResultController : public UIController {
    DESCRIBE(UILotteryResultController, UIController)
public:
    /// Takes the count and the pool's type.
    Ref<UIServerRequest> m_Request;
    Ref<Sprite> m_BGTexture;
    Ref<SceneObject> m_SmallChestBoxVFX;
    Ref<SceneObject> m_BigChestBoxVFX;
    /// The place of a single draw's item.
    Ref<UILotteryItem> m_LotteryItemTemplate;
    std::vector<Ref<UILotteryItem>> m_TenItems;
    /// For the next draw; shown when all items are.
    Ref<UILotteryLogic> m_UILotteryLogic;

    Ref<Label> m_Title;
    // The title's text takes the count and the name of an item that comes with each draw.
    std::string m_GoldTitleStr;
    std::string m_BlueTitleStr;
    int32_t m_GoldTargetID = 0;
    int32_t m_HcTargetID = 0;

    /// Does nothing while a draw is being shown.
    void DrawAgain(const Table& parameters);

    bool ShowUIBlocker() const override { return true; }
    /// Does nothing before the reply: the player would leave a draw that is paid for unseen.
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
    /// Noted before sending: by the time the reply is read, its new partners are in the player's data already.
    std::set<std::string> ownedPartners;
    std::vector<ShowItemData> m_LotteryItemDatas;
    TaskHandle show;
};

}  // namespace game
