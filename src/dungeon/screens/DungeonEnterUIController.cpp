#include "dungeon/screens/DungeonEnterUIController.h"

#include "characters/control/CombatController.h"
#include "characters/control/PlayerManager.h"
#include "content/assets/Assets.h"
#include "content/texts/Localizer.h"
#include "core/util/ObjectTrees.h"
#include "dungeon/abilities/AbilityComponent.h"
#include "dungeon/cinematics/OpeningAndClosingSequence.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/items/SpiritModel.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SetShown.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "ui/framework/widgets/UITextureAsync.h"
#include "ui/framework/widgets/UITweenActivator.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(DungeonEnterAbilityController, abilityIcon, gestureIcon, emptyIcon, gestureFrame)
DESCRIBE_MEMBERS(DungeonEnterUIController, spiritSlots, spiritFXTargets, spiritHolders, abilityHolders, abilitySlots,
                 spiritPrefab, abilityPrefab, spiritSetTitle)

// An ability

void DungeonEnterAbilityController::SetAbility(const std::string& abilityTexturePath,
                                               const std::string& gestureIconName) {
    if (!abilityTexturePath.empty()) abilityIcon->LoadMainTexture(abilityTexturePath);
    gestureIcon->SetSpriteName(gestureIconName);
}

void DungeonEnterAbilityController::SetEmpty(const std::string& emptyIconName) {
    emptyIcon->SetSpriteName(emptyIconName);
    gestureIcon->SetEnabled(false);
    gestureFrame->SetEnabled(false);
}

// What is shown

static bool HasIconsOfItsOwn(eElement element) {
    return element >= eElement::Fire && element <= eElement::Nature;
}

std::string DungeonEnterUIController::GetAttackGesture(eElement element) {
    return "Icon_GestureTap_" + (HasIconsOfItsOwn(element) ? ToText(element) : "Default");
}

std::string DungeonEnterUIController::GetAbilityGesture(size_t index, eElement element) {
    switch (index) {
        case 0: return "Icon_GestureDoubleTap_" + (HasIconsOfItsOwn(element) ? ToText(element) : "Default");
        case 1: return "Icon_GestureDragHero_" + ToText(element);
        case 2: return "Icon_GestureTapHero_" + ToText(element);
        case 3: return "Icon_GestureUltimate_" + ToText(element);
        default: return "";
    }
}

std::string DungeonEnterUIController::GetEmptyIcon(size_t index) {
    constexpr std::string_view kNames[] = {"DoubleTap", "DragHero", "TapHero", "Ultimate"};
    return index < std::size(kNames) ? "Icon_GestureEmpty_" + std::string(kNames[index]) : "";
}

void DungeonEnterUIController::GetComponentsFromPlayer() {
    const SceneObject* player = PlayerManager::LocalPlayerGameObject();
    if (!player) return;
    _inventoryComponent = player->Get<InventoryComponent>();
    _abilityComponent = player->Get<AbilityComponent>();
    _combatController = player->Get<CombatController>();
}

void DungeonEnterUIController::SetSpirits() {
    const SpiritList& spirits = _inventoryComponent->GetActiveSpirits();
    for (size_t slot = 0; slot < std::min(spirits.size(), spiritSlots.size()); ++slot) {
        if (!spirits[slot] || !spiritPrefab) continue;
        SceneObject& icon = Clone(*spiritPrefab, spiritSlots[slot].Get());
        icon.SetActive(true);
        // The icon is only for display.
        if (auto* collider = icon.Get<BoxCollider>()) collider->SetEnabled(false);
    }
}

DungeonEnterAbilityController* DungeonEnterUIController::AddAbility(size_t slot) {
    if (slot >= abilitySlots.size() || !abilitySlots[slot] || !abilityPrefab) return nullptr;
    SceneObject& icon = Clone(*abilityPrefab, abilitySlots[slot].Get());
    icon.SetActive(true);
    // The ability replaces the spirit later.
    abilitySlots[slot]->SetActive(false);
    return icon.Get<DungeonEnterAbilityController>();
}

void DungeonEnterUIController::SetAbilitys() {
    if (const AutoAttackSetModel* attack = _combatController->AttackSet()) {
        if (auto* icon = AddAbility(0)) icon->SetAbility(attack->IconPath(), GetAttackGesture(attack->element));
    }
    const auto abilities = _abilityComponent->ActiveAbilities();
    for (size_t i = 0; i < abilities.size(); ++i) {
        auto* icon = AddAbility(i + 1);
        if (!icon) continue;
        const AbilityModel* ability = abilities[i];
        if (ability) icon->SetAbility(ability->BackgroundIconPath(), GetAbilityGesture(i, ability->element));
        else icon->SetEmpty(GetEmptyIcon(i));
    }
}

// The animation

void DungeonEnterUIController::StartAnimation() {
    // All tweens wait for their turn.
    for (Tween* tween : GetSceneObject().GetAllBelow<Tween>(Search::All)) {
        tween->ResetToBeginning();
        tween->SetEnabled(false);
    }
    CreateUIBlocker();
    StartTask(ShowEnterDungeonUIAnimation());
}

