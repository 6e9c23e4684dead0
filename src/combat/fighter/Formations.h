#pragma once

#include "combat/CombatLogic.h"
#include "engine/scene/SceneObject.h"

namespace game {

class Combatant;

/// The centre of the combat stage. Its descendants are the anchors of the fighters: "OpponentSide/3/2" is the second
/// place in the opponents' formation "3". Lookups log an error and give null for what is missing.
class Formations : public Component {
    DESCRIBE(Formations, Component)
public:
    /// A template with formations "1" to "9" for both sides. The player's side stands at -z and faces +z.
    static constexpr const char* kStandIn = "StandIns/Formations";

    /// Found by name unless the scene sets them.
    Ref<SceneObject> m_PlayerSide;
    Ref<SceneObject> m_OpponentSide;

    /// The enabled one, or null.
    static Formations* Instance();

    SceneObject* GetTeamTransform(FormationSide side);
    SceneObject* GetFormationTransform(FormationSide side, const std::string& formation_name);
    SceneObject* GetPositionTransform(FormationSide side, const std::string& formation_name,
                                      const std::string& position_name);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    SceneObject* FindSide(Ref<SceneObject>& node, const char* name, const char* label) const;
};

/// Sorts fighters by their distance from a point, the nearest first.
struct CombatantDistanceComparer {
    Vec3 mPosition{0};

    bool operator()(const Combatant* x, const Combatant* y) const;
};

}  // namespace game
