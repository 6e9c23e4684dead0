#pragma once

#include "engine/scene/Component.h"
#include "scenes/triggers/TriggerProcessors.h"

#include <array>

namespace game {

/// Reports objects that enter a trigger box of the level. Its object is below the level's locator group.
class SceneTriggerComponent : public Component {
    DESCRIBE(SceneTriggerComponent, Component)
public:
    void OnCreated() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider&) override;
    void OnCollisionEnter(Collider&) override;
    void OnCollisionExit(Collider&) override;
};

/// Offers each entered trigger to the processors in turn. A box that none of them accepts is switched off.
class SceneTriggerManager : public Tracked {
public:
    SceneTriggerManager();
    static SceneTriggerManager& Instance();
    /// Creates the manager, which then listens for triggers.
    static void Init() { Instance(); }

    DialogueTriggerProcessor dialogues;
    NpcTriggerProcessor npcs;
    TransferTriggerProcessor transfers;

    void InitTrigger(const std::string& sceneName);
    void ActiveTrigger();
    void ClearTrigger();
    void OnLocatorTriggerEnter(const OnLocatorTriggerEnterEvent& event);

private:
    const std::array<SceneTriggerProcessor*, 3> m_TriggerProcessors{&dialogues, &npcs, &transfers};
};

}  // namespace game
