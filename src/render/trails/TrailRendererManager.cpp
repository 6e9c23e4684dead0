/*
 * Lends trail renderers from three idle lists, one for each trail length. The lists are filled on
 * creation; a loan takes the first idle renderer, or makes one if the list is empty. _ActiveTrails
 * remembers the list of each lent renderer, so that a return finds its way back without being told
 * the length.
 */
#include "render/trails/TrailRendererManager.h"

#include "engine/base/Describe.h"
#include "shell/pools/PoolSingleton.h"

namespace game {

DESCRIBE_MEMBERS(TrailRendererManager)

constexpr int kVertSizeMap[] = {500, 750, 1000};
// Bounds the idle renderers, not the loans: with both Medium ones lent, a third is made on demand,
// and when all three come back the last is destroyed.
constexpr size_t kCapacity[] = {1, 2, 1};

TrailRendererManager* TrailRendererManager::Instance() {
    return GetPoolSingleton<TrailRendererManager>();
}

void TrailRendererManager::OnCreated() {
    parent = &SceneObject::Create("TrailManagerPool", &GetSceneObject());
    for (size_t length = 0; length < _TrailPool.size(); ++length) {
        while (_TrailPool[length].size() < kCapacity[length]) _TrailPool[length].push_back(MakeRenderer(length));
    }
}

std::shared_ptr<TrailRenderer> TrailRendererManager::MakeRenderer(size_t length) const {
    return std::make_shared<TrailRenderer>(kVertSizeMap[length], *parent);
}

std::shared_ptr<TrailRenderer> TrailRendererManager::GetTrailRenderer(eTRAIL_LENGTH length) {
    // A length beyond the last list is served from the last one.
    const size_t index = std::min(size_t(length), _TrailPool.size() - 1);
    auto& idle = _TrailPool[index];
    if (idle.empty()) idle.push_back(MakeRenderer(index));
    const auto renderer = idle.front();
    idle.erase(idle.begin());
    _ActiveTrails[renderer] = index;
    return renderer;
}

void TrailRendererManager::ReturnTrailRenderer(const std::shared_ptr<TrailRenderer>& renderer) {
    const auto lent = _ActiveTrails.extract(renderer);
    if (!lent) return;
    auto& idle = _TrailPool[lent.mapped()];
    if (idle.size() < kCapacity[lent.mapped()]) idle.push_back(renderer);
    else renderer->DestroyTrail();
}

}  // namespace game
