#pragma once

#include "engine/scene/Component.h"
#include "features/partners/TeamMemberData.h"

namespace game {

/// Stores the hero and place of a team member's model in the battle preparation, for when the player drags the model.
class SmallPartnerModelData : public Component {
    DESCRIBE(SmallPartnerModelData, Component)
public:
    TeamMemberData modelData;
};

}  // namespace game
