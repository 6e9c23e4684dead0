/*
 * Covers the screen with a mask whose hole marks the target of a guide step, and adds a tip, a
 * monologue or a waiting bar. The SetMiddle overloads start with Present, which opens the mask on
 * top and forgets the former target; then the hole follows a widget or an object frame by frame,
 * or stays at a fixed place. Touches on the mask depend on the colliders and the relay of
 * m_Middle, while the general input block is kept apart in InputBlockerManager. One shared
 * instance is loaded on first use.
 */
#include "features/guide/MengBanController.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "engine/base/text/Utf16.h"
#include "engine/scene/SetShown.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/events/EventListener.h"
#include "engine/ui/events/EventTrigger.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextWidget.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/WidgetBounds.h"
#include "features/guide/LoadOverlay.h"
#include "features/guide/mask/FocusEffectController.h"
#include "features/guide/mask/GuideNodeMengbanHelper.h"
#include "features/guide/mask/GuideNodeMonologView.h"
#include "features/guide/mask/InputRelay.h"
#include "features/guide/mask/UIWorkerLobby.h"
#include "shell/hooks/PlayerHooks.h"
#include "ui/common/controls/PressTriggers.h"
#include "ui/framework/stack/GuideHooks.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(MengBanController, m_Middle, m_Hole, m_Container, m_FocusComponent, m_TouchMengBanHolder,
                 mengbanHelper, m_Tip, m_TipContext, m_Arrow, m_ClickFx, m_DragFx, m_Drag2Fx, m_PinchFx,
                 m_GuideClickPrefab, m_GuideClickClipPrefab, m_MonologView, bigLogIcon, m_waitTimeProgress,
                 m_waitTimeLabel, width_offset, hight_offset, fontsize)

static Global<Ref<MengBanController>> instance;

static constexpr float kForbiddenSeconds = 3600;
// A scene object has no widget bounds to measure, so its hole has a fixed size.
static constexpr Vec2 kWorldHoleSize{200, 200};

// Loading can throw while there is no UI. IsForbidding and Dismiss therefore look at the reference
// itself, and don't create a mask just to find that there is nothing to do.
MengBanController& MengBanController::Instance() {
    if (*instance) return **instance;
    *instance = LoadOverlay("GuideMask").Get<MengBanController>();
    (*instance)->Hide();
    return **instance;
}

bool MengBanController::IsForbidding() {
    return *instance && (*instance)->Fobidden;
}

void MengBanController::Dismiss() {
    if (!*instance) return;
    MengBanController& mask = **instance;
    mask.RemoveCollider();
    mask.m_PinchFx->SetActive(false);
    // Init makes m_Container active again through UnFobiddenAll, so Hide has to come after it.
    mask.Init();
    mask.Hide();
}

// UnFobiddenUI lifts the block by the same reason. If the two differed, the block would stay until
// its time ran out.
void MengBanController::BlockInput(float seconds) {
    InputBlockerManager::Instance().Block(InputBlockReason::CONVERT_FLY_ANIM, seconds);
}

Vec3 MengBanController::WorldToMask(const Vec3& point, const Vec2& pixelOffset) {
    const Camera* camera = Camera::GetMain();
    const auto roots = UIRoot::GetAll();
    if (!camera || roots.empty()) return Vec3(0);
    const Vec2 pixels = Vec2(camera->WorldToScreen(point)) + pixelOffset;
    // Moves the origin from the corner of the screen to its centre. With an adjustment of 0.5 and
    // a screen size of 1280 by 720, pixel (1600, 720) becomes (800, 360) and then (160, 0).
    return {pixels * roots[0]->GetPixelSizeAdjustment() - roots[0]->GetScreenSize() / 2.f, 0};
}

void MengBanController::OnCreated() {
    // The tip and the hole are anchored to m_Middle, so PlaceHole only has to move and resize that
    // one. The hole extends 6 units beyond it on each side.
    m_Tip->SetAnchor(&m_Middle->GetSceneObject());
    m_Hole->SetAnchor(&m_Middle->GetSceneObject(), -6, -6, 6, 6);
    RemoveCollider();
    Tip(0, "");
    DisappearDragFx();
    DisappearDrag2Fx();
}

void MengBanController::Init() {
    UnFobiddenAll();
    ShowClickFx();
    DisappearDragFx();
    DisappearDrag2Fx();
}

void MengBanController::OnFocus() {
    // Declared before the call so that it lives until Super::OnFocus has returned.
    const FocusViewKeeper keeper;
    Super::OnFocus();
}

// The hole

void MengBanController::OpenOnTop() {
    // A mask that is already open must be closed first: bringing it to the top would close the screen that the guide
    // has just opened above it.
    if (IsOpen() && !UIStack::Instance()->IsTop(*this)) Close();
    if (!IsOpen()) Open();
    // Hide also deactivates the object itself, so it is activated here besides being opened.
    GetSceneObject().SetActive(true);
}

