/*
 * Shows the children of the HD or the SD branch by the effect quality of the current environment,
 * and hides both sets when disabled. Without an environment it shows neither.
 */
#include "render/particles/VFXPerformanceControll.h"

#include "engine/base/Describe.h"
#include "shell/performance/PerformanceManager.h"

namespace game {

DESCRIBE_MEMBERS(VFXPerformanceControll)

static void SetChildrenActive(const Ref<SceneObject>& version, bool active) {
    if (!version) return;
    for (SceneObject* child : version->GetChildren()) child->SetActive(active);
}

void VFXPerformanceControll::OnEnabled() {
    // Found once and then kept; the search is repeated only while the reference is empty.
    if (!HDVersion) HDVersion = GetSceneObject().FindPath("HD");
    if (!SDVersion) SDVersion = GetSceneObject().FindPath("SD");
    const EnvironmentInfo* environment = PerformanceManager::Instance().FlowEnvironmentInfo();
    if (!environment) return;
    // This only switches on. OnDisabled hides both sets, so a quality that changes in between
    // doesn't leave the two showing together.
    if (environment->vfxQuality == eVFX_QUALITY::HD) SetChildrenActive(HDVersion, true);
    if (environment->vfxQuality == eVFX_QUALITY::SD) SetChildrenActive(SDVersion, true);
}

void VFXPerformanceControll::OnDisabled() {
    SetChildrenActive(HDVersion, false);
    SetChildrenActive(SDVersion, false);
}

}  // namespace game
