/*
 * Fills the world map entry of one chapter and decides whether it can be opened. SetChapterData
 * builds a temporary MainLineDungeonMap to read the stars and progress, then sets the texts,
 * sprites and button. Both the button and GetChapterIsPassByCampaignId rely on
 * IsPreChapterComplete, but the button compares the level limit with a constant, and the other
 * check compares it with the player's level.
 */
#include "features/campaigns/mainline/ChapterItemTemplate.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/text/Format.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/campaigns/mainline/MainLineDungeonMap.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/world/OrvikTemplates.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ChapterItemTemplate, MainBtn, BgSprite, NameLabel, NameSprite, StarObj, StarNumLabel, CompletedLabel,
                 OnChapterClick)

constexpr char CompletdSpriteName[] = "Map_Icon_Yuanzheng";
constexpr char UnCompletedSpriteName[] = "Map_Icon_Tiaozhanfuben";
/// On the world map, only chapters with a level limit up to this value can be opened. The player's level is ignored.
constexpr int32_t kHighestOpenLimit = 20;

void ChapterItemTemplate::SetChapterData(const std::string& chapterId) {
    MainLineDungeonMap map;
    map.InitMap(chapterId);
    const OrvikMainChapterTemplate* chapter = map.ChapterTpl();
    // An unknown id leaves the entry and curChapterId as they were.
    if (!chapter) return;
    curChapterId = chapterId;
    NameLabel->SetText(chapter->Name);
    StarNumLabel->SetText(Format("{0}/{1}", map.GetCurStarNum(), map.GetMaxStarNum()));

    // Cleared depends on stars, perfect on completed nodes. With 30/30 stars and 9 of 10 nodes
    // done, the chapter is cleared but not perfect. A chapter without boxes needs 0 stars and
    // counts as cleared at once.
    const bool isCleared = map.GetCurStarNum() >= map.GetMaxStarNum();
    const bool isPerfect = map.GetMapCompletionPercent() >= 1;
    BgSprite->SetSpriteName(isCleared ? CompletdSpriteName : UnCompletedSpriteName);
    SetShown(CompletedLabel, isCleared);
    CompletedLabel->SetText(Localizer::GetString(isPerfect ? "ID_CHAPTER_PERFECT" : "ID_CHAPTER_CLEARED"));

    const bool isOpen = chapter->LevelLimit <= kHighestOpenLimit && IsPreChapterComplete(chapterId);
    MainBtn->SetClickable(isOpen);
    BgSprite->SetColour(isOpen ? Colour::white : Colour{1, 0, 1, 1});
    StarObj->SetActive(isOpen);
    SetShown(NameSprite, isOpen);
}

void ChapterItemTemplate::OnChapterClick() {
    GlobalMenuManager::Instance()->Open("ZVChapterView", curChapterId);
}

bool ChapterItemTemplate::IsPreChapterComplete(const std::string& chapterId) {
    const auto chapter = SceneTemplateManager::Instance().GetOrvikMainChatpterTplById(chapterId);
    if (!chapter) return false;
    MainLineDungeonMap former;
    // InitMap does nothing for an empty id, so the first chapter leaves the node list empty and
    // all_of returns true.
    former.InitMap(chapter->ForwardChapterId);
    return std::ranges::all_of(former.NodeList(), [](const auto& node) {
        // Only main battles count, so skipped orbs or boxes don't block the next chapter.
        return node->NodeType() != MainLineNodeType::MainBattle || node->IsNodeCompleted();
    });
}

// Returns false if the campaign or its chapter has no template.
bool ChapterItemTemplate::GetChapterIsPassByCampaignId(const std::string& campaignId) {
    const auto& scenes = SceneTemplateManager::Instance();
    const auto campaign = scenes.GetOrvikMainCampaignTplById(campaignId);
    const auto chapter = campaign ? scenes.GetOrvikMainChatpterTplById(campaign->ChapterId) : nullptr;
    return chapter && BalanceResourceUtil::GetUserLevel() >= chapter->LevelLimit && IsPreChapterComplete(chapter->Id);
}

}  // namespace game
