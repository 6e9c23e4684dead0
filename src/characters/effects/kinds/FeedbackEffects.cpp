/*
 * Gives players feedback through sound, camera shake and a colour tint, each as an effect of its
 * own. They follow the same course: Start finds what to act on, Stop ends or undoes it with what
 * was kept from the start, and Reset clears that for the next run. The sound can also be played
 * once without Start and Stop. The tint is the only one that works in every update, and the only
 * one with state shared between effects, the table of original colours.
 */
#include "characters/effects/kinds/FeedbackEffects.h"

#include "characters/cameras/CameraBase.h"
#include "characters/control/CharacterComponent.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/effects/EffectObjects.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/pools/FXPoolable.h"
#include "shell/pools/ObjectManager.h"

namespace game {

DESCRIBE_MEMBERS(EffectAudioEventModel, startEvent, isGendered, maleEvent, femaleEvent, audioPosition)
DESCRIBE_MEMBERS(EffectCameraShakeModel, localOnly, intensity)
DESCRIBE_MEMBERS(EffectColorChangeModel, color, transitionTime)

// Sound

constexpr const char* kAudioLocator = "AudioLocator";

class EffectAudioEvent : public EffectOf<EffectAudioEventModel> {
    void Initialize(SceneObject* owner, const EffectModel& model, EffectContext& context) override {
        Effect::Initialize(owner, model, context);
        // The player may be gone when the sound ends.
        event = ChooseEvent();
    }
    void Start() override {
        // The locator stands in for a missing target as the emitter, so it must be placed before
        // Post looks for one.
        if (!Context().Target) PlaceLocator(Context().TargetPosition);
        Post();
    }
    void Stop() override {
        // Stopped before the locator goes back, because the stop is posted on the same emitter as
        // the start.
        Post(false);
        EffectObjects::ReturnToPool(locator);
    }
    void ApplyToTarget(SceneObject&) override { Post(); }
    void ApplyAtPosition(const Vec3& position) override {
        PlaceLocator(position);
        Post();
        EffectObjects::ReturnToPool(locator);
    }
    void Reset() override {
        Effect::Reset();
        // A locator kept from an earlier run is back in the pool and may serve another sound.
        locator = nullptr;
    }

    void PlaceLocator(const Vec3& position) {
        if (Parameters().audioPosition == eAudioPosition::Target)
            locator = ObjectManager::GetNext(kAudioLocator, position);
    }

    eSoundEvent ChooseEvent() const {
        const auto* player = Parameters().isGendered && Owner() ? Owner()->Get<PlayerController>() : nullptr;
        // Also taken for owners that aren't players, even if the event is gendered.
        if (!player) return Parameters().startEvent;
        return player->Gender() == eGender::Male ? Parameters().maleEvent : Parameters().femaleEvent;
    }

    SceneObject* FindEmitter() const {
        switch (Parameters().audioPosition) {
            case eAudioPosition::Source: return Context().Source.Get();
            case eAudioPosition::Target: return Context().Target ? Context().Target.Get() : locator.Get();
            default: return nullptr;
        }
    }

    /// A muted chain doesn't start the sound, but still stops it.
    void Post(bool play = true) {
        if (event == eSoundEvent::None || (play && Context().Muted)) return;
        CorvaneAudio::PostEvent(event, play, FindEmitter());
    }

    eSoundEvent event = eSoundEvent::None;
    Ref<SceneObject> locator;
};

EffectModelAttribute EffectAudioEventModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectAudioEvent, IEffectReceiverComponent>(
        "Audio Event", "Send audio event(s) to trigger music and SFX", "B22222");
}

void EffectAudioEventModel::Preload() {
    ObjectManager::Preload(kAudioLocator);
    EffectModel::Preload();
}

// Camera

class EffectCameraShake : public EffectOf<EffectCameraShakeModel> {
    void Start() override {
        if (Parameters().localOnly && !PlayerManager::IsLocalPlayer(Owner())) return;
        const Camera* eye = Camera::GetMain();
        // Kept so that Stop ends the shake on the camera that started it, even if another has
        // become the main one. It stays null if the shake is for the local player only and the
        // owner is someone else.
        camera = eye ? eye->GetSceneObject().Get<CameraBase>() : nullptr;
        if (camera) camera->StartShake(Parameters().intensity, Parameters().duration);
    }
    void Stop() override {
        if (camera) camera->EndShake();
    }
    void Reset() override {
        Effect::Reset();
        camera = nullptr;
    }

