/*
 * Places pooled loot around a source, dresses it for its content and hands that content to the
 * player. Each setter stores the content and resets the object through Initialize; depending on
 * the kind, it then shows a mesh and starts collecting tasks. These tasks and Interact lead to
 * Collect, which ends in PickUp. _isPickedUp guards the way there and _isAddedToInventory the
 * handover itself, so tasks that race for one piece pay it out once.
 */
#include "dungeon/objects/FlippyComponent.h"

#include "characters/control/PlayerManager.h"
#include "characters/navigation/AStarPathfindingUtils.h"
#include "core/util/ObjectTrees.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/items/ItemModel.h"
#include "dungeon/items/SpiritModel.h"
#include "dungeon/objects/ResourceOrbComponent.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/maths/Random.h"
#include "engine/stage/animation/ClipPlayer.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "shell/audio/SoundEvents.h"
#include "shell/pools/ObjectManager.h"
#include "shell/util/development/DebugSystem.h"
#include "shell/util/geometry/GeometryUtils.h"

#include <algorithm>
#include <array>
#include <numbers>

namespace game {

DESCRIBE_MEMBERS(FlippyComponent, fly2d)

namespace {

constexpr float kFullCircle = 2 * std::numbers::pi_v<float>;
constexpr int kNumAngles = 6;
/// From the first angle to the last.
constexpr float kAngleRange = kFullCircle * (kNumAngles - 1) / kNumAngles;
constexpr float kWalkOverRadius = 2;

using Angles = std::array<float, kNumAngles>;
Global<std::optional<Angles>> distributionAngles;
// Entries stay when a piece is collected, and a reused piece is entered again, so whoever walks
// the list must expect finished and repeated flippies.
Global<std::vector<Ref<FlippyComponent>>> waitingForAutoPickup;

// In radians, measured from x towards z, so the forward arcs have z in their middle.
struct Arc {
    float min;
    float range;
};

Arc GetArc(eFlippyDistributionArc arc) {
    switch (arc) {
        case eFlippyDistributionArc::QuarterCircleForward: return {kFullCircle / 8, kFullCircle / 4};
        case eFlippyDistributionArc::QuarterCircleBackward: return {kFullCircle * 5 / 8, kFullCircle / 4};
        case eFlippyDistributionArc::HalfCircleForward: return {0, kFullCircle / 2};
        case eFlippyDistributionArc::HalfCircleBackward: return {kFullCircle / 2, kFullCircle / 2};
        default: return {0, kAngleRange};
    }
}

struct ItemLook {
    std::string_view mesh;
    eSoundEvent dropSound;
};

ItemLook GetLook(const ItemModel& item) {
    if (item.itemType == eItemType::SorcererWeapon) return {"Staff", eSoundEvent::SFX_Loot_Scepter};
    if (item.itemType == eItemType::BarbarianWeapon) return {"Axe", eSoundEvent::SFX_Loot_WeaponMetalSharp};
    switch (item.itemArt ? item.itemArt->slot : eEquipmentSlot::Weapon) {
        case eEquipmentSlot::Chest: return {"Chest", eSoundEvent::SFX_Loot_Chainmail};
        case eEquipmentSlot::Leg: return {"Boot", eSoundEvent::SFX_Loot_Chainmail};
        case eEquipmentSlot::Glove: return {"Glove", eSoundEvent::SFX_Loot_Leather};
        case eEquipmentSlot::Helm: return {"Helm", eSoundEvent::SFX_Loot_MetalHelm};
        default: return {"", eSoundEvent::SFX_Loot_Chainmail};
    }
}

/// The rarer an item, the longer its halo and the higher its sparks.
struct RarityLook {
    float haloLength;
    float sparkleGravity;
};

RarityLook GetLook(eItemRarity rarity) {
    switch (rarity) {
        case eItemRarity::Magic: return {1.5f, -2};
        case eItemRarity::Rare: return {2, -3};
        case eItemRarity::Epic: return {2.5f, -4};
        case eItemRarity::Legendary: return {3, -6};
        default: return {0, -1};
    }
}

}  // namespace

// The first call fills in the six angles 0, 60, 120 up to 300 degrees; later calls only reorder
// them, so each stays present exactly once.
void FlippyComponent::ShuffleFlippyAngles() {
    if (!*distributionAngles) {
        Angles& angles = distributionAngles->emplace();
        for (int i = 0; i < kNumAngles; ++i) angles[i] = kFullCircle * i / kNumAngles;
    }
    std::ranges::shuffle(**distributionAngles, GetRandom());
}

// Indices wrap after six: the seventh piece shares the direction of the first and differs from it
// by its random distance alone.
Vec3 FlippyComponent::GetDistributedFlippyPosition(const SceneObject& reference, int index,
                                                   const Simulator* rvoSimulator, FlippyDistributionArc arc) {
    if (!*distributionAngles) ShuffleFlippyAngles();
    const auto [min, range] = GetArc(arc);
    // Squeezes 0 to 300 degrees into the arc. In the forward quarter, a stored 60 becomes 60 * 90
    // / 300 + 45 = 63 degrees, and 300 becomes 135, the end of the arc.
    const float angle = (**distributionAngles)[index % kNumAngles] * range / kAngleRange + min;
    Vec3 offset =
        Vec3(std::cos(angle), 0, std::sin(angle)) * FLIPPY_DISTRIBUTION_DISTANCE * GetRandom().Range(0.5f, 1.0f);
    if (arc != eFlippyDistributionArc::FullCircle) offset = reference.GetRotation() * offset;

    constexpr float kMarginInNavMesh = 0.5f;
    const Vec3 origin = reference.GetPosition();
    const Vec3 place = AStarPathfindingUtils::CalculatePointOnNavMesh(origin + offset, rvoSimulator, kMarginInNavMesh);
    // The point on the mesh settles x and z alone; the height is that of the ground there.
    return {place.x, GameUtils::CalculateGroundHeight(Vec3(place.x, origin.y, place.z)), place.z};
}

// Uses index 0 each time, so pieces dropped one after another go in the same direction unless the
// angles are shuffled in between.
void FlippyComponent::DropSpecificItem(const std::shared_ptr<ItemInstance>& item, const SceneObject& reference,
                                       const Simulator* rvoSimulator) {
    const Vec3 place = GetDistributedFlippyPosition(reference, 0, rvoSimulator, eFlippyDistributionArc::FullCircle);
    SceneObject* object = ObjectManager::GetNext("Bundles/VFX/FX_Treasure_Flippy", place);
    if (auto* flippy = object ? object->Get<FlippyComponent>() : nullptr) flippy->SetItem(item);
}

// Brings an object that may have had an earlier use back to a known state. It hides the previous
// mesh, so setters must call it before ShowMesh.
void FlippyComponent::Initialize(eFlippyType newType, eSoundEvent dropSound, eSoundEvent pickupSound) {
    SceneObject& object = GetSceneObject();
    type = newType;
    _audioEvent = dropSound;
    _pickupAudioEvent = pickupSound;
    _isPickedUp = false;
    _isAddedToInventory = false;
    // Comes before the scale is reset, since a tween left over from the last flight would go on
    // moving and shrinking the object.
    EndFlight();
    object.SetLocalScale(Vec3(1));
    if (_flippyTransform) _flippyTransform->SetActive(false);
    _flippyTransform = nullptr;
    if (_flyingVFX.empty()) {
        for (SceneObject* child : object.GetChildren()) {
            if (child->GetName().starts_with("flyingVFX")) _flyingVFX.emplace_back(child);
        }
    }
    for (const Ref<SceneObject>& effect : _flyingVFX) effect->SetActive(false);
    Destroy(object.Get<ParticleSystem>());
    PlayDropAudio();
}

void FlippyComponent::ShowMesh(std::string_view name) {
    const std::string path = "FlippyObject/" + std::string(name);
    _flippyTransform = GetSceneObject().FindPath(path);
    if (_flippyTransform) _flippyTransform->SetActive(true);
    else LogError("Could not find: " + path + " for flippy");
}

void FlippyComponent::ShowRarity(eItemRarity rarity) {
    // Null if the child or its particle system is missing, so each use below checks the result.
    // Activity is set both ways, because a pooled object may still show the rarity of its last
    // item.
    const auto setUp = [&](std::string_view name, bool isShown, const Colour& colour) -> ParticleSystem* {
        SceneObject* child = GetSceneObject().FindPath(name);
        auto* particles = child ? child->Get<ParticleSystem>() : nullptr;
        if (!particles) return nullptr;
        child->SetActive(isShown);
        particles->startColour = {colour.r, colour.g, colour.b, particles->startColour.a};
        return particles;
    };
    const bool isCommon = rarity == eItemRarity::Common;
    const Colour colour = eItemRarityExtensions::GetColor(rarity);
    ParticleSystem* sparkle = setUp("emitSparkle", !isCommon, colour);
    ParticleSystem* halo = setUp("emitHalo", !isCommon, colour);
    ParticleSystem* shadow = setUp("emitShadow", true, colour);
    if (isCommon) {
        constexpr float kGrey = 200 / 255.0f;
        if (shadow) shadow->startColour = {kGrey, kGrey, kGrey, 1};
        return;
    }
    const auto [haloLength, sparkleGravity] = GetLook(rarity);
    if (sparkle) sparkle->gravity = sparkleGravity;
    auto* haloRenderer = halo ? halo->GetSceneObject().Get<ParticleRenderer>() : nullptr;
    if (haloRenderer) haloRenderer->lengthScale = haloLength;
}

void FlippyComponent::SetItem(const std::shared_ptr<ItemInstance>& newItem) {
    _item = newItem;
    const ItemModel* model = newItem->Model();
    const ItemLook look = model ? GetLook(*model) : ItemLook{"", eSoundEvent::SFX_Loot_Chainmail};
    Initialize(eFlippyType::Item, look.dropSound, eSoundEvent::SFX_Loot_Collect);
    ShowMesh(look.mesh);
    ShowRarity(newItem->Rarity());
}

void FlippyComponent::SetSpirit(const std::shared_ptr<SpiritInstance>& newSpirit) {
    _spirit = newSpirit;
    const int rarity = newSpirit->Model() ? newSpirit->Model()->rarity : SpiritModel::MinRarity;
    // A missing model or a rarity out of range gets the lowest look, which keeps the mesh name and
    // sound below within bounds.
    const int look =
        rarity >= SpiritModel::MinRarity && rarity <= SpiritModel::MaxRarity ? rarity : SpiritModel::MinRarity;
    // Counts on the relic sounds following one another in the enum: the lowest rarity gives
    // SFX_Loot_RelicDrop1, the next one the value after it.
    const int dropSound = static_cast<int>(eSoundEvent::SFX_Loot_RelicDrop1) + look - SpiritModel::MinRarity;
    Initialize(eFlippyType::Relic, static_cast<eSoundEvent>(dropSound), eSoundEvent::SFX_Loot_Collect);
    ShowMesh("Relic" + std::to_string(look));
    StartTask(CollectWhenNear());
    StartTask(CollectByItself());
}

void FlippyComponent::SetGold(int32_t amount) {
    constexpr int32_t kMediumPile = 50;
    constexpr int32_t kLargePile = 500;
    _goldAmount = amount;
    Initialize(eFlippyType::Gold, eSoundEvent::SFX_Loot_Gold_Dropped, eSoundEvent::SFX_Loot_Gold_PickedUp);
    // Each limit belongs to the larger pile: 49 shows the first mesh, 50 and 499 the second, 500
    // the third.
    ShowMesh(amount >= kLargePile ? "Gold_03_Mesh" : amount >= kMediumPile ? "Gold_02_Mesh" : "Gold_01_Mesh");
    StartTask(CollectWhenNear());
    StartTask(CollectByItself());
}

// Without CollectByItself an orb doesn't join the waiting list, so it isn't handed out when the
// level is won either.
void FlippyComponent::SetMana(float proportion) {
    _proportion = proportion;
    Initialize(eFlippyType::Mana, eSoundEvent::SFX_Mana_Orb_Dropped, eSoundEvent::SFX_Mana_Orb_PickedUp);
    StartTask(CollectWhenNear());
}

void FlippyComponent::SetHealth(float proportion) {
    _proportion = proportion;
    Initialize(eFlippyType::Health, eSoundEvent::SFX_Health_Orb_Dropped, eSoundEvent::SFX_Health_Orb_PickedUp);
    StartTask(CollectWhenNear());
}

void FlippyComponent::Interact(SceneObject* player) {
    PlayPickUpAudio();
    StartTask(Collect(player, false));
}

// Looks five times a second until somebody has picked the loot up. The limit is exclusive: at
// exactly 2 units the squared distance is 4, and the loot stays.
Task FlippyComponent::CollectWhenNear() {
    const Ref<SceneObject> player = PlayerManager::LocalPlayerGameObject();
    while (!_isPickedUp) {
        co_await Seconds(0.2f);
        if (_isPickedUp || !player) continue;
        if (GameUtils::GetDistSq(player->GetPosition(), GetSceneObject().GetPosition()) >=
            GameUtils::Square(kWalkOverRadius))
            continue;
        PlayPickUpAudio();
        StartTask(Collect(player, false));
        co_return;
    }
}

// Joins the list before the wait, so the loot is found if the level is won in the meantime. If it
// was taken by then, Collect returns at once.
Task FlippyComponent::CollectByItself() {
    waitingForAutoPickup->emplace_back(this);
    co_await Seconds(GetRandom().Range(4.0f, 5.0f));
    co_await Collect(PlayerManager::LocalPlayerGameObject(), true);
}

// The one place where content changes hands. A missing inventory or a full bag leaves
// _isAddedToInventory unset, so a later attempt can succeed.
bool FlippyComponent::PickUp(SceneObject& player) {
    if (_isAddedToInventory) return false;
    auto* inventory = player.Get<InventoryComponent>();
    switch (type) {
        case eFlippyType::Item:
            if (!inventory || !inventory->AddLootedItem(_item)) {
                RefuseToFit();
                return false;
            }
            break;
        case eFlippyType::Relic:
            if (!inventory) return false;
            inventory->AddSpiritToTemporaryInventory(_spirit);
            break;
        case eFlippyType::Gold:
            if (!inventory) return false;
            // Added in 64 bits, so the sum can't overflow a 32-bit integer on its way to the
            // inventory.
            inventory->SetTemporaryGold(int64_t{inventory->TemporaryGold()} + _goldAmount);
            break;
        case eFlippyType::Mana: _vfx = RestoreResource(player, eResourceType::Mana, _proportion); break;
        case eFlippyType::Health: _vfx = RestoreResource(player, eResourceType::Health, _proportion); break;
    }
    _isAddedToInventory = true;
    StartTask(ReturnToPool());
    return true;
}

void FlippyComponent::RefuseToFit() {
    PlayDropAudio();
    if (auto* animation = GetSceneObject().Get<ClipPlayer>()) {
        animation->Rewind();
        animation->Play();
    }
}

// Leaves the effect at the player a quarter of a second, then undoes what the flight changed
// before the object goes back to the pool.
Task FlippyComponent::ReturnToPool() {
    co_await Seconds(0.25f);
    SwitchParticlesOn();
    QZ::Util::SetLayerRecursive(&GetSceneObject(), GetInteractableLayer());
    if (_flippyTransform) _flippyTransform->SetActive(false);
    if (_vfx) ObjectManager::DestroyManagedObject(_vfx.Get());
    _vfx = nullptr;
    ObjectManager::DestroyManagedObject(&GetSceneObject());
}

void FlippyComponent::PickUpAllOutstandingFlippies(SceneObject& player) {
    // Takes the whole list first, so that the global one is empty and nothing done during PickUp
    // can disturb the loop.
    for (const Ref<FlippyComponent>& flippy : std::exchange(*waitingForAutoPickup, {})) {
        if (!flippy || flippy->_isAddedToInventory) continue;
        DebugSystem::Log("Auto-picking up outstanding flippy: " + flippy->GetName());
        // Also pays out a piece in mid-flight. When its own Collect arrives, PickUp returns false,
        // but _isAddedToInventory is set and the piece doesn't lie down again.
        flippy->PickUp(player);
        flippy->_isPickedUp = true;
    }
}

// Forgets the entries without taking the loot; the pieces stay where they are and their tasks go
// on.
void FlippyComponent::ClearOutstandingFlippies() {
    waitingForAutoPickup->clear();
}

}  // namespace game
