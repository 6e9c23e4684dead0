/*
 * Creates and replays the particle effects of the equipment screens, fades their lines and plays
 * their sounds. Restart creates an effect once and reuses it, whereas Spawn makes a new copy on
 * each call and puts it under the object that ParticleFXContainer registers when it starts. What
 * has to last between calls, such as an effect's instance or the last item heard, belongs to the
 * caller and is passed by reference.
 */
#include "features/equipment/EquipmentEffects.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/text/Format.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/ui/motion/TweenKinds.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookupDragDrop.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/boot/GameEngine.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ParticleFXContainer)

Ref<SceneObject>& ParticleFXContainer::instance() {
    static Global<Ref<SceneObject>> container;
    return *container;
}

void EquipmentEffects::Restart(SceneObject& host, const SceneObject* effect, Ref<SceneObject>& instance) {
    if (!instance && effect) instance = &UIStack::AddVFX(host, *effect);
    // The host is switched off and on before the particles are played, so it ends up active even
    // if it was hidden.
    host.SetActive(false);
    host.SetActive(true);
    for (auto* particles : host.GetAllBelow<ParticleSystem>()) particles->Play(false);
}

void EquipmentEffects::ShowMark(const SceneObject* instance, int number, bool isShown) {
    const auto firstChild = [](const SceneObject* object) -> const SceneObject* {
        if (!object) return nullptr;
        for (const SceneObject* child : object->GetChildren()) return child;
        return nullptr;
    };
    // The marks are children of the first child of the instance's first child. A null at any step
    // is passed on, so a missing effect is ignored.
    const SceneObject* marks = firstChild(firstChild(instance));
    if (SceneObject* mark = marks ? marks->FindPath(Format("pos{0}", number)) : nullptr) mark->SetActive(isShown);
}

void EquipmentEffects::MoveToUILayer(SceneObject& host) {
    for (auto* particles : host.GetAllBelow<ParticleSystem>(Search::All))
        particles->GetSceneObject().SetLayer(GameEngine::uiLayer());
}

SceneObject* EquipmentEffects::Spawn(const SceneObject* effect, const Vec3& position) {
    if (!effect) {
        Debug::LogWarning(
            "[UIBindableItemDataLookupDragVFX]SpawnVFX: Can't spawn the given VFX, cause it's not defined!");
        return nullptr;
    }
    const Ref container = ParticleFXContainer::instance();
    SceneObject& copy = container ? UIStack::AddVFX(*container, *effect) : UIStack::AddVFXEX(*effect, position);
    // AddVFX isn't given the position, so it is set here for both ways of creating the copy.
    copy.SetPosition(position);
    return &copy;
}

Path EquipmentEffects::MakeCurve(const Vec3& from, const Vec3& to, float side) {
    constexpr float kBend = 0.2f;
    const Vec3 way = to - from;
    // The middle point is moved sideways by 0.2, however long the way is. From (0, 0, 0) to (2, 0,
    // 0) it is (1, -0.2, 0), and with a side of -1 it is (1, 0.2, 0).
    return Path({from, from + way * 0.5f + Normalize(Vec3(way.y, -way.x, 0)) * kBend * side, to});
}

void EquipmentEffects::FadeLine(Sprite& line, bool fadesIn) {
    constexpr float kSeconds = 0.3f;
    SceneObject& object = line.GetSceneObject();
    if (!object.IsActive()) {
        // A hidden line has nothing to fade out. One that fades in starts almost transparent.
        if (!fadesIn) return;
        object.SetActive(true);
        line.SetAlpha(0.01f);
    }
    const float target = fadesIn ? 1 : 0;
    const auto* running = object.Get<TweenAlpha>();
    // A fade that is already heading for this target goes on, so repeated calls don't restart it.
    if (running && running->IsEnabled() && running->to == target) return;
    // The time shrinks with the distance left: from an opacity of 0.4 to 1 it is 0.6 * 0.3 = 0.18
    // seconds.
    auto& fade = TweenAlpha::Begin(object, std::abs(target - line.GetAlpha()) * kSeconds, target);
    // A handler left from an earlier fade-out would hide the line at the end of a fade-in.
    fade.onFinished.Clear();
    if (!fadesIn) fade.onFinished.Add(&object, [&object] { object.SetActive(false); });
}

void EquipmentEffects::ClearDragCopies() {
    if (auto* container = UIBindableItemDataLookupDragDropContainer::Instance()) container->ClearChildren();
}

void EquipmentEffects::PostSound(const std::string& name) {
    if (!name.empty()) CorvaneAudio::PostEvent(name);
}

void EquipmentEffects::PostSelectionSound(std::string& last, const std::string& now, const std::string& select,
                                          const std::string& unselect, const std::string& swap) {
    if (now == last) return;
    // From nothing to an item plays `select`, from an item to nothing `unselect`, and from one
    // item to another `swap`.
    PostSound(last.empty() ? select : now.empty() ? unselect : swap);
    last = now;
}

}  // namespace game
