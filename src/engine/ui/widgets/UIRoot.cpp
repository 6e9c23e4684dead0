/*
 * Keeps the local scale of a root's object at 2 / GetActiveHeight(), so that the active height in
 * design units spans the two world units of the screen's height. The scale is set on enabling and
 * checked again in OnFrame, so a resized screen or a changed setting needs no call. Enabled roots
 * stand in one shared list, and GetAll hands out a copy of it.
 */
#include "engine/ui/widgets/UIRoot.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/ui/events/Input.h"
#include "engine/ui/widgets/Panel.h"

#include <algorithm>

namespace engine {

DESCRIBE_MEMBERS(UIRoot, scaling, manualWidth, manualHeight, fitWidth, fitHeight, minimumHeight, maximumHeight)

static Global<std::vector<UIRoot*>> roots;

static Vec2 ScreenPixels() {
    return {GetInput().GetScreenWidth(), GetInput().GetScreenHeight()};
}

float UIRoot::GetActiveHeight() const {
    const Vec2 screen = ScreenPixels();
    if (scaling == Scaling::Pixels) return std::clamp<float>(screen.y, minimumHeight, maximumHeight);
    // The height at which manualWidth just fills the width: 720 on a 1080 x 1920 screen gives 720
    // * 1920 / 1080 = 1280.
    const float heightForWidth = float(manualWidth) * screen.y / screen.x;
    if (fitWidth && fitHeight) return std::max(heightForWidth, float(manualHeight));
    return fitHeight ? float(manualHeight) : heightForWidth;
}

float UIRoot::GetPixelSizeAdjustment() const {
    return GetActiveHeight() / ScreenPixels().y;
}

Vec2 UIRoot::GetScreenSize() const {
    return ScreenPixels() * GetPixelSizeAdjustment();
}

std::vector<UIRoot*> UIRoot::GetAll() {
    return *roots;
}

Vec3 UIRoot::ToWorld(const Vec2& pixels) {
    const Vec2 screen = ScreenPixels();
    // Both axes are divided by the height: on 720 x 1280 the top right corner becomes (0.5625, 1).
    return {(pixels * 2.0f - screen) / screen.y, 0};
}

Vec2 UIRoot::ToPixels(const Vec3& worldPoint) {
    const Vec2 screen = ScreenPixels();
    return (Vec2(worldPoint) * screen.y + screen) / 2.0f;
}

void UIRoot::Scale() {
    const Vec3 scale(2 / GetActiveHeight());
    if (GetSceneObject().GetLocalScale() != scale) GetSceneObject().SetLocalScale(scale);
}

void UIRoot::OnCreated() {
    GetSceneObject().GetOrAdd<Panel>();
}

void UIRoot::OnEnabled() {
    roots->push_back(this);
    Scale();
}

void UIRoot::OnFrame() {
    Scale();
}

void UIRoot::OnDisabled() {
    std::erase(*roots, this);
}

}  // namespace engine
