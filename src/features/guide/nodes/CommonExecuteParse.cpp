/*
 * Carries out the guide's commands and reports their results to the message bus. The constructor
 * binds a handler to each command. Simple handlers report at once, while those that await a press,
 * a touch, a reply or the end of a time report from a callback or task. They share one mask, one
 * awaited control and one wait task, so a new press or wait replaces the earlier one. JumpStep
 * clears this shared state and reports a failure, and Dispose must be called to end the service.
 */
#include "features/guide/nodes/CommonExecuteParse.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/text/Text.h"
#include "engine/frame/Clock.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/events/EventListener.h"
#include "engine/ui/events/EventTrigger.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/Widget.h"
#include "features/guide/GuideNodeManager.h"
#include "features/guide/MengBanController.h"
#include "features/guide/mask/FocusEffectController.h"
#include "features/guide/mask/GuideNodeMengbanHelper.h"
#include "features/guide/nodes/CommonConditionParse.h"
#include "gamedata/templates/world/DialogueTemplateManager.h"
#include "ui/common/controls/PressTriggers.h"
#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;
using Command = eExecuteMessage;

static void Report(Command cmd, bool isSucess) {
    NodeMessageManager::GetInstance().DispatchExecuteReceipt(cmd, isSucess);
}

static MengBanController& Mask() {
    return MengBanController::Instance();
}

CommonExecuteParse::CommonExecuteParse(GuideNodeManager& guide) : guide(guide) {
    const std::pair<Command, void (CommonExecuteParse::*)(const std::string&)> handlers[] = {
        {Command::OpenView, &CommonExecuteParse::OpenView},
        {Command::CloseView, &CommonExecuteParse::CloseView},
        {Command::ViewForbidOther, &CommonExecuteParse::ViewForbidOther},
        {Command::TouchMengBan, &CommonExecuteParse::TouchMengBan},
        {Command::Monolog, &CommonExecuteParse::Monolog},
        {Command::ForbidOther, &CommonExecuteParse::ForbidOther},
        {Command::WaitTime, &CommonExecuteParse::WaitTime},
        {Command::GamePause, &CommonExecuteParse::GamePause},
        {Command::ForceForbid, &CommonExecuteParse::ForceForbid},
        {Command::WaitProgress, &CommonExecuteParse::WaitProgress},
        {Command::TestDorin, &CommonExecuteParse::TestDorin},
        {Command::SetGuideBuyMiner, &CommonExecuteParse::SetGuideBuyMiner},
        {Command::SetNodeCompleted, &CommonExecuteParse::SetNodeCompleted},
        {Command::SetNodeOnceUndone, &CommonExecuteParse::SetNodeOnceUndone},
    };
    NodeMessageManager& bus = NodeMessageManager::GetInstance();
    // GuideNode falls back to None if it can't parse a command, and such a node succeeds at once.
    bus.AddExecute(Command::None, {this, [](const std::string&) { Report(Command::None, true); }});
    for (const auto& [cmd, handler] : handlers) bus.AddExecute(cmd, {this, handler});
    guide.ExecuteTimeOut.Add(this, &CommonExecuteParse::OnExecuteTimeOut);
    guide.ExecuteJump.Add(this, &CommonExecuteParse::JumpStep);
}

void CommonExecuteParse::Dispose() {
    _cWaitToEnd.Stop();
    // Only a pause made here is undone, so a time scale set elsewhere stays as it is.
    if (isPausing) Resume();
    MengBanController::Dismiss();
    EndLife();
}

void CommonExecuteParse::CloseGuideNode() {
    FocusEffectController::Jump();
}

void CommonExecuteParse::JumpStep(Command em) {
    // The control is released and the wait stopped before the failure is reported, so neither can
    // later report a success for the aborted command.
    DetachFromTarget();
    _cWaitToEnd.Stop();
    Mask().Hide();
    // With the stored scale reset, Resume sets normal speed here, whatever the scale was before
    // the pause.
    _memoryTimeScale = 1;
    Resume();
    Report(em, false);
}

void CommonExecuteParse::OnExecuteTimeOut(Command em) {
    // This command ends with the player's touch, however long that takes, so it gets no timeout
    // message.
    if (em == Command::TouchMengBan) return;
    const auto onClosed = [this, em](int32_t button) {
        // Only button 0 aborts the command; after another answer it goes on waiting.
        if (button == 0) JumpStep(em);
    };
    MessageTemplateManager::ShowMessage(eMessageUIType::MessageDialogue_4, "ID_GUIDE_TIMED_OUT", {this, onClosed});
}

// Screens

