/*
 * Holds at most one bar per kind for a world object and keeps them at its head on the screen.
 * SetBarHudState borrows a bar from the pool of its kind, passes it the data and has it placed, or
 * returns it when the state is false. PlaceBars projects the head point through the main camera
 * and moves the bars there. While that point is out of view they are parked far away but stay
 * borrowed.
 */
#include "characters/headbars/HeadBars2D.h"

#include "characters/headbars/HeadBarPool.h"
#include "characters/moves/effects/FXHelper.h"
#include "engine/base/Describe.h"
#include "engine/device/ScreenSize.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/ui/widgets/UIRoot.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

DESCRIBE_MEMBERS(HeadBars2D, m_offset, m_screenOffset)

namespace {

constexpr Vec3 remote{10000, 10000, -1200};
constexpr float kBarDepth = 1200;

const UIRoot* FirstRoot() {
    const auto roots = UIRoot::GetAll();
    return roots.empty() ? nullptr : roots.front();
}

}  // namespace

HeadBarHud* HeadBars2D::GetHUDByType(eHeadBarHud kind) {
    HeadBarPool* pool = HeadBarPool::Find(kind);
    return pool ? pool->GetHUD() : nullptr;
}

void HeadBars2D::SetBarHudState(eHeadBarHud kind, const Value& data, bool state) {
    Ref<HeadBarHud> bar = m_Bars[kind];
    if (state && !bar) {
        bar = m_Bars[kind] = GetHUDByType(kind);
        // A bar from the pool is still at the position of its last user.
        if (bar) bar->UpdatePosition(remote, bar->GetSceneObject().GetLocalScale());
    }
    // The lookup above inserts an empty entry for a new kind, so this also drops it when no pool
    // could lend a bar. ClearBars relies on the erasure to end its loop.
    if (!state || !bar) m_Bars.erase(kind);
    if (!bar) return;

    bar->SetBarState(data, state);
    if (state) PlaceBars();
    else bar->Recycle();
}

void HeadBars2D::ClearBars() {
    while (!m_Bars.empty()) SetBarHudState(m_Bars.begin()->first, {}, false);
}

void HeadBars2D::SetIsVisible(bool isVisible) {
    // Parks the bars only on the change from visible to hidden, so repeated calls while hidden
    // cost nothing.
    if (std::exchange(m_isVisible, isVisible) && !isVisible) SetBarsToRemoteAndDisable();
}

void HeadBars2D::SetBarsToRemoteAndDisable() {
    for (const auto& [kind, bar] : m_Bars) {
        if (bar) bar->UpdatePosition(remote, Vec3(1));
    }
}

bool HeadBars2D::IsInScreen(const Vec3& point) {
    const UIRoot* root = FirstRoot();
    if (!root) return false;
    const Vec2 half = glm::floor(root->GetScreenSize() / 2.f);
    return std::abs(point.x) <= half.x && std::abs(point.y) <= half.y;
}

SceneObject& HeadBars2D::GetLocator() {
    if (!m_locator) m_locator = GetSceneObject().FindPath("HealthBarTarget");
    if (!m_locator) {
        const auto* effects = GetSceneObject().Get<MoveEditor::FXHelper>();
        m_locator = effects ? &effects->HeadNubTransform() : &GetSceneObject();
    }
    return *m_locator;
}

void HeadBars2D::PlaceBars() {
    if (m_Bars.empty() || !IsActiveAndEnabled()) return;
    if (UIStack::Instance() && UIStack::Instance()->IsUIFullScreenOpened()) return;
    const Camera* camera = Camera::GetMain();
    const UIRoot* root = FirstRoot();
    if (!camera || !root) return;

    const Vec3 head = GetLocator().ToWorld(m_offset);
    const Vec3 pixels = camera->WorldToScreen(head) + m_screenOffset;
    const Vec2 centre = Vec2(GetScreenSize().width, GetScreenSize().height) / 2.f;
    // Moves the origin to the screen's centre and converts pixels to UI units. On a 1920 x 1080
    // screen with an adjustment of 0.5, pixel (1160, 740) becomes (100, 100).
    const Vec3 point((Vec2(pixels) - centre) * root->GetPixelSizeAdjustment(), kBarDepth);
    // Points behind the camera are also projected onto the screen.
    SetIsVisible(pixels.z > 0 && IsInScreen(point));
    if (!m_isVisible) return;
    for (const auto& [kind, bar] : m_Bars) {
        if (bar) bar->UpdatePositionEx(point, camera->GetSceneObject().GetPosition(), head);
    }
}

}  // namespace game
