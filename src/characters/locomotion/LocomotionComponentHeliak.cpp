/*
 * Sets up the NavAgent that the component works through: Initialize finds or adds it on the same
 * object, fills in its settings and keeps the reference.
 */
#include "characters/locomotion/LocomotionComponentHeliak.h"

#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE_MEMBERS(LocomotionComponentHeliak, arrivalThreshold)

void LocomotionComponentHeliak::Initialize() {
    auto& agent = GetSceneObject().GetOrAdd<NavAgent>();
    // The speed is not set here, so the agent keeps its own until SetMaxSpeed is called.
    agent.angularSpeed = 1000;
    agent.radius = 1;
    agent.acceleration = 1000;
    agent.height = 2;
    agent.autoBraking = true;
    agent.autoRepath = true;
    agent.autoTraverseLinks = true;
    agent.baseOffset = 0;
    agent.avoidance = AvoidanceQuality::High;
    agent.areaMask = 0x00FFFFFF;
    navMeshAgent = &agent;
}

}  // namespace game
