#include "features/campaigns/challenge/ChallengeLevelHudController.h"
#include "features/campaigns/chapters/CampaignUI.h"
#include "features/campaigns/mainline/ChapterHudController.h"
#include "features/campaigns/mainline/ChapterItemTemplate.h"
#include "features/campaigns/tower/InfiniteChallengeManager.h"
#include "features/tooltips/GenericItemController.h"
#include "scenes/SceneLinks.h"
#include "service/Hooks.h"

namespace game {

// Implements the callbacks through which the scenes and the tooltips, which are in lower folders, use campaigns.
static void Link(const QZ::Lumox::Config&) {
    SceneLinks& links = GetSceneLinks();
    links.fightFastCampaign = CampaignUI::FightFastCampaign;
    links.getFastCampaignName = [] { return CampaignUI::m_FightCampaignName(); };
    links.startInfiniteChallenge = [] { InfiniteChallengeManager::Instance().Challenge(); };
    links.setChallengeLevel = [](int32_t level) { ChallengeLevelHudController::level() = level; };

    DropSourceHooks& sources = GetDropSourceHooks();
    sources.isCampaignOpen = ChapterItemTemplate::GetChapterIsPassByCampaignId;
    sources.selectCampaign = [](int32_t campaignId) { ChapterHudController::sOpenCampaignID() = campaignId; };
}

static const QZ::Lumox::HubStart link("CampaignLinks", Link);

}  // namespace game
