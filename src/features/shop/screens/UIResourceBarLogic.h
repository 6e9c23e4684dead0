#pragma once

#include "engine/frame/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

#include <set>
#include <string>
#include <vector>

namespace game {

/// Shows the balances of the currencies that a store deals in.
class UIResourceBarLogic : public Component {
    DESCRIBE(UIResourceBarLogic, Component)
public:
    /// Each is named after its currency, with or without a number in front: "2_gold".
    std::vector<Ref<SceneObject>> m_ResBars;

    void ShowRes(const std::set<std::string>& currencies);
};

}  // namespace game
