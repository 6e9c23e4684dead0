#pragma once

#include "engine/assets/Asset.h"
#include "shell/util/objects/BaseComponent.h"

#include <string>
#include <vector>

/// Small classes for developers and their scenes. The game's rules use none of them.
namespace game {

struct ServerConfiguration {
    std::string m_name;
    std::string m_address;
};

class BaseCommand {
public:
    virtual ~BaseCommand() = default;
    virtual void Execute() = 0;
};

/// Keeps assets loaded by referring to them.
class ExplicitReferences : public Component {
    DESCRIBE(ExplicitReferences, Component)
public:
    std::vector<Ref<Asset>> gameFonts;
};

/// Lists the bones of its object's skinned mesh, to be looked at in a debugger.
class ShowSkinnedMRBones : public Component {
    DESCRIBE(ShowSkinnedMRBones, Component)
public:
    std::vector<Ref<SceneObject>> bones;
    int subMeshCount = 0;

    void OnStarted() override;
};

// Markers that templates may carry. They have no behaviour.

class DebugHandler : public Component {
    DESCRIBE(DebugHandler, Component)
};
class DebugPerformance : public Component {
    DESCRIBE(DebugPerformance, Component)
};
class QuestDebugComponent : public BaseComponent {
    DESCRIBE(QuestDebugComponent, BaseComponent)
};

}  // namespace game
