/*
 * Hands a capture request to the blur component that was created last, or logs an error if there
 * is none; the callback is then dropped.
 */
#include "characters/cameras/CombatCameraBlur.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"

namespace game {

DESCRIBE_MEMBERS(CombatCameraBlur)

static Global<Ref<CombatCameraBlur>> instance;

void CombatCameraBlur::OnCreated() {
    Super::OnCreated();
    *instance = this;
}

void CombatCameraBlur::Capture(const Callback& func) {
    if (*instance) (*instance)->Request(func);
    else QZ::Debug::LogError("CombatCameraBlur.Capture: error caused by nil instance.");
}

}  // namespace game
