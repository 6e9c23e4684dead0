#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <string>

/// Until there is art, every name below "Bundles/Player/Variants/" is the CharacterVariant of a stand-in figure, and
/// partition assets like "P001_Model_V1_Head" or "Wing_Raven" are its parts. Names that mention "missing" don't exist.
namespace game {

/// Adds a component to the stand-ins' bodies that the real ones have and that is in a higher folder:
///
///     static const StandInComponent fighter([](SceneObject& body) { body.Add<Combatant>(); });
///
/// The body is a template, and its name is the model's.
class StandInComponent {
public:
    using Add = void (*)(SceneObject& body);
    explicit StandInComponent(Add add);
};

}  // namespace game
