#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

#include <set>
#include <string>
#include <vector>

namespace game {

/// Shows the player's balances in the currencies of a store.
class UIResourceBarLogic : public Component {
    DESCRIBE(UIResourceBarLogic, Component)
public:
    /// The name of each object is that of its currency, optionally with a number before it, such as "2_gold".
    std::vector<Ref<SceneObject>> m_ResBars;

    void ShowRes(const std::set<std::string>& currencies);
};

}  // namespace game
