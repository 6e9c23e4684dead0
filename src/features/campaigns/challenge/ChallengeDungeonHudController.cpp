/*
 * Lists the levels at which a challenge can start, and asks the server to begin at the chosen one.
 * On opening, the entries are built first, then the selection and locks are set on them, and then
 * the drops are looked up for the selected level, so this order must be kept. The choice is held
 * in curSelectLevel, which a click changes and the enter button reads. An entry carries its level
 * in its object name, from which GetLevel reads it back.
 */
#include "features/campaigns/challenge/ChallengeDungeonHudController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/system/DateTime.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/widgets/Label.h"
#include "features/campaigns/DungeonServerRequest.h"
#include "features/campaigns/challenge/ChallengeDungeonMap.h"
#include "features/campaigns/maps/DungeonHudConfig.h"
#include "features/common/items/UIShowItem.h"
#include "gamedata/PlayerData.h"
#include "gamedata/ShowItemData.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "scenes/MainLandLogic.h"
#include "ui/common/util/Copies.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ChallengeDungeonHudController, LevelGrid, LevelObjInstance, DropItemList, TipTran, Monday, Tuesday,
                 Wednesday, Thursday, Friday, Saturday, Sunday, OnLevelClick, OnEnterBtnClick, OnTipBtnClick,
                 OnTipCloseBtnClick, OnRuleBtnClick)

static int32_t GetLevel(const SceneObject& entry) {
    // InitLevels names the entries, so "11" gives 11. A name that isn't a number gives 0.
    return ParseInt32(entry.GetName()).value_or(0);
}

Task ChallengeDungeonHudController::OnAddToStack() {
    InitLevels();
    InitLevelState();
    InitAllDrop();
    // The reply isn't awaited: the screen is first drawn from the data already present, and the
    // locks are worked out again in OnFocus.
    DungeonServerRequest::Instance().RequestRefreshChallengeInfo();
    co_await Super::OnAddToStack();
}

Task ChallengeDungeonHudController::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    // Must come last, after the base class has finished the removal, because the object is given
    // up here.
    DestroySelf();
}

void ChallengeDungeonHudController::OnFocus() {
    Super::OnFocus();
    // The highest level may have changed while another screen was in front. This also replaces a
    // level picked by a click with the highest one open.
    InitLevelState();
}

void ChallengeDungeonHudController::OnCancelButtonClick() {
    Super::OnCancelButtonClick();
    // After a login during a challenge, the main land hasn't been loaded yet.
    MainLandLogic& land = MainLandLogic::GetInstance();
    const Value& session = Dot::Find("mainlands", GetPlayerData());
    if (land.CurrentEnvironmentName().empty() && session.As<Table>()) land.OnSceneEnter(session);
}

void ChallengeDungeonHudController::InitLevels() {
    // Removes the copies of an earlier call, so that the entries aren't doubled.
    DestroyAll(levelObjList);
    for (const auto& chapter : SceneTemplateManager::Instance().GetOrvikChallengeChapter().GetAll()) {
        if (!chapter->IsCheckPoint) continue;
        SceneObject& entry = AddCopy(*LevelObjInstance, LevelGrid->GetSceneObject(), ToText(chapter->Level));
        entry.GetBelow<Label>(Search::All)
            ->SetText(Localizer::Format(DungeonHudConfig::ChallengeLevelName, chapter->Level));
        levelObjList.push_back(&entry);
    }
    // Done once after the loop, when the grid has all its entries.
    LevelGrid->Reposition();
}

void ChallengeDungeonHudController::InitLevelState() {
    constexpr int32_t kLevelsPerCheckPoint = 5;
    // The integer division rounds down to the last full group of five, and the start is the level
    // after it: a highest level of 4 gives 1, 5 gives 6, and 13 gives 13 / 5 * 5 + 1 = 11.
    InitSelect(ChallengeDungeonMap::GetMaxLevel() / kLevelsPerCheckPoint * kLevelsPerCheckPoint + 1);
    for (const Ref<SceneObject>& entry : levelObjList) {
        // Relies on InitSelect having just set curSelectLevel to the highest open start. With 11,
        // the entries up to 11 are open and one for 16 is locked.
        const bool isLocked = curSelectLevel < GetLevel(*entry);
        entry->FindPath("Lock")->SetActive(isLocked);
        entry->Get<Button>()->SetClickable(!isLocked);
    }
}

// Changes only the choice and its marks. The locks are left alone, so that picking a lower level
// doesn't lock those above it.
void ChallengeDungeonHudController::InitSelect(int32_t level) {
    curSelectLevel = level;
    for (const Ref<SceneObject>& entry : levelObjList) {
        entry->FindPath("Select")->SetActive(GetLevel(*entry) == level);
        entry->FindPath("UnSelect")->SetActive(GetLevel(*entry) != level);
    }
}

void ChallengeDungeonHudController::InitAllDrop() {
    const auto chapter = SceneTemplateManager::Instance().GetOrvikChallengeChapterById(curSelectLevel);
    // If there is no chapter for the selected level, each day gets an empty list, and so the slots
    // are filled with nothing.
    const auto getDrops = [&](int day) {
        return chapter ? UIShowItem::ToDrops(chapter->AwardIconDic[day]) : std::vector<ShowItemData>();
    };
    UIShowItem::Fill(DropItemList, getDrops(DateTime::Now().DayOfWeek()));
    int day = 0;
    // The order of the lists must match the day numbers used as keys: Sunday is 0, Monday 1, and
    // so on to Saturday with 6.
    for (const auto* slots : {&Sunday, &Monday, &Tuesday, &Wednesday, &Thursday, &Friday, &Saturday})
        UIShowItem::Fill(*slots, getDrops(day++));
}

void ChallengeDungeonHudController::OnLevelClick(SceneObject* levelObj) {
    InitSelect(GetLevel(*levelObj));
}

void ChallengeDungeonHudController::OnEnterBtnClick() {
    // Clear the nodes of earlier runs first, because the reply is merged with the existing data.
    const auto setProgress = [](const Value& progress) {
        DataLookupsCache::Instance().CacheData(ChallengeDungeonMap::kChaptersPath, progress);
    };
    // A copy is needed, because the next step overwrites the data at this path.
    const Value former = DataLookupsCache::CloneData(Dot::Find(ChallengeDungeonMap::kChaptersPath, GetPlayerData()));
    setProgress({});
    // The level is copied into the callback, so a click made while the request is under way can't
    // change which level is opened. If the request fails, the saved progress is put back.
    DungeonServerRequest::Instance().RequestEnterChallengeChapter(
        curSelectLevel,
        [level = curSelectLevel] { GlobalMenuManager::Instance()->Open("ZVChallengeLevelView", level); },
        [=] { setProgress(former); });
}

void ChallengeDungeonHudController::OnTipBtnClick() {
    TipTran->SetActive(true);
}

void ChallengeDungeonHudController::OnTipCloseBtnClick() {
    TipTran->SetActive(false);
}

void ChallengeDungeonHudController::OnRuleBtnClick() {
    GlobalMenuManager::Instance()->Open("RuleUIView", Localizer::GetString(DungeonHudConfig::ChallengeRuleLabel));
}

}  // namespace game
