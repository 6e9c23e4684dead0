/*
 * Plays the tracks of a timeline: each becomes an instance that saves a value, changes it as time
 * passes and can put it back. A GroupInstance finds its object, then sorts its tracks, creates
 * their instances and saves their state, all in its constructor; Update and Restore pass the later
 * calls on. Blendable tracks share one Update, which finds the key frames around the time and
 * hands their data to Apply with a weight. Camera groups have to be set up before the director's,
 * and that before image effects, since each looks for the cameras of the earlier ones during
 * construction.
 */
#include "scripting/directors/Tracks.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/frame/Clock.h"
#include "scripting/directors/Component.h"

#include <algorithm>
#include <array>
#include <map>

namespace QZ::Director {

std::vector<Ref<Component>>& DirectorInformation::LocalToWorldDirectors() {
    static Global<std::vector<Ref<Component>>> directors;
    return *directors;
}

// The search uses the whole part of the time, and the blend uses all of it. With key frames at 10
// and 20, a time of 12.5 finds these two and gives t = 0.25.
void BlendableTrackInstance::Update(float frameTime) {
    // The key frames before and after the time. After the last one, its value is kept.
    const auto to = std::ranges::upper_bound(track.frames, int32_t(frameTime), {}, &KeyFrame::frame);
    // Before the first key frame nothing is applied, so the target keeps the value it had.
    if (to == track.frames.begin()) return;
    const KeyFrame& from = *(to - 1);
    if (to == track.frames.end()) return Apply(0, from.data, from.data);
    // The divisor is at least 1, since one key frame lies at or before the whole position and the
    // other after it. The clamp is for negative times, which the cast rounds towards zero: -0.5
    // finds a key frame at 0 and would give a negative t.
    const float t = Clamp01((frameTime - float(from.frame)) / float(to->frame - from.frame));
    Apply(Blend(from.mode, t), from.data, to->data);
}

namespace {

/// Fires each event once, also when a long frame has passed several.
class EventTrackInstance : public TrackInstance {
public:
    using TrackInstance::TrackInstance;

    void Update(float frameTime) override {
        // The index only moves forward, so a time that jumps back doesn't fire events again. This
        // relies on the key frames being sorted.
        while (next < track.frames.size() && track.frames[next].frame <= int32_t(frameTime)) {
            const KeyFrame& keyFrame = track.frames[next++];
            // Key frames at negative positions are passed over without firing. The index has
            // already moved on, so an event isn't repeated even if firing it fails.
            if (keyFrame.frame >= 0) timeline.FireEvent(keyFrame.data.Get<std::string>());
        }
    }

private:
    size_t next = 0;
};

/// Moves an object. A camera with the name "Director Camera" can start at the player's position.
class TransformTrackInstance : public BlendableTrackInstance {
public:
    using BlendableTrackInstance::BlendableTrackInstance;

    void SaveState() override {
        if (target) state = QuatPos::FromTransform(*target, track.space);
    }
    void RestoreState() override {
        if (target) state.Apply(*target, track.space);
    }

protected:
    void Apply(float blend, const KeyFrameData& from, const KeyFrameData& to) override {
        // Returning before the flag is cleared puts off the placement at the player until the
        // first update that isn't paused.
        if (timeline.IsPaused() || !target) return;
        // This has to come before the pose is applied, because it can change both the parent and
        // the space that the next line uses.
        if (std::exchange(isFirst, false) && target->GetName() == "Director Camera") PlaceAtPlayer();
        QuatPos::Lerp(from.Get<QuatPos>(), to.Get<QuatPos>(), blend).Apply(*target, track.space);
    }

private:
    static constexpr std::string_view kLocator = "localToWorldLocator";

    /// The first object at the player's locator that isn't a camera.
    static SceneObject* FindPlayer() {
        const SceneObject* locator = SceneObject::FindInScene("LOCATOR_PLAYER");
        if (!locator) return nullptr;
        for (SceneObject* child : locator->GetChildren()) {
            if (!child->Get<Camera>()) return child;
        }
        return nullptr;
    }

