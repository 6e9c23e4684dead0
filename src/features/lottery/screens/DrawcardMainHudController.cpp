#include "features/lottery/screens/DrawcardMainHudController.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "features/lottery/LotteryPools.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include <algorithm>
#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(CardResultView, m_cells)
DESCRIBE_MEMBERS(DrawView, state, request, OnClickOneBtn, OnClickTenBtn)
DESCRIBE_MEMBERS(DrawcardMainHudController, CardView, GoldDrawView, HcDrawView, ResultView, PartnerPreView,
                 OnClickSilverCard, OnClickGoldenCard, OnClickCheckBtn, ClosePartnerPreView, OnConfirmBtnClick)

constexpr int kFramesPerCell = 51;

void CardResultView::Show(const std::vector<ShowItemData>& items) {
    UIShowItem::Fill(m_cells, items);
    for (const auto& cell : m_cells) cell->GetSceneObject().SetActive(false);
    itemCount = std::min(items.size(), m_cells.size());
    revealed = 0;
    framesWaited = 0;
}

void CardResultView::OnFrame() {
    if (revealed == itemCount || ++framesWaited < kFramesPerCell) return;
    framesWaited = 0;
    m_cells[revealed++]->GetSceneObject().SetActive(true);
}

void DrawView::OnCreated() {
    request->onResponse = {this, &DrawView::OnRespond};
}

void DrawView::DrawCardRequest(int32_t lotteryTime) {
    if (!std::exchange(isDrawing, true)) request->SendWith({lotteryTime, state});
}

void DrawView::OnRespond(Lumox::Response& response) {
    isDrawing = false;
    if (!response.sucessful) eResponseCodeUIExtensions::CheckAndShowModal(response);
    else if (!response.hashtable()) Debug::LogError("Lottery Result is Null.");
    else onDrawn(LotteryPools::ReadDraw(response.hashtable(), {}));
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
                              &ResultView->GetSceneObject(), PartnerPreView.Get()})
        part->SetActive(part == &view);
}

void DrawcardMainHudController::ShowResult(const std::vector<ShowItemData>& items) {
    ShowOnly(ResultView->GetSceneObject());
    ResultView->Show(items);
}

}  // namespace game
