/*
 * Keeps the running lesson in one static reference, through which other code can ask for its state
 * without knowing the component. Begin reads the parameter, switches the colliders off and listens
 * for the end of the swap; Finish reverses this. The two must be paired, or the colliders stay
 * off.
 */
#include "features/guide/battle/DoubleHitGuideHelp.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "gamedata/Messages.h"
#include "shell/events/EventManager.h"
#include "ui/common/dialogs/MessageDialog.h"

namespace game {

DESCRIBE_MEMBERS(DoubleHitGuideHelp, mColliders)

static Global<Ref<DoubleHitGuideHelp>> running;

bool DoubleHitGuideHelp::Running() {
    return bool(*running);
}

int32_t DoubleHitGuideHelp::JumpToGuideId() {
    return *running ? (*running)->jumpToGuideId : 0;
}

void DoubleHitGuideHelp::ProcessCancelClick(const Delegate<void(bool)>& callback) {
    if (!Running()) return callback(true);
    ShowMessage(10000, {}, [callback](int32_t button) {
        if (!Running()) MessageDialog::HideCurrent();
        // The lesson may end while the question is open. The answer is then false, whichever
        // button was pressed.
        callback(Running() && button == 0);
    });
}

void DoubleHitGuideHelp::Begin(const GuideStepData& row, const Delegate<void()>& onFinish) {
    const auto parts = Split(row.parameter, ',');
    // "0,12" gives 0 hits and guide 12. Anything but two parts gives 1 hit and guide 0, and a part
    // that isn't a number counts as 0.
    mNeedHit = parts.size() == 2 ? ParseInt32(parts[0]).value_or(0) : 1;
    jumpToGuideId = parts.size() == 2 ? ParseInt32(parts[1]).value_or(0) : 0;
    finishStep = onFinish;
    SwitchColliders(false);
    EventManager::AddListener(this, &DoubleHitGuideHelp::SwepPartnerGuideOver);
    *running = this;
}

void DoubleHitGuideHelp::Finish() {
    *running = nullptr;
    finishStep = {};
    SwitchColliders(true);
    EventManager::RemoveListener(this, &DoubleHitGuideHelp::SwepPartnerGuideOver);
}

void DoubleHitGuideHelp::SwepPartnerGuideOver(const SwepPartnerGuideOverEvent&) {
    // With one or more hits needed, the swap alone doesn't finish the step.
    if (mNeedHit < 1) finishStep();
}

void DoubleHitGuideHelp::SwitchColliders(bool isOn) const {
    for (const auto& collider : mColliders) {
        if (collider) collider->SetEnabled(isOn);
    }
}

}  // namespace game
