/*
 * Implements the forced guide's steps for particular screens and scenes. ExcuteReal usually shows
 * the hole, may move the target to another object, attaches the finisher and switches off whatever
 * would let the player leave the step; FinishReal switches that back on. The finisher sits on the
 * target, on the mask's collider, in the dialogue's end callback or behind an event listener, and
 * each place needs its own removal. The mask and the local player's navigation are shared with
 * other steps, so a change to them outlives the step unless it is undone.
 */
#include "features/guide/steps/ScreenSteps.h"

#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "core/runtime/Coroutines.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/DragItem.h"
#include "engine/ui/controls/DragScrollView.h"
#include "features/guide/GuideManager.h"
#include "features/guide/MengBanController.h"
#include "features/guide/mask/FocusEffectController.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"
#include "shell/events/EventManager.h"
#include "shell/events/TouchEvents.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

DESCRIBE_MEMBERS(PartnerLoadGuideStep)
DESCRIBE_MEMBERS(ConversationGuideStep)
DESCRIBE_MEMBERS(CampaignRatingGuideStep)
DESCRIBE_MEMBERS(ChapterGuideStep)
DESCRIBE_MEMBERS(ChapterGuideStep2)
DESCRIBE_MEMBERS(ChapterGuideStep3)
DESCRIBE_MEMBERS(CampaignGuideStep)
DESCRIBE_MEMBERS(EquipLoadGuideStep)
DESCRIBE_MEMBERS(PartnerSelectGuideStep)
DESCRIBE_MEMBERS(PartnerComboGuideStep)
DESCRIBE_MEMBERS(SmallPartnerGuideStep)
DESCRIBE_MEMBERS(SmallPartnerCallGuideStep)
DESCRIBE_MEMBERS(SmallParterAbilityShowHelper, m_Fx)
DESCRIBE_MEMBERS(SmallPartnerAbilityShowStep)
DESCRIBE_MEMBERS(PinchGuideStep)
DESCRIBE_MEMBERS(SwepPartnerGuideStep)

static MengBanController& Mask() {
    return MengBanController::Instance();
}

/// These three accept null, and return null for it.
static SceneObject* ParentOf(const SceneObject* object) {
    return object ? object->GetParent() : nullptr;
}

// An index past the last child also gives null, so lookups can be chained without checks between
// them.
static SceneObject* ChildOf(const SceneObject* object, size_t index) {
    return object && index < object->GetChildren().size() ? object->GetChildren()[index] : nullptr;
}

static SceneObject* FindBelow(const SceneObject* object, std::string_view path) {
    return object ? object->FindPath(path) : nullptr;
}

static void SwitchIfThere(Component* component, bool isOn) {
    if (component) component->SetEnabled(isOn);
}

void ConversationGuideStep::ExcuteReal(const GuideStepData& row) {
    // A dialogue has no target to point at, so the mask goes away and the dialogue's end finishes
    // the step.
    Mask().Hide();
    PlayConversation(row.parameter, Finisher());
}

// Campaigns

void CampaignRatingGuideStep::ExcuteReal(const GuideStepData& row) {
    // Has to precede the change of target, since the hole belongs over the original one.
    // Afterwards m_StepObj is the "Collider", where RemoveDelegate will look for the callbacks.
    ShowHole(row);
    m_StepObj = FindBelow(ParentOf(ParentOf(m_StepObj.Get())), "Collider");
    if (!FinishOnPress()) FinishOnClick();
}

void ChapterGuideStep::ExcuteReal(const GuideStepData& row) {
    // Moves the target before the default step runs, so that both the hole and the click belong to
    // the first entry.
    Descend("0");
    Super::ExcuteReal(row);
    PlayerController::LocalPlayerDisableNavigation();
}

void ChapterGuideStep::FinishReal() {
    Super::FinishReal();
    // Navigation comes back after a delay and not with the finishing click. The callback is a
    // static function, so it doesn't need the step to be still alive.
    QZ::Coroutines::SetTimeout(PlayerController::LocalPlayerEnableNavigation, 2000);
}

void CampaignGuideStep::ExcuteReal(const GuideStepData& row) {
    if (!m_StepObj) return;
    MengBanController::BlockInput(0.1f);
    // Passes the scene object itself, because ShowHole does nothing for a target without a Widget.
    Mask().SetMiddle(*m_StepObj, row.tips_anchor, row.tips);
    forbidding = QZ::Coroutines::Run(ForbiddenMove());
    // The click is taken from the mask's collider and not from the target, so RemoveDelegate
    // doesn't cover it and FinishReal must remove it.
    Mask().AddCollider(Finisher());
    GuideManager::Instance().StopLongPressInMove = true;
}

/// In two frames, since the focus of the mask re-enables navigation in one of them.
Task CampaignGuideStep::ForbiddenMove() {
    // Waits before each pass, so the block is applied in the next frame and again in the one after
    // it.
    for (int times = 0; times < 2; ++times) {
        co_await NextFrame();
        Mask().Fobidden = true;
        PlayerController::LocalPlayerDisableNavigation();
    }
}

void CampaignGuideStep::FinishReal() {
    Super::FinishReal();
    GuideManager::Instance().StopLongPressInMove = false;
    Mask().RemoveCollider(Finisher());
    // Stop the coroutine before lifting the block; if the step ends within its two frames, it
    // would otherwise forbid movement again.
    forbidding.Stop();
    Mask().Fobidden = false;
    PlayerController::LocalPlayerEnableNavigation();
    const PlayerController* player = PlayerManager::LocalPlayerController();
    // Needs navigation enabled above. Without a local player or a target, the walk is left out.
    if (player && m_StepObj) player->TargetingComponent()->SetMovementTargetNoRPC(m_StepObj->GetPosition(), true);
}