    // For a LocalToWorld track, moves a locator to the starting place, hangs the camera below it
    // with a zero pose, and lets the key frames count from there. Other tracks only take the
    // camera back from a locator that was left over.
    void PlaceAtPlayer() {
        SceneObject* player = FindPlayer();
        SceneObject* parent = target->GetParent();
        if (track.space != SpaceType::LocalToWorld) {
            // An earlier timeline has left the camera at its own position.
            if (player && parent && parent->GetName() == kLocator) target->SetParent(player);
            return;
        }
        auto& directors = DirectorInformation::LocalToWorldDirectors();
        if (std::ranges::find(directors, &timeline) == directors.end()) directors.push_back(&timeline);

        SceneObject* locator = SceneObject::FindInScene(kLocator);
        if (!locator) locator = &SceneObject::Create(std::string(kLocator));
        // A parent of the camera's own decides the place; without one, or if it is the locator
        // already, the player does. If there is no player either, the locator stays where it is.
        const SceneObject* place = parent && parent != locator ? parent : player;
        if (place) {
            locator->SetPosition(place->GetPosition());
            locator->SetAngles(place->GetAngles());
        }
        if (parent != locator) target->SetParent(locator);
        // The local pose is cleared after the change of parent, since it is relative to the new
        // one.
        target->SetLocalPosition(Vec3(0));
        target->SetLocalAngles(Vec3(0));
        // From here on the key frames are relative to the locator. QuatPos::Apply writes nothing
        // for LocalToWorld, so without this the camera would stay at its start.
        track.space = SpaceType::Local;
    }

    QuatPos state;
    bool isFirst = true;
};

/// Shows the timeline through a camera of its own, which cuts and blends between those of the camera groups.
class DirectorTrackInstance : public BlendableTrackInstance {
public:
    using BlendableTrackInstance::BlendableTrackInstance;

    void SaveState() override {
        SceneObject& object = SceneObject::Create("director_camera for " + timeline.GetName());
        object.KeepAcrossLevels();
        camera = &object.Add<Camera>();
        // The old main camera is looked up and loses its tag before the new camera gets it, so
        // these two don't carry the tag at the same time.
        TakeOverMainCamera();
        object.SetTag("MainCamera");

        // Finds only the groups that the component lists by now, which is why camera groups are
        // sorted before the director's.
        for (const auto& instance : timeline.GetInstances()) {
            const SceneObject* place = instance->GetTarget();
            Camera* eye = place && instance->GetGroup().type == GroupType::Camera ? place->Get<Camera>() : nullptr;
            if (!eye) continue;
            ResetView(*eye);
            // Ids given by AddGroup start at 1, which leaves 0 free for the main camera.
            cameras[instance->GetGroup().id] = eye;
        }
        // FindTarget hands this object to the image effect groups, so it has to be set before they
        // are constructed.
        timeline.SetDirectorCamera(&object);
    }

    void RestoreState() override {
        // Destroyed at once and not later, so that the director's camera is gone before the main
        // camera is enabled and tagged again.
        if (camera) DestroyNow(&camera->GetSceneObject());
        timeline.SetDirectorCamera(nullptr);
        if (!main) return;
        main->SetEnabled(true);
        main->GetSceneObject().SetTag("MainCamera");
        ResetView(*main);
    }

protected:
    void Apply(float blend, const KeyFrameData& from, const KeyFrameData& to) override {
        if (!camera) return;
        // Both views are read anew on each update, so the picture follows cameras that their own
        // tracks are moving. There is no check for a pause, so it also follows them then.
        CameraData::Lerp(FindCamera(from), FindCamera(to), blend).Apply(*camera);
    }

private:
    /// The mask of the last main camera, since the current one may show nothing yet.
    static uint32_t& MainCullingMask() {
        static Global<uint32_t> mask;
        return *mask;
    }

    void TakeOverMainCamera() {
        main = Camera::GetMain();
        if (!main) return Debug::LogWarning("NO MAIN CAMERA!");
        Debug::Log("MainCamera:{0}", main->GetName());
        if (main->cullingMask != 0) MainCullingMask() = main->cullingMask;
        camera->cullingMask = MainCullingMask();
        camera->cullingDistances = main->cullingDistances;
        camera->clearMode = main->clearMode;
        camera->background = main->background;
        camera->skybox = main->skybox;
        main->SetEnabled(false);
        main->GetSceneObject().SetTag("");
        cameras[0] = main;
    }

    // Clears values that override what the camera works out for itself, such as the projection
    // that CameraData::Apply sets.
    static void ResetView(Camera& eye) {
        eye.projection.reset();
        eye.worldToCamera.reset();
        eye.aspect.reset();
    }

    /// If the id has no camera, the current view is kept.
    Camera& FindCamera(const KeyFrameData& data) const {
        // Data without bytes reads as 0 and so means the main camera.
        const auto found = cameras.find(data.Get<uint8_t>());
        return found != cameras.end() && found->second ? *found->second : *camera;
    }

    Ref<Camera> camera;
    Ref<Camera> main;
    std::map<int32_t, Ref<Camera>> cameras;
};

// Animates the field of view of a perspective camera. A change also reaches the director's view,
// because CameraData computes its matrix from this field.
class FOVTrackInstance : public BlendableTrackInstance {
public:
    using BlendableTrackInstance::BlendableTrackInstance;

