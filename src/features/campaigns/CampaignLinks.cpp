/*
 * Fills the table of campaign hooks, so that callers reach the campaign screens through it without
 * including their headers. The functions are set inside a callback that is handed to HubStart.
 */
#include "features/campaigns/challenge/ChallengeLevelHudController.h"
#include "features/campaigns/chapters/CampaignUI.h"
#include "features/campaigns/mainline/ChapterHudController.h"
#include "features/campaigns/mainline/ChapterItemTemplate.h"
#include "features/campaigns/tower/InfiniteChallengeManager.h"
#include "service/Hooks.h"
#include "shell/hooks/CampaignHooks.h"

namespace game {

// Implements the callbacks through which the scenes and the tooltips, which are in lower folders, use campaigns.
static const QZ::Lumox::HubStart link("CampaignLinks", [](const QZ::Lumox::Config&) {
    CampaignHooks& hooks = GetCampaignHooks();
    hooks.isOpen = ChapterItemTemplate::GetChapterIsPassByCampaignId;
    // This only stores the campaign. The chapter screen has to be opened separately.
    hooks.select = [](int32_t campaignId) { ChapterHudController::sOpenCampaignID() = campaignId; };
    hooks.fightFastCampaign = CampaignUI::FightFastCampaign;
    hooks.getFastCampaignName = [] { return CampaignUI::m_FightCampaignName(); };
    hooks.startInfiniteChallenge = [] { InfiniteChallengeManager::Instance().Challenge(); };
    // Here too, a value is stored and no screen is opened.
    hooks.setChallengeLevel = [](int32_t level) { ChallengeLevelHudController::level() = level; };
});

}  // namespace game