// Items and partners

void EquipLoadGuideStep::ExcuteReal(const GuideStepData& row) {
    if (auto* item = GetOnTarget<UIBindableItemDataLookup>()) item->DoubleClickEnabled = false;
    SetDraggable(false);
    Super::ExcuteReal(row);
}

void EquipLoadGuideStep::FinishReal() {
    Super::FinishReal();
    SetDraggable(true);
}

void EquipLoadGuideStep::SetDraggable(bool isDraggable) const {
    // An item may have either component, both or neither; a missing one is skipped.
    SwitchIfThere(GetOnTarget<DragScrollView>(), isDraggable);
    SwitchIfThere(GetOnTarget<DragItem>(), isDraggable);
}

void PartnerSelectGuideStep::ExcuteReal(const GuideStepData& row) {
    Super::ExcuteReal(row);
    SwitchIfThere(GetOnTarget<DragScrollView>(), false);
}

void PartnerSelectGuideStep::FinishReal() {
    Super::FinishReal();
    // Unlike the switch in ExcuteReal, this adds a DragScrollView if the target has none.
    if (m_StepObj) m_StepObj->GetOrAdd<DragScrollView>().SetEnabled(true);
}

void PartnerComboGuideStep::ExcuteReal(const GuideStepData& row) {
    ShowHole(row);
    FinishOnToggle();
}

void SmallPartnerGuideStep::ExcuteReal(const GuideStepData& row) {
    // Indices start at 0, so this is the second child of the first child. If either is missing,
    // the target becomes null, and Descend logs it.
    m_StepObj = ChildOf(ChildOf(m_StepObj.Get(), 0), 1);
    AwaitPressBelow("Btn", row);
}

void SmallPartnerCallGuideStep::ExcuteReal(const GuideStepData& row) {
    Super::ExcuteReal(row);
    // This "Btn" is looked up below the target's parent, beside the summon button. The reference
    // is kept so that FinishReal enables the same button again.
    const SceneObject* partner = FindBelow(ParentOf(m_StepObj.Get()), "Btn");
    mPartnerBtn = partner ? partner->Get<Button>() : nullptr;
    SwitchIfThere(mPartnerBtn.Get(), false);
}

void SmallPartnerCallGuideStep::FinishReal() {
    Super::FinishReal();
    SwitchIfThere(mPartnerBtn.Get(), true);
}

void SmallParterAbilityShowHelper::ShowFx() {
    if (!m_Fx) return;
    m_FxInstance = &UIStack::AddVFX(GetSceneObject(), *m_Fx);
    if (SceneObject* shape = ChildOf(m_FxInstance.Get(), 0)) shape->SetLocalScale({1.7f, 1, 0.8f});
    UIStack::Instance()->PushVFX(*m_FxInstance);
}

void SmallPartnerAbilityShowStep::ExcuteReal(const GuideStepData& row) {
    ShowHole(row);
    if (auto* helper = GetOnTarget<SmallParterAbilityShowHelper>()) helper->ShowFx();
    Mask().DisappearClickFx();
    // Any target will do here, since the click comes from the mask's collider.
    Mask().AddCollider(Finisher());
}

void SmallPartnerAbilityShowStep::FinishReal() {
    if (auto* helper = GetOnTarget<SmallParterAbilityShowHelper>()) helper->DisappearFx();
    Mask().RemoveCollider(Finisher());
    Mask().ShowClickFx();
}

// Gestures

template <class Event>
void PinchGuideStep::OnTouch(const Event&) {
    // The listeners outlive the end of the step, and one tap can raise more than one of these
    // events; the flag lets only the first finish it.
    if (!Finished) OnFinish();
}

void PinchGuideStep::ExcuteReal(const GuideStepData&) {
    Mask().ShowPinchGuide();
    EventManager::AddListener(this, &PinchGuideStep::OnTouch<TwoFingerTouchStartEvent>);
    EventManager::AddListener(this, &PinchGuideStep::OnTouch<TouchStartEvent>);
    EventManager::AddListener(this, &PinchGuideStep::OnTouch<TapEvent>);
}

/// The event listeners are removed when the step is destroyed.
void PinchGuideStep::FinishReal() {
    Finished = true;
    Mask().HidePinchGuide();
}

void SwepPartnerGuideStep::ExcuteReal(const GuideStepData& row) {
    const auto parts = Split(row.parameter, ',');
    // A parameter "7,2" gives 2 and so the second hint, "7" has one part and gives 1, the first
    // hint, and "7,x" gives 0, which also shows the second.
    const int32_t dragFxType = parts.size() == 2 ? ParseInt32(parts[1]).value_or(0) : 1;
    ShowHole(row);
    EventManager::AddListener(this, &SwepPartnerGuideStep::SwepPartnerGuideOver);
    Mask().DisappearClickFx();
    if (dragFxType == 1) Mask().ShowDragFx();
    else Mask().ShowDrag2Fx();
    // This flag belongs to the shared mask, so FinishReal has to set it back for later steps.
    Mask().m_FocusComponent->CanFinish = false;
}

void SwepPartnerGuideStep::FinishReal() {
    EventManager::RemoveListener(this, &SwepPartnerGuideStep::SwepPartnerGuideOver);
    // The chosen hint isn't stored, so both are hidden.
    Mask().DisappearDragFx();
    Mask().DisappearDrag2Fx();
    Mask().ShowClickFx();
    Mask().m_FocusComponent->CanFinish = true;
}

}  // namespace game
