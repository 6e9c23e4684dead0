#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// A partner's stars. Layouts use it as PartnerStars.
class ZVPartnerStarController : public Component {
    DESCRIBE(ZVPartnerStarController, Component)
public:
    std::vector<Ref<SceneObject>> StarObjList;

    void SetSrarList(int32_t starNum);
};

}  // namespace game
