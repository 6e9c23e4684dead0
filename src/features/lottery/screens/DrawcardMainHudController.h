#pragma once

#include "core/runtime/Action.h"
#include "engine/frame/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "features/common/items/UIShowItem.h"
#include "gamedata/ShowItemData.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "service/Response.h"
#include "ui/framework/stack/UIController.h"

#include <string>
#include <vector>

namespace game {

/// Reveals the items of a card draw one after the other.
class CardResultView : public Component {
    DESCRIBE(CardResultView, Component)
public:
    std::vector<Ref<UIShowItem>> m_cells;

    /// Shows the view, and begins the reveal anew.
    void Show(const std::vector<ShowItemData>& items);

    void OnFrame() override;

private:
    size_t itemCount = 0;
    size_t revealed = 0;
    int framesWaited = 0;
};

/// The draws of one card. The server alone checks the price.
class DrawView : public Component {
    DESCRIBE(DrawView, Component)
public:
    /// The pool's type.
    std::string state;
    /// Takes the count and the pool's type.
    Ref<UIServerRequest> request;
    QZ::Action<const std::vector<ShowItemData>&> onDrawn;

    void OnClickOneBtn() { DrawCardRequest(1); }
    void OnClickTenBtn() { DrawCardRequest(10); }

    void OnCreated() override;

private:
    void DrawCardRequest(int32_t lotteryTime);
    void OnRespond(QZ::Lumox::Response& response);

    bool isDrawing = false;
};

/// The simpler lottery ("DrawcardView"): the silver card draws for gold, the golden one for diamonds.
class DrawcardMainHudController : public UIController {
    DESCRIBE(DrawcardMainHudController, UIController)
public:
    Ref<SceneObject> CardView;
    Ref<DrawView> GoldDrawView;
    Ref<DrawView> HcDrawView;
    Ref<CardResultView> ResultView;
    Ref<SceneObject> PartnerPreView;

    void OnClickSilverCard() { ShowOnly(GoldDrawView->GetSceneObject()); }
    void OnClickGoldenCard() { ShowOnly(HcDrawView->GetSceneObject()); }
    void OnClickCheckBtn() { PartnerPreView->SetActive(true); }
    void ClosePartnerPreView() { PartnerPreView->SetActive(false); }
    void OnConfirmBtnClick() { ShowOnly(*CardView); }

    /// Leads back to the two cards first.
    void OnCancelButtonClick() override;
    Task OnAddToStack() override;

private:
    void ShowOnly(const SceneObject& view);
    void ShowResult(const std::vector<ShowItemData>& items);
};

}  // namespace game
