/*
 * Shows a banner for a set time and hides it from the frame loop. Show stamps the clock and turns
 * the objects on, and OnFrame compares that stamp with the current time. The label component is
 * looked up once, in OnStarted.
 */
#include "dungeon/hud/story/GeneralNotificationHUDLogic.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "engine/ui/widgets/Label.h"
#include "shell/util/text/StringUtils.h"

namespace game {

DESCRIBE_MEMBERS(GeneralNotificationHUDLogic, NotificationSprite, NotificationLabel)

static Global<Ref<GeneralNotificationHUDLogic>> instance;

GeneralNotificationHUDLogic* GeneralNotificationHUDLogic::Instance() {
    return instance->Get();
}

void GeneralNotificationHUDLogic::OnStarted() {
    *instance = this;
    if (NotificationLabel) _notificationLabelComponent = NotificationLabel->Get<Label>();
}

// NotificationSprite must be set here: Show tests it directly, and OnFrame through
// IsCurrentlyOnScreen.
void GeneralNotificationHUDLogic::SetShown(bool shown) {
    NotificationSprite->SetActive(shown);
    if (NotificationLabel) NotificationLabel->SetActive(shown);
}

void GeneralNotificationHUDLogic::Show(const std::string& notificationText, float displayTimeSeconds) {
    // Until OnStarted has found the label component, a call is dropped and the banner stays as it
    // is.
    if (!NotificationSprite || !_notificationLabelComponent) return;
    _displayTimeSeconds = displayTimeSeconds;
    _displayStartTime = GetClock().time;
    SetShown(true);
    _notificationLabelComponent->SetText(StringUtils::ReplaceTokens(notificationText));
}

bool GeneralNotificationHUDLogic::HasDisplayTimeConcluded() const {
    // A banner shown at 10 for 4 seconds is hidden in the first frame later than 14. Another Show
    // moves the stamp, so the time starts again.
    return GetClock().time - _displayStartTime > _displayTimeSeconds;
}

void GeneralNotificationHUDLogic::OnFrame() {
    if (IsCurrentlyOnScreen() && HasDisplayTimeConcluded()) SetShown(false);
}

}  // namespace game
