/*
 * Compares the pairs of colliders that touch now with those of the run before and calls the hooks
 * on both objects: exit for pairs that are gone, stay for those in both, enter for new ones. The
 * pairs are kept from one run to the next in a single global map, whose order is also the order of
 * the calls.
 */
#include "engine/base/Global.h"
#include "engine/frame/Frame.h"
#include "engine/scene/CallHook.h"
#include "engine/stage/contacts/Body.h"
#include "engine/stage/contacts/CollisionSpace.h"

#include <map>
#include <tuple>

namespace engine {

namespace {

/// Two colliders that touch.
struct Contact {
    Ref<Collider> first;
    Ref<Collider> second;
};
/// By the numbers of the two, and whether one is a trigger.
using Contacts = std::map<std::tuple<unsigned, unsigned, bool>, Contact>;

Global<Contacts> contacts;

using Hook = void (Component::*)(Collider&);

void Tell(const Contact& contact, Hook hook) {
    // An earlier hook may have destroyed either one, which leaves its reference empty.
    if (!contact.first || !contact.second) return;
    CallHook(&contact.first->GetSceneObject(), hook, contact.second);
    if (contact.second) CallHook(&contact.second->GetSceneObject(), hook, contact.first);
}

Contacts FindContacts() {
    CollisionSpace& space = CollisionSpace::Get();
    Contacts found;
    // Without bodies nothing touches, so pairs from the run before still get their exit.
    if (!space.HasBodies()) return found;
    space.Update();
    for (auto& [number, entry] : space.GetEntries()) {
        if (!entry.body) continue;
        // The entry has a body, so this lets through colliders of other bodies and those without
        // any.
        const auto isOther = [&](const CollisionSpace::Entry& other) { return other.body != entry.body; };
        for (const CollisionSpace::Entry* second : space.FindTouching(entry.object, isOther)) {
            const CollisionSpace::Entry* first = &entry;
            // Two bodies find each other from both sides; ordered by number, both finds end up
            // under one key.
            if (first->number > second->number) std::swap(first, second);
            // Part of the key, so switching a trigger during a contact ends one kind and begins
            // the other.
            const bool isTrigger = first->collider->isTrigger || second->collider->isTrigger;
            found[{first->number, second->number, isTrigger}] = {first->collider, second->collider};
        }
    }
    return found;
}

// Exits come first, so that whoever counts what is inside has room for those that enter.
const FramePart step(Phase::Contacts, "Colliders", [] {
    const Contacts now = FindContacts();
    // The hooks run over local copies, so whatever they change can't disturb the loops.
    const Contacts before = std::exchange(*contacts, now);
    for (auto& [key, contact] : before) {
        if (now.contains(key)) continue;
        Tell(contact, std::get<bool>(key) ? &Component::OnTriggerExit : &Component::OnCollisionExit);
    }
    for (auto& [key, contact] : now) {
        const bool isTrigger = std::get<bool>(key);
        if (before.contains(key)) Tell(contact, isTrigger ? &Component::OnTriggerStay : &Component::OnCollisionStay);
        else Tell(contact, isTrigger ? &Component::OnTriggerEnter : &Component::OnCollisionEnter);
    }
});

}  // namespace

}  // namespace engine
