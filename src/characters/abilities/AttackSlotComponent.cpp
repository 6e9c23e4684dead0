/*
 * Shares out the places in a ring around a character among its melee attackers. Only the peer that
 * owns the character fills the ring and the queue of those without a place; requests from other
 * peers reach it by remote call. Attackers are seated at once if possible, and a periodic pass
 * seats everyone anew by priority. Changes gather in _updateList until the end of the frame, when
 * they are applied here and sent to the others. GetSlotForController reads that published result,
 * so it lags behind the ring until then.
 */
#include "characters/abilities/AttackSlotComponent.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/Controller.h"
#include "characters/data/Catalogs.h"
#include "characters/locomotion/LocomotionComponentAPP.h"
#include "characters/navigation/AStarPathfindingUtils.h"
#include "characters/network/NetworkOwnershipComponent.h"
#include "characters/stats/BaseStatsComponent.h"
#include "engine/base/Describe.h"
#include "realtime/Replication.h"
#include "shell/events/CharacterEvents.h"
#include "shell/events/EventManager.h"
#include "shell/util/development/DebugSystem.h"
#include "shell/util/geometry/GeometryUtils.h"

#include <algorithm>
#include <numbers>
#include <stdexcept>

namespace game {

DESCRIBE_MEMBERS(AttackSlotComponent, RequestSlotRPC, ReleaseSlotRPC, AttributeSlotRPC)

constexpr int kSlots = AttackSlotComponent::TOTAL_NUMBER_OF_SLOTS;
/// The rotation of the whole ring, in radians.
constexpr float ANGLE_OFFSET = -0.21f;
/// The difference in priority at which a new attacker replaces an occupant.
constexpr float kLeadToKickOut = 0.2f;

/// The highest priority among all characters.
static int GetMaxSlotPriority() {
    // Found on the first call and kept, so models added later aren't considered. It starts at 1,
    // which keeps the division in GetPriority valid.
    static Global<std::optional<int>> highest;
    if (!*highest) {
        *highest = 1;
        for (const auto& model : CharacterCatalog::Instance().GetAllModels())
            *highest = std::max(**highest, model->slotPriority);
    }
    return **highest;
}

// The size is limited to the ring, or a run of slots would wrap onto itself.
static int SlotSizeOf(const Controller& attacker) {
    return attacker.Model() ? std::clamp(attacker.Model()->slotSize, 1, kSlots) : 1;
}

static bool IsLocallyOwned(const Controller& attacker) {
    return NetworkOwnershipComponent::IsGameObjectLocallyOwned(attacker.GetSceneObject());
}

void AttackSlotComponent::OnCreated() {
    ReplicationView::Observe(*this);
    _characterComponent = GetSceneObject().Get<CharacterComponent>();
    if (auto* stats = GetSceneObject().Get<BaseStatsComponent>())
        stats->onDeath.Add(this, &AttackSlotComponent::OnOwnDeath);
    EventManager::AddListener(this, &AttackSlotComponent::OnDeath);
}

void AttackSlotComponent::OnEnabled() {
    // The task runs on every peer but finds nothing to do where the ring and the queue are empty.
    reassigning = StartTask(ReassignSlots());
}

bool AttackSlotComponent::IsOwner() const {
    return NetworkOwnershipComponent::IsGameObjectLocallyOwned(GetSceneObject());
}

// What attackers ask

void AttackSlotComponent::RequestSlot(Controller& attacker) {
    // Each attacker is spoken for by its own peer alone, or several peers would send the same
    // request.
    if (!IsLocallyOwned(attacker)) return;
    if (IsOwner()) SeatOrQueue(attacker);
    else CallOthers(*this, "RequestSlotRPC", Replication::GetViewId(&attacker.GetSceneObject()));
}

void AttackSlotComponent::ReleaseSlot(Controller& attacker) {
    if (!IsLocallyOwned(attacker)) return;
    if (IsOwner()) GiveBack(attacker);
    else CallOthers(*this, "ReleaseSlotRPC", Replication::GetViewId(&attacker.GetSceneObject()));
}

static Controller* FindAttacker(ViewId id) {
    if (!Replication::MayCallerActFor(id.p))
        throw std::invalid_argument("a player can't ask for attack slots in another's name");
    const SceneObject* object = Replication::GetObject(id);
    return object ? object->Get<Controller>() : nullptr;
}

void AttackSlotComponent::RequestSlotRPC(ViewId attackerViewId) {
    Controller* attacker = FindAttacker(attackerViewId);
    // The call goes to all other peers, so each has to check whether it is the one that decides.
    if (attacker && IsOwner()) SeatOrQueue(*attacker);
}

void AttackSlotComponent::ReleaseSlotRPC(ViewId attackerViewId) {
    Controller* attacker = FindAttacker(attackerViewId);
    if (attacker && IsOwner()) GiveBack(*attacker);
}

const SlotData* AttackSlotComponent::GetSlotForController(const Controller& attacker) const {
    for (const SlotData& data : _synchronizedData) {
        // The pointer leads into the published list. Don't keep it, because the next Apply may
        // remove the entry.
        if (data.Attacker == &attacker) return &data;
    }
    return nullptr;
}

int AttackSlotComponent::BiggestOpeningSize() const {
    int biggest = 0;
    int size = 0;
    // Two rounds, since a run of free slots may continue from the last to the first.
    for (int i = 0; i < 2 * kSlots; ++i) {
        // Example: if the last two slots and the first are free, the second round counts them as
        // one run of 3.
        size = _meleeOccupants[i % kSlots] ? 0 : size + 1;
        biggest = std::max(biggest, size);
    }
    // An empty ring is counted twice over.
    return std::min(biggest, kSlots);
}

// The ring

Vec3 AttackSlotComponent::CalculateOffset(const SlotInfo& slots, const Controller& attacker) const {
    // The middle of the run: start 2 and size 3 give 3, while size 2 gives 2.5, halfway between
    // two slots.
    const float centre = float(slots.slotStartIndex) + (float(slots.size) - 1) / 2;
    const float angle = centre * 2 * std::numbers::pi_v<float> / kSlots + ANGLE_OFFSET;
    const CharacterModel* own = _characterComponent ? _characterComponent->Model() : nullptr;
    const CharacterModel* model = attacker.Model();
    // The attacker stands at the edge of this character plus its own attack range. A missing model
    // or auto-attack contributes 0.
    const float radius = (own ? own->rvoRadius : 0) + (model && model->autoAttack ? model->autoAttack->range : 0);
    return Vec3(std::cos(angle), 0, std::sin(angle)) * radius;
}

float AttackSlotComponent::GetPriority(const Controller& attacker) const {
    constexpr float kFarthestSq = 2048;
    const float distance =
        GameUtils::GetDistSq(attacker.GetSceneObject().GetPosition(), GetSceneObject().GetPosition());
    const int priority = attacker.Model() ? attacker.Model()->slotPriority : 1;
    // An attacker without a model has priority 1 and never gets here, so the model can be
    // dereferenced.
    if (priority < 1)
        DebugSystem::Log("Error for enemy " + attacker.Model()->name + ": Slot Priority must be at least 1.");
    const int highest = GetMaxSlotPriority();
    const float rank = float(std::clamp(priority, 1, highest)) / float(highest);
    // Nearness scales the rank. At a squared distance of 512, 1 - 512 / 2048 = 0.75; with half the
    // highest priority the result is 0.375. From about 45 units on it is 0.
    return std::clamp(1 - distance / kFarthestSq, 0.f, 1.f) * rank;
}

int AttackSlotComponent::FindClosestValidSlot(const Controller& attacker, int size, bool canKickOut,
                                              int navmeshIndex) const {
    const float priority = GetPriority(attacker);
    int best = -1;
    float leastCost = std::numeric_limits<float>::infinity();
    for (int start = 0; start < kSlots; ++start) {
        const SlotInfo slots{start, size};
        if (!CanTake(slots, priority, canKickOut)) continue;
        std::optional<Vec3> point = GetSceneObject().GetPosition() + CalculateOffset(slots, attacker);
        // Queries of the mesh are slow, so each regular pass only makes one of them.
        if (navmeshIndex < 0 || navmeshIndex == start) point = FindReachablePoint(attacker, *point);
        if (!point) continue;
        // The point on the mesh only serves to compare distances. The place given to the attacker
        // comes from CalculateOffset again, in Apply.
        const float cost = GameUtils::GetDistSq(attacker.GetSceneObject().GetPosition(), *point);
        // On a tie the lower start stays.
        if (cost >= leastCost) continue;
        leastCost = cost;
        best = start;
    }
    return best;
}

std::optional<Vec3> AttackSlotComponent::FindReachablePoint(const Controller& attacker, const Vec3& point) const {
    const auto* locomotion = attacker.GetSceneObject().Get<LocomotionComponentAPP>();
    if (!locomotion) return std::nullopt;
    const Vec3 onMesh = AStarPathfindingUtils::CalculatePointOnNavMesh(point, locomotion->Simulator());
    // The limit is squared: about 0.7 units horizontally. A point that is moved further would no
    // longer be at this slot.
    const bool isNear = GameUtils::GetDistSqXZ(point, onMesh) <= 0.5f;
    return isNear && locomotion->CanPathTo(onMesh) ? std::optional(onMesh) : std::nullopt;
}

bool AttackSlotComponent::CanTake(const SlotInfo& slots, float priority, bool canKickOut) const {
    for (int i = 0; i < slots.size; ++i) {
        const Ref<Controller>& occupant = _meleeOccupants[(slots.slotStartIndex + i) % kSlots];
        if (!occupant) continue;
        // One occupant that can't be displaced refuses the whole run. An occupant at 0.5 yields to
        // a newcomer at 0.8 but not to one at 0.6.
        if (!canKickOut || GetPriority(*occupant) + kLeadToKickOut > priority) return false;
    }
    return true;
}

// Slots of the attackers

bool AttackSlotComponent::IsSeated(const Controller& attacker) const {
    return std::ranges::any_of(_meleeOccupants, [&](const auto& occupant) { return occupant == &attacker; });
}

// The attacker must not be seated yet, or it would keep its old slots as well. Callers first check
// with CanTake, through FindClosestValidSlot, whether occupants may be displaced.
void AttackSlotComponent::Seat(Controller& attacker, const SlotInfo& slots) {
    for (int i = 0; i < slots.size; ++i) {
        Ref<Controller>& seat = _meleeOccupants[(slots.slotStartIndex + i) % kSlots];
        // A copy, because Unseat clears the very seat it was read from. If the displaced attacker
        // also held later slots of this run, they are empty when the loop reaches them.
        if (const Ref<Controller> displaced = seat) {
            // It loses all its slots and waits for new ones, or it would keep an outdated place.
            Unseat(*displaced);
            Wait(*displaced);
            _updateList.SlotAttributions[displaced] = {-1, 1};
        }
        seat = &attacker;
    }
}

void AttackSlotComponent::Unseat(const Controller& attacker) {
    for (Ref<Controller>& occupant : _meleeOccupants) {
        if (occupant == &attacker) occupant = nullptr;
    }
}

void AttackSlotComponent::Wait(Controller& attacker) {
    // Removing it first keeps each attacker in the queue once, even if it is added for every slot
    // it held.
    std::erase(_waitingForSlot, &attacker);
    _waitingForSlot.emplace_back(&attacker);
}

void AttackSlotComponent::SeatOrQueue(Controller& attacker) {
    // Asking again while seated changes nothing.
    if (IsSeated(attacker)) return;
    const int size = SlotSizeOf(attacker);
    // A new request may displace weaker occupants and takes only a start whose point is reachable.
    const int start = FindClosestValidSlot(attacker, size, true, -1);
    if (start < 0) return Wait(attacker);
    std::erase(_waitingForSlot, &attacker);
    Seat(attacker, {start, size});
    _updateList.SlotAttributions[&attacker] = {start, size};
}

void AttackSlotComponent::GiveBack(Controller& attacker) {
    if (IsSeated(attacker)) {
        Unseat(attacker);
        _updateList.SlotAttributions[&attacker] = {-1, 1};
    } else {
        // A waiting attacker has no place to withdraw, so nothing needs to be published.
        std::erase(_waitingForSlot, &attacker);
    }
}

// Reassignment

Task AttackSlotComponent::ReassignSlots() {
    constexpr float kInterval = 0.1f;
    // The index runs 1, 2 and so on to the last slot, then 0, so each start has its point checked
    // once every kSlots passes.
    for (int navmeshIndex = 1;; navmeshIndex = (navmeshIndex + 1) % kSlots) {
        co_await Seconds(kInterval);
        UpdateSlots(navmeshIndex);
    }
}

void AttackSlotComponent::UpdateSlots(int navmeshIndex) {
    for (Ref<Controller>& occupant : _meleeOccupants) {
        // Former occupants queue behind those already waiting, which decides between equal
        // priorities below.
        if (occupant) Wait(*occupant);
        occupant = nullptr;
    }
    // References that have become null must go before GetPriority dereferences them.
    std::erase(_waitingForSlot, nullptr);

    std::vector<std::pair<float, Ref<Controller>>> attackers;
    for (const Ref<Controller>& attacker : _waitingForSlot) attackers.emplace_back(GetPriority(*attacker), attacker);
    // Stable, so equal priorities keep their order in the queue.
    std::ranges::stable_sort(attackers, std::greater(), [](const auto& entry) { return entry.first; });
    _waitingForSlot.clear();
    for (const auto& [priority, attacker] : attackers) {
        const int size = SlotSizeOf(*attacker);
        // Nobody needs to be displaced here: the ring was emptied and is filled from the highest
        // priority down.
        const SlotInfo slots{FindClosestValidSlot(*attacker, size, false, navmeshIndex), size};
        if (slots.slotStartIndex >= 0) Seat(*attacker, slots);
        else _waitingForSlot.push_back(attacker);
        // Also recorded without a slot, since a start of -1 withdraws the attacker's earlier place
        // on all peers.
        _updateList.SlotAttributions[attacker] = slots;
    }
}

void AttackSlotComponent::OnLateFrame() {
    if (_updateList.SlotAttributions.empty()) return;
    // Each attacker has one entry, so only its last change of the frame is sent. Emptying the list
    // first leaves it ready for new changes.
    const SlotAttributionList changes = std::exchange(_updateList, {});
    Apply(changes);
    CallOthers(*this, "AttributeSlotRPC", changes);
}

void AttackSlotComponent::AttributeSlotRPC(const SlotAttributionList& attributions) {
    // The owner has already applied its changes in OnLateFrame.
    if (!IsOwner()) Apply(attributions);
}

void AttackSlotComponent::Apply(const SlotAttributionList& attributions) {
    std::erase_if(_synchronizedData, [](const SlotData& data) { return !data.Attacker; });
    for (const auto& [attacker, slots] : attributions.SlotAttributions) {
        if (!attacker) continue;
        const auto found = std::ranges::find(_synchronizedData, attacker, &SlotData::Attacker);
        const bool hadSlot = found != _synchronizedData.end();
        if (slots.slotStartIndex >= 0) {
            SlotData& data = hadSlot ? *found : _synchronizedData.emplace_back(SlotData{attacker});
            // Only slot numbers travel between peers. Each peer works out the offset itself,
            // relative to this character.
            data.PositionFromPlayer = CalculateOffset(slots, *attacker);
        } else if (hadSlot) {
            _synchronizedData.erase(found);
        }
    }
}

// Deaths

void AttackSlotComponent::OnOwnDeath(SceneObject*, SceneObject*, bool) {
    if (!IsOwner()) return;
    // Loops over a copy because GiveBack clears the ring. An attacker with three slots appears
    // three times; after the first it is no longer seated, and the other calls only search the
    // queue.
    for (const Ref<Controller>& occupant : std::array(_meleeOccupants)) {
        if (occupant) GiveBack(*occupant);
    }
    _waitingForSlot.clear();
}

void AttackSlotComponent::OnDeath(const OnDeathEvent& event) {
    auto* dead = event.target ? event.target->Get<Controller>() : nullptr;
    if (!dead) return;
    if (IsSeated(*dead)) {
        Unseat(*dead);
        // With a negative start the size isn't read, so this withdraws the place just as {-1, 1}
        // does.
        _updateList.SlotAttributions[dead] = {-1, 0};
    }
    // Otherwise the next pass could give the dead attacker a slot.
    std::erase(_waitingForSlot, dead);
}

}  // namespace game