void DungeonEnterUIController::CreateUIBlocker() {
    auto* ui = UIHierarchyHelper::Instance();
    if (ui) _uiBlocker = ui->LoadAndPlace("UI/GlobalUI_Elements/UI_InputBlocker", eUIType::None, ScreenSide::Center);
    auto* shade = _uiBlocker ? _uiBlocker->GetBelow<Widget>(Search::All) : nullptr;
    if (shade) shade->SetAlpha(0);
}

void DungeonEnterUIController::OnDestroyed() {
    if (_uiBlocker) Destroy(_uiBlocker.Get());
}

Task DungeonEnterUIController::ShowEnterDungeonUIAnimation() {
    co_await Seconds(1);
    GetComponentsFromPlayer();
    if (!_inventoryComponent || !_abilityComponent || !_combatController) {
        QZ::Debug::LogError("{0} finds no player whose abilities it could show", GetLogName());
        Destroy(&GetSceneObject());
        co_return;
    }
    SetSpirits();
    SetAbilitys();
    if (spiritSetTitle)
        spiritSetTitle->SetText(
            QZ::Localizer::Format("ID_DUNGEON_SPIRIT_SET_TITLE", _inventoryComponent->CurrentSpiritSet() + 1));
    UITweenActivator(GetSceneObject(), 0, false).PlayForward();
    co_await Seconds(0.3f);
    StartTask(PlaySpiritFX());
}

static void SetSlotShown(const std::vector<Ref<SceneObject>>& slots, size_t index, bool isShown) {
    if (index < slots.size()) SetShown(slots[index], isShown);
}

Task DungeonEnterUIController::PlaySpiritFX() {
    constexpr float kShortestFlight = 2;
    co_await Seconds(0.5f);
    for (size_t slot = 0; slot < spiritFXTargets.size(); ++slot) {
        StartTask(CreateElementFX(nullptr, spiritFXTargets[slot]));
        SetSlotShown(spiritHolders, slot, false);
        SetSlotShown(abilityHolders, slot, true);
        SetSlotShown(abilitySlots, slot, true);
        co_await Seconds(0.25f);
    }
    StartTask(AbilityFly());
    const auto* opening = OpeningAndClosingSequence::instance();
    co_await Seconds(opening ? std::max(opening->OpeningAutoPinchTime, kShortestFlight) : kShortestFlight);
    if (_abilityComponent) _abilityComponent->DisplayNewAbilityModals();
    Destroy(&GetSceneObject());
}

const SceneObject* DungeonEnterUIController::GetElementFxPrefab(const SpiritInstance* spirit, int index) {
    std::string name = "FX_spiritActivate_null2";
    if (spirit) {
        const SpiritModel* model = spirit->Model();
        if (!model || !HasIconsOfItsOwn(model->element)) return nullptr;
        name = "FX_spiritActivate_" + ToLower(ToText(model->element)) + ToText(index);
    }
    return QZ::Assets::Load<SceneObject>("UI/" + name);
}

Task DungeonEnterUIController::CreateElementFX(std::shared_ptr<SpiritInstance> spirit, Ref<SceneObject> target) {
    constexpr auto kActivation = static_cast<eSoundEvent>(44105);
    const SceneObject* prefab = GetElementFxPrefab(spirit.get(), 3);
    if (!prefab || !target) co_return;
    CorvaneAudio::PostEvent(kActivation);
    SceneObject& effect = Clone(*prefab, target.Get());
    QZ::Util::SetLayerRecursive(&effect, FindLayer("ParticleFX"));
    Destroy(&effect, 2);
}

Task DungeonEnterUIController::AbilityFly() {
    constexpr auto kFlight = static_cast<eSoundEvent>(44106);
    if (auto* opening = OpeningAndClosingSequence::instance()) {
        opening->PlayOpeningSequenceAnimation();
        opening->PlayOpeningSequenceAutoPinchOut();
    }
    for (size_t slot = 0; slot < std::min(abilitySlots.size(), _abilityNames.size()); ++slot) {
        SceneObject* button = SceneObject::FindInScene(_abilityNames[slot]);
        if (!button || !abilitySlots[slot]) continue;
        CorvaneAudio::PostEvent(kFlight);
        SceneObject& icon = *abilitySlots[slot];
        icon.SetParent(button);
        if (auto* flight = icon.Get<TweenPosition>()) {
            flight->SetStartToCurrentValue();
            flight->PlayForward();
        }
        if (auto* growth = icon.Get<TweenScale>()) growth->PlayForward();
        co_await Seconds(0.2f);
    }
    UITweenActivator(GetSceneObject(), 1, true).PlayForward();
    co_await Seconds(0.2f);
    for (const Ref<SceneObject>& slot : abilitySlots) {
        if (slot) Destroy(slot.Get());
    }
}

}  // namespace game
