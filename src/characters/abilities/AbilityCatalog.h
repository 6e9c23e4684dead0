/*
 * Gives shared access to the ability models, which ModelCatalog manages under the name
 * "Abilities".
 */
#pragma once

#include "characters/abilities/AbilityModel.h"
#include "shell/util/objects/ModelCatalog.h"

namespace game {

class AbilityCatalog : public ModelCatalog<AbilityModel> {
public:
    AbilityCatalog() : ModelCatalog("Abilities") {}
    static AbilityCatalog& Instance();
};

}  // namespace game
