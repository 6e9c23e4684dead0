/*
 * Turns contacts with trigger boxes into events and offers them to the registered processors. A
 * box raises OnLocatorTriggerEnterEvent with its locator's key, and the manager asks one processor
 * after another until one accepts it. Setting up, activating and clearing triggers goes to all
 * processors in list order.
 */
#include "scenes/triggers/SceneTriggerManager.h"

#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/Layers.h"
#include "engine/stage/contacts/Collider.h"
#include "scenes/SceneEvents.h"
#include "scenes/level/LocatorManager.h"
#include "shell/events/EventManager.h"

namespace game {

DESCRIBE_MEMBERS(SceneTriggerComponent)

void SceneTriggerComponent::OnCreated() {
    GetSceneObject().SetLayer(FindLayer("Interactive"));
}

void SceneTriggerComponent::OnTriggerEnter(Collider& other) {
    // Miners and other players walk here too, and mustn't send the local player through a portal.
    const auto* walker = other.GetSceneObject().GetInParents<Controller>();
    // Something without a Controller above it passes this test and raises the event too.
    if (walker && walker != PlayerManager::LocalPlayerController()) return;
    SceneObject& box = GetSceneObject();
    EventManager::Raise(OnLocatorTriggerEnterEvent{.locator = LocatorManager::GetKey(box), .trigger = &box});
}

void SceneTriggerComponent::OnTriggerExit(Collider&) {
    GetSceneObject().SetActive(true);
}

void SceneTriggerComponent::OnCollisionEnter(Collider&) {
    // Takes the whole object out of play, whereas an unclaimed trigger below loses just its
    // collider.
    GetSceneObject().SetActive(false);
}

void SceneTriggerComponent::OnCollisionExit(Collider&) {
    GetSceneObject().SetActive(true);
}

SceneTriggerManager::SceneTriggerManager() {
    // Events raised before the manager is constructed reach no processor.
    EventManager::AddListener(this, &SceneTriggerManager::OnLocatorTriggerEnter);
}

SceneTriggerManager& SceneTriggerManager::Instance() {
    static Global<SceneTriggerManager> instance(Lifetime::Account);
    return *instance;
}

void SceneTriggerManager::InitTrigger(const std::string& sceneName) {
    for (SceneTriggerProcessor* processor : m_TriggerProcessors) processor->InitTrigger(sceneName);
}

void SceneTriggerManager::ActiveTrigger() {
    for (SceneTriggerProcessor* processor : m_TriggerProcessors) processor->ActiveTrigger();
}

void SceneTriggerManager::ClearTrigger() {
    for (SceneTriggerProcessor* processor : m_TriggerProcessors) processor->ClearTrigger();
}

void SceneTriggerManager::OnLocatorTriggerEnter(const OnLocatorTriggerEnterEvent& event) {
    for (SceneTriggerProcessor* processor : m_TriggerProcessors) {
        // The first processor that returns true ends the search, so one must return false for a
        // box that isn't its own.
        if (processor->ProcessTriggerEnter(event)) return;
    }
    // Nobody claimed the box, so it stops reporting until its collider is enabled again. Events
    // without a trigger or a BoxCollider are ignored.
    if (auto* box = event.trigger ? event.trigger->Get<BoxCollider>() : nullptr) box->SetEnabled(false);
}

}  // namespace game
