/*
 * Shows short texts at a point of the world, with a single object that is used again for each
 * text. Show moves that object into the HUD container, restarts its animation and starts
 * FollowPosition, which places it anew each frame until the panel's alpha is 0. A new text
 * replaces the one before it.
 */
#include "dungeon/hud/fight/GestureFeedbackHUDLogic.h"

#include "characters/abilities/Ability.h"
#include "content/assets/Assets.h"
#include "content/texts/Localizer.h"
#include "dungeon/hud/fight/HUDContainer.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/stage/animation/Animator.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Panel.h"

namespace game {

DESCRIBE_MEMBERS(GestureFeedbackHUDLogic, labelObject)

static Global<Ref<GestureFeedbackHUDLogic>> instance;

GestureFeedbackHUDLogic* GestureFeedbackHUDLogic::Instance() {
    return instance->Get();
}

SceneObject* GestureFeedbackHUDLogic::CreateGestureFeedback() {
    const auto* prefab = QZ::Assets::Load<SceneObject>("UI/UI_GestureFeedback");
    if (!prefab) return nullptr;
    SceneObject& feedback = Clone(*prefab);
    feedback.SetName("GestureFeedback");
    return &feedback;
}

void GestureFeedbackHUDLogic::DestroyGestureFeedback(Ref<SceneObject>& feedback) {
    if (feedback) Destroy(feedback.Get());
    feedback = nullptr;
}

void GestureFeedbackHUDLogic::OnStarted() {
    *instance = this;
}

void GestureFeedbackHUDLogic::ShowRefusal(eCastResult castResult, const Vec3& position) {
    if (castResult == eCastResult::OnCooldown) Show(position, QZ::Localizer::GetString("ID_DUNGEON_NOT_READY"));
    if (castResult == eCastResult::ResourcesWrong) Show(position, QZ::Localizer::GetString("ID_DUNGEON_LOW_MANA"));
}

void GestureFeedbackHUDLogic::Show(const Vec3& position, const std::string& text) {
    SceneObject& feedback = GetSceneObject();
    SceneObject* floating = feedback.FindPath("FloatTransform");
    Panel* panel = floating ? floating->Get<Panel>() : nullptr;
    Label* label = labelObject ? labelObject->Get<Label>() : nullptr;
    SceneObject* container = HUDContainer::instance();
    // Checked before anything changes, so a missing part leaves an earlier text as it was.
    if (!panel || !label || !container) return;

    feedback.SetParent(container, false);
    feedback.SetLocalRotation(Quat(1, 0, 0, 0));
    feedback.SetLocalScale(Vec3(1));
    HUDContainer::PlaceOver(feedback, position);
    if (auto* animator = feedback.Get<Animator>()) {
        animator->Play("SCT");
        // A fixed variety, apart from the 0 to 2 that the damage numbers take in turn.
        animator->SetFloat("anim_variety", 3);
    }
    labelObject->SetActive(true);
    label->SetText(text);
    // The last text may have left the alpha at 0, which would end FollowPosition at its first
    // check.
    panel->SetAlpha(1);
    // Only the position of the last text is followed.
    _follow.Stop();
    _follow = StartTask(FollowPosition(position, panel));
}

// Unlike a damage number, the object isn't given back at the end; it waits for the next text.
Task GestureFeedbackHUDLogic::FollowPosition(Vec3 position, Ref<Panel> panel) {
    co_await NextFrame();
    while (panel && panel->GetAlpha() > 0) {
        HUDContainer::PlaceOver(GetSceneObject(), position);
        co_await NextFrame();
    }
}

}  // namespace game
