/*
 * Fills the cards for miners and turns clicks on them into OnMinerSelectEvent. A card on a road
 * looks up its miner by road and position, while a card in the idle list is handed its data; both
 * pass it on to JQMinerBaseDataView, which draws it and requests the portrait. The id 0 stands for
 * no miner, and a card with that id raises no event.
 */
#include "mining/miners/screens/MinerCards.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "features/common/PhotoDataApi.h"
#include "gamedata/templates/economy/MinersTemplateManager.h"
#include "mining/MineEvents.h"
#include "mining/field/JQMineFieldDataManager.h"
#include "mining/field/JQMineRoadDataManager.h"
#include "mining/miners/JQMinerDataManager.h"
#include "mining/portraits/JQMinerIconManager.h"
#include "mining/screens/MineScreen.h"
#include "service/Hub.h"
#include "shell/events/EventManager.h"
#include "ui/common/messages/Notices.h"

namespace game {

DESCRIBE_MEMBERS(JQMinerBaseDataView, IconTex, placeholder, LevelLabel, SuanliLabel, GradeSprite)
DESCRIBE_MEMBERS(JQMinerTakeTheFieldWorkMinerTemplate, BaseDataView, EmptyTran, UnlockTran, LockLabel, Point, Select)
DESCRIBE_MEMBERS(JQMinerTakeTheFieldDynamicCellController, MinerBaseDataView, Select)
DESCRIBE_MEMBERS(JQMinerTakeTheFieldRowController, cellCtrls)
DESCRIBE_MEMBERS(JQMinerTakeTheFieldScroll)

void JQMinerBaseDataView::SetBaseData(const std::optional<JQMinerData>& miner) {
    GetSceneObject().SetActive(miner.has_value());
    // A hidden view keeps its shownId and portrait, so showing the same miner again needs no new
    // request.
    if (!miner) return;
    LevelLabel->SetText(miner->Level);
    SuanliLabel->SetText(FormatFixed(miner->TotalSuanli(), 0));
    GradeSprite->SetSpriteName(PhotoDataApi::MinerDataBgDic(miner->Title));
    // The level, power and title can change for the same miner, so they are set above on every
    // call; the portrait is requested only for a different id.
    if (shownId == miner->MinerId) return;

    // Otherwise, the portraits of all miners that were scrolled past would be rendered first.
    JQMinerIconManager::Instance().ReleaseIcon(std::exchange(shownId, miner->MinerId));
    ShowPortrait(nullptr);
    // A card can move on to another miner before the portrait arrives. The request remembers its
    // own id, so a portrait for miner 7 is dropped if the card now shows miner 12. This needs
    // shownId to be updated before the capture.
    const auto onPortrait = [this, id = shownId](Texture* portrait) {
        if (id == shownId) ShowPortrait(portrait);
    };
    JQMinerIconManager::Instance().GetIcon(shownId, {this, onPortrait});
}

void JQMinerBaseDataView::ShowPortrait(Texture* portrait) {
    IconTex->SetTexture(portrait);
    SetShown(IconTex, portrait != nullptr);
    placeholder->SetActive(!portrait);
}

void JQMinerBaseDataView::OnDestroyed() {
    // Gives back the icon of the last miner shown, unless there was none or the hub no longer
    // exists.
    if (shownId != 0 && QZ::Lumox::Hub::Exists()) JQMinerIconManager::Instance().ReleaseIcon(shownId);
}

void JQMinerTakeTheFieldWorkMinerTemplate::Show(int32_t roadNum, int32_t position) {
    const int32_t openLevel = MinersTemplateManager::Instance().GetPosOpenLevel(roadNum, position);
    const bool isLock = JQMineFieldDataManager::GetmineLevel() < openLevel;
    const int32_t id = JQMineRoadDataManager::Instance().GetMinerIdByPos(roadNum, position);
    // The lock wins over a miner recorded at the position. With an open level of 5, mine level 4
    // is locked and mine level 5 is open. An id without data counts as no miner, so minerId
    // becomes 0 and the position appears free.
    const auto miner = isLock ? std::nullopt : JQMinerDataManager::GetMinerDataById(id);
    minerId = miner ? id : 0;
    minerPos = position;

    // Hides positions for which the table has no level.
    GetSceneObject().SetActive(miner || openLevel > 0);
    BaseDataView->SetBaseData(miner);
    EmptyTran->SetActive(!miner && !isLock);
    UnlockTran->SetActive(isLock);
    LockLabel->SetText(QZ::Localizer::Format("ID_Miner_Unlock", openLevel));
    Point->SetActive(miner ? JQMinerDataManager::IsCanLevelUp(id) || JQMinerDataManager::IsCanUpgrade(id) : !isLock);
}

void JQMinerTakeTheFieldWorkMinerTemplate::Select() {
    // Relies on the state that Show gave EmptyTran. A locked card gets past this check, but has
    // the id 0 and stops at the next.
    if (EmptyTran->IsActive()) return ShowTip("ID_Miner_TapIdle");
    if (minerId == 0) return;
    EventManager::Raise(
        OnMinerSelectEvent{.minerId = minerId, .card = &GetSceneObject(), .isWork = true, .minerPos = minerPos});
}

void JQMinerTakeTheFieldDynamicCellController::Fill(const JQMinerData& miner) {
    minerId = miner.MinerId;
    MinerBaseDataView->SetBaseData(miner);
}

void JQMinerTakeTheFieldDynamicCellController::Clean() {
    minerId = 0;
    MinerBaseDataView->SetBaseData(std::nullopt);
}

void JQMinerTakeTheFieldDynamicCellController::Select() {
    if (minerId != 0) EventManager::Raise(OnMinerSelectEvent{.minerId = minerId, .card = &GetSceneObject()});
}

}  // namespace game
