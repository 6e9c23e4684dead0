#pragma once

#include "engine/base/maths/Colour.h"
#include "engine/standins/Figure.h"

namespace engine {

class Sculptor;

/// All that a figure's name decides.
struct FigureLook {
    enum class Kind { Hero, Miner, Monster };
    /// Decides headgear and weapon.
    enum class Trade { Knight, Wizard, Ranger, Raider, Noble };

    explicit FigureLook(std::string_view name);

    Kind kind = Kind::Hero;
    Trade trade = Trade::Knight;
    Colour skin;
    Colour hair;
    Colour cloth;
    /// The scale of the skeleton.
    Vec3 build{1};
};

/// Adds the shapes of one part, bound to the bones of Skeleton.h.
void SculptFigurePart(Sculptor& sculptor, FigurePart part, const FigureLook& look);

}  // namespace engine
