/*
 * Controls when effect receivers accept effects and keeps one global receiver per dungeon.
 * BeginDungeon creates it and EndDungeon removes it.
 */
#include "characters/effects/ReceiverComponents.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"

namespace game {

DESCRIBE_MEMBERS(EffectReceiverHost)
DESCRIBE_MEMBERS(GenericEffectReceiver)
DESCRIBE_MEMBERS(VFXComponent)
DESCRIBE_MEMBERS(GlobalEffectReceiver)

static Global<Ref<GlobalEffectReceiver>> globalReceiver;

void EffectReceiverHost::OnDisabled() {
    // Cleared first, so that GetEffectReceiver already returns null while the reset runs.
    isReceiving = false;
    effectReceiver.Reset();
}

GlobalEffectReceiver* GlobalEffectReceiver::Instance() {
    return globalReceiver->Get();
}

void GlobalEffectReceiver::BeginDungeon() {
    if (Instance()) {
        QZ::Debug::LogWarning("Global Effect Receiver did not get cleaned up from last dungeon.");
        // Removes the leftover before its reference is overwritten, after which EndDungeon
        // couldn't find it.
        EndDungeon();
    }
    *globalReceiver = &SceneObject::Create("GlobalEffectReceiver").Add<GlobalEffectReceiver>();
}

void GlobalEffectReceiver::EndDungeon() {
    if (Instance()) Destroy(&Instance()->GetSceneObject());
    *globalReceiver = nullptr;
}

}  // namespace game
