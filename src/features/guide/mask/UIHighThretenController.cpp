/*
 * Loads one overlay on demand and shows it at a given position, with a single stored callback that
 * the next click runs after closing it.
 */
#include "features/guide/mask/UIHighThretenController.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "features/guide/LoadOverlay.h"

namespace game {

DESCRIBE_MEMBERS(UIHighThretenController, m_TipObj)

UIHighThretenController& UIHighThretenController::Instance() {
    static Global<Ref<UIHighThretenController>> instance;
    if (!*instance) *instance = LoadOverlay("ThreatTip").Get<UIHighThretenController>();
    return **instance;
}

void UIHighThretenController::Play(const Vec3& position, const Delegate<void()>& callback) {
    onFinish = callback;
    m_TipObj->SetLocalPosition(position);
    Open();
}

void UIHighThretenController::OnClick() {
    Close();
    // The callback is taken out before it runs, so it may call Play and set a new one.
    std::exchange(onFinish, {})();
}

}  // namespace game
