#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"

#include <string>

namespace game {

// The interfaces of the components that show a hero on the inventory's screens. Templates may omit each of them.

/// The lead hero's skills, or those of the partner at a position.
class ISkillPanel {
public:
    virtual ~ISkillPanel() = default;
    virtual void StartWithTeam(const std::string& team) = 0;
    virtual void RenderHeroSkillPanel() {}
    virtual void RenderBuddySkillPanel(const std::string& /*positionPath*/, int32_t /*position*/) {}
    virtual bool HasNewSkill() const = 0;
};

/// The 3D model of the hero at one position.
class ICharacterSpawner {
public:
    virtual ~ICharacterSpawner() = default;
    virtual Task InitCharacterAsync() = 0;
    virtual void InitCharacter() = 0;
    virtual void DestroyCharacter() = 0;
    /// A new model is hidden until this is called.
    virtual void ShowCharacter() = 0;
};

/// Rotates one of the models when the player drags over it.
class ICharacterRotator {
public:
    virtual ~ICharacterRotator() = default;
    virtual void SwitchPreviewAvatar(int32_t position) = 0;
};

/// Null if the object or the component is missing.
template <class T>
T* FindPart(const Ref<SceneObject>& object) {
    return object ? object->Get<T>() : nullptr;
}

}  // namespace game
