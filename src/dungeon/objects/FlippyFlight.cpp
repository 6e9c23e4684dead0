// How loot gets from the ground to its counter in the HUD.

#include "core/util/ObjectTrees.h"
#include "dungeon/cinematics/ShowChatBubble.h"
#include "dungeon/hud/fight/LootCollectedUI.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/objects/FlippyComponent.h"
#include "engine/scene/Layers.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/UIRoot.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "shell/util/development/DebugSystem.h"
#include "shell/util/objects/GameUtils.h"
#include "shell/util/text/GlobalStringData.h"
#include "shell/util/text/StringUtils.h"

namespace game {

// Position and scale share it, so both end together and Collect needs to watch only the position.
static constexpr float kFlightSeconds = 0.5f;

/// The guide pixie says it or, without one, the hero.
static void SayBagIsFull(SceneObject& player) {
    const auto* controller = player.Get<PlayerController>();
    SceneObject* pixie = controller ? controller->Pixie() : nullptr;
    SceneObject& speaker = pixie ? *pixie : player;
    speaker.GetOrAdd<ShowChatBubble>().Show(StringUtils::GetLocalized(GlobalStringData::Instance().inventoryFullText));
}

// Flies the loot to the HUD and hands it over on arrival. A full bag turns an item away before the
// flight; the other kinds skip that check.
Task FlippyComponent::Collect(Ref<SceneObject> player, bool isAutomatic) {
    if (!player || _isPickedUp) co_return;
    const auto* inventory = player->Get<InventoryComponent>();
    if (type == eFlippyType::Item && inventory && inventory->IsFull()) {
        RefuseToFit();
        SayBagIsFull(*player);
        co_return;
    }
    // Set before the first wait, so a tap or another task during the flight returns at the top.
    // LieDown clears it again.
    _isPickedUp = true;
    SceneObject& object = GetSceneObject();
    // Remembered before FlyToBar moves the object, in case it must lie down again.
    const Vec3 position = object.GetPosition();
    const Quat rotation = object.GetRotation();
    try {
        FlyToBar();
    } catch (const std::exception& error) {
        // The player gets the loot anyway.
        DebugSystem::LogError("ERROR IN FLIPPY COMPONENT PICKUP: " + std::string(error.what()));
    }
    // Without a camera or a target FlyToBar starts no tween, so the loop ends at once and the loot
    // is handed over without a flight.
    const Ref<TweenPosition> flight = object.Get<TweenPosition>();
    while (flight && flight->IsEnabled()) co_await NextFrame();

    // Hides loot that didn't fly, which would otherwise lie there at full size until ReturnToPool.
    object.SetLocalScale(Vec3(0.001f));
    // Interact and CollectWhenNear have already played it.
    if (isAutomatic) PlayPickUpAudio();
    // Checked again, since the player may have been destroyed during the flight.
    if (player) PickUp(*player);
    // The bag may have filled up during the flight.
    if (!_isAddedToInventory) LieDown(position, rotation);
}

// Null means no flight. Where the HUD has no loot counters, the inventory button is the target for
// all kinds, orbs included.
SceneObject* FlippyComponent::FindFlightTarget() const {
    const auto* hud = UIHierarchyHelper::Instance();
    if (!hud) return nullptr;
    const SceneObject* counters = hud->GetFirstHUDElement(eHUDElement::LootCollected);
    if (!counters) return hud->GetFirstHUDElement(eHUDElement::InventoryButton);

    const auto labelOf = [&](const Ref<Label> LootCollectedUI::* label) -> SceneObject* {
        const auto* loot = counters->GetBelow<LootCollectedUI>(Search::All);
        return loot && loot->*label ? &(loot->*label)->GetSceneObject() : nullptr;
    };
    const auto amountOf = [&](eHUDElement bar, std::string_view label) {
        SceneObject* element = hud->GetFirstHUDElement(bar);
        return element ? element->FindName(label) : nullptr;
    };
    switch (type) {
        case eFlippyType::Item: return labelOf(&LootCollectedUI::itemsCollected);
        case eFlippyType::Relic: return labelOf(&LootCollectedUI::spiritsCollected);
        case eFlippyType::Gold: return labelOf(&LootCollectedUI::goldCollected);
        case eFlippyType::Mana: return amountOf(eHUDElement::ProgressMana, "Label_ManaAmount");
        case eFlippyType::Health: return amountOf(eHUDElement::ProgressHealth, "Label_HealthAmount");
    }
    return nullptr;
}

void FlippyComponent::FlyToBar() {
    const Camera* world = GameUtils::GetMainCamera();
    const SceneObject* target = FindFlightTarget();
    if (!world || !target) return;

    SceneObject& object = GetSceneObject();
    for (const Ref<SceneObject>& effect : _flyingVFX) {
        effect->SetActive(true);
        auto* particles = effect->Get<ParticleSystem>();
        if (!particles) continue;
        if (type == eFlippyType::Item) particles->startColour = eItemRarityExtensions::GetColor(_item->Rarity());
        if (fly2d) particles->startSize = particles->startSpeed = 0.1f;
        // A pooled effect may still hold particles from an earlier flight.
        particles->Clear();
        particles->Play();
    }
    Vec3 destination = target->GetPosition();
    if (fly2d) {
        // Moves the loot from the world to the same spot of the screen within the UI, where the
        // destination already lies.
        const Vec3 start = UIRoot::ToWorld(Vec2(world->WorldToScreen(object.GetPosition())));
        QZ::Util::SetLayerRecursive(&object, FindLayer("ParticleFX"));
        object.SetPosition(Vec3(start.x, start.y, 0));
        object.SetLocalAngles(Vec3(320, 45, 320));
        object.SetLocalScale(Vec3(0.1f));
    } else {
        const float distance = glm::distance(object.GetPosition(), world->GetSceneObject().GetPosition());
        // Takes the counter's point on the screen at a depth equal to the loot's distance from the
        // camera, for example 12 for loot 12 units away.
        destination = world->ScreenToWorld(Vec3(UIRoot::ToPixels(destination), distance));
    }
    // The destination is a world position, so the tween is switched to world space before it
    // begins.
    object.GetOrAdd<TweenPosition>().inWorld = true;
    TweenPosition::Begin(object, kFlightSeconds, destination).ease = Ease::InQuad;
    TweenScale::Begin(object, kFlightSeconds, Vec3(0));

    _disabledParticles.clear();
    for (auto* particles : object.GetAllBelow<ParticleSystem>()) {
        // Spares only the systems that sit directly on the object of a flying effect.
        if (std::ranges::find(_flyingVFX, &particles->GetSceneObject()) != _flyingVFX.end()) continue;
        particles->SetEnabled(false);
        _disabledParticles.emplace_back(particles);
    }
}

// Collect watches whether the position tween is enabled, so switching it off also ends that wait.
void FlippyComponent::EndFlight() {
    if (auto* move = GetSceneObject().Get<TweenPosition>()) move->SetEnabled(false);
    if (auto* shrink = GetSceneObject().Get<TweenScale>()) shrink->SetEnabled(false);
}

void FlippyComponent::SwitchParticlesOn() {
    // Empties the list as it goes, so a second call finds nothing to do.
    for (const Ref<ParticleSystem>& particles : std::exchange(_disabledParticles, {})) {
        if (!particles) continue;
        particles->SetEnabled(true);
        particles->GetSceneObject().SetLayer(FindLayer("TransparentFX"));
    }
}

void FlippyComponent::LieDown(const Vec3& position, const Quat& rotation) {
    SceneObject& object = GetSceneObject();
    object.SetPosition(position);
    object.SetRotation(rotation);
    object.SetLocalScale(Vec3(1));
    // SwitchParticlesOn has to follow, since it puts the particles on a layer of their own that
    // this call would overwrite.
    QZ::Util::SetLayerRecursive(&object, GetInteractableLayer());
    for (const Ref<SceneObject>& effect : _flyingVFX) effect->SetActive(false);
    SwitchParticlesOn();
    _isPickedUp = false;
}

}  // namespace game
