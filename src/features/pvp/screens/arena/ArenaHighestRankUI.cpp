/*
 * Shows the player's new best arena rank with its reward, from the record that ArenaManager holds.
 * The labels are filled before the base class puts the screen on the stack, and the record is
 * dropped when the screen leaves. Without a record, or with a place below 1, the rank part stays
 * hidden.
 */
#include "features/pvp/screens/arena/ArenaHighestRankUI.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/events/EventTrigger.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/guide/GuideManager.h"
#include "features/pvp/ArenaManager.h"
#include "gamedata/templates/constants/GameStringValue.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ArenaHighestRankUI, TopRankLabel, MyRankLabel, HighestRecordLabel, ChangeRankLabel, GoldAwardLabel,
                 DiamondAwardLabel, RankParentNode, RankIcon)

Task ArenaHighestRankUI::OnAddToStack() {
    const auto& info = ArenaManager::Instance().HightestInfo;
    const int32_t place = info ? info->CurrentRank : 0;
    RankParentNode->SetActive(place >= 1);
    if (place >= 1) {
        // The first three places have their own texts: 2 looks up "ID_2", while 12 is shown as
        // "12".
        const std::string word = place <= 3 ? Localizer::GetString(Format("ID_{0}", place)) : ToText(place);
        TopRankLabel->SetText(Localizer::Format("ID_RANK_NUMBER", word));
        RankIcon->SetSpriteName(GameStringValue::GetRankIcon(place, true));
        MyRankLabel->SetText(place);
        HighestRecordLabel->SetText(info->HighestRecord);
        // A record of 9 and a place of 2 give 7. The subtraction is done in 64 bits so that it
        // can't overflow.
        const int64_t improvement = int64_t{info->HighestRecord} - place;
        if (improvement < 1) Debug::Log("info.CurrentRank <= info.HighestRecord");
        ChangeRankLabel->SetText(std::abs(improvement));
        GoldAwardLabel->SetText(info->RankAward.Gold);
        DiamondAwardLabel->SetText(info->RankAward.HC);
    }
    co_await Super::OnAddToStack();
}

// The record goes before the base class is awaited, so an opening during the removal no longer
// finds it.
Task ArenaHighestRankUI::OnRemoveFromStack() {
    // Each record is shown once.
    ArenaManager::Instance().HightestInfo.reset();
    co_await Super::OnRemoveFromStack();
}

void ArenaHighestRankUI::ExcuteGuideStep() {
    GuideManager& guide = GuideManager::Instance();
    guide.ExcuteEx(GetSceneObject());
    // A tap outside would close the screen while the guide points at it.
    if (mTrigger && guide.GuideState() && guide.IsCurrentGuideInThisView(GetName())) mTrigger->onClick.Clear();
}

}  // namespace game
