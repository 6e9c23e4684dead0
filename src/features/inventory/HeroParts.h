#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"

#include <string>

namespace game {

// What the inventory's screens ask of the parts that show a hero. A template may leave each of them out.

/// The lead hero's skills, or those of the partner at a position.
class ISkillPanel {
public:
    virtual ~ISkillPanel() = default;
    virtual void StartWithTeam(const std::string& team) = 0;
    virtual void RenderHeroSkillPanel() {}
    virtual void RenderBuddySkillPanel(const std::string& /*positionPath*/, int32_t /*position*/) {}
    virtual bool HasNewSkill() const = 0;
};

/// The 3D model of one position.
class ICharacterSpawner {
public:
    virtual ~ICharacterSpawner() = default;
    virtual Task InitCharacterAsync() = 0;
    virtual void InitCharacter() = 0;
    virtual void DestroyCharacter() = 0;
    /// A new model is hidden.
    virtual void ShowCharacter() = 0;
};

/// Turns one of the models under the finger.
class ICharacterRotator {
public:
    virtual ~ICharacterRotator() = default;
    virtual void SwitchPreviewAvatar(int32_t position) = 0;
};

/// Null if the object or its component is missing.
template <class T>
T* FindPart(const Ref<SceneObject>& object) {
    return object ? object->Get<T>() : nullptr;
}

}  // namespace game
