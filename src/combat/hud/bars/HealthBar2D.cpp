/*
 * Borrows a bar widget from the screen's pool, passes the fighter's values on to it, and gives it
 * back at the end. InitHealthBar has to come before the setters, which drop their values while
 * there is no widget. Each late frame first decides whether the bar is shown, then puts it above
 * the locator and sorts it by its distance from the camera. The row of buffs is laid out apart
 * from that, when UpdateBuffAnchor is called.
 */
#include "combat/hud/bars/HealthBar2D.h"

#include "characters/moves/effects/FXHelper.h"
#include "combat/camera/CombatCamera.h"
#include "combat/hud/bars/HealthBarHUDController.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/device/ScreenSize.h"
#include "engine/stage/cameras/Camera.h"
#include "ui/common/util/ScreenPlacement.h"

namespace game {

using MoveEditor::FXHelper;

DESCRIBE_MEMBERS(HealthBar2D)

/// In pixels.
constexpr Vec2 kScreenOffset{0, 20};
// The distance between neighbouring buffs at a scale of 1.
constexpr float kBuffSize = 60;

/// A part whose name has "Depth1" to "Depth3" in it lies so far above the rest of its bar.
static int GetLayerInBar(const std::string& name) {
    // The lowest match wins, and a name without one belongs to layer 0.
    for (const int layer : {1, 2, 3}) {
        if (name.find("Depth" + ToText(layer)) != name.npos) return layer;
    }
    return 0;
}

void HealthBar2D::InitHealthBar() {
    SceneObject& body = GetSceneObject();
    auto* effects = body.Get<FXHelper>();
    // The fighter's own marker is preferred, then the head known to the effect player, then the
    // body itself. A repeated call keeps the locator and the widget and only sets the bar up
    // again.
    if (!locator) locator = body.FindPath("HealthBarTarget");
    if (!locator) locator = effects ? &effects->HeadNubTransform() : &body;
    if (auto* pool = HealthBarHUDController::Instance(); pool && !widget) widget = &pool->GetHUDFromPool();
    if (!widget) return;

    widget->Reset();
    if (IsLeft() || IsRight()) {
        widget->SetHpColor(IsLeft() ? Colour::green : Colour::red);
        widget->nameRenderer->SetColour(IsLeft() ? Colour::green : Colour::white);
    } else {
        QZ::Debug::LogError("InitHealthBar: direction error");
    }
    // Effects meant for the health bar are attached here, which puts them among the children that
    // UpdateBuffAnchor arranges.
    if (effects) effects->m_HealthBarFXAttachment = widget->buffAnchor;
    widget->Show(true);
}

void HealthBar2D::DestroyHealthBar() {
    // Detached before the widget goes back, so that later effects don't land on a bar lent to
    // another fighter.
    if (auto* effects = GetSceneObject().Get<FXHelper>()) effects->m_HealthBarFXAttachment = nullptr;
    // The member is emptied first, so a second call, such as the one from OnDestroyed, returns
    // nothing twice.
    if (const Ref lent = std::exchange(widget, nullptr)) lent->Recycle();
    hidden = shouldRepositionBuffs = false;
    // Makes the next widget get its depths even at the same distance.
    depthDistance.reset();
    laidOutBuffs = 0;
}

float HealthBar2D::GetFacing() const {
    const SceneObject* slot = GetSceneObject().GetParent();
    const float facing = slot ? slot->GetForward().z : 0;
    // A slot that is turned sideways has only a rounding error here, and counts as neither left
    // nor right.
    return std::abs(facing) < 1e-5f ? 0 : facing;
}

void HealthBar2D::OnLateFrame() {
    if (!widget) return;
    // Shown before it is placed, so a bar that comes back gets its new position in the same frame.
    widget->Show(ShouldShow());
    if (widget->Visible() && locator) Place();
}

bool HealthBar2D::ShouldShow() const {
    // At 0 hit points the bar stays until the transition has also come down to 0, so the last loss
    // can be seen.
    const bool isDrained = widget->Hp() < 1 && widget->Hp() == widget->TransitionHp;
    const auto* camera = CombatCamera::GetMain();
    return widget->MaxHp >= 1 && !isDrained && !hidden && (!camera || camera->IsIdle());
}

void HealthBar2D::Place() {
    SceneObject& bar = widget->GetSceneObject();
    const auto place = ScreenPlacement::FromWorld(bar, locator->GetPosition(), kScreenOffset);
    // Without a place on the screen the bar keeps its last position and depths.
    if (!place) return;
    bar.SetLocalPosition(*place);

    // Nearer bars are drawn over farther ones.
    const auto distance = int(glm::distance(locator->GetPosition(), Camera::GetMain()->GetSceneObject().GetPosition()));
    // Distances are cut to whole units, and the parts are touched only when that number changes.
    // At 12.7 a part of layer 2 gets 2 - 12 = -10, and at 15 it gets -13.
    if (std::exchange(depthDistance, distance) == distance) return;
    for (Widget* part : bar.GetAllBelow<Widget>(Search::All)) part->SetDepth(GetLayerInBar(part->GetName()) - distance);
}

void HealthBar2D::HideHealthBar(bool clean_transition) {
    // Takes effect in the next late frame, and also holds for a widget that is borrowed later.
    hidden = true;
    if (widget && clean_transition) widget->EndTransition();
}

ParticleSystem* HealthBar2D::PlayParticle(const MoveEditor::ParticleEventProperties& properties, bool forcePlay) {
    // A new effect on the bar asks for a new layout, even if it replaces another and the number
    // stays the same.
    shouldRepositionBuffs = properties._bodyPart == MoveEditor::BodyPart::HealthBar;
    auto* effects = GetSceneObject().Get<FXHelper>();
    return effects ? effects->PlayParticle(properties, forcePlay) : nullptr;
}

void HealthBar2D::UpdateBuffAnchor(bool positionChanged) {
    if (!widget || !widget->Visible()) return;
    const ObjectList children = widget->buffAnchor->GetChildren();
    if (!shouldRepositionBuffs && !positionChanged && laidOutBuffs == children.size()) return;
    shouldRepositionBuffs = false;

    std::vector<SceneObject*> buffs;
    for (SceneObject* child : children) {
        if (child->GetBelow<ParticleSystem>()) buffs.push_back(child);
    }
    laidOutBuffs = buffs.size();
    // The factor is 1 on a 16:9 screen and 0.75 on a 4:3 one.
    const float aspect = float(GetScreenSize().width) / float(GetScreenSize().height);
    const Vec3 scale = widget->GetSceneObject().GetLocalScale() * (aspect * 9 / 16);
    const float pitch = kBuffSize * scale.x;
    // At a scale of 1, three buffs lie at -60, 0 and 60, and two at -30 and 30. The count becomes
    // a float before 1 is taken off, as an unsigned 0 would wrap around.
    float x = -pitch * (float(buffs.size()) - 1) / 2;
    for (SceneObject* buff : buffs) {
        for (auto* effect : buff->GetAllBelow<ParticleSystem>()) effect->GetSceneObject().SetLocalScale(scale);
        buff->SetLocalPosition({x, buff->GetLocalPosition().y, buff->GetLocalPosition().z});
        x += pitch;
    }
}

bool HealthBar2D::GetConverge() const {
    return widget && widget->Converge();
}

void HealthBar2D::SetConverge(bool shown) {
    if (widget) widget->SetConverge(shown);
}

void HealthBar2D::SetThreaten(bool shown) {
    if (widget) widget->threatenFlag->SetActive(shown);
}

void HealthBar2D::SetMaxHp(int32_t value) {
    // Below 1, ShouldShow keeps the bar hidden.
    if (widget) widget->MaxHp = value;
}

void HealthBar2D::SetHp(int32_t value) {
    if (widget) widget->SetHp(value);
}

void HealthBar2D::SetShield(int32_t value) {
    if (widget) widget->Shield = value;
}

void HealthBar2D::SetName(const std::string& name) {
    if (widget) widget->nameRenderer->SetText(name);
}

void HealthBar2D::SetRoleAttr(eRoleAttr attr) {
    if (widget) widget->SetAttr(attr);
}

void HealthBar2D::UpdateBuff(const std::vector<CombatCharacterSyncData::BuffData>& buffDatas) {
    if (widget) widget->UpdateBuff(buffDatas);
}

void HealthBar2D::InitEnergyBar(int32_t init_num, int32_t total_num) {
    if (widget) widget->InitEnergyBar(init_num, total_num);
}

void HealthBar2D::UpdateEnergyBar(int32_t cd) {
    if (widget) widget->UpdateEnergyBar(cd);
}

void HealthBar2D::SetRestrainFlag(eRoleAttr attr) {
    if (widget) widget->SetRestrainFlag(attr);
}

void HealthBar2D::SetGainFlag() {
    if (widget) widget->SetGainFlag();
}

void HealthBar2D::HideRestrainFlag() {
    if (widget) widget->HideRestrainFlag();
}

void HealthBar2D::ShowContainer(bool shown) {
    // Independent of ShouldShow: with its container off, the widget is still placed.
    if (widget) widget->container->SetActive(shown);
}

}  // namespace game
