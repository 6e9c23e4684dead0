/*
 * Fills a list with the rewards of several battles, adding a row every half second and scrolling
 * along as it grows. SetRewards clears the list, counts the entries at m_DataID and calls
 * AddOneCampaignReward until index, which AddRow advances, reaches that count. The path must
 * therefore be set before the count is taken.
 */
#include "features/battle/rewards/CampaignRewardsList.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/ui/motion/Motion.h"
#include "engine/ui/widgets/Label.h"
#include "features/battle/rewards/BattleRewards.h"
#include "features/battle/rewards/RewardListView.h"
#include "playerdata/widgets/DataLookup.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(CampaignRewardsItem, m_indexLabel, m_RewardListView, m_EXP, m_Gold)
DESCRIBE_MEMBERS(CampaignRewardsList, m_Collider, m_OverEffect)

static void ShowAmount(Label& label, const std::string& dataId) {
    const auto amount = DataLookup::GetLookupData<Value>(dataId);
    if (!amount.As<Table>()) return;
    label.SetText(ToText(Dot::Integer("quantity", amount, 0)) +
                  BattleRewards::FormatMultiple(Dot::Single("mul", amount, 1)));
}

void CampaignRewardsItem::SetIndex(int32_t index) {
    m_indexLabel->SetText(Localizer::Format("ID_GRADE_FIGHT", index + 1));
}

void CampaignRewardsItem::SetDataID(const std::string& dataId) {
    Super::SetDataID(dataId);
    ShowAmount(*m_Gold, dataId + ".gold");
    ShowAmount(*m_EXP, dataId + ".exp");
    m_RewardListView->SetDataID(dataId + ".rewardItems");
}

Task CampaignRewardsList::SetRewards() {
    Clear();
    // Clear switches the collider off, so this has to come after it.
    m_Collider->SetActive(true);
    m_OverEffect->SetActive(false);
    co_await EndOfFrame();
    co_await EndOfFrame();

    m_Count = static_cast<int32_t>(CountEntries());
    while (index < m_Count) {
        AddOneCampaignReward();
        // AddRow has already advanced index here, so no pause follows the last row: 3 entries take
        // 1 second.
        if (index < m_Count) co_await Seconds(0.5f);
    }
    m_OverEffect->SetActive(true);
    m_Collider->SetActive(false);
}

// With 6 entries, rows 3 and 4 scroll to rows 1 and 2, which leaves a free place below each. Row 5
// is the last and needs none. Number and path are taken before AddRow advances index.
void CampaignRewardsList::AddOneCampaignReward() {
    const int32_t number = index;
    const std::string dataId = GetNextDataID();
    GridListItem& row = AddRow();
    row.SetIndex(number);
    row.SetDataID(dataId);
    row.GetSceneObject().SetLocalScale({2, 2, 1});
    ScaleTo(row.GetSceneObject(), Vec3(1), {.seconds = 0.2f});
    // Scroll to make room for the next row.
    if (number >= 3 && number < m_Count - 1) ScrollToFrame(number - 2);
}

void CampaignRewardsList::ScrollToFrame(int32_t frames) {
    if (IsVertical()) StartTask(DoMove(frames));
    else Super::ScrollToFrame(frames);
}

// The wait and the movement take about 0.4 seconds together, so a move ends before the next row
// comes.
Task CampaignRewardsList::DoMove(int32_t frames) {
    co_await EndOfFrame();
    co_await Seconds(0.2f);
    const float target = GetRowLength() * static_cast<float>(frames);
    Change(*this, GetScrolled(), target, [this](float length) { SetScrolled(length); }, {.seconds = 0.2f});
}

// Tasks and motions stop first, or they could still add rows or scroll after the reset.
void CampaignRewardsList::Clear() {
    StopTasks();
    StopMotions(*this);
    Super::Clear();
    m_Collider->SetActive(false);
}

}  // namespace game
