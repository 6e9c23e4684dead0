#pragma once

#include "dungeon/quests/SelectionRequirement.h"
#include "engine/scene/Component.h"

namespace game {

/// One of the arrangements that a zone can have. It sits on the root of its objects.
class InteractionSetComponent : public Component {
    DESCRIBE(InteractionSetComponent, Component)
public:
    static constexpr std::string_view activeTag = " (Active)";

    std::vector<Ref<SelectionRequirement>> selectionRequirements;

    int32_t Weight() const { return _weight; }
    void SetWeight(int32_t weight) { _weight = weight; }
    /// The object's name without the tag.
    std::string BaseName() const;

private:
    int32_t _weight = 0;
};

/// Holds the arrangements of a zone below it: keeps one and destroys the others.
class InteractionSetGroupComponent : public Component {
    DESCRIBE(InteractionSetGroupComponent, Component)
public:
    /// Chosen by weight if the level names none.
    Ref<InteractionSetComponent> defaultInteractionSet;

    void LoadDefaultSet();
    /// Null destroys them all.
    void SetInteractionSet(InteractionSetComponent* activeSet);

    /// The server chooses for a level that it has put together.
    void OnCreated() override;
};

/// For the editor: shows the arrangement that is worked on.
class InteractionSetHelper : public Component {
    DESCRIBE(InteractionSetHelper, Component)
public:
    Ref<SceneObject> selectedObject;

    /// Nothing while the game runs.
    void ShowInteractionSet(bool show);
};

}  // namespace game
