/*
 * Draws one entry of the activity list. Its look depends on its own Data and on state kept
 * elsewhere: the page's current id, the set of activities already selected, and the player's data.
 * It therefore redraws itself when it is filled, when any activity is selected, and when the page
 * reports a change of the red points.
 */
#include "features/activities/limited/TimeLimitActivityScroll.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/text/Format.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "features/activities/ActivityEvents.h"
#include "features/activities/limited/TimeLimitActivityLogic.h"
#include "features/common/ActivityUtil.h"
#include "gamedata/PlayerData.h"
#include "render/atlas/DynamicUISprite.h"
#include "shell/events/EventManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(TimeLimitActivityScrollItem, m_NameLabel, m_Light, m_RedPoint, m_NewHint, m_Icon)
DESCRIBE_MEMBERS(TimeLimitActivityScroll)

void TimeLimitActivityScrollItem::OnCreated() {
    Super::OnCreated();
    EventManager::AddListener(this, &TimeLimitActivityScrollItem::OnSelectFunc);
    EventManager::AddListener(this, &TimeLimitActivityScrollItem::OnActivityPageEventFunc);
}

void TimeLimitActivityScrollItem::Fill(const TimeLimitActivityScrollItemData& data) {
    Data = data;
    UpdateUI();
}

void TimeLimitActivityScrollItem::UpdateUI() {
    // Events also reach a cell that has been cleaned or not yet filled.
    if (!Data) return;
    // The entry has to sit below the page's object, as the selection is known only there.
    const bool isSelected = GetSceneObject().GetInParents<TimeLimitActivityLogic>()->GetCurrentActivityId() == Data->id;
    m_NameLabel->SetText(Data->activity_name);
    m_NameLabel->SetColour(isSelected ? Colour{1, 0.957f, 0.839f, 1} : Colour{0.623f, 0.623f, 0.623f, 1});
    m_Icon->SetSpriteName(Data->icon);
    m_Light->SetActive(isSelected);
    m_NewHint->SetActive(!TimeLimitActivityLogic::ActivityNewHintStates().contains(Data->id));
    // Looked up anew at each redraw, under a path such as "tl_acs.12" for activity 12.
    m_RedPoint->SetActive(
        ActivityUtil::ActivityCanGetReward(Data->id, Dot::Find(Format("tl_acs.{0}", Data->id), GetPlayerData())));
}

void TimeLimitActivityScrollItem::OnActivityPageEventFunc(const OnActivityPageEvent& event) {
    if (event.state == OnActivityPageEvent::eActivityPageState::UpdateLimitActivityRedPoint) UpdateUI();
}

}  // namespace game
