/*
 * Announces the entry that is registered for a level. A click looks up the entry, blocks input for
 * a moment and reserves the entry's place; 0.3 seconds later the icon sets off, and the end of its
 * flight raises the entry. m_Current carries the entry through these steps.
 */
#include "features/tasks/functions/FuncEnterManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Sprite.h"
#include "scenes/city/FlyingComponent.h"
#include "ui/framework/stack/InputBlockerManager.h"

namespace game {

DESCRIBE_MEMBERS(FuncEnterFlyingController, m_Icon)
DESCRIBE_MEMBERS(FuncEnterToLevelMapStruct, level, m_FuncEnterButtonController)
DESCRIBE_MEMBERS(FuncEnterManager, m_FuncEnterList, m_FlyingComponent, m_FuncEnterFlyingController, level, OnBtnClick,
                 OnFlyingComplete)

void FuncEnterFlyingController::SetIcon(const std::string& spriteName) {
    m_Icon->SetSpriteName(spriteName);
}

void FuncEnterManager::OnCreated() {
    for (const auto& [entryLevel, entry] : m_FuncEnterList) {
        // emplace keeps the first entry of a level; another one with the same level is only
        // logged.
        const bool isNew = m_FuncEnterToLevelMap.emplace(entryLevel, entry).second;
        if (!isNew) QZ::Debug::LogError("FuncEnterManager Key Multiline for {0}", entryLevel);
    }
}

void FuncEnterManager::OnLevelUp() {
    const auto found = m_FuncEnterToLevelMap.find(level);
    if (found == m_FuncEnterToLevelMap.end()) return;
    m_Current = found->second;
    if (m_FuncEnterFlyingController) m_FuncEnterFlyingController->SetIcon(m_Current->m_SpriteName);
}

void FuncEnterManager::OnBtnClick() {
    OnLevelUp();
    if (!m_Current) return;
    InputBlockerManager::Instance().Block(InputBlockReason::CONVERT_FLY_ANIM, 0.5f);
    StartTask(StartFlying());
}

Task FuncEnterManager::StartFlying() {
    m_Current->UpNotShow();
    co_await Seconds(0.3f);
    if (m_Current && m_FlyingComponent) m_FlyingComponent->FlyTo(m_Current->GetSceneObject());
    else OnFlyingComplete();
}

void FuncEnterManager::OnFlyingComplete() {
    // Clears m_Current before raising the entry, so a second call does nothing.
    if (const auto entry = std::exchange(m_Current, nullptr)) entry->Up();
}

}  // namespace game
