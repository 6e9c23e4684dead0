/*
 * Shows the coins of a visited mine as bubbles and plays the outcome of a theft. Init asks for the
 * coins through JQDorinEvent, and the answer sets the number of bubbles, which look up their
 * values and protection by index. A touch goes out with that index, and the outcome is sent to
 * every cell, so each compares the index with its own. A plain theft lets the bubble fly off at
 * once; one with a multiplier is celebrated first.
 */
#include "mining/visit/JQVisitDorinView.h"

#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/ui/motion/Motion.h"
#include "engine/ui/motion/TweenKinds.h"
#include "mining/MineEvents.h"
#include "mining/MineUtil.h"
#include "mining/coins/JQDorinEvent.h"
#include "mining/screens/MineScreen.h"
#include "shell/events/EventManager.h"
#include "ui/common/util/ZVUIUtil.h"

namespace game {

DESCRIBE_MEMBERS(JQVisitDorinCoinCell, rateLabel, wordSpt, effectSpt, protectSpt, protectLabel, Touch)
DESCRIBE_MEMBERS(JQVisitDorinView)

namespace {

constexpr float kTouchInterval = 2;

// Rates below 3 are green, 3 to 5 magenta, and 6 or more yellow.
Colour GetRateColour(int32_t rate) {
    if (rate >= 6) return ZVUIUtil::HexToColor("FDEF01");
    return ZVUIUtil::HexToColor(rate < 3 ? "00FF00" : "FF00FE");
}

void PopUp(Sprite& sprite, std::string name, const Vec3& scale, const Motion& motion) {
    sprite.SetSpriteName(std::move(name));
    // FadeAway has left the sprite transparent if it was shown before.
    sprite.SetAlpha(1);
    sprite.GetSceneObject().SetActive(true);
    sprite.GetSceneObject().SetLocalScale(scale);
    ScaleTo(sprite.GetSceneObject(), Vec3(1), motion);
}

// Takes the Ref by value, because a reference could dangle while the coroutine waits. It ends
// after 0.5 seconds, just as the tween is done.
Task FadeAway(Ref<Sprite> sprite) {
    co_await Seconds(0.3f);
    TweenAlpha::Begin(sprite->GetSceneObject(), 0.2f, 0);
    co_await Seconds(0.2f);
}

}  // namespace

void JQVisitDorinCoinCell::OnCreated() {
    auto& events = JQDorinEvent::Get();
    events.VisitFadeOutCoin.Add(this, &JQVisitDorinCoinCell::OnFadeOutCoin);
    events.VisitPassFadeOut.Add(this, &JQVisitDorinCoinCell::OnPastFadeOut);
    events.VisitStealFailed.Add(this, &JQVisitDorinCoinCell::OnStealFailed);
}

void JQVisitDorinCoinCell::OnFrame() {
    // Updates the countdown while the protection is shown, and brings the amount back when it runs
    // out. Other cells skip the work.
    if (protectSpt->GetSceneObject().IsActive()) ShowProtection();
    Super::OnFrame();
}

void JQVisitDorinCoinCell::ShowValue() {
    // Kept for CelebrateAndFly, which multiplies it later.
    _rateValue = JQDorinEvent::Get().VisitGetCoinValue(id);
    SetAmount(_rateValue);
    ShowProtection();
}

void JQVisitDorinCoinCell::ShowProtection() {
    const int32_t left = MineUtil::Truncate(JQDorinEvent::Get().VisitGetCoinProtectTime(id) - QZ::Time::Now());
    // The fraction is already cut off, so with 0.9 seconds left the coin is shown as unprotected.
    const bool isProtected = left >= 1;
    SetShown(valueLabel, !isProtected);
    SetShown(protectSpt, isProtected);
    SetShown(protectLabel, isProtected);
    if (isProtected) protectLabel->SetText(Format("{0}:{1}", left % MineUtil::kSecondsPerDay / 60, left % 60));
}

void JQVisitDorinCoinCell::Touch() {
    if (GetClock().time < nextTouch) return;
    // Set before AcceptTouch is asked, so a refused touch starts the wait too: after a touch at
    // 10, those before 12 are ignored.
    nextTouch = GetClock().time + kTouchInterval;
    if (AcceptTouch()) JQDorinEvent::Get().VisitTouchCoin(id);
}

void JQVisitDorinCoinCell::OnStealFailed(int32_t cellId) {
    // The coin can be tried again, though not before nextTouch.
    if (cellId == id) AllowTouch();
}

void JQVisitDorinCoinCell::OnFadeOutCoin(int32_t cellId, int32_t rate) {
    if (!BeginToLeave(cellId)) return;
    if (rate > 1) StartTask(CelebrateAndFly(rate));
    else FlyToBalance();
}

Task JQVisitDorinCoinCell::CelebrateAndFly(int32_t rate) {
    // Moves the bubble in front of its siblings, which would hide the multiplier.
    GetSceneObject().SetSiblingIndex(int(GetSceneObject().GetParent()->GetChildren().size()) - 1);
    SetShown(rateLabel, true);
    rateLabel->SetText(Format("X{0}", rate));
    rateLabel->SetColour(GetRateColour(rate));
    PopUp(*wordSpt, Format("Maininterface_Word_Baoji_{0}", rate), {0.1f, 0.5f, 0.1f},
          {.seconds = 0.5f, .ease = Ease::InOutBounce});
    PopUp(*effectSpt, Format("Maininterface_Light_Baoji_Di{0}", rate), Vec3(0.25f), {.seconds = 0.3f});
    // The two fades run one after the other, so the light goes first and the word stays half a
    // second longer.
    co_await FadeAway(effectSpt);
    co_await FadeAway(wordSpt);
    // The amount grows only after the multiplier has been seen: 20 at rate 3 becomes 60.
    SetAmount(_rateValue * rate);
    co_await Seconds(0.2f);
    FlyToBalance();
}

// HideAll can come in the middle of a celebration, so its parts must be hidden here as well.
void JQVisitDorinCoinCell::Hide() {
    SetShown(rateLabel, false);
    SetShown(wordSpt, false);
    SetShown(effectSpt, false);
    Super::Hide();
}

void JQVisitDorinView::Init() {
    BuildPool();
    const QZ::Action<int32_t> onCount(this, &JQVisitDorinView::SetCoinCount);
    auto& events = JQDorinEvent::Get();
    // Init runs for each visit, but a second registration would handle each event twice. This one
    // check covers both listeners.
    if (!events.OnGetVisitCoinNum.Contains(onCount)) {
        events.OnGetVisitCoinNum.Add(onCount);
        EventManager::AddListener<OnLeaveOtherMineEvent>({this, [this](auto&) { HideAll(); }});
    }
    // Must be last: the count is answered within this call, and needs the pool and the listener.
    events.GetVisitCoinNum();
}

bool JQVisitDorinView::LoadNextCoin(CoinBubble& bubble) {
    // The cast to a reference throws std::bad_cast if the bubble is of another class.
    dynamic_cast<JQVisitDorinCoinCell&>(bubble).ShowValue();
    return true;
}

void JQVisitDorinView::HideAll() {
    for (const auto& bubble : listDorin) bubble->Hide();
}

}  // namespace game