    void SaveState() override {
        if (const Camera* camera = GetCamera()) state = camera->fieldOfView;
    }
    void RestoreState() override { SetFieldOfView(state); }

protected:
    void Apply(float blend, const KeyFrameData& from, const KeyFrameData& to) override {
        if (!timeline.IsPaused()) SetFieldOfView(Lerp(from.Get<float>(), to.Get<float>(), blend));
    }

private:
    /// The target's own, or the first one below it.
    Camera* GetCamera() const { return target ? target->GetBelow<Camera>() : nullptr; }

    void SetFieldOfView(float degrees) const {
        constexpr float kDefault = 45;
        // A zero also comes from data with too few bytes, and from a saved state if no camera was
        // found at the start. It is replaced, since a perspective matrix can't be built from an
        // angle of 0.
        if (Camera* camera = GetCamera()) camera->fieldOfView = degrees != 0 ? degrees : kDefault;
    }

    float state = 0;
};

// Animates the size of an orthographic camera. Only a camera on the target itself counts, not one
// below it as for the field of view.
class OrthographicSizeTrackInstance : public BlendableTrackInstance {
public:
    using BlendableTrackInstance::BlendableTrackInstance;

    void SaveState() override {
        if (const Camera* camera = GetCamera()) state = camera->orthographicSize;
    }
    void RestoreState() override {
        if (Camera* camera = GetCamera()) camera->orthographicSize = state;
    }

protected:
    void Apply(float blend, const KeyFrameData& from, const KeyFrameData& to) override {
        if (Camera* camera = GetCamera()) camera->orthographicSize = Lerp(from.Get<float>(), to.Get<float>(), blend);
    }

private:
    Camera* GetCamera() const { return target ? target->Get<Camera>() : nullptr; }

    float state = 0;
};

/// Slows the game down; the timeline itself goes by real time.
class TimeScaleTrackInstance : public BlendableTrackInstance {
public:
    using BlendableTrackInstance::BlendableTrackInstance;

    void SaveState() override { state = GetClock().scale; }
    void RestoreState() override { GetClock().scale = state; }

protected:
    void Apply(float blend, const KeyFrameData& from, const KeyFrameData& to) override {
        // During a pause the scale is left alone, so that a value set by other code isn't
        // overwritten on each update.
        if (!timeline.IsPaused()) GetClock().scale = Lerp(from.Get<float>(), to.Get<float>(), blend);
    }

private:
    float state = 1;
};

/// Base of the tracks for a component of the target. A missing component is added while the timeline plays.
class ComponentTrackInstance : public BlendableTrackInstance {
public:
    using BlendableTrackInstance::BlendableTrackInstance;

    void SaveState() override {
        if (!target) return Debug::LogError("Failed to get target for component enable");
        const Class* type = Class::Find(group.targetName);
        // The class must be one that can be created and is a component. Otherwise the component
        // stays null, and the tracks derived from this one do nothing.
        if (!type || !type->create || !type->Is(engine::Component::StaticClass())) return;
        for (const auto& present : target->GetComponents()) {
            // An object of a derived class counts as present too, so no second component is added
            // beside it.
            if (!present->GetClass().Is(*type)) continue;
            component = present.get();
            return;
        }
        component = &target->Add(*type);
        // Starts disabled, so that adding it shows no effect until a key frame of an
        // EnableComponent track turns it on.
        component->SetEnabled(false);
        isAdded = true;
    }
    void RestoreState() override {
        // A component that was there before the timeline is left in place; only one added by this
        // instance is removed.
        if (isAdded) Destroy(component.Get());
    }

protected:
    Ref<engine::Component> component;

private:
    bool isAdded = false;
};

class EnableComponentTrackInstance : public ComponentTrackInstance {
public:
    using ComponentTrackInstance::ComponentTrackInstance;

protected:
    // Only the earlier key frame counts, so the switch happens exactly at a key frame, whatever
    // the blend mode says.
    void Apply(float, const KeyFrameData& from, const KeyFrameData&) override {
        if (component) component->SetEnabled(from.Get<bool>());
    }
};

/// Animates a described field: a number, a vector or a colour.
class ComponentVariableTrackInstance : public ComponentTrackInstance {
public:
    using ComponentTrackInstance::ComponentTrackInstance;

protected:
    void Apply(float blend, const KeyFrameData& from, const KeyFrameData& to) override {
        const Field* field = component ? component->GetClass().FindField(track.target) : nullptr;
        if (!field) return;
        // A field has one type, so at most one of these calls writes. Fields of other types are
        // left alone.
        SetIfTypeIs<float>(*field, blend, from, to);
        SetIfTypeIs<Vec2>(*field, blend, from, to);
        SetIfTypeIs<Vec3>(*field, blend, from, to);
        SetIfTypeIs<Vec4>(*field, blend, from, to);
        SetIfTypeIs<Colour>(*field, blend, from, to);
    }

private:
    template <class T>
    void SetIfTypeIs(const Field& field, float blend, const KeyFrameData& from, const KeyFrameData& to) {
        if (field.type != &TypeOf<T>()) return;
        using Numbers = std::array<float, sizeof(T) / sizeof(float)>;
        // Reads the value as plain floats, three for a Vec3. If the data is too short, all of them
        // are zero: the 12 bytes of a three-number list don't fill the 16 of a Vec4 field, so it
        // is set to zeros and not to the first three numbers.
        const auto start = from.Get<Numbers>(), end = to.Get<Numbers>();
        auto* numbers = static_cast<float*>(field.address(static_cast<Object*>(component.Get())));
        // Writes straight into the memory of the component, so no setter runs and the component
        // has to read the field itself to notice.
        for (size_t i = 0; i < start.size(); ++i) numbers[i] = Lerp(start[i], end[i], blend);
    }
};

/// Doesn't shake the camera itself, but restores its pose after other code has shaken it.
class CameraShakeInstance : public BlendableTrackInstance {
public:
    using BlendableTrackInstance::BlendableTrackInstance;

