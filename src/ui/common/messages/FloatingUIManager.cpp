/*
 * Plays floating items from a pool. ShowFloatingUI takes an idle item or clones the template,
 * counts it as playing and starts it. When the item's alpha tween ends, OnTweenAlphaFinish hands
 * the item back through Recyle. Both paths share the count of playing items, and the manager's
 * object is hidden when that count falls to zero.
 */
#include "ui/common/messages/FloatingUIManager.h"

#include "engine/base/Describe.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/TextWidget.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(FloatingUIItem, m_Manager)
DESCRIBE_MEMBERS(FloatingUITextItem, m_ContextLabel, m_ShadowLable, OnTweenPositionFinish, OnTweenAlphaFinish)
DESCRIBE_MEMBERS(FloatingUIManager, m_Template, m_Container, m_PanelSortingOrder)

void FloatingUITextItem::Play(const Value& data) {
    const auto* text = data.As<std::string>();
    if (text && m_ContextLabel) m_ContextLabel->SetText(*text);
    if (text && m_ShadowLable) m_ShadowLable->SetText(*text);
    GetSceneObject().SetActive(true);
    RestartTweens(GetSceneObject());
}

void FloatingUITextItem::OnTweenPositionFinish() {
    if (auto* tween = GetSceneObject().Get<TweenPosition>()) tween->ResetToBeginning();
}

void FloatingUITextItem::OnTweenAlphaFinish() {
    if (auto* tween = GetSceneObject().Get<TweenAlpha>()) tween->ResetToBeginning();
    if (m_Manager) m_Manager->Recyle(*this);
}

void FloatingUIManager::OnCreated() {
    if (auto* panel = GetSceneObject().Get<Panel>()) panel->sortingOrder = m_PanelSortingOrder;
    // A manager that its template hides is created by its first item.
    if (m_CurrentFloatingNum == 0) GetSceneObject().SetActive(false);
}

FloatingUIItem* FloatingUIManager::TakeItem() {
    if (!m_Queue.empty()) {
        // The item returned last is reused first, which keeps the removal at the end of the
        // vector.
        FloatingUIItem* item = m_Queue.back().Get();
        m_Queue.pop_back();
        return item;
    }
    if (!m_Template) return nullptr;
    SceneObject& object = Clone(m_Template->GetSceneObject(), m_Container ? m_Container.Get() : &GetSceneObject());
    auto* item = object.Get<FloatingUIItem>();
    // Set before the item plays, because without a manager it could not give itself back.
    item->m_Manager = this;
    object.SetActive(true);
    return item;
}

void FloatingUIManager::ShowFloatingUI(const Value& data) {
    FloatingUIItem* item = TakeItem();
    if (!item) return;
    // Counted before the object is activated, since OnCreated hides the object when the count is
    // still zero.
    ++m_CurrentFloatingNum;
    GetSceneObject().SetActive(true);
    // The newest item is drawn over the older ones.
    SceneObject& object = item->GetSceneObject();
    object.SetSiblingIndex(int(object.GetParent()->GetChildren().size()) - 1);
    item->Play(data);
}

void FloatingUIManager::Recyle(FloatingUIItem& obj) {
    // A second return of an idle item would queue it twice and lower the count twice.
    if (std::ranges::find(m_Queue, &obj) != m_Queue.end()) return;
    obj.GetSceneObject().SetActive(false);
    m_Queue.push_back(&obj);
    if (--m_CurrentFloatingNum == 0) GetSceneObject().SetActive(false);
}

}  // namespace game
