#pragma once

#include "engine/scene/SceneObject.h"

#include <map>
#include <string>

namespace game {

class CharacterVariant;
class Combatant;

/// A fighter's character on the stage, borrowed from the object pool.
struct FighterBody {
    Ref<CharacterVariant> variant;
    Ref<Combatant> fighter;

    /// Builds the character of a pooled variant below an anchor. If that fails, which is logged, the variant goes back
    /// to its pool and the result is empty.
    static FighterBody Build(SceneObject* pooled, const std::map<std::string, std::string>& equipments,
                             SceneObject& anchor);
    void GiveBack();
};

}  // namespace game
