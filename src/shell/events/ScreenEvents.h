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
    /// Behind the screens that already wait.
    bool queue = false;
    /// Whoever has the view sets it.
    mutable bool isAnswered = false;
};
struct CloseMenu : GameEvent {
    std::string menuName;
};
struct PreloadMenu : GameEvent {
    std::string menuName;
    /// Whoever has the view sets it.
    mutable bool isAnswered = false;
};

/// The main screen's menu comes back, or makes room for something like a talk.
struct ShowMainMenu : GameEvent {};
struct HideMainMenu : GameEvent {};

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
