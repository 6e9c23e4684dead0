/*
 * Limits the preloading of one kind of menu creator to chosen kinds of scenes, and keeps a flag
 * per account that tells whether the sign-in view still counts as unopened.
 */
#include "features/hud/MenuCreators.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "features/guide/GuideManager.h"
#include "scenes/SceneLogicManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ConditionMenuCreator, expectForMainlandView, expectForCampaignView, expectForCombatView)
DESCRIBE_MEMBERS(SigninMenuCreator)

static Global<bool> hasSigninStarted(Lifetime::Account);

// With all three flags left false, nothing is preloaded in any scene.
bool ConditionMenuCreator::CheckCondition() const {
    return (expectForMainlandView && SceneLogicManager::isMainlands()) ||
           (expectForCampaignView && SceneLogicManager::isCampaign()) ||
           (expectForCombatView && SceneLogicManager::isCombat());
}

void ConditionMenuCreator::TryPreloadMenu() {
    if (CheckCondition()) Super::TryPreloadMenu();
}

// The flag is stored inverted: an account for which it is still false counts as a first open.
bool SigninMenuCreator::FirstOpen() {
    return !*hasSigninStarted;
}

void SigninMenuCreator::SetFirstOpen(bool value) {
    *hasSigninStarted = !value;
}

void SigninMenuCreator::OnStarted() {
    if (!GuideManager::Instance().GuideState()) SetFirstOpen(false);
}

}  // namespace game
