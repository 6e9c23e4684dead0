#pragma once

#include "characters/views/UI3DLobby.h"
#include "core/runtime/Action.h"
#include "engine/frame/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "features/common/items/UIShowItem.h"
#include "gamedata/ShowItemData.h"
#include "gamedata/templates/heroes/CharacterTemplates.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "service/Response.h"
#include "ui/framework/stack/UIController.h"

#include <deque>
#include <set>
#include <string>
#include <vector>

namespace game {

/// Reveals the items of a card draw one after the other.
class CardResultView : public Component {
    DESCRIBE(CardResultView, Component)
public:
    std::vector<Ref<UIShowItem>> m_cells;

    /// Shows the view, and restarts the reveal.
    void Show(const std::vector<ShowItemData>& items);

    void OnFrame() override;

private:
    size_t itemCount = 0;
    size_t revealed = 0;
    int framesWaited = 0;
};

/// Presents a partner that the player has drawn.
class DrawnPartnerView : public Component {
    DESCRIBE(DrawnPartnerView, Component)
public:
    Ref<Label> nameLabel;
    Ref<TextureWidget> modelTexture;

    void Show(const HeroInfoTemplate& partner);

private:
    Ref<UI3DLobby> lobby;
};

/// The draw buttons of one card. Only the server checks the price.
class DrawView : public Component {
    DESCRIBE(DrawView, Component)
public:
    /// The pool's type.
    std::string state;
    /// Its parameters are the number of draws and the pool's type.
    Ref<UIServerRequest> request;
    QZ::Action<const std::vector<ShowItemData>&> onDrawn;

    void OnClickOneBtn() { DrawCardRequest(1); }
    void OnClickTenBtn() { DrawCardRequest(10); }

    void OnCreated() override;

private:
    void DrawCardRequest(int32_t lotteryTime);
    void OnRespond(QZ::Lumox::Response& response);

    /// Stored before the request, since the player's data already has the new partners when the reply is read.
    std::set<std::string> ownedPartners;
};

/// "DrawcardView": a simpler lottery. The silver card draws for gold, the golden one for diamonds.
class DrawcardMainHudController : public UIController {
    DESCRIBE(DrawcardMainHudController, UIController)
public:
    Ref<SceneObject> CardView;
    Ref<DrawView> GoldDrawView;
    Ref<DrawView> HcDrawView;
    Ref<DrawnPartnerView> DrewPartnerView;
    Ref<CardResultView> ResultView;
    Ref<SceneObject> PartnerPreView;

    void OnClickSilverCard() { ShowOnly(GoldDrawView->GetSceneObject()); }
    void OnClickGoldenCard() { ShowOnly(HcDrawView->GetSceneObject()); }
    void OnClickCheckBtn() { PartnerPreView->SetActive(true); }
    void ClosePartnerPreView() { PartnerPreView->SetActive(false); }
    /// Presents the next new partner. After the last one, shows all drawn items.
    void ShowNextPartner();
    void OnConfirmBtnClick() { ShowOnly(*CardView); }

    /// Returns to the two cards. From there, closes the screen.
    void OnCancelButtonClick() override;
    Task OnAddToStack() override;

private:
    void ShowOnly(const SceneObject& view);
    void ShowResult(const std::vector<ShowItemData>& items);

    std::vector<ShowItemData> drawnItems;
    /// The character ids of the new partners that still have to be presented.
    std::deque<std::string> newPartners;
};

}  // namespace game
