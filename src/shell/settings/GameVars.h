#pragma once

#include "core/Names.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/maths/Maths.h"

#include <cstdint>

/// Constants and state of the whole game.
namespace game::GameVars {

// The scene's main light, unless the level has settings of its own

inline constexpr Vec3 MainLightPosition{0, 0, 0};
inline const Quat MainLightRotation = FromEuler(25, 340, 180);
inline constexpr float MainLightIntensity = 0.25f;
inline constexpr Colour MainLightColor = Colour::white;
inline constexpr Colour GlobalAmbient{0.75f, 0.75f, 0.75f, 1};

// The colours of rarities, from the lowest on: nature, ice, void, fire

inline constexpr Colour NatureColor{112 / 255.f, 193 / 255.f, 44 / 255.f, 1};
inline constexpr Colour IceColor{122 / 255.f, 192 / 255.f, 255 / 255.f, 1};
inline constexpr Colour VoidColor{169 / 255.f, 113 / 255.f, 249 / 255.f, 1};
inline constexpr Colour FireColor{230 / 255.f, 93 / 255.f, 4 / 255.f, 1};
inline constexpr Colour ArcaneColor{255 / 255.f, 244 / 255.f, 57 / 255.f, 1};

/// How many more times the player may be defeated in this dungeon.
int32_t& livesRemaining();

/// Only a game without other players can be paused: its time stands still then.
bool paused();
void SetPaused(bool value);

}  // namespace game::GameVars

namespace game::EditorVars {

/// The default size of a dungeon zone along each axis.
inline constexpr int32_t GridSize = 64;

}  // namespace game::EditorVars
