#pragma once

#include "dungeon/quests/SelectionRequirement.h"
#include "engine/scene/Component.h"

namespace game {

/// One of the possible arrangements of a zone. A component of the root of its objects.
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

/// The parent of a zone's arrangements: keeps one and destroys the others.
class InteractionSetGroupComponent : public Component {
    DESCRIBE(InteractionSetGroupComponent, Component)
public:
    /// If null, the arrangement with the highest weight is kept.
    Ref<InteractionSetComponent> defaultInteractionSet;

    void LoadDefaultSet();
    /// Null destroys all arrangements.
    void SetInteractionSet(InteractionSetComponent* activeSet);

    /// For a level that the server has assembled, the server also chooses the arrangement.
    void OnCreated() override;
};

/// For the editor: shows the arrangement that is worked on.
class InteractionSetHelper : public Component {
    DESCRIBE(InteractionSetHelper, Component)
public:
    Ref<SceneObject> selectedObject;

    /// Does nothing in the running game.
    void ShowInteractionSet(bool show);
};

}  // namespace game