    void SaveState() override {
        if (target) state = QuatPos::FromTransform(*target, track.space);
    }
    void RestoreState() override {
        if (target) state.Apply(*target, track.space);
    }

protected:
    // Has to exist because the base class demands it. The work of this track lies in saving and
    // restoring.
    void Apply(float, const KeyFrameData&, const KeyFrameData&) override {}

private:
    QuatPos state;
};

}  // namespace

// The instance keeps references to the timeline, the track and the group, so these have to outlive
// it. A new kind of track needs a case here, or it is skipped without a message.
std::unique_ptr<TrackInstance> MakeTrackInstance(Component& timeline, Track& track, const Group& group,
                                                 SceneObject* target) {
    switch (track.type) {
        case TrackType::Transform: return std::make_unique<TransformTrackInstance>(timeline, track, group, target);
        case TrackType::FOV: return std::make_unique<FOVTrackInstance>(timeline, track, group, target);
        case TrackType::Event: return std::make_unique<EventTrackInstance>(timeline, track, group, target);
        case TrackType::Director: return std::make_unique<DirectorTrackInstance>(timeline, track, group, target);
        case TrackType::TimeScale: return std::make_unique<TimeScaleTrackInstance>(timeline, track, group, target);
        case TrackType::EnableComponent:
            return std::make_unique<EnableComponentTrackInstance>(timeline, track, group, target);
        case TrackType::Variable:
            return std::make_unique<ComponentVariableTrackInstance>(timeline, track, group, target);
        case TrackType::OrthographicSize:
            return std::make_unique<OrthographicSizeTrackInstance>(timeline, track, group, target);
        case TrackType::CameraShake: return std::make_unique<CameraShakeInstance>(timeline, track, group, target);
        default: return nullptr;
    }
}

// An image effect gets the director's camera whatever the input is. Otherwise the assigned object
// goes before the one found by name. The result may be null, which the tracks have to check for.
static SceneObject* FindTarget(const Component& timeline, const Group& group, const Value& input) {
    if (group.type == GroupType::ImageEffect) return timeline.GetDirectorCamera();
    if (SceneObject* given = input.AsRef<SceneObject>().Get()) return given;
    SceneObject* found = SceneObject::FindInScene(group.targetName);
    if (!found) Debug::Log("GroupInstance Cant find {0}", group.targetName);
    return found;
}

GroupInstance::GroupInstance(Component& timeline, Group& group, const Value& input)
    : group(group), target(FindTarget(timeline, group, input)) {
    // The instances refer to the elements of this vector, so no track may be added or removed
    // while the group plays.
    for (Track& track : group.tracks) {
        // Data files may have them in any order.
        track.Sort();
        auto instance = MakeTrackInstance(timeline, track, group, target.Get());
        if (!instance) continue;
        // Even a track that fails here may have changed something already.
        Guarded(group.name, [&] { instance->SaveState(); });
        tracks.push_back(std::move(instance));
    }
}

// Runs in the order of the group's tracks, so if two of them write the same value, the later one
// wins.
void GroupInstance::Update(float frameTime) {
    for (const auto& track : tracks) track->Update(frameTime);
}

void GroupInstance::Restore() {
    for (const auto& track : tracks) {
        // Each track is guarded on its own, so that a failure in one doesn't keep the rest from
        // being restored. Without restoreState the last value stays; for a director track this
        // means that its camera remains and the main one stays disabled.
        if (track->GetTrack().restoreState) Guarded(group.name, [&] { track->RestoreState(); });
    }
}

}  // namespace QZ::Director