// Callers set their target after this call, since it clears both kinds. Setting NeedUnFobiddenAll
// lets CountDownToRelease lift a forbidding once the new target is followed. With isTouchMengBan,
// the full-screen picture takes the place of the hole, the arrow and the focus effect.
void MengBanController::Present(bool isTouchMengBan) {
    OpenOnTop();
    m_TargetWidget = nullptr;
    m_TargetObject = nullptr;
    isFollowing = false;
    NeedUnFobiddenAll = true;
    m_Container->SetActive(true);
    SetShown(m_Middle, true);
    SetShown(m_Hole, !isTouchMengBan);
    SetShown(m_Arrow, !isTouchMengBan);
    SetShown(m_FocusComponent, !isTouchMengBan);
    SetShown(m_TouchMengBanHolder, isTouchMengBan);
}

void MengBanController::SetMiddle(Widget& target) {
    Present(false);
    m_TargetWidget = &target;
    isFollowing = true;
    UpEvent(target);
    // Places the hole at once instead of at the next OnFrame, so that it isn't seen at the former
    // target's place.
    FollowTarget();
}

void MengBanController::SetMiddle(Widget& target, int32_t tipAnchor, const std::string& tip) {
    SetMiddle(target);
    Tip(tipAnchor, tip);
}

void MengBanController::SetMiddle(SceneObject& target, int32_t tipAnchor, const std::string& tip) {
    Present(false);
    m_TargetObject = &target;
    isFollowing = true;
    // There is no widget to relay touches to, so the relay and the handlers of an earlier target
    // are removed.
    RemoveCollider();
    FollowTarget();
    Tip(tipAnchor, tip);
    // Uses a reason other than that of BlockInput, so this short block is separate from the one
    // that UnFobiddenUI lifts.
    InputBlockerManager::Instance().Block(InputBlockReason::UI_GUIDE_FOBIDDEN, 0.1f);
}

void MengBanController::SetMiddle(const Vec3& position, const Vec2& size, int32_t tipAnchor, const std::string& tip,
                                  bool isTouchMengBan) {
    // isFollowing stays false after this, so OnFrame neither moves the hole nor counts down to a
    // release.
    Present(isTouchMengBan);
    RemoveCollider();
    PlaceHole(position, size);
    Tip(tipAnchor, tip);
    if (!isTouchMengBan) return;
    const Vec2 screen = m_Middle->GetRoot()->GetScreenSize();
    // Rounded up so that the picture covers a fractional size too: 1136.5 becomes 1137.
    m_TouchMengBanHolder->SetSize(int(std::ceil(screen.x)), int(std::ceil(screen.y)));
    mengbanHelper->Mix({this, [this](Texture& picture) { m_TouchMengBanHolder->SetTexture(&picture); }});
}

void MengBanController::PlaceHole(const Vec3& position, const Vec2& size) {
    m_Middle->GetSceneObject().SetLocalPosition(position);
    m_Middle->SetSize(int(size.x), int(size.y));
    // Comes after SetSize, so that the collider fits the new size and not the previous one.
    m_Middle->ResizeCollider();
    m_Arrow->GetSceneObject().SetLocalPosition(position);
    m_FocusComponent->Surround(Vec2(position), m_Middle->GetSize());
}

void MengBanController::OnFrame() {
    if (!isFollowing) return;
    CountDownToRelease();
    FollowTarget();
}

// Releases on the second frame, not the first: the first call finds 0, raises it to 1 and returns;
// the second finds 1, resets it and lifts the forbidding. NeedUnFobiddenAll then stays false until
// the next Present.
void MengBanController::CountDownToRelease() {
    if (!Fobidden || !NeedUnFobiddenAll) return;
    if (framelazytoUnFrobidden++ == 0) return;
    framelazytoUnFrobidden = 0;
    NeedUnFobiddenAll = false;
    UnFobiddenAll();
}

void MengBanController::FollowTarget() {
    const SceneObject* target = m_TargetWidget ? &m_TargetWidget->GetSceneObject() : m_TargetObject.Get();
    const bool isVisible = target && target->IsActiveInTree();
    // An inactive target only hides the container. isFollowing stays set, so the hole comes back
    // when the target does.
    m_Container->SetActive(isVisible);
    if (!isVisible) return;
    if (!m_TargetWidget) return PlaceHole(WorldToMask(target->GetPosition()), kWorldHoleSize);
    const Bounds bounds = GetRectangleBounds(*m_TargetWidget, *m_Container);
    // Extents are half sizes, hence the factor 2: extents of (50.3, 20) give a hole of 101 by 40.
    PlaceHole({Vec2(bounds.centre), 0}, glm::round(Vec2(bounds.extents) * 2.f));
}

