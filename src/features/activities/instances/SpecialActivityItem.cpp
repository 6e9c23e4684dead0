/*
 * Shows one level of a special activity as a cell, and starts its battle from a dialog with its
 * rewards. A cell keeps a copy of its data, adds the drops when clicked and passes the whole copy
 * to the dialog as its parameter. The dialog checks that copy again, stores the level for the
 * result screen and sends the request. Whether the level is open and how many fights remain are
 * therefore values from when the list was filled, not from the moment of the click.
 */
#include "features/activities/instances/SpecialActivityItem.h"

#include "content/texts/Formats.h"
#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "features/activities/instances/ZVResourseInstanceManager.h"
#include "features/campaigns/maps/CampaignTextureCmp.h"
#include "features/common/items/UIDynamicShowItem.h"
#include "features/common/items/UIShowItem.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(SpecialActivityItem, itemBtn, textureCmp, texture, difficultyIcon, difficultyLabel, lockObj,
                 levelLimitLabel, expFxObj, goldFxObj, OnItemClick)
DESCRIBE_MEMBERS(SpecialActivityShowItemController, m_Table, serverRequest, titleLabel, flagLabel, OnEnterBtnClick)

using Localizer::GetString;

std::string SpecialActivityScrollItemData::GetDifficultyName() const {
    // Difficulty 2 reads the text "ID_SPECIAL_ACTIVITY_DIFFICULTY_2".
    return GetString(Format("ID_SPECIAL_ACTIVITY_DIFFICULTY_{0}", difficulty));
}

void SpecialActivityItem::SetItemData(const SpecialActivityScrollItemData& data) {
    // The copy is needed later by OnItemClick, which looks up the level by its id.
    itemData = data;
    lockObj->SetActive(!data.IsOpen());
    itemBtn->SetClickable(data.IsOpen());
    SetColor(!data.IsOpen());
    textureCmp->SetSpriteName(data.icon);
    difficultyIcon->SetSpriteName(Format("Activitycopy_Icon_Nandu_{0}_New", data.difficulty));
    difficultyLabel->SetText(data.GetDifficultyName());
    levelLimitLabel->SetText(GetString("ID_SPECIAL_ACTIVITY_LEVEL_CONDITION") + ToText(data.level));
    // The two effects depend on different battle types, so at most one is active, and only on the
    // level marked as the hardest open one.
    expFxObj->SetActive(data.isShowFx && data.battleType == eBattleType::ExpSpringBattle);
    goldFxObj->SetActive(data.isShowFx && data.battleType == eBattleType::TreasuryBattle);
}

void SpecialActivityItem::SetColor(bool isGrey) {
    const Colour colour = isGrey ? Colour{0.55f, 0.55f, 0.55f, 1} : Colour::white;
    texture->SetColour(colour);
    difficultyIcon->SetColour(colour);
    difficultyLabel->SetColour(colour);
}

void SpecialActivityItem::OnItemClick() {
    const auto level = EventTemplateManager::Instance().GetSpecialActivityLevel(itemData.id);
    if (!level) return;
    // The reference points into itemData, so the changes below reach the dialog. Assigning a new
    // list on each click also keeps the gold from being added twice.
    std::vector<ShowItemData>& drops = itemData.dropData = UIShowItem::ToDrops(Split(level->reward_desc, ','));
    for (ShowItemData& drop : drops) drop.count = 1;
    // Gold is inserted after the loop, so it keeps its real amount while the other drops show 1. A
    // level with 500 gold starts with 500, followed by single items.
    if (level->gold > 0) drops.insert(drops.begin(), {"res", "gold", double(level->gold)});
    GlobalMenuManager::Instance()->Open("SpecialActivityShowItemUI", Value::Of(itemData));
}

void SpecialActivityShowItemController::SetMenuData(const Value& param) {
    const auto* data = param.As<SpecialActivityScrollItemData>();
    // Without a valid parameter the default data isn't open, so OnEnterBtnClick does nothing.
    itemData = data ? *data : SpecialActivityScrollItemData();
    if (!data) return;
    if (data->battleType == eBattleType::TreasuryBattle)
        titleLabel->SetText(GetString("ID_event_time_limit_activity_1001_name"));
    if (data->battleType == eBattleType::ExpSpringBattle)
        titleLabel->SetText(GetString("ID_event_time_limit_activity_1004_name"));
    flagLabel->SetText(Localizer::AddTail(data->GetDifficultyName(), "ID_SPECIAL_ACTIVITY_DIFFICULTY_REWARD") + " : ");
    m_Table->SetItems(data->dropData);
}

Task SpecialActivityShowItemController::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

void SpecialActivityShowItemController::OnEnterBtnClick() {
    constexpr int32_t kNoFightsLeft = 901087;
    // A locked level is ignored silently, while a lack of fights is explained with a message.
    // Activities without a limit pass, as their leftTimes is the largest integer.
    if (!itemData.IsOpen()) return;
    if (itemData.leftTimes < 1) return ShowMessage(kNoFightsLeft);
    // The result dialog calculates the rewards from this level.
    ZVResourseInstanceManager::Instance().m_ActivityLevelTbl =
        EventTemplateManager::Instance().GetSpecialActivityLevel(itemData.id);
    serverRequest->API = "specialactivity/startChallenge";
    // The handler is set before sending, so that the response finds it.
    serverRequest->onResponse = {this, &SpecialActivityShowItemController::OnRequestCombatTransition};
    serverRequest->SendWith({itemData.battleType, itemData.id});
}

void SpecialActivityShowItemController::OnRequestCombatTransition(Lumox::Response& response) {
    // The dialog closes only on success. After a failure it stays open behind the message, and the
    // player can try again.
    if (response.sucessful) Close();
    else ShowFailure(response, {}, {.title = ""});
}

}  // namespace game
