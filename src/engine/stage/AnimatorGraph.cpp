/*
 * Lists the fields of an animator graph, its layers and their states by name.
 */
#include "engine/stage/AnimatorGraph.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE_MEMBERS(AnimatorGraph::State, name, clip, speed, number, blend)
DESCRIBE_MEMBERS(AnimatorGraph::Layer, name, weight, states)
DESCRIBE_MEMBERS(AnimatorGraph, layers, parameters)

}  // namespace engine
