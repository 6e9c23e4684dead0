#include "mining/coins/bubbles/CoinBubble.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/motion/Motion.h"
#include "mining/coins/JQDorinModel.h"
#include "mining/screens/MineScreen.h"
#include "ui/common/messages/Notices.h"

namespace game {

DESCRIBE_MEMBERS(CoinBubble, particlUI, spt, valueLabel, trigger)

constexpr float kFlightSeconds = 1;
constexpr float kFadeOutTime = 0.3f;
constexpr float kHideScale = 0.2f;

void CoinBubble::Show() {
    if (std::exchange(isShow, true)) return;
    SceneObject& bubble = GetSceneObject();
    bubble.SetActive(true);
    bubble.SetPosition(hidePos);
    bubble.SetLocalScale(Vec3(kHideScale));
    SetOpacity(1);
    trigger->SetEnabled(false);
    MoveTo(bubble, desPos, {.seconds = kFlightSeconds, .ease = Ease::OutCubic});
    ScaleTo(bubble, Vec3(1), {.seconds = kFlightSeconds});
    if (particlUI) particlUI->Play();
}

void CoinBubble::OnFrame() {
    if (IsWaiting() && !IsMoving(GetSceneObject())) AnimationEnd();
    if (!hideAt) return;
    const auto remaining = static_cast<float>(*hideAt - GetClock().time);
    if (remaining < 0) Hide();
    else SetOpacity(Clamp01(remaining / kFadeOutTime));
}

void CoinBubble::AnimationEnd() {
    SceneObject& bubble = GetSceneObject();
    bubble.SetPosition(desPos);
    bubble.SetLocalScale(Vec3(1));
    MoveTo(bubble, desPos + Vec3(0, 0.01f, 0),
           {.seconds = 0.2f, .delay = 0.1f, .ease = Ease::OutCubic, .replay = Replay::PingPong});
    trigger->SetEnabled(true);
}

void CoinBubble::SetAmount(double value) {
    valueLabel->SetText(FormatAmount(value, 5));
}

void CoinBubble::SetOpacity(float opacity) {
    spt->SetAlpha(opacity);
    valueLabel->SetAlpha(opacity);
}

bool CoinBubble::AcceptTouch() {
    if (!IsWaiting()) return false;
    if (JQDorinModel::GetInstance().IsDorinLimit()) {
        ShowTip("ID_System_limitCurrency");
        return false;
    }
    StopMotions(GetSceneObject());
    isTouch = true;
    trigger->SetEnabled(false);
    return true;
}

bool CoinBubble::BeginToLeave(int32_t cellId) {
    if (cellId != id || !isShow || isFadeOut) return false;
    useIndexPoint = -1;
    isFadeOut = true;
    trigger->SetEnabled(false);
    if (particlUI) particlUI->Stop();
    return true;
}

void CoinBubble::FlyToBalance() {
    MoveTo(GetSceneObject(), touchToPoint->GetPosition(), {.seconds = kFlightSeconds, .ease = Ease::OutQuad});
    hideAt = GetClock().time + kFlightSeconds;
}

void CoinBubble::OnPastFadeOut(int32_t cellId) {
    if (BeginToLeave(cellId)) hideAt = GetClock().time + kFadeOutTime;
}

void CoinBubble::Hide() {
    StopMotions(GetSceneObject());
    useIndexPoint = -1;
    isShow = false;
    isTouch = false;
    isFadeOut = false;
    hideAt.reset();
    GetSceneObject().SetActive(false);
}

}  // namespace game
