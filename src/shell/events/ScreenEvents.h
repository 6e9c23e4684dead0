#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Value.h"
#include "engine/scene/Component.h"
#include "shell/events/GameEvent.h"

namespace game {

/// A request to open the view of this name.
struct ShowMenu : GameEvent {
    std::string menuName;
    Value menuParam;
    /// Opens the view after those that are already queued.
    bool queue = false;
    /// Set by the listener that has the view.
    mutable bool isAnswered = false;
};
struct CloseMenu : GameEvent {
    std::string menuName;
};
struct PreloadMenu : GameEvent {
    std::string menuName;
    /// Set by the listener that has the view.
    mutable bool isAnswered = false;
};

/// Shows the main screen's menu again, or hides it, for example during a dialogue.
struct ShowMainMenu : GameEvent {};
struct HideMainMenu : GameEvent {};

/// Raised by the screens behind the mine's bottom buttons when they open. Resets these buttons.
struct JQMainMenuInitEvent : GameEvent {};

struct OnBuildingClick : GameEvent {
    Ref<Component> buildingData;
};
// The buttons beside the building that was clicked.
struct OnBuildingDetailClick : GameEvent {};
struct OnBuildingFunctionClick : GameEvent {};
struct OnBuildingLevelUpClick : GameEvent {};

struct OnNpcClick : GameEvent {
    Ref<Component> NpcData;
};

struct OnUpdatePartnerTeamSetting : GameEvent {
    enum class eUpdateType { ALL, MAX_ATTACK_NUM };
    eUpdateType UpdateType = eUpdateType::ALL;
};

}  // namespace game
