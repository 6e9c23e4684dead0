/*
 * Lowers all entries of a menu, then raises those whose level condition is met.
 */
#include "features/tasks/functions/SliderButtonList.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "features/guide/GuideManager.h"

namespace game {

DESCRIBE_MEMBERS(SliderButtonList, m_BtnList, m_LevelCondition)

void SliderButtonList::InitBtns() {
    // Brings m_State in line with what is shown, since ShowInCondition only touches entries whose
    // state differs from the condition.
    for (const auto& entry : m_BtnList) entry->Down();
    if (m_LevelCondition.size() < m_BtnList.size())
        QZ::Debug::LogError("SliderButtonList Level Condition is less than BtnList");
    ShowInCondition();
}

void SliderButtonList::ShowInCondition() {
    // The shorter list sets the limit: with 5 entries and 3 levels, the last two entries stay
    // lowered.
    for (size_t i = 0; i < std::min(m_BtnList.size(), m_LevelCondition.size()); ++i) {
        FuncEnterButtonController& entry = *m_BtnList[i];
        const bool isOpen = IsLevelOK(m_LevelCondition[i]);
        if (isOpen && !entry.State()) entry.Up();
        if (!isOpen && entry.State()) entry.Down();
    }
}

void SliderButtonList::ExcuteGuideSpecial() {
    for (const auto& entry : m_BtnList) GuideManager::Instance().ExcuteExSpecial(entry->GetSceneObject());
}

}  // namespace game
