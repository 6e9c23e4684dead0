/*
 * Turns one ShowItemData into a visible slot and answers questions about such data. SetItemData
 * stores the data first, then fills the UIGameItem, the multiplier and the shard logo, and ends
 * with ShowEffect, which reads the stored copy. Fill does this for a row of slots. The static
 * helpers parse text ids and look up heroes, gems and animals in the template managers; an id they
 * can't find gives a default or an empty result.
 */
#include "features/common/items/UIShowItem.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/common/GameItemUtil.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "playerdata/widgets/TooltipHooks.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIShowItem, m_UIGameItem, m_Effects, m_ItemContainer, m_MultipleLabel, m_BuddyPiecesLogo,
                 IsShowNumberOne, OnItemClick)

static bool IsAnimal(const ShowItemData& item) {
    return item.type == UIGameItem::TYPE_ANIMAL || item.type == UIGameItem::TYPE_ANIMALSHARD;
}

static bool IsShiningGem(const ShowItemData& item) {
    constexpr int32_t kLowestShiningLevel = 4;
    if (item.type != UIGameItem::TYPE_GAMINVENTORY) return false;
    const auto gem =
        std::dynamic_pointer_cast<const GemItemTemplate>(EconemyTemplateManager::Instance().GetItem(item.id));
    // The cast gives null for an item that is missing or isn't a gem, so neither shines.
    return gem && gem->Level >= kLowestShiningLevel;
}

static bool CheckBuddyId(const std::string& id) {
    if (ParseInt32(id)) return true;
    Debug::LogError("Buddy id is not int {0}", id);
    return false;
}

void UIShowItem::OnStarted() {
    if (!GameItem()) Debug::LogError("m_UIGameItem == null");
}

UIGameItem* UIShowItem::GameItem() {
    // Looked up on demand, so SetItemData doesn't depend on OnStarted having run.
    if (!m_UIGameItem) m_UIGameItem = GetSceneObject().Get<UIGameItem>();
    return m_UIGameItem.Get();
}

void UIShowItem::SetItemData(const ShowItemData& data) {
    m_ItemData = data;
    const IconNameLvl look = GameItemUtil::GetIconNameLvl(data.id, data.type);
    m_ItemName = look.name;
    if (UIGameItem* item = GameItem()) {
        item->SetName(look.name);
        item->SetQuantityLevel(look.lvl);
        item->SetIcon(look.icon);
        item->SetNoXNum(data.count);
    }
    // A multiplier of 1 clears the label, so a reused slot doesn't keep an old one; 2 gives
    // "[00F93C]x2[-]".
    if (m_MultipleLabel)
        m_MultipleLabel->SetText(data.multiple == 1 ? "" : Format(UIGameItem::MULTIPLE_FORMAT, data.multiple));

    const bool isShard = data.type == UIGameItem::TYPE_HEROSHARD || data.type == UIGameItem::TYPE_ANIMALSHARD;
    if (m_BuddyPiecesLogo) m_BuddyPiecesLogo->GetSceneObject().SetActive(isShard);
    ShowEffect();
}

void UIShowItem::ShowEffect() {
    // The index of the one effect to show; -1 matches none and so hides them all. A gem of level 4
    // gets index 1, the second effect.
    int64_t shown = IsShiningGem(m_ItemData) ? 1 : -1;
    if (m_ItemData.type == UIGameItem::TYPE_HERO) {
        m_InitStar = GetBuddyInitStar(m_ItemData.id);
        // A hero with 3 stars gets index 2; 0 stars, for an unknown hero, gives -1. A star count
        // beyond the list shows nothing either.
        shown = int64_t(m_InitStar) - 1;
    }
    for (int64_t i = 0; i < std::ssize(m_Effects); ++i) {
        if (m_Effects[i]) m_Effects[i]->SetActive(i == shown);
    }
}

void UIShowItem::Fill(const std::vector<Ref<UIShowItem>>& slots, std::span<const ShowItemData> items) {
    for (size_t i = 0; i < slots.size(); ++i) {
        SetShown(slots[i], i < items.size());
        // With 5 slots and 3 items, slots 0 to 2 are filled, while 3 and 4 are hidden and keep
        // their old data.
        if (i < items.size()) slots[i]->SetItemData(items[i]);
    }
}

std::vector<ShowItemData> UIShowItem::ToDrops(const std::vector<std::string>& itemIds) {
    std::vector<ShowItemData> drops;
    for (const std::string& id : itemIds) {
        if (!id.empty()) drops.push_back({.type = UIGameItem::TYPE_GAMINVENTORY, .id = id});
    }
    return drops;
}

void UIShowItem::PopToolTip(const ShowItemData& itemData) {
    const bool isHero = itemData.type == UIGameItem::TYPE_HERO || itemData.type == UIGameItem::TYPE_HEROSHARD;
    if (isHero) CheckBuddyId(itemData.id);
    else GetTooltipHooks().showReward(itemData);
}

int32_t UIShowItem::GetBuddyInitStar(const std::string& id) {
    // An id that isn't a number counts as 1 star, so ShowEffect still shows the first effect.
    if (!CheckBuddyId(id)) return 1;
    const auto& heroes = CharacterTemplateManager::Instance();
    int32_t infoId = GameItemUtil::ToHeroInfoId(id);
    // The id is tried as an info id first. If there is no such hero, it is taken as a stat id,
    // whose character_id leads to the info.
    if (!heroes.HasHeroInfo(infoId)) {
        const auto stat = heroes.GetHeroStat(infoId);
        if (!stat) return 0;
        infoId = stat->character_id;
    }
    const auto info = heroes.GetHeroInfo(infoId);
    return info ? info->init_star : 0;
}

std::optional<std::vector<DropData>> UIShowItem::GetItemDropDatas(const ShowItemData& itemData) {
    const auto id = ParseInt32(itemData.id);
    // Unlike in CheckBuddyId, an id that isn't a number is dropped here without a log.
    if (!IsAnimal(itemData) || !id) return std::nullopt;
    const auto animal = EconemyTemplateManager::Instance().GetAnimalInfo(*id);
    return animal ? std::optional(animal->DropDatas) : std::nullopt;
}

}  // namespace game
