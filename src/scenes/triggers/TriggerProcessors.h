#pragma once

#include "core/Names.h"
#include "engine/base/Tracked.h"
#include "engine/base/maths/Maths.h"
#include "gamedata/templates/world/LandTemplates.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
class SceneObject;
}

namespace game {

struct OnLocatorTriggerEnterEvent;

/// Owns the current scene's triggers of one kind.
class SceneTriggerProcessor : public Tracked {
public:
    /// The view has loaded.
    virtual void InitTrigger(const std::string& /*sceneName*/) {}
    /// The hero is about to be placed.
    virtual void ActiveTrigger() {}
    virtual void ClearTrigger() {}
    /// True if the trigger belongs to this processor.
    virtual bool ProcessTriggerEnter(const OnLocatorTriggerEnterEvent&) { return false; }

protected:
    /// Switches the entry's box on, and gives its object; null if the level lacks the locator.
    static SceneObject* Arm(const TriggerEntry& entry);
};

struct DialogueTriggerEntry : TriggerEntry {
    int32_t id = 0;
};

/// Plays a story dialogue at the first visit of a place. In a campaign, dialogues that were played aren't repeated
/// after a battle.
class DialogueTriggerProcessor : public SceneTriggerProcessor {
public:
    void InitTrigger(const std::string& scene_name) override;
    void ActiveTrigger() override;
    void ClearTrigger() override;
    bool ProcessTriggerEnter(const OnLocatorTriggerEnterEvent& evt) override;
    void DialogueOver();

private:
    std::vector<DialogueTriggerEntry> m_Triggers;
    /// The campaign that the triggers were read for, or empty.
    std::string campaignName;
    // Where the player was going. Both are removed during the dialogue.
    Ref<SceneObject> AttackTarget;
    std::optional<Vec3> walkTarget;
};

/// Accepts no triggers. Level scripts reveal hidden NPCs through it.
class NpcTriggerProcessor : public SceneTriggerProcessor {
public:
    void NpcLocatorTriggerEnter(const std::string& locator);
    void NpcTriggerAction(const std::string& locator);
};

/// The portals between the lands.
class TransferTriggerProcessor : public SceneTriggerProcessor {
public:
    void InitTrigger(const std::string& scene_name) override;
    void ActiveTrigger() override;
    void ClearTrigger() override;
    bool ProcessTriggerEnter(const OnLocatorTriggerEnterEvent& evt) override;

private:
    std::vector<TransferTriggerEntry> m_Triggers;
    bool IsTransfering = false;
};

}  // namespace game
