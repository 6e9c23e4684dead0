/*
 * Shows the heroes of the chosen type on pages of slots, with a light for each page. The type
 * buttons only raise an event. When the choice is announced through NotifyChoiceHeroType, the
 * container fills itself again from the model's choice data.
 */
#include "features/pvp/screens/herobattle/ZVHeroBattleChoiceContainer.h"

#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/pvp/herobattle/ZVHeroBattleEvent.h"
#include "features/pvp/herobattle/ZVHeroBattleModel.h"
#include "features/pvp/screens/herobattle/HeroBattleWidgets.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVHeroBattleChoicePage, listItem, activeParent, disableParent)
DESCRIBE_MEMBERS(HBPageLightItem, lightSprite)
DESCRIBE_MEMBERS(ZVHeroBattleChoiceContainer, listPage, listLightItem, centerOnChild, waterLight, fireLight, windLight,
                 OnWaterClick, OnFireClick, OnWindClick)

void ZVHeroBattleChoicePage::SetIsActive(bool isActive) {
    _isActive = isActive;
    // If the parent for the new state isn't set, the page stays where it is.
    if (const auto& parent = isActive ? activeParent : disableParent) GetSceneObject().SetParent(parent.Get());
}

void ZVHeroBattleChoiceContainer::OnCreated() {
    centerOnChild->onCenter = {this, [this](SceneObject& page) { LightDot(page); }};
    ZVHeroBattleEvent::Get().NotifyChoiceHeroType.Add(this, &ZVHeroBattleChoiceContainer::OnChangeHeroType);
}

void ZVHeroBattleChoiceContainer::OnChangeHeroType(eRoleAttr) {
    // The type in the event is ignored in favour of the model's choiceType, so the model must be
    // up to date before the event is raised.
    SetData(ZVHeroBattleModel::GetInstance().choiceData);
}

void ZVHeroBattleChoiceContainer::SetData(const HeroBattleChoiceData& data) {
    // A type without an entry returns before anything is touched, so the lights and pages still
    // match each other.
    const auto found = data.dicHeroChoiceData.find(data.choiceType);
    if (found == data.dicHeroChoiceData.end()) return;
    waterLight->SetActive(data.choiceType == eRoleAttr::Shui);
    fireLight->SetActive(data.choiceType == eRoleAttr::Huo);
    windLight->SetActive(data.choiceType == eRoleAttr::Feng);

    const HeroCells& heroes = found->second;
    const size_t slots = listPage.front()->listItem.size();
    // Rounds up, so that a partly filled page counts. With 6 slots, 12 heroes need 2 pages and 13
    // need 3. A page must have at least one slot.
    SetPageNums((heroes.size() + slots - 1) / slots);
    size_t next = 0;
    for (const auto& page : listPage) {
        for (const auto& slot : page->listItem) {
            // Slots after the last hero get null, which replaces heroes left from a longer list.
            const HeroCell hero = next < heroes.size() ? heroes[next++] : nullptr;
            slot->SetData(hero, hero && hero->heroTplID == data.choiceHeroTplID, data.choiceState);
        }
    }
}

void ZVHeroBattleChoiceContainer::SetPageNums(size_t count) {
    // Both lists get the same count, because LightDot uses one index for a light and its page.
    ShowCopies(listLightItem, count);
    ShowCopies(listPage, count);
    if (auto* view = centerOnChild->GetSceneObject().GetInParents<ScrollView>()) view->ResetPosition();
    // Lights the first page directly, to match the scroll position that was just reset.
    LightDot(listPage.front()->GetSceneObject());
}

void ZVHeroBattleChoiceContainer::LightDot(const SceneObject& page) {
    // Pages are compared by address, so the argument must be a page's own scene object. Any other
    // object turns all the lights off.
    for (size_t i = 0; i < listLightItem.size(); ++i)
        SetShown(listLightItem[i]->lightSprite, &listPage[i]->GetSceneObject() == &page);
}

void ZVHeroBattleChoiceContainer::OnWaterClick() {
    ZVHeroBattleEvent::Get().ChangeHeroType(eRoleAttr::Shui);
}

void ZVHeroBattleChoiceContainer::OnFireClick() {
    ZVHeroBattleEvent::Get().ChangeHeroType(eRoleAttr::Huo);
}

void ZVHeroBattleChoiceContainer::OnWindClick() {
    ZVHeroBattleEvent::Get().ChangeHeroType(eRoleAttr::Feng);
}

}  // namespace game
