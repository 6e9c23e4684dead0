#pragma once

#include "engine/scene/Component.h"
#include "scenes/triggers/TriggerProcessors.h"

#include <array>

namespace game {

/// On a trigger box of a level, below its locator group: it reports whatever enters the box.
class SceneTriggerComponent : public Component {
    DESCRIBE(SceneTriggerComponent, Component)
public:
    void OnCreated() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider&) override;
    void OnCollisionEnter(Collider&) override;
    void OnCollisionExit(Collider&) override;
};

/// Offers each entered trigger to the processors in turn. A box that none of them claims is switched off.
class SceneTriggerManager : public Tracked {
public:
    SceneTriggerManager();
    static SceneTriggerManager& Instance();
    /// From now on it listens.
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
