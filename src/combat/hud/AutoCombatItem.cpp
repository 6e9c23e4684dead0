/*
 * Shows one fighter's portrait with its skill choice and its living or dead state. Fill has to
 * come first, because the other methods use the fighter and the position that it stores. Taps and
 * the two setters all go through Choose, which updates the labels and saves the choice together.
 */
#include "combat/hud/AutoCombatItem.h"

#include "combat/hud/CombatPreferences.h"
#include "engine/base/Describe.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "ui/framework/view3d/ParticleSystemUIComponent.h"

namespace game {

DESCRIBE_MEMBERS(AutoCombatItem, CommonLabel, SpecialLabel, Selected, Icon, OnItemClick)

void AutoCombatItem::Fill(const CombatCharacterPtr& fighter, size_t position) {
    ItemCharSyncData = fighter;
    // Has to be set before Choose, which saves under this position.
    Position = position;
    Icon->SetTextureName(fighter->Portrait);
    // Choose also writes the loaded value back, so a position that was not set is stored as common
    // from here on.
    Choose(CombatPreferences::UsesSpecialSkill(position));
    SetDeadOrNot();
}

void AutoCombatItem::Choose(bool special) {
    IsCommonSkill = !special;
    Selected->GetSceneObject().SetActive(special);
    SpecialLabel->SetActive(special);
    CommonLabel->SetActive(!special);
    CombatPreferences::SetUsesSpecialSkill(Position, special);
}

void AutoCombatItem::Lift(float direction) {
    // The shift is relative, so each DoAction needs one FinishAction to bring the item back to its
    // place.
    GetSceneObject().SetLocalPosition(GetSceneObject().GetLocalPosition() + Vec3(0, 72 * direction, 0));
}

void AutoCombatItem::SetDeadOrNot() {
    const bool isAlive = ItemCharSyncData->Hp >= 1;
    // Magenta draws a picture grey.
    const Colour tint = isAlive ? Colour::white : Colour::magenta;
    const SceneObject& icon = Icon->GetSceneObject();
    icon.Get<BoxCollider>()->SetEnabled(isAlive);
    icon.Get<Button>()->SetClickable(isAlive);
    icon.Get<Button>()->SetDefaultColour(tint);
    Icon->target->SetColour(tint);
    Selected->SetColour(tint);
    if (auto* effect = GetSceneObject().GetBelow<ParticleSystemUIComponent>(Search::All))
        effect->GetSceneObject().SetActive(isAlive);
}

}  // namespace game
