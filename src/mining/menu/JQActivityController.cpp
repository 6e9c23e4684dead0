/*
 * Fills a page view with one page per activity, reusing the scene's own page for the first and
 * cloning it for the rest. Banners come from a picture cache in GameConfigTemplateManager or,
 * failing that, from a request that fills the cache when it succeeds.
 */
#include "mining/menu/JQActivityController.h"

#include "content/bundles/Fetches.h"
#include "engine/base/Describe.h"
#include "gamedata/templates/constants/GameConfigTemplateManager.h"

namespace game {

DESCRIBE_MEMBERS(JQActivityItem, titleLabel, ActivitySprite, timeLabel, contentLabel)
DESCRIBE_MEMBERS(JQActivityController, pageview, leftBtn, rightBtn, Item, onLeftBtn, onRightBtn)

void JQActivityItem::setData(const ActivityTemplate& activity) {
    titleLabel->SetText(activity.title);
    contentLabel->SetText(activity.describe);
    timeLabel->SetText(activity.time);

    const auto& banners = GameConfigTemplateManager::ActivitySpirteList();
    const auto known = banners.find(activity.bg_res);
    Texture* cached = known == banners.end() ? nullptr : known->second.Get();
    // Without a cached picture, this hides the sprite until the request is answered.
    ShowBanner(cached);
    if (cached || activity.bg_res.empty()) return;
    // The page may be gone by then, so the reference is tested before use. The picture is cached
    // either way.
    VQ::AssetManager::RequestTexture2D(activity.bg_res, [page = Ref(this), address = activity.bg_res](Texture* banner) {
        // An entry without a picture would keep the next login from loading any in advance.
        if (banner) GameConfigTemplateManager::ActivitySpirteList()[address] = banner;
        if (page) page->ShowBanner(banner);
    });
}

void JQActivityItem::ShowBanner(Texture* banner) {
    ActivitySprite->SetTexture(banner);
    SetShown(ActivitySprite, banner != nullptr);
}

Task JQActivityController::OnAddToStack() {
    co_await Super::OnAddToStack();
    // The page count also tells whether the pages exist, which prevents a second set of clones. It
    // stays 0 without activities, so another opening tries again.
    if (pageview->pageNums == 0) createActivityItem();
}

void JQActivityController::createActivityItem() {
    const auto activities = GameConfigTemplateManager::Instance().GetShowActivityList();
    pageview->pageNums = static_cast<int32_t>(activities.size());
    SetShown(Item, !activities.empty());
    const SceneObject& first = Item->GetSceneObject();
    for (size_t i = 0; i < activities.size(); ++i) {
        // A clone starts with the first activity's contents, which setData then replaces.
        JQActivityItem* page = i == 0 ? Item.Get() : Clone(first, first.GetParent()).Get<JQActivityItem>();
        page->setData(*activities[i]);
    }
}

void JQActivityController::refreshBtnStuats() {
    // Pages count from 1: of three pages, the first hides the left button and the third the right
    // one. A single page hides both.
    leftBtn->SetActive(pageview->pageIndex() > 1);
    rightBtn->SetActive(pageview->pageIndex() < pageview->pageNums);
}

}  // namespace game