void CommonExecuteParse::OpenView(const std::string& viewName) {
    GlobalMenuManager::Instance()->Open(viewName);
    Report(Command::OpenView, true);
}

void CommonExecuteParse::CloseView(const std::string& viewName) {
    GlobalMenuManager::Instance()->CloseMenu(viewName);
    Report(Command::CloseView, true);
}

// Pressing a control

void CommonExecuteParse::ViewForbidOther(const std::string& path) {
    const GlobalMenuManager& menus = *GlobalMenuManager::Instance();
    const std::string& viewName = CommonConditionParse::FocusViewName();
    const UIController* screen = menus.GetMenu(viewName);
    // The focused name may be that of the menu or of its template, so both are tried.
    if (!screen) screen = menus.GetMenuByTemplateName(viewName);
    if (!screen) return Report(Command::ViewForbidOther, false);

    if (SceneObject* target = screen->GetSceneObject().FindPath(path))
        return AwaitPress(*target, Command::ViewForbidOther);
    Debug::LogError("GuideNode ViewForbidOther no found {0}", path);
    Report(Command::ViewForbidOther, false);
}

void CommonExecuteParse::ForbidOther(const std::string& path) {
    if (SceneObject* target = SceneObject::FindInScene(path)) return AwaitPress(*target, Command::ForbidOther);
    Debug::LogError("GuideNode ForbidOther no found {0}", path);
    Report(Command::ForbidOther, false);
}

/// The control's callback list that runs on the same gesture as its own action; null if there is none.
static Handlers* FindPressHandlers(const SceneObject& control) {
    auto* cooling = control.Get<ConsecutiveClickCoolTrigger>();
    // An enabled cooling trigger takes precedence over a Button on the same object, and a disabled
    // one is passed over.
    if (cooling && cooling->IsEnabled()) return &cooling->clickEvent;
    if (auto* button = control.Get<Button>()) return &button->onClick;
    auto* trigger = control.Get<EventTrigger>();
    if (!trigger) return nullptr;
    Handlers& other = trigger->onRelease ? trigger->onRelease : trigger->onPress;
    // The earlier gesture counts if onClick is empty or if one list contains the other. With
    // onPress {A} and an empty onClick, the result is onPress. With onPress {A} and onClick {B},
    // it is onClick, since A is then not the control's main action. If all lists are empty, the
    // result is the empty onClick, not null.
    const bool actsEarlier =
        other && (!trigger->onClick || other.Contains(trigger->onClick) || trigger->onClick.Contains(other));
    return actsEarlier ? &other : &trigger->onClick;
}

void CommonExecuteParse::AwaitPress(SceneObject& target, Command cmd) {
    // An earlier control is released first, so only one control at a time can finish a step.
    DetachFromTarget();
    Handlers* handlers = FindPressHandlers(target);
    // The tabs of the UI kit only have a Toggle.
    const bool takesClicks = target.Get<EventListener>() || target.Get<Toggle>();
    auto* widget = target.Get<Widget>();
    // The mask needs a widget to frame, and without a callback list or a receiver of clicks the
    // press would go unnoticed. The command then fails before anything is attached.
    if (!widget || (!handlers && !takesClicks)) return Report(cmd, false);

    viewForbidOtherTarget = &target;
    if (handlers) handlers->Add(this, &CommonExecuteParse::OnForbidOtherFinish);
    else EventListener::Get(target).onClick.Add(this, &CommonExecuteParse::OnClickForbidOtherFinish);
    // A collider left by an earlier touch mask would take the press that is meant for the control.
    Mask().RemoveCollider();
    Mask().SetMiddle(*widget, 0, "");
}

void CommonExecuteParse::DetachFromTarget() {
    // The reference is cleared at once, so a repeated call has nothing left to do.
    const Ref<SceneObject> target = std::exchange(viewForbidOtherTarget, nullptr);
    if (!target) return;
    // The callback is removed from every list that could hold it, rather than from the one
    // FindPressHandlers returns now. That choice may have changed since, for example if the
    // cooling trigger was disabled in the meantime.
    const Delegate<void()> finish(this, &CommonExecuteParse::OnForbidOtherFinish);
    if (auto* cooling = target->Get<ConsecutiveClickCoolTrigger>()) cooling->clickEvent.Remove(finish);
    if (auto* button = target->Get<Button>()) button->onClick.Remove(finish);
    if (auto* trigger = target->Get<EventTrigger>()) {
        for (Handlers* handlers : {&trigger->onClick, &trigger->onRelease, &trigger->onPress}) handlers->Remove(finish);
    }
    if (auto* listener = target->Get<EventListener>())
        listener->onClick.Remove(this, &CommonExecuteParse::OnClickForbidOtherFinish);
}

