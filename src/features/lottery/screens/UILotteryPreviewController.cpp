/*
 * Lists the possible items of the pool that the tooltip was opened for. UpdateUI reads the pool's
 * type from the tooltip's target in the data cache, looks up its preview and fills one entry per
 * item. This happens on every focus, before the base class handles it.
 */
#include "features/lottery/screens/UILotteryPreviewController.h"

#include "engine/base/Describe.h"
#include "features/common/items/UIGameItem.h"
#include "features/lottery/LotteryPools.h"
#include "features/tooltips/UITooltipManager.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "ui/common/util/ZVUIUtil.h"

#include <string>

namespace game {

DESCRIBE_MEMBERS(UILotteryPreviewGridItem, icon, m_NameLabel)
DESCRIBE_MEMBERS(UILotteryPreviewController, m_Template, m_TypeLabel)

void UILotteryPreviewGridItem::Fill(const PreviewItem& item) {
    // The table may name a partner by its id alone.
    const bool isPartner = CharacterTemplateManager::Instance().HasHeroInfo(item.id);
    // A known partner's id overrides the type in the table, so the icon treats the entry as a
    // partner.
    const std::string type = isPartner ? UIGameItem::TYPE_HERO : item.type;
    icon->SetItemData({type, ToText(item.id), static_cast<double>(item.num)});
    m_NameLabel->SetText(icon->m_ItemName);
}

void UILotteryPreviewController::OnFocus() {
    UpdateUI();
    Super::OnFocus();
}

void UILotteryPreviewController::UpdateUI() {
    std::string type;
    // Without a target, the title and entries stay as they are.
    if (!DataLookupsCache::Instance().SearchDataByID(UITooltipManager::kTarget, type)) return;
    m_TypeLabel->SetText(LotteryPools::GetLotteryTitle(type));
    const auto preview = PreviewTemplateManager::Instance().GetPreview(LotteryPools::GetPreviewId(type));
    const int count = preview ? static_cast<int>(preview->items.size()) : 0;
    // Has to come before the loop, which indexes entries up to count. A pool without a preview
    // gives a count of 0, so the loop fills nothing.
    ZVUIUtil::SetNumTemplate(*m_Template, entries, count, 0);
    for (int i = 0; i < count; ++i) entries[i]->Fill(preview->items[i]);
}

Task UILotteryPreviewController::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    UITooltipManager::Instance()->HideTooltip();
}

}  // namespace game
