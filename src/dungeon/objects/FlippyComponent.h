#pragma once

#include "characters/control/PlayerController.h"
#include "characters/interaction/InteractableComponent.h"
#include "dungeon/items/ItemInstance.h"
#include "dungeon/items/SpiritInstance.h"
#include "shell/audio/CorvaneAudio.h"

namespace engine {
class ParticleSystem;
class Simulator;
}  // namespace engine

namespace game {

ENUM(eFlippyType, Item = 0, Relic, Gold, Mana, Health)
/// The area around the source in which loot lands.
ENUM(eFlippyDistributionArc, FullCircle = 0, QuarterCircleForward, QuarterCircleBackward, HalfCircleForward,
     HalfCircleBackward)

/// Loot that pops out of chests and enemies and lies on the ground. When the player takes it, it flies to its counter
/// in the HUD. Gold and relics are taken by walking over them, and by themselves after a while; orbs only by walking
/// over them; items by a tap.
///
/// Flippies are pooled: after taking one from its pool, set its content with one of the setters. The template has the
/// children "FlippyObject/<mesh>", of which one is shown, "emitSparkle", "emitHalo" and "emitShadow" for an item's
/// rarity, and effects for the flight, whose names begin with "flyingVFX".
class FlippyComponent : public InteractableComponent, public IAutoPickup {
    DESCRIBE(FlippyComponent, InteractableComponent)
public:
    using FlippyDistributionArc = eFlippyDistributionArc;

    static constexpr float FLIPPY_DISTRIBUTION_DISTANCE = 3;

    /// Flies over the screen instead of through the world.
    bool fly2d = false;

    /// Changes the order in which the next loot spreads around its origin.
    static void ShuffleFlippyAngles();
    /// The position of the n-th piece of a drop: on the ground, 1.5 to 3 units away, within the navigation mesh.
    static Vec3 GetDistributedFlippyPosition(const SceneObject& reference, int index, const Simulator* rvoSimulator,
                                             FlippyDistributionArc arc);
    static void DropSpecificItem(const std::shared_ptr<ItemInstance>& item, const SceneObject& reference,
                                 const Simulator* rvoSimulator);

    void SetItem(const std::shared_ptr<ItemInstance>& newItem);
    void SetSpirit(const std::shared_ptr<SpiritInstance>& newSpirit);
    void SetGold(int32_t amount);
    /// Fractions of the maximum.
    void SetMana(float proportion);
    void SetHealth(float proportion);
    eFlippyType Type() const { return type; }

    void Interact(SceneObject* player) override;
    void AutoPickup(PlayerController& player) override { Interact(&player.GetSceneObject()); }
    /// Hands the content over at once. False if it was taken before, or doesn't fit into the player's bag.
    bool PickUp(SceneObject& player);

    /// Gives the player all loot that would be collected automatically, since the level is won.
    static void PickUpAllOutstandingFlippies(SceneObject& player);
    static void ClearOutstandingFlippies();

private:
    void Initialize(eFlippyType newType, eSoundEvent dropSound, eSoundEvent pickupSound);
    void ShowMesh(std::string_view name);
    void ShowRarity(eItemRarity rarity);
    void PlayDropAudio() { CorvaneAudio::PostEvent(_audioEvent, true, &GetSceneObject()); }
    void PlayPickUpAudio() { CorvaneAudio::PostEvent(_pickupAudioEvent, true, &GetSceneObject()); }

    Task CollectWhenNear();
    Task CollectByItself();
    Task Collect(Ref<SceneObject> player, bool isAutomatic);
    void FlyToBar();
    /// Cleans up if the flippy returned to its pool during its flight.
    void EndFlight();
    SceneObject* FindFlightTarget() const;
    /// Returns the flippy to its position before the flight.
    void LieDown(const Vec3& position, const Quat& rotation);
    void SwitchParticlesOn();
    void RefuseToFit();
    Task ReturnToPool();

    eFlippyType type = eFlippyType::Item;
    eSoundEvent _audioEvent{};
    eSoundEvent _pickupAudioEvent{};
    Ref<SceneObject> _flippyTransform;
    std::shared_ptr<ItemInstance> _item;
    std::shared_ptr<SpiritInstance> _spirit;
    int32_t _goldAmount = 0;
    float _proportion = 0;
    bool _isPickedUp = false;
    bool _isAddedToInventory = false;
    /// Shown at the player for mana and health.
    Ref<SceneObject> _vfx;
    std::vector<Ref<SceneObject>> _flyingVFX;
    /// Disabled during the flight.
    std::vector<Ref<ParticleSystem>> _disabledParticles;
};

}  // namespace game
