#pragma once

#include "engine/scene/Component.h"
#include "features/partners/TeamMemberData.h"

namespace game {

/// On a team member's model in the battle preparation, so that a dragged model leads back to its hero and place.
class SmallPartnerModelData : public Component {
    DESCRIBE(SmallPartnerModelData, Component)
public:
    TeamMemberData modelData;
};

}  // namespace game
