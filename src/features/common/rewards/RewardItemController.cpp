/*
 * Shows one reward and takes it away when it is clicked. SetItemData fills the widgets,
 * SetNeedFloating starts or stops the motion, and SpawnVFX adds an effect at the end of the frame.
 * HandleClick needs both the motion and the effect, and ends both as it hides the parts: with a
 * callback, they shrink first and OnHideComplete calls it; without one, they vanish at once.
 */
#include "features/common/rewards/RewardItemController.h"

#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "render/atlas/DynamicUISprite.h"
#include "ui/common/effects/FloatingItemController.h"
#include "ui/framework/view3d/SetSortingOrder.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(RewardItemController, itemIcon, itemBorder, itemDescription, itemQuantity, Hide, HideIconAndLabel,
                 OnHideComplete)

void RewardItemController::SetItemData(const std::string& newSprite, const std::string& newDescription,
                                       int32_t newQuantity, const Value& newTarget, const std::string& borderSp) {
    spriteName = newSprite;
    description = newDescription;
    quantity = newQuantity;
    target = newTarget;
    itemIcon->SetSpriteName(spriteName);
    itemDescription->SetText(description);
    itemBorder->SetSpriteName(borderSp);
    itemQuantity->SetText(FormatQuantity(quantity));
    itemIcon->TryLoadDynamicSprite();
}

std::string RewardItemController::FormatQuantity(int32_t quantity) {
    // Division drops the rest: 1,999 gives "1K" and 2,500,000 gives "2M". Amounts of 1 or less
    // have no text.
    if (quantity >= 1'000'000'000) return ToText(quantity / 1'000'000'000) + "B";
    if (quantity >= 1'000'000) return ToText(quantity / 1'000'000) + "M";
    if (quantity >= 1'000) return ToText(quantity / 1'000) + "K";
    return quantity > 1 ? ToText(quantity) : "";
}

void RewardItemController::SetNeedFloating(bool value) {
    if (value == needFloating) return;
    needFloating = value;
    if (value) FloatingItemController::StartFloating(&GetSceneObject());
    else FloatingItemController::StopFloating(&GetSceneObject(), false);
}

void RewardItemController::SpawnVFX(SceneObject* effect) {
    Coroutines::Run(SpawnVFXImp(effect));
}

Task RewardItemController::SpawnVFXImp(Ref<SceneObject> effect) {
    if (!effect) {
        Debug::LogWarning("[RewardItemController]SpawnVFX: Can't spawn the given VFX, cause it's not defined!");
        co_return;
    }
    co_await EndOfFrame();
    // Checked again, because the effect can be destroyed during the wait.
    if (!effect) co_return;
    vfxObj = &Clone(*effect, &GetSceneObject());
    vfxObj->SetLocalScale(Vec3(768));
    vfxObj->SetLocalPosition(Vec3(0));
    vfxObj->SetLocalAngles(Vec3(0));
    if (auto* order = vfxObj->Get<SetSortingOrder>()) order->SortingOrder = 0;
}

void RewardItemController::DestroyVFX() {
    if (!vfxObj) return;
    if (auto* particles = vfxObj->Get<ParticleSystem>(); particles && particles->IsPlaying()) {
        particles->Stop();
        particles->Clear();
    }
    // vfxObj is cleared before the object is destroyed, so a second call returns at once.
    Destroy(std::exchange(vfxObj, nullptr).Get());
}

void RewardItemController::HandleClick(const onHideComplete& onComplete) {
    // Clicks are ignored until the item floats and its effect exists, which is at the end of the
    // frame of SpawnVFX at the earliest. Once isClicked is set, further clicks do nothing.
    if (isClicked || !needFloating || !vfxObj || !vfxObj->Get<ParticleSystem>()) return;
    isClicked = true;
    DestroyVFX();
    // Stored before Hide, because OnHideComplete picks it up when the shrinking ends.
    callback = onComplete;
    onComplete ? Hide() : HideIconAndLabel();
}

void RewardItemController::HideIconAndLabel() {
    for (Widget* part : GetParts()) part->SetEnabled(false);
    Rest();
}

void RewardItemController::Hide() {
    constexpr float kShrinkSeconds = 0.2f;
    for (Widget* part : GetParts()) {
        auto& shrinking = TweenScale::Begin(part->GetSceneObject(), kShrinkSeconds, Vec3(0));
        // The four parts shrink for the same time, so the icon's tween alone reports the end;
        // otherwise OnHideComplete would run four times.
        if (part == itemIcon.Get()) shrinking.onFinished.Add(this, &RewardItemController::OnHideComplete);
    }
    Rest();
}

void RewardItemController::OnHideComplete() {
    for (Widget* part : GetParts()) part->SetEnabled(false);
    // The field is emptied before the callback runs, so a value stored there during the call is
    // kept.
    std::exchange(callback, {})(GetSceneObject());
}

std::array<Widget*, 4> RewardItemController::GetParts() const {
    return {&*itemIcon, &*itemBorder, &*itemDescription, &*itemQuantity};
}

void RewardItemController::Rest() {
    SetNeedFloating(false);
    if (auto* collider = GetSceneObject().Get<BoxCollider>()) collider->SetEnabled(false);
}

}  // namespace game
