/*
 * Holds one path request and answers it through the delegate when Finish runs.
 */
#include "engine/navigation/PathRequester.h"

#include "engine/base/Describe.h"
#include "engine/navigation/NavigationRoot.h"

namespace engine {

DESCRIBE_MEMBERS(PathRequester, obstaclePadding)

void PathRequester::Finish() {
    if (!pending) return;
    const auto [from, to] = *pending;
    // Cleared before the delivery, so that a listener may call StartPath for its next path without
    // losing it.
    pending.reset();
    const NavigationRoot* root = NavigationRoot::Active();
    const RecastGraph* graph = root ? root->GetGraph() : nullptr;
    onPathComplete(graph ? graph->FindPath(from, to, obstaclePadding) : NavPath());
}

}  // namespace engine
