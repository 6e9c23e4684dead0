#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// Says how far a zone's navigation mesh reaches, from the object's position along x and z.
class GlobalNavHelper : public Component {
    DESCRIBE(GlobalNavHelper, Component)
public:
    Vec3 m_Range{64};
    /// For the level editor.
    bool m_ShowNavRangeFlag = true;
};

}  // namespace game
