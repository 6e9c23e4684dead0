/*
 * Opens the chapters screen on the normal or the hero tab and hands the requested chapter and
 * campaign to the list on that tab. The parameter's chapter decides the tab; without a parameter,
 * a static type does. While the screen is on the stack, a ChapterUINeedClosedEvent closes it.
 */
#include "features/campaigns/chapters/ChaptersUI.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "features/campaigns/CampaignEvents.h"
#include "features/campaigns/chapters/UIChapterList.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "service/login/Account.h"
#include "shell/events/EventManager.h"
#include "ui/common/controls/UITabController.h"

#include <algorithm>
#include <string>
#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ChaptersUI, m_NormalChapterList, m_HeroChapterList, categoryTabs)

eChapterType& ChaptersUI::m_eChapterType() {
    static Global<eChapterType> type(Lifetime::Account);
    return *type;
}

static bool AsksForHeroes(const Value& param) {
    // Reading the type also resets it, so a request for the hero tab holds for one opening and the
    // next one shows the normal tab.
    if (!param) return std::exchange(ChaptersUI::m_eChapterType(), eChapterType::None) == eChapterType::Hero;
    const std::string name = param.As<Table>() ? Dot::String("chapter", param, "") : "";
    const auto chapter = name.empty() ? nullptr : SceneTemplateManager::Instance().GetChapter(name);
    return chapter && eChapterType(chapter->type) == eChapterType::Hero;
}

void ChaptersUI::SetMenuData(const Value& param) {
    const bool isHero = AsksForHeroes(param);
    if (param.As<Table>()) {
        // Filled in before the page is selected, because UIChapterList::InitStartState takes its
        // start position from these members. A missing "chapter" leaves an empty name, which makes
        // the list choose for itself.
        UIChapterList& list = isHero ? *m_HeroChapterList : *m_NormalChapterList;
        list.Will_Open_Chapter = Dot::String("chapter", param, "");
        list.Will_Open_Campaign = Dot::String("campaign", param, "");
        list.Is_Open_Campaign = Dot::Bool("open", param, false);
    }
    const std::string kind = isHero ? "hero" : "normal";
    if (!categoryTabs->SelectPage(kind)) Debug::LogWarning("The chapters screen has no tab for {0} chapters", kind);
}

Task ChaptersUI::OnAddToStack() {
    EventManager::AddListener(this, &ChaptersUI::OnChapterUINeedClosedEvent);
    co_await Super::OnAddToStack();
}

Task ChaptersUI::OnRemoveFromStack() {
    // Unregistered before the wait and DestroySelf, so that the event can't call Close on a screen
    // that is already going away.
    EventManager::RemoveListener(this, &ChaptersUI::OnChapterUINeedClosedEvent);
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

void ChaptersUI::OnCancelButtonClick() {
    UIChapterList::GetSelection().LAST_SELECTED_INDEX = -1;
    Super::OnCancelButtonClick();
}

}  // namespace game
