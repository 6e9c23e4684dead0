/*
 * Flies the picture of an item to its destination and cleans up after it. FlyItem() blocks input,
 * adds the effects and starts a straight or bent motion; its end, reached or cancelled, unblocks
 * input, lands the picture and calls onArrived. Landing either destroys the picture after a delay
 * or, while pictures are kept, remembers it until SetNeedPendingDestroy(false). That state is
 * global and so shared by all flights.
 */
#include "playerdata/widgets/slots/ItemFlight.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/ui/motion/Motion.h"
#include "engine/ui/motion/Path.h"
#include "engine/ui/widgets/Panel.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookupDragDrop.h"

#include <algorithm>

namespace game {

namespace {

struct ArrivedItems {
    bool areKept = false;
    // Set only while pictures are kept, and cleared when that ends.
    Ref<SceneObject> last;
};
Global<ArrivedItems> arrived;

// No particle outlives the fade: one with 1.5 seconds left is cut to 0.22, and one with 0.1 keeps
// it.
void FadeOut(SceneObject& picture) {
    constexpr float kSeconds = 0.22f;
    for (auto* particles : picture.GetAllBelow<ParticleSystem>()) {
        particles->Stop(false);
        for (Particle& particle : particles->EditParticles())
            particle.remainingLifetime = std::min(particle.remainingLifetime, kSeconds);
    }
}

void Land(SceneObject& picture, const SceneObject* destination) {
    // A cancelled flight may end anywhere on its way, so the picture is put in its place here.
    if (destination) picture.SetPosition(destination->GetPosition());
    FadeOut(picture);
    // A kept picture stays visible and loses only its effects.
    if (arrived->areKept) {
        arrived->last = &picture;
        return;
    }
    // The picture vanishes at once, but its object must live on until the particles have faded.
    for (auto* rectangle : picture.GetAllBelow<Rectangle>()) rectangle->SetAlpha(0);
    constexpr float kUntilEffectsEnd = 0.5f;
    Destroy(&picture, kUntilEffectsEnd);
}

}  // namespace

// Puts a copy of the effect at the parent's origin, unturned and at scale 1. Returns null without
// an effect.
SceneObject* SpawnUIVFX_NOScale(const SceneObject* effect, SceneObject& parent) {
    if (!effect) {
        QZ::Debug::LogWarning(
            "[UIBindableItemDataLookupDragVFX]SpawnVFX: Can't spawn the given VFX, cause it's not defined!");
        return nullptr;
    }
    SceneObject& object = Clone(*effect, &parent);
    object.SetLocalPosition(Vec3(0));
    object.SetLocalRotation(Quat(1, 0, 0, 0));
    object.SetLocalScale(Vec3(1));
    return &object;
}

SceneObject* SpawnUIVFX(const SceneObject* effect, SceneObject& parent) {
    SceneObject* object = SpawnUIVFX_NOScale(effect, parent);
    if (!object) return nullptr;
    // Effects are modelled in world units, which are much larger than those of the UI.
    constexpr float kScale = 768;
    object->SetLocalPosition({0, 0, -1});
    object->SetLocalScale({kScale, kScale, 0});
    const auto* container = UIBindableItemDataLookupDragDropContainer::Instance();
    // Without a container or its panel, the renderers keep their own order.
    const auto* panel = container ? container->GetSceneObject().Get<Panel>() : nullptr;
    for (auto* renderer : object->GetAllBelow<Renderer>(Search::All)) {
        if (panel) renderer->sortingOrder = panel->sortingOrder;
    }
    return object;
}

void FlyItem(SceneObject& picture, SceneObject& destination, const ItemFlight& flight) {
    // The references are checked at the end because either object may be gone by then. onArrived
    // is copied, as the flight parameter may not outlive this call, and it runs even without a
    // picture.
    const Delegate<void()> end = [picture = Ref(&picture), destination = Ref(&destination),
                                  onArrived = flight.onArrived] {
        GetWidgetHooks().unblockInput(InputBlockReason::BINDABLE_ITEM_FLY_ANIM);
        if (picture) Land(*picture, destination.Get());
        onArrived();
    };
    SpawnUIVFX(flight.backgroundVFX.Get(), picture);

    // In the world, the screen is two units high.
    constexpr float kShortWaySquared = 0.4f;
    const Vec3 from = picture.GetPosition();
    const Vec3 to = destination.GetPosition();
    const Vec3 way = to - from;
    const auto block = [](float seconds) {
        GetWidgetHooks().blockInput(InputBlockReason::BINDABLE_ITEM_FLY_ANIM, seconds);
    };
    // Comparing squares saves the root: a way of 0.6 (0.36) is short, one of 0.7 (0.49) is long.
    if (glm::dot(way, way) <= kShortWaySquared) {
        block(0.2f);
        // Cancelling runs the same end, or input would stay blocked and the move unfinished.
        MoveTo(picture, to, {.seconds = 0.1f, .ease = Ease::InSine, .onFinished = end, .onCancelled = end});
        return;
    }
    SpawnUIVFX(flight.trailVFX.Get(), picture);
    block(0.6f);
    constexpr float kBend = 0.2f;
    // Turns the way a quarter to the right: (0, 1) becomes (1, 0). From (0, 0) to (0, 1), the
    // middle point of the path is then (0.2, 0.5).
    const Vec3 aside = Normalize(Vec3(way.y, -way.x, 0));
    const Path path({from, from + way * 0.5f + aside * kBend, to});
    MoveAlong(picture, path, {.seconds = flight.seconds, .ease = Ease::InSine, .onFinished = end, .onCancelled = end});
}

void SetNeedPendingDestroy(bool value) {
    // Only the change from true to false removes the kept picture; repeated calls with the same
    // value do nothing more.
    const bool hasEnded = arrived->areKept && !value;
    arrived->areKept = value;
    if (!hasEnded) return;
    constexpr float kSeconds = 0.2f;
    if (arrived->last) Destroy(arrived->last.Get(), kSeconds);
    arrived->last = nullptr;
}

bool NeedPendingDestroy() {
    return arrived->areKept;
}

}  // namespace game
