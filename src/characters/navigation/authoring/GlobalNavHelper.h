#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// The size of a zone's navigation mesh along x and z, from the object's position on.
class GlobalNavHelper : public Component {
    DESCRIBE(GlobalNavHelper, Component)
public:
    Vec3 m_Range{64};
    /// For the level editor.
    bool m_ShowNavRangeFlag = true;
};

}  // namespace game