void CommonExecuteParse::OnForbidOtherFinish() {
    DetachFromTarget();
    Mask().Hide();
    // Nothing records which of the two commands awaited the press, so both get a receipt.
    Report(Command::ViewForbidOther, true);
    Report(Command::ForbidOther, true);
}

// Touch masks

namespace {

/// The screen in the node table's coordinates: the design size, stretched to the display.
struct DesignScreen {
    Vec2 size;
    Vec2 stretch;

    static DesignScreen Get() {
        const UIRoot& root = *UIRoot::GetAll().at(0);
        const Vec2 size(root.manualWidth, root.manualHeight);
        // Each axis has its own factor: a design of 1280 by 720 on a screen of 1920 by 1080 gives
        // 1.5 for both.
        return {size, root.GetScreenSize() / size};
    }
    // The origin moves from the top left corner to the middle, and y turns upwards. With a design
    // of 1280 by 720 and a stretch of 1.5, (0, 0) becomes (-960, 540) and (640, 360) becomes (0,
    // 0).
    Vec2 ToMask(const Vec2& point) const { return Vec2(point.x - size.x / 2, size.y / 2 - point.y) * stretch; }
};

}  // namespace

/// Shows a mask that takes every touch, with a clear rectangle.
static void ShowTouchMask(const Vec2& corner, const Vec2& size, const Delegate<void()>& onTouch, int32_t tipAnchor = 0,
                          const std::string& tip = "") {
    const auto screen = DesignScreen::Get();
    Mask().mengbanHelper->Set(screen.size.x, screen.size.y, corner.x, corner.y, size.x, size.y);
    // The helper above takes the corner in design units, but SetMiddle takes the middle in mask
    // units. For the corner (100, 50) and the size (200, 100), the middle is (200, 100) before the
    // conversion.
    Mask().SetMiddle({screen.ToMask(corner + size / 2.f), 0}, size * screen.stretch, tipAnchor, tip, true);
    Mask().AddCollider(onTouch);
}

void CommonExecuteParse::TouchMengBan(const std::string& parameter) {
    const auto parts = Split(parameter, ',');
    // Four parts give the rectangle, and six add the tip's anchor and text. A comma within the tip
    // would make a seventh part, and the command would be refused.
    if (parts.size() != 4 && parts.size() != 6) {
        Debug::LogError("TouchMengBan split.Length!=6 && !=4");
        return Report(Command::TouchMengBan, false);
    }
    const Vec2 corner(RequireInt(parts[0]), RequireInt(parts[1]));
    const Vec2 size(RequireInt(parts[2]), RequireInt(parts[3]));
    const bool hasTip = parts.size() == 6;
    ShowTouchMask(corner, size, {this, &CommonExecuteParse::OnTouchMengBanFinish}, hasTip ? RequireInt(parts[4]) : 0,
                  hasTip ? parts[5] : "");
}

void CommonExecuteParse::OnTouchMengBanFinish() {
    OnMonologHide();
    Report(Command::TouchMengBan, true);
}

static std::string ResolveMonologText(const std::string& content) {
    // Text that isn't a number becomes id 0, and a dialogue with id 0 is never used, so "Hello" is
    // shown as it stands. A number without a usable dialogue is shown as the number itself.
    const auto dialogue = DialogueTemplateManager::Instance().GetDialogueData(ParseInt32(content).value_or(0));
    const bool hasText = dialogue && dialogue->DialogueId != 0 && !dialogue->Steps.empty() && dialogue->Steps[0];
    return hasText ? dialogue->Steps[0]->Context : content;
}

void CommonExecuteParse::Monolog(const std::string& parameter) {
    const auto parts = Split(parameter, ',');
    // The text is the first part, so a comma in it would shift the numbers behind it. A text with
    // commas has to be given as a dialogue id.
    if (parts.size() < 4) {
        Debug::LogError("Monolog split.Length < 4 ");
        return Report(Command::Monolog, false);
    }
    const auto screen = DesignScreen::Get();
    const Vec2 place = screen.ToMask({RequireInt(parts[1]), RequireInt(parts[2])});
    const int32_t width = RequireInt(parts[3]);
    // The speaker only has an x, so the 0 for y is a filler and its result is dropped.
    if (parts.size() == 5) Mask().SetBigIcon(int32_t(screen.ToMask({RequireInt(parts[4]), 0}).x));
    Mask().SetMonolog(int32_t(place.x), int32_t(place.y), width, ResolveMonologText(parts[0]));
    // The clear rectangle spans the whole screen, yet the mask still takes the touches, and the
    // first one hides the monologue.
    ShowTouchMask(Vec2(0), screen.size, {this, &CommonExecuteParse::OnMonologHide});
    // The receipt comes while the text is still shown, so the next node can put its own mask up
    // together with it.
    Report(Command::Monolog, true);
}

