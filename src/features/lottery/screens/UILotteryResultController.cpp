/*
 * Performs a draw and stages its result: a chest plays while the server answers, then the title
 * and the items appear one by one, and finally the buttons for another draw. Two flows run side by
 * side. The request ends in OnLotteryRequest, which stores the items and sets m_DataOk, and
 * DoShowLottery polls that state. DrawAgain starts both, for the first draw as well as for
 * repeated ones, after Reset has cleared the previous result.
 */
#include "features/lottery/screens/UILotteryResultController.h"

#include "content/JSON.h"
#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/text/SymbolText.h"
#include "features/lottery/LotteryPools.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "service/Hub.h"
#include "shell/audio/CorvaneAudio.h"
#include "ui/common/dialogs/MessageDialog.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UILotteryResultController, m_Request, m_BGTexture, m_SmallChestBoxVFX, m_BigChestBoxVFX,
                 m_LotteryItemTemplate, m_TenItems, m_UILotteryLogic, m_Title, m_GoldTitleStr, m_BlueTitleStr,
                 m_GoldTargetID, m_HcTargetID)

constexpr float kChestSeconds = 3.3f;

Task UILotteryResultController::OnAddToStack() {
    m_Request->onResponse = {this, &UILotteryResultController::OnLotteryRequest};
    Reset();
    co_await Super::OnAddToStack();
    DrawAgain(Dot::Object("", mParam));
}

Task UILotteryResultController::OnRemoveFromStack() {
    // The show uses this object and doesn't end with the screen, so it has to stop before
    // DestroySelf. Stopping it may leave the chest on, which the next line puts right.
    show.Stop();
    ShowChest(false);
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

void UILotteryResultController::OnCancelButtonClick() {
    if (!m_Request->IsWaiting()) Super::OnCancelButtonClick();
}

void UILotteryResultController::DrawAgain(const Table& parameters) {
    // While a show runs, m_param and m_LotteryTime must not change, since it reads them until its
    // end.
    if (show.IsRunning()) return;
    m_param = parameters;
    m_LotteryTime = Dot::Integer("lottery_time", parameters, 1);
    m_BGTexture->SetColour(LotteryPools::GetProfessionColor(Dot::String("type", parameters, "")));
    // Has to come before the request. Afterwards, it could set an outcome that has already arrived
    // back to Waiting.
    Reset();
    LotteryRequest();
    // Not a task of this screen, since that would end when another screen hides it.
    show = engine::StartTask(DoShowLottery());
}

void UILotteryResultController::Reset() {
    m_DataOk = DrawState::Waiting;
    m_LotteryItemDatas.clear();
    m_UILotteryLogic->GetSceneObject().SetActive(false);
    m_Title->GetSceneObject().SetActive(false);
    m_LotteryItemTemplate->GetSceneObject().SetActive(false);
    for (const auto& slot : m_TenItems) slot->GetSceneObject().SetActive(false);
}

void UILotteryResultController::LotteryRequest() {
    ownedPartners = LotteryPools::GetOwnedPartners();
    // The request needs two parameters set up beforehand, the number of draws and then the pool's
    // type, since at() throws if one is missing.
    m_Request->parameters.at(0).parameter = ToText(m_LotteryTime);
    m_Request->parameters.at(1).parameter = Dot::String("type", m_param, "");
    m_Request->SendRequest();
}

void UILotteryResultController::OnLotteryRequest(Lumox::Response& response) {
    if (response.sucessful && response.hashtable()) {
        m_LotteryItemDatas = LotteryPools::ReadDraw(response.hashtable(), ownedPartners);
        m_DataOk = DrawState::Drawn;
        return;
    }
    // m_DataOk stays at Waiting while the dialog is open, so the chest keeps playing and the show
    // picks up the result of a retry.
    if (!response.sucessful && !response.fatal && !response.dropped) return OfferRetry(response.localizedError());

    // Ends the show without a result. A dropped response does so silently, while a fatal one is
    // also reported to the Hub.
    m_DataOk = DrawState::Failed;
    if (response.sucessful) Debug::LogError("Lottery Result is Null.");
    else if (!response.dropped) Lumox::Hub::Instance().FatalError(response.localizedError());
}

void UILotteryResultController::OfferRetry(const std::string& error) {
    const auto onAnswer = [this](int button) {
        if (button == 0) LotteryRequest();
        else Close();
    };
    MessageDialog::Show({
        .title = Localizer::GetString("ID_MESSAGE_TITLE_STR"),
        .content = error,
        .ok = Localizer::GetString("ID_LOTTERY_RETRY"),
        .cancel = Localizer::GetString("ID_DIALOG_BUTTON_CANCEL"),
        .onClose = {this, onAnswer},
        .alignment = Alignment::Center,
    });
}

Task UILotteryResultController::DoShowLottery() {
    ShowChest(true);
    // The chest plays for at least this long. A reply after 1 second is still held back until 3.3,
    // and one after 4.05 seconds is noticed at about 4.1.
    co_await Seconds(kChestSeconds);
    while (m_DataOk == DrawState::Waiting) co_await Seconds(0.1f);
    ShowChest(false);
    if (m_DataOk == DrawState::Failed) co_return;

    ShowTitle();
    // A single draw uses the template itself as its slot.
    const std::vector<Ref<UILotteryItem>> slots = m_LotteryTime == 1 ? std::vector{m_LotteryItemTemplate} : m_TenItems;
    for (const auto& slot : slots) {
        slot->GetSceneObject().SetActive(true);
        slot->Reset();
    }
    // Either list may be shorter: 8 items in 10 slots leave the last two empty. Each Play is
    // awaited, so a partner's presentation holds back the items after it.
    for (size_t i = 0; i < std::min(slots.size(), m_LotteryItemDatas.size()); ++i)
        co_await slots[i]->Play(m_LotteryItemDatas[i]);
    m_UILotteryLogic->GetSceneObject().SetActive(true);
    // Reads the free draws again, since this draw may have used one up.
    m_UILotteryLogic->Init(m_param);
}

void UILotteryResultController::ShowChest(bool isShown) {
    const bool isSingle = m_LotteryTime == 1;
    // The chest is chosen by the current number of draws, so it has to be hidden before
    // m_LotteryTime changes. Otherwise the other chest would be addressed and this one would keep
    // playing.
    SceneObject& chest = isSingle ? *m_SmallChestBoxVFX : *m_BigChestBoxVFX;
    // Posts no second stop event when the screen is removed after the chest has already gone.
    if (chest.IsActive() == isShown) return;
    chest.SetActive(isShown);
    CorvaneAudio::PostEvent(isSingle ? "UI/Box/Small" : "UI/Box/Big", isShown, &GetSceneObject());
}

void UILotteryResultController::ShowTitle() {
    const bool isGold = Dot::Bool("is_gold", m_param, true);
    // If the item isn't found, the title is still shown, with the text it had before.
    if (const auto item = EconemyTemplateManager::Instance().GetGeneral(isGold ? m_GoldTargetID : m_HcTargetID))
        m_Title->SetText(Localizer::Format(isGold ? m_GoldTitleStr : m_BlueTitleStr, m_LotteryTime, item->Name));
    m_Title->GetSceneObject().SetActive(true);
}

}  // namespace game
