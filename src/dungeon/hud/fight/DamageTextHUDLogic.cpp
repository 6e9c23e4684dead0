/*
 * Listens to the damage that the parent character takes and shows each hit that concerns the local
 * player as a number in the HUD container. ShowDamage takes the number from ObjectManager, picks
 * one of its labels and starts the animation. From then on FollowCharacter owns the number: it
 * keeps it over the character and gives it back once its panel has faded out.
 */
#include "dungeon/hud/fight/DamageTextHUDLogic.h"

#include "characters/control/PlayerManager.h"
#include "characters/stats/StatsComponent.h"
#include "dungeon/hud/fight/HUDContainer.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Clamp.h"
#include "engine/stage/animation/Animator.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Panel.h"
#include "shell/pools/ObjectManager.h"

namespace game {

DESCRIBE_MEMBERS(DamageTextHUDLogic, isPlayer)

void DamageTextHUDLogic::OnStarted() {
    const SceneObject* character = GetSceneObject().GetParent();
    auto* stats = character ? character->Get<StatsComponent>() : nullptr;
    if (stats) stats->onTakeDamage.Add(this, &DamageTextHUDLogic::OnTakeDamage);
}

void DamageTextHUDLogic::OnTakeDamage(const DamageComputation& damage) {
    const SceneObject* player = PlayerManager::LocalPlayerGameObject();
    if (!player || (damage.Attacker() != player && GetSceneObject().GetParent() != player)) return;
    ShowDamage(ClampToInt32(double(damage.FinalAmount())), isPlayer, false, false, damage.WasWeak(), damage.WasStrong(),
               damage.DamageType());
}

static const char* GetLabelName(bool wasWeak, bool wasStrong) {
    // Weak wins if both flags are set.
    if (wasWeak) return "Damage_Weak";
    return wasStrong ? "Damage_Strong" : "Damage_Neutral";
}

void DamageTextHUDLogic::ShowDamage(int amount, bool isForPlayer, bool /*wasCrit*/, bool /*wasDeflect*/, bool wasWeak,
                                    bool wasStrong, eDamageType damageType) {
    static constexpr Colour kPlayersDamage{189 / 255.f, 7 / 255.f, 7 / 255.f, 1};
    SceneObject* container = HUDContainer::instance();
    // Without a container no number is taken, so none has to be given back.
    SceneObject* number = container ? ObjectManager::GetNext("UI/UI_DamageNumber") : nullptr;
    if (!number) return;
    const SceneObject* floating = number->FindPath("FloatTransform");
    if (!floating) return ObjectManager::DestroyManagedObject(number);

    number->SetParent(container, false);
    number->SetLocalRotation(Quat(1, 0, 0, 0));
    number->SetLocalScale(Vec3(1));
    HUDContainer::PlaceOver(*number, GetNumberPosition());
    if (auto* animator = number->Get<Animator>()) {
        constexpr int kVarieties = 3;
        animator->Play("SCT");
        // Successive numbers get the varieties 0, 1, 2 and then 0 again, so that hits in quick
        // succession differ.
        animator->SetFloat("anim_variety", static_cast<float>(_animationIndex++ % kVarieties));
    }

    // A label left active from an earlier use would otherwise show together with the new one.
    for (SceneObject* label : floating->GetChildren()) label->SetActive(false);
    SceneObject* shown = floating->FindPath(GetLabelName(wasWeak, wasStrong));
    if (Label* label = shown ? shown->Get<Label>() : nullptr) {
        shown->SetActive(true);
        label->SetText(amount);
        label->SetColour(isForPlayer ? kPlayersDamage : DamageTypeEnumExtensions::GetColor(damageType));
    }
    engine::StartTask(FollowCharacter(this, GetNumberPosition(), number), number);
}

Vec3 DamageTextHUDLogic::GetNumberPosition() const {
    return GetSceneObject().GetPosition() + Vec3(0, 0.5f, 0);
}

// The parameters are values because the coroutine outlives the call that started it; references
// could dangle after the first wait.
Task DamageTextHUDLogic::FollowCharacter(Ref<DamageTextHUDLogic> character, Vec3 position, Ref<SceneObject> number) {
    const Ref<Panel> panel = number->FindPath("FloatTransform")->Get<Panel>();
    // An alpha still at 0 would end the loop at once, so the animation gets a frame to change it.
    co_await NextFrame();
    while (panel && panel->GetAlpha() > 0) {
        // Once the character is gone, the number stays over its last position.
        if (character) position = character->GetNumberPosition();
        HUDContainer::PlaceOver(*number, position);
        co_await NextFrame();
    }
    ObjectManager::DestroyManagedObject(number.Get());
}

}  // namespace game