void CommonExecuteParse::OnMonologHide() {
    Mask().Hide();
    Mask().RemoveCollider();
}

void CommonExecuteParse::ForceForbid(const std::string& isForbidden) {
    _clickForceForbidNum = 0;
    // A rectangle without a size leaves no clear part in the mask.
    if (isForbidden == "1") ShowTouchMask(Vec2(0), Vec2(0), {this, &CommonExecuteParse::ClickForceForbid});
    else Mask().Hide();
    Report(Command::ForceForbid, true);
}

void CommonExecuteParse::ClickForceForbid() {
    constexpr int32_t kPatientClicks = 10;
    // The count rises before the test, so clicks 1 to 10 do nothing and click 11 offers to leave.
    // Later clicks ask again, until a new ForceForbid resets the count.
    if (++_clickForceForbidNum <= kPatientClicks) return;
    // Without this message, the player couldn't leave the mask.
    if (!MessageTemplateManager::Instance().GetMessageTemplate(FocusEffectController::kLeaveMessage))
        return CloseGuideNode();
    AskToConfirm(FocusEffectController::kLeaveMessage, {}, CloseGuideNode);
}

// Time

void CommonExecuteParse::Wait(const std::string& seconds, bool isShowProgress) {
    // An earlier wait would otherwise report its own end as that of the new one.
    _cWaitToEnd.Stop();
    const auto length = float(RequireNumber(seconds));
    // The mask takes the touches, but with an empty callback they don't shorten the wait.
    if (isShowProgress) ShowTouchMask(Vec2(0), DesignScreen::Get().size, {});
    _cWaitToEnd = StartTask(WaitToEnd(length, isShowProgress), this);
}

Task CommonExecuteParse::WaitToEnd(float seconds, bool isShowProgress) {
    // The end is set in real time, so the wait also ends while GamePause holds the time scale at
    // 0.
    const double end = GetClock().RealTime() + seconds;
    while (GetClock().RealTime() < end) {
        if (isShowProgress) Mask().SetProgress(seconds, float(end - GetClock().RealTime()));
        co_await NextFrame();
    }
    Mask().Hide();
    // WaitTime and WaitProgress share this task, so both get a receipt.
    Report(Command::WaitTime, true);
    Report(Command::WaitProgress, true);
}

void CommonExecuteParse::GamePause(const std::string& isPaused) {
    if (isPaused == "1") {
        _memoryTimeScale = std::exchange(GetClock().scale, 0);
        isPausing = true;
    } else {
        Resume();
    }
    Report(Command::GamePause, true);
}

void CommonExecuteParse::Resume() {
    // A second pause in a row stores 0, and restoring that would leave the time frozen, so 1 is
    // used instead. A stored 2 comes back as 2.
    GetClock().scale = _memoryTimeScale != 0 ? _memoryTimeScale : 1;
    isPausing = false;
}

// The mine

void CommonExecuteParse::TestDorin(const std::string&) {
    const auto show = [](const Value& result) {
        // A result without "initDorin" counts as 0. The command is reported only once the result
        // is there.
        const double amount = Dot::Double("initDorin", result, 0);
        Report(Command::TestDorin, NodeMessageManager::GetInstance().showTestDorin(amount));
    };
    guide.Api().GetGuideDorin({this, show});
}

void CommonExecuteParse::SetGuideBuyMiner(const std::string& flag) {
    // Only 1 sets the flag; another integer clears it.
    guide.IsGuideBuyMiner = RequireInt(flag) == 1;
    Report(Command::SetGuideBuyMiner, true);
}

// Other links

void CommonExecuteParse::SetNodeCompleted(const std::string& stepId) {
    if (const auto node = guide.GetNode(RequireInt(stepId))) guide.SetLinkCompleted(node, true, false);
    else Debug::LogError("SetNodeCompleted no find id={0}", stepId);
    // An unknown step is logged but still reported as a success, so the link that gave the command
    // can go on.
    Report(Command::SetNodeCompleted, true);
}

void CommonExecuteParse::SetNodeOnceUndone(const std::string& stepId) {
    if (const auto node = guide.GetNode(RequireInt(stepId))) guide.SetLinkOnceUndone(node, true, true);
    else Debug::LogError("SetNodeOnceUndone no find id={0}", stepId);
    Report(Command::SetNodeOnceUndone, true);
}

}  // namespace game