void MengBanController::Hide() {
    Close();
    m_TargetWidget = nullptr;
    m_TargetObject = nullptr;
    isFollowing = false;
    m_Container->SetActive(false);
    GetSceneObject().SetActive(false);
    SetShown(m_Middle, false);
    SetShown(m_TouchMengBanHolder, false);
    SetShown(m_MonologView, false);
    SetShown(bigLogIcon, false);
    SetShown(m_waitTimeProgress, false);
}

// The tip

/// Places a length before the hole (side -1), at its middle (0) or after it (1).
static void PlaceAlong(Anchor& low, Anchor& high, int side, int gap, int length) {
    // Both anchors refer to the same point, so the length doesn't depend on the size of the hole.
    // With gap 100 and length 300, side 1 spans 100 to 400, side -1 spans -400 to -100, and side 0
    // spans -150 to 150.
    low.relative = high.relative = (side + 1) / 2.f;
    low.absolute = side > 0 ? gap : side < 0 ? -gap - length : -length / 2;
    high.absolute = side > 0 ? gap + length : side < 0 ? -gap : length / 2;
}

// The first number is horizontal, with 1 for right; the second is vertical, with 1 for up. A value
// without a case places the tip to the right.
static std::pair<int, int> GetSides(eTipAnchorType anchor) {
    using enum eTipAnchorType;
    switch (anchor) {
        case up: return {0, 1};
        case upright: return {1, 1};
        case downright: return {1, -1};
        case down: return {0, -1};
        case downleft: return {-1, -1};
        case left: return {-1, 0};
        case upleft: return {-1, 1};
        default: return {1, 0};
    }
}

void MengBanController::Tip(int32_t tipAnchor, const std::string& tip) {
    SetShown(m_Tip, !tip.empty());
    m_TipContext->SetText(tip);
    const auto anchor = static_cast<eTipAnchorType>(tipAnchor);
    if (anchor == eTipAnchorType::center) return;
    // Present shows the hole again, so a tip has to be set after it, as the SetMiddle overloads
    // do.
    SetShown(m_Hole, false);
    if (tip.empty()) return;

    const auto [horizontal, vertical] = GetSides(anchor);
    // Shortens both gaps at a corner, so that the tip isn't farther away than at a side. With
    // offsets of 100, it lies 70 across and 70 up, about 99 away instead of 141.
    const double share = horizontal != 0 && vertical != 0 ? 0.7 : 1;
    // The text was set above because the box is sized from it here, with a margin added to its
    // width and height.
    PlaceAlong(m_Tip->leftAnchor, m_Tip->rightAnchor, horizontal, int(share * width_offset),
               m_TipContext->GetWidth() + 120);
    PlaceAlong(m_Tip->bottomAnchor, m_Tip->topAnchor, vertical, int(share * hight_offset),
               m_TipContext->GetHeight() + 50);
    m_Tip->UpdateAnchors();
}

// An estimate from the character count, without measuring the text. With fontsize 20, "ab" above
// "cdef" gives 4 * 20 = 80 in width and 2 * 20 + 50 = 90 in height.
Vec2 MengBanController::GetTipBorder(const std::string& tip) const {
    const auto lines = Split(tip, '\n');
    size_t longest = 0;
    for (const std::string& line : lines) longest = std::max(longest, Utf16Length(line));
    return {fontsize * longest, fontsize * lines.size() + 50};
}

// Forbidding

void MengBanController::FobiddenAll() {
    // FobiddenUI alone only blocks input. The flag set below is what IsForbidding reports and
    // CountDownToRelease checks, so the block can be lifted for a while without losing that state.
    FobiddenUI();
    GetPlayerHooks().setNavigation(false);
    Fobidden = true;
}

void MengBanController::UnFobiddenAll() {
    UnFobiddenUI();
    GetPlayerHooks().setNavigation(true);
    m_Container->SetActive(true);
    Fobidden = false;
}

void MengBanController::FobiddenUI() {
    BlockInput(kForbiddenSeconds);
}

void MengBanController::UnFobiddenUI() {
    InputBlockerManager::Instance().UnBlock(InputBlockReason::CONVERT_FLY_ANIM);
}

void MengBanController::ShowPinchGuide() {
    // Has to come first, since it shows the container and clears the flag, both of which are set
    // the other way below. It also leaves navigation switched on during the pinch guide.
    UnFobiddenAll();
    m_Container->SetActive(false);
    FobiddenUI();
    Fobidden = true;
    OpenOnTop();
    m_PinchFx->SetActive(true);
}