    Ref<CameraBase> camera;
};

EffectModelAttribute EffectCameraShakeModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectCameraShake, IEffectReceiverComponent>(
        "Camera Shake", "Shake the camera for a certain duration.", "F5DC4E");
}

// Colour

/// The colours that materials had when they were first tinted, by their names. Effects that overlap or follow each
/// other all go back to these.
static Global<std::map<std::string, Colour>> originalColours;

static std::string NameOfShared(const Material& material) {
    // Collect stores colours under the shared material's name, while Stop looks them up by the
    // name of the renderer's own material. Without the suffix both give one key: "Skin (Instance)"
    // becomes "Skin".
    return Replace(material.GetName(), " (Instance)", "");
}

class EffectColorChange : public EffectOf<EffectColorChangeModel> {
    void Start() override {
        if (!Context().Target) return;
        for (SceneObject* child : Context().Target->GetChildren()) {
            if (child->GetTag() == "CharacterMesh") Collect(*child);
        }
        transitionTime = Parameters().transitionTime;
        // Two full fades wouldn't fit, so they share the time: a duration of 1 with a transition
        // of 0.8 gives two fades of 0.5.
        if (Parameters().duration < 2 * transitionTime) transitionTime = Parameters().duration / 2;
    }

    void UpdateEffect() override {
        totalTime += GetClock().delta;
        const Colour colour = Lerp(Colour::white, Parameters().color, GetStrength());
        for (const Ref<Renderer>& renderer : affected) {
            if (Material* material = renderer ? renderer->GetMaterial() : nullptr) material->SetColour(colour);
        }
    }

    void Stop() override {
        for (const Ref<Renderer>& renderer : affected) {
            Material* material = renderer ? renderer->GetMaterial() : nullptr;
            // A missing material is treated like an unknown name, so the next line touches only
            // materials that exist and have a stored colour.
            const auto original = material ? originalColours->find(NameOfShared(*material)) : originalColours->end();
            if (original != originalColours->end()) material->SetColour(original->second);
        }
    }

    void Reset() override {
        Effect::Reset();
        affected.clear();
        // GetStrength counts from 0, so a reused effect would otherwise begin in the middle of its
        // fades or past them.
        totalTime = 0;
    }

    /// 1 between the two fades.
    float GetStrength() const {
        const float duration = Parameters().duration;
        // Without fades the tint is full at once; this also keeps the divisions below from
        // dividing by zero.
        if (transitionTime <= 0) return 1;
        if (totalTime <= transitionTime) return totalTime / transitionTime;
        if (totalTime < duration - transitionTime) return 1;
        // With a duration of 3 and fades of 0.5, time 2.75 gives 0.25 / 0.5 = 0.5. The clamp
        // covers an update that comes after the end.
        return std::clamp((duration - totalTime) / transitionTime, 0.f, 1.f);
    }

    /// Particles that are attached to the body keep their colours.
    void Collect(SceneObject& part) {
        // This skips everything below the part as well.
        if (part.Get<FXPoolable>()) return;
        auto* renderer = part.Get<Renderer>();
        const Material* shared =
            renderer && !renderer->sharedMaterials.empty() ? renderer->sharedMaterials.front().Get() : nullptr;
        if (shared) {
            affected.emplace_back(renderer);
            // An existing entry is left alone by emplace, so a colour that is already tinted can't
            // replace the first one stored.
            originalColours->emplace(NameOfShared(*shared), shared->GetColour());
        }
        // The tag is only checked on the target's direct children; the parts below them are taken
        // whatever their tag.
        for (SceneObject* child : part.GetChildren()) Collect(*child);
    }

    std::vector<Ref<Renderer>> affected;
    float totalTime = 0;
    float transitionTime = 0;
};

EffectModelAttribute EffectColorChangeModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectColorChange, CharacterComponent>(
        "Color Change", "Changes the character to a specified color.", "A52A2A");
}

}  // namespace game
