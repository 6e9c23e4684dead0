#pragma once

/// The game uses the engine's names as they are. A name that the game defines itself wins over the engine's.
namespace engine {}

/// The game's general library.
namespace QZ {
using namespace engine;
}

/// The game itself.
namespace game {
using namespace engine;
}

/// What the game downloads: bundles of assets, and data.
namespace VQ {
using namespace engine;
}