void MengBanController::HidePinchGuide() {
    m_PinchFx->SetActive(false);
    UnFobiddenUI();
    Close();
}

// Touches

static bool TakesInput(const SceneObject& object) {
    return object.Get<Button>() || object.Get<EventTrigger>() || object.Get<EventListener>() || object.Get<Toggle>() ||
           object.Get<ConsecutiveClickCoolTrigger>();
}

/// If the target doesn't take input itself, the hole has no collider, so that touches reach whatever is below it.
void MengBanController::UpEvent(Widget& target) {
    // Comes before the new target is set, because it clears the relay's target as well as the
    // click handlers.
    RemoveEvent();
    SceneObject& hole = m_Middle->GetSceneObject();
    hole.Get<InputRelay>()->target = &target.GetSceneObject();
    hole.Get<BoxCollider>()->SetEnabled(TakesInput(target.GetSceneObject()));
}

void MengBanController::RemoveEvent() {
    m_Middle->GetSceneObject().Get<InputRelay>()->target = nullptr;
    m_Middle->GetSceneObject().Get<EventTrigger>()->onClick.Clear();
}

// Covers both modes of the mask, the hole and the parts of the full-screen picture, so that adding
// and removing reach the same areas whichever is shown.
std::vector<SceneObject*> MengBanController::GetTouchAreas() const {
    std::vector<SceneObject*> areas{&m_Middle->GetSceneObject()};
    for (SceneObject* child : m_TouchMengBanHolder->GetSceneObject().GetChildren()) areas.push_back(child);
    return areas;
}

void MengBanController::AddCollider(const Delegate<void()>& onClick) {
    for (SceneObject* area : GetTouchAreas()) {
        area->Get<BoxCollider>()->SetEnabled(true);
        if (onClick) area->Get<EventTrigger>()->onClick.Add(onClick);
    }
}

// Takes the delegate by value, because the coroutine still needs it after the caller's argument
// may be gone.
Task MengBanController::AddColliderAsync(Delegate<void()> onClick) {
    co_await EndOfFrame();
    AddCollider(onClick);
}

// Takes away only this handler, but disables the colliders for any others too. The overload
// without an argument also clears the remaining handlers and the relay.
void MengBanController::RemoveCollider(const Delegate<void()>& onClick) {
    for (SceneObject* area : GetTouchAreas()) {
        area->Get<BoxCollider>()->SetEnabled(false);
        area->Get<EventTrigger>()->onClick.Remove(onClick);
    }
}

void MengBanController::RemoveCollider() {
    RemoveEvent();
    for (SceneObject* area : GetTouchAreas()) {
        area->Get<BoxCollider>()->SetEnabled(false);
        area->Get<EventTrigger>()->onClick.Clear();
    }
}

// What the node guide adds

void MengBanController::SetMonolog(int32_t x, int32_t y, int32_t width, const std::string& text) {
    SceneObject& box = m_MonologView->GetSceneObject();
    box.SetActive(true);
    // Nothing else tells the player that the monologue waits for a tap.
    const std::string hint = Localizer::GetString("ID_RATING_CONTINUE");
    m_MonologView->SetLabel("[606060]" + text + "[-]\n[a89878]" + hint + "[-]", width);
    // Keeps z, so that the box stays at its depth.
    box.SetLocalPosition({x, y, box.GetLocalPosition().z});
}

void MengBanController::SetBigIcon(int32_t x) {
    // At x = -300 or less the icon counts as being on the left: the background isn't flipped and
    // the character is turned by -10.
    const bool isOnTheRight = x > -300;
    m_MonologView->bgSpt->SetFlip(isOnTheRight ? Flip::Horizontally : Flip::Nothing);
    SceneObject& icon = bigLogIcon->GetSceneObject();
    icon.SetActive(true);
    icon.SetLocalPosition({x, icon.GetLocalPosition().y, icon.GetLocalPosition().z});
    UIWorkerLobby::CharacterYRotate()(isOnTheRight ? 0 : -10);
    UIWorkerLobby::PlayAnimAction()();
}

void MengBanController::SetProgress(float totalSeconds, float secondsLeft) {
    // The second test also guards the division below against a total of 0.
    const bool isWaiting = secondsLeft > 0 && totalSeconds > 0;
    SetShown(m_waitTimeProgress, isWaiting);
    if (!isWaiting) return;
    m_waitTimeProgress->SetValue((totalSeconds - secondsLeft) / totalSeconds);
    // Rounds up unless less than about a tenth of a second has begun: 4.2 seconds left show as 5,
    // and 4.05 as 4. With a total of 10, the bar stands at 0.58 when 4.2 are left.
    m_waitTimeLabel->SetText(Localizer::Format("ID_Guide_WaitTime", std::trunc(secondsLeft + 0.9f)));
}

}  // namespace game
