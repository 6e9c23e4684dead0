#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// Shows a partner's stars. Named PartnerStars in layouts.
class ZVPartnerStarController : public Component {
    DESCRIBE(ZVPartnerStarController, Component)
public:
    std::vector<Ref<SceneObject>> StarObjList;

    void SetSrarList(int32_t starNum);
};

}  // namespace game
