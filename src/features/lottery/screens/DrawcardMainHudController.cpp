/*
 * Runs a lottery screen whose parts take turns on display: the two cards, a draw view for each,
 * the presentation of new partners and the results. A DrawView sends the request and passes the
 * items of a readable reply through onDrawn to ShowResult. That queues the partners that weren't
 * converted, and ShowNextPartner works through the queue before CardResultView reveals the drawn
 * items cell by cell.
 */
#include "features/lottery/screens/DrawcardMainHudController.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "features/lottery/LotteryPools.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(CardResultView, m_cells)
DESCRIBE_MEMBERS(DrawnPartnerView, nameLabel, modelTexture)
DESCRIBE_MEMBERS(DrawView, state, request, OnClickOneBtn, OnClickTenBtn)
DESCRIBE_MEMBERS(DrawcardMainHudController, CardView, GoldDrawView, HcDrawView, DrewPartnerView, ResultView,
                 PartnerPreView, OnClickSilverCard, OnClickGoldenCard, OnClickCheckBtn, ClosePartnerPreView,
                 ShowNextPartner, OnConfirmBtnClick)

constexpr int kFramesPerCell = 51;

void CardResultView::Show(const std::vector<ShowItemData>& items) {
    UIShowItem::Fill(m_cells, items);
    for (const auto& cell : m_cells) cell->GetSceneObject().SetActive(false);
    // Keeps OnFrame within both lists: 10 items with 8 cells reveal 8, and 3 items leave the other
    // cells hidden.
    itemCount = std::min(items.size(), m_cells.size());
    revealed = 0;
    framesWaited = 0;
}

void CardResultView::OnFrame() {
    // Counts frames, not seconds. The first cell appears on the 51st frame after Show, the second
    // on the 102nd. Once all are revealed, the counter stands still.
    if (revealed == itemCount || ++framesWaited < kFramesPerCell) return;
    framesWaited = 0;
    m_cells[revealed++]->GetSceneObject().SetActive(true);
}

void DrawnPartnerView::Show(const HeroInfoTemplate& partner) {
    nameLabel->SetText(partner.name);
    if (!lobby) lobby = UI3DLobby::Create(*modelTexture);
    if (lobby) lobby->SetVariantName(partner.model_name);
}

void DrawView::OnCreated() {
    request->onResponse = {this, &DrawView::OnRespond};
}

void DrawView::DrawCardRequest(int32_t lotteryTime) {
    // Also keeps ownedPartners as it was for the pending request, since its reply is compared with
    // that set.
    if (request->IsWaiting()) return;
    ownedPartners = LotteryPools::GetOwnedPartners();
    request->SendWith({lotteryTime, state});
}

void DrawView::OnRespond(Lumox::Response& response) {
    if (!response.sucessful) eResponseCodeUIExtensions::CheckAndShowModal(response);
    else if (!response.hashtable()) Debug::LogError("Lottery Result is Null.");
    else onDrawn(LotteryPools::ReadDraw(response.hashtable(), ownedPartners));
}

Task DrawcardMainHudController::OnAddToStack() {
    GoldDrawView->onDrawn = {this, &DrawcardMainHudController::ShowResult};
    HcDrawView->onDrawn = GoldDrawView->onDrawn;
    ShowOnly(*CardView);
    co_await Super::OnAddToStack();
}

void DrawcardMainHudController::OnCancelButtonClick() {
    if (CardView->IsActive()) Close();
    else ShowOnly(*CardView);
}

void DrawcardMainHudController::ShowOnly(const SceneObject& view) {
    for (SceneObject* part : {CardView.Get(), &GoldDrawView->GetSceneObject(), &HcDrawView->GetSceneObject(),
                              &DrewPartnerView->GetSceneObject(), &ResultView->GetSceneObject(), PartnerPreView.Get()})
        part->SetActive(part == &view);
}

void DrawcardMainHudController::ShowResult(const std::vector<ShowItemData>& items) {
    drawnItems = items;
    newPartners.clear();
    for (const ShowItemData& item : items) {
        // Converted partners aren't presented, but stay in drawnItems and so appear among the
        // results.
        if (item.type == "hero" && !item.convert) newPartners.push_back(item.id);
    }
    ShowNextPartner();
}

/// Presents each new partner before the results, where it would be one item among many.
void DrawcardMainHudController::ShowNextPartner() {
    // Each call presents one partner and returns. With two new partners, ShowResult presents the
    // first, the next call the second, and the third call shows the results. The id is removed
    // before the lookup is checked, so an unknown one is skipped and can't stall the queue.
    while (!newPartners.empty()) {
        const auto partner = CharacterTemplateManager::Instance().GetHeroInfo(newPartners.front());
        newPartners.pop_front();
        if (!partner) continue;
        ShowOnly(DrewPartnerView->GetSceneObject());
        return DrewPartnerView->Show(*partner);
    }
    ShowOnly(ResultView->GetSceneObject());
    ResultView->Show(drawnItems);
}

}  // namespace game
