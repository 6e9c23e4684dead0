/*
 * Hands out copies of one effect and takes them back for reuse. Use moves a copy from _ready to
 * _active and shows it, and Recycle stops, clears and hides it, puts it back below the home object
 * and returns it to _ready. Update and UpdateDelayed recycle what has finished, the latter only
 * after noting it in _finished on an earlier call. Entries turn null when something else destroys
 * a copy, so Use and both updates start by dropping those.
 */
#include "render/particles/PSPool.h"

#include "core/runtime/Debug.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "render/effects/AttachTransform.h"
#include "render/particles/ParticleAnimationPal.h"
#include "render/particles/VFXPerformanceControll.h"

#include <algorithm>

namespace game {

/// A looping part that emits nothing, as on weak devices, would count as alive for ever.
static bool ShowsParticles(const ParticleSystem& system) {
    return std::ranges::any_of(system.GetSceneObject().GetAllBelow<ParticleSystem>(), [](const ParticleSystem* part) {
        return part->IsAlive(false) && (part->emits || !part->GetParticles().empty());
    });
}

/// A paused effect goes on later, as those of a covered screen or a frozen move do.
static bool HasFinished(const ParticleSystem& system) {
    // A looping effect ends only by being stopped, while a one-shot also ends once no part has
    // anything to show.
    return system.IsStopped() || (!system.loops && !system.IsPaused() && !ShowsParticles(system));
}

void PSPool::Fill(const SceneObject& prefab, int count, SceneObject& home) {
    _name = prefab.GetName();
    _template = &prefab;
    _home = &home;
    for (int i = 0; i < count; ++i) AddCopy(prefab);
}

void PSPool::AddCopy(const SceneObject& source) {
    SceneObject& copy = Clone(source, _home.Get());
    auto* system = copy.Get<ParticleSystem>();
    // The quality level may have no place for the effect, which then destroys itself.
    if (!system || copy.IsDoomed()) return;
    copy.SetName(_name);
    AttachTransform::Detach(copy);
    if (copy.FindPath("HD")) copy.GetOrAdd<VFXPerformanceControll>();
    ParticleAnimationPal::Bind(copy);
    copy.SetActive(false);
    // From now on only its users start it.
    for (auto* each : copy.GetAllBelow<ParticleSystem>(Search::All)) each->playsWhenShown = false;
    system->Stop();
    system->Clear();
    _ready.push_back(system);
}

ParticleSystem* PSPool::Use() {
    DropDestroyed();
    if (_ready.empty() && _template) AddCopy(*_template);
    // The template goes with its bundle.
    else if (_ready.empty() && !_active.empty()) AddCopy(_active.front()->GetSceneObject());
    if (_ready.empty()) return nullptr;
    ParticleSystem* system = _ready.back().Get();
    _ready.pop_back();
    _active.push_back(system);
    system->GetSceneObject().SetActive(true);
    return system;
}

void PSPool::Recycle(ParticleSystem& system) {
    SceneObject& object = system.GetSceneObject();
    // A note left in _finished would outlive this use of the copy and carry over to the next.
    std::erase(_finished, &system);
    // A copy that is not in use is ignored, so recycling twice can't put it in _ready twice.
    if (!std::erase(_active, &system) || object.IsDoomed()) return;
    AttachTransform::Detach(object);
    system.Stop();
    system.Clear();
    object.SetActive(false);
    object.SetParent(_home.Get());
    _ready.push_back(&system);
}

void PSPool::RecycleAll() {
    // Recycle erases from _active, so the loop runs over a copy of the list.
    for (const auto& system : std::vector(_active)) {
        if (system) Recycle(*system);
    }
    _active.clear();
}

void PSPool::Update() {
    DropDestroyed();
    for (const auto& system : std::vector(_active)) {
        if (system && HasFinished(*system)) Recycle(*system);
    }
}

void PSPool::UpdateDelayed() {
    DropDestroyed();
    // An effect that call 5 first sees as finished goes back on call 6, unless its user has
    // started it again by then.
    for (const auto& system : std::exchange(_finished, {})) {
        if (system && HasFinished(*system)) Recycle(*system);
    }
    for (const auto& system : _active) {
        if (system && HasFinished(*system)) _finished.push_back(system);
    }
}

void PSPool::DropDestroyed() {
    for (int i = 0; i < int(_active.size()); ++i) {
        if (!_active[i]) QZ::Debug::LogWarning("PSPool.Update: active list found null, i = {0}name = {1}", i, _name);
    }
    std::erase(_active, nullptr);
    std::erase(_ready, nullptr);
}

void PSPool::Clean() {
    // This moves the copies in use to _ready, so that the loop below destroys them too.
    Retire();
    for (const auto& system : std::exchange(_ready, {})) {
        if (system) Destroy(&system->GetSceneObject());
    }
    _template = nullptr;
}

}  // namespace game
