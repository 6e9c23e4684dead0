/*
 * Finds the anchors of the fighters by name, going from side to formation to position, and orders
 * fighters by distance. Each lookup starts from the result of the one above it and hands null on,
 * so a missing object is logged at its own level and again at those below.
 */
#include "combat/fighter/Formations.h"

#include "combat/fighter/Combatant.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"

namespace game {

DESCRIBE_MEMBERS(Formations, m_PlayerSide, m_OpponentSide)

static Global<Ref<Formations>> singleInstance;

Formations* Formations::Instance() {
    return singleInstance->Get();
}

// The component enabled last replaces an earlier one.
void Formations::OnEnabled() {
    *singleInstance = this;
}

void Formations::OnDisabled() {
    *singleInstance = nullptr;
}

// The node is a reference to the member, so a side that is found is kept for later calls, while a
// failed search is repeated next time.
SceneObject* Formations::FindSide(Ref<SceneObject>& node, const char* name, const char* label) const {
    if (!node) node = GetSceneObject().FindPath(name);
    if (!node) QZ::Debug::LogError("Failed to find formations team transform {0}", label);
    return node.Get();
}

SceneObject* Formations::GetTeamTransform(FormationSide side) {
    switch (side) {
        case FormationSide::PlayerOrChallenger: return FindSide(m_PlayerSide, "PlayerOrChallengerSide", "PlayerSide");
        case FormationSide::Opponent: return FindSide(m_OpponentSide, "OpponentSide", "OpponentSide");
    }
    return nullptr;
}

// An empty name counts as missing and never reaches FindPath.
static SceneObject* FindBelow(const SceneObject* node, const std::string& path) {
    return node && !path.empty() ? node->FindPath(path) : nullptr;
}

SceneObject* Formations::GetFormationTransform(FormationSide side, const std::string& formation_name) {
    SceneObject* formation = FindBelow(GetTeamTransform(side), formation_name);
    if (!formation) QZ::Debug::LogError("Failed to find formation {0} - {1}", ToText(side), formation_name);
    return formation;
}

SceneObject* Formations::GetPositionTransform(FormationSide side, const std::string& formation_name,
                                              const std::string& position_name) {
    SceneObject* position = FindBelow(GetFormationTransform(side, formation_name), position_name);
    if (!position)
        QZ::Debug::LogError("Failed to find position {0} - {1} - {2}", ToText(side), formation_name, position_name);
    return position;
}

// The strict comparison puts neither of two equally distant fighters first, as standard sorting
// requires. Both pointers must be non-null.
bool CombatantDistanceComparer::operator()(const Combatant* x, const Combatant* y) const {
    return glm::distance(x->GetSceneObject().GetPosition(), mPosition) <
           glm::distance(y->GetSceneObject().GetPosition(), mPosition);
}

}  // namespace game
