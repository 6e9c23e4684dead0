#include "engine/assets/AssetRule.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/standins/Burst.h"
#include "shell/pools/FXPoolable.h"

namespace game {

/// Until there is art, every effect is a burst. One that needs more components has a rule or a template of its own.
static constexpr auto kMakeEffect = [](const std::string& path) {
    SceneObject& effect = MakeBurst(path);
    effect.Add<FXPoolable>();
    return std::make_unique<ObjectTemplate>(effect);
};

static const AssetRule effectsByName("fx_*", kMakeEffect);
static const AssetRule effectsByPath("*/fx_*", kMakeEffect);

}  // namespace game
