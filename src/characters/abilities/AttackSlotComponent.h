#pragma once

#include "characters/abilities/SlotAttributions.h"
#include "engine/frame/Task.h"
#include "realtime/replication/IOwnerCallsOnly.h"
#include "realtime/replication/ViewId.h"
#include "shell/util/objects/BaseComponent.h"

#include <array>
#include <optional>

namespace game {

class CharacterComponent;
struct OnDeathEvent;

/// Assigns places on a ring around its character to melee attackers. The client that owns the character does this ten
/// times a second and sends the result to the others. Attackers find their places with GetSlotForController; no enemy
/// asks for one yet.
class AttackSlotComponent : public BaseComponent, public QZ::Replication::IOwnerCallsOnly {
    DESCRIBE(AttackSlotComponent, BaseComponent)
public:
    using ViewId = QZ::Replication::ViewId;

    static constexpr std::string_view kPeerMethods = "RequestSlotRPC, ReleaseSlotRPC, AttributeSlotRPC";
    static constexpr int TOTAL_NUMBER_OF_SLOTS = 5;

    // Only for attackers that this client owns

    /// An attacker without a free place waits for one.
    void RequestSlot(Controller& attacker);
    void ReleaseSlot(Controller& attacker);

    /// Null while the attacker has no slot.
    const SlotData* GetSlotForController(const Controller& attacker) const;
    int TotalNumberOfSlots() const { return TOTAL_NUMBER_OF_SLOTS; }
    /// The longest run of free slots.
    int BiggestOpeningSize() const;

    void RequestSlotRPC(ViewId attackerViewId);
    void ReleaseSlotRPC(ViewId attackerViewId);
    void AttributeSlotRPC(const SlotAttributionList& attributions);
    /// Attackers ask whoever owns this character.
    bool IsOpenToAll(std::string_view method) const override { return method != "AttributeSlotRPC"; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnLateFrame() override;
    void OnDisabled() override { reassigning.Stop(); }

private:
    using SlotInfo = SlotAttributionList::SlotInfo;

    bool IsOwner() const;
    /// The offset from this character to the middle of the attacker's slots.
    Vec3 CalculateOffset(const SlotInfo& slots, const Controller& attacker) const;
    /// From 0 to 1; higher for attackers that are near and important.
    float GetPriority(const Controller& attacker) const;
    int FindClosestValidSlot(const Controller& attacker, int size, bool canKickOut, int navmeshIndex) const;
    /// The nearest point on the navigation mesh; empty if that is too far away or can't be reached.
    std::optional<Vec3> FindReachablePoint(const Controller& attacker, const Vec3& point) const;
    bool CanTake(const SlotInfo& slots, float priority, bool canKickOut) const;

    bool IsSeated(const Controller& attacker) const;
    void Seat(Controller& attacker, const SlotInfo& slots);
    void Unseat(const Controller& attacker);
    void Wait(Controller& attacker);
    void SeatOrQueue(Controller& attacker);
    void GiveBack(Controller& attacker);

    Task ReassignSlots();
    void UpdateSlots(int navmeshIndex);
    void Apply(const SlotAttributionList& attributions);
    void OnOwnDeath(SceneObject* victim, SceneObject* killer, bool isForcedKill);
    void OnDeath(const OnDeathEvent& event);

    /// One for each slot; an attacker may take several in a row.
    std::array<Ref<Controller>, TOTAL_NUMBER_OF_SLOTS> _meleeOccupants;
    std::vector<Ref<Controller>> _waitingForSlot;
    /// Changes that are published at the end of the frame.
    SlotAttributionList _updateList;
    /// The assignment that was last published to all clients.
    std::vector<SlotData> _synchronizedData;
    Ref<CharacterComponent> _characterComponent;
    TaskHandle reassigning;
};

}  // namespace game
