/*
 * Reads character descriptions from JSON, tracks which models are loaded, and works out camera
 * framing from an actor's bones. Descriptions and the registry are separate: Init fills the first,
 * while other code fills the registry by name. A request for a model that isn't loaded waits in a
 * list until OnCharacterReady answers it. All of this shares one State object.
 */
#include "characters/data/CharacterDB.h"

#include "content/assets/Assets.h"
#include "content/assets/Bundles.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Debug.h"
#include "engine/assets/TextAsset.h"
#include "engine/base/Global.h"
#include "engine/stage/animation/Animator.h"
#include "engine/stage/cameras/Camera.h"

#include <algorithm>
#include <optional>

namespace game {

namespace CharacterDB {

namespace {

constexpr std::string_view kCharacterRoot = "Bundles/Characters/Merged/";
constexpr std::string_view kWarmupCharacter = "cubeman";

/// Callers that wait for a model.
struct CharacterLoadingInfo {
    std::string name;
    // Each callback is stored with its caller's own value, in the order of the requests.
    std::vector<std::pair<ReadyCallback, Value>> callbacks;
};

struct State {
    bool isInitialized = false;
    std::vector<MetaData> characters;
    std::map<std::string, Ref<SceneObject>, std::less<>> registry;
    std::vector<CharacterLoadingInfo> loads;
    // Empty until AvailableCount is first called.
    std::optional<int32_t> availableCount;
    Ref<SceneObject> fallbackDude;
};
Global<State> state;

std::string ModelPath(std::string_view name) {
    return std::string(kCharacterRoot).append(name);
}

const Animator* AnimatorOf(const SceneObject* actor) {
    return actor ? actor->Get<Animator>() : nullptr;
}

Vec3 PositionOf(const Animator& animator, HumanBone bone) {
    const SceneObject* part = animator.GetBone(bone);
    // A rig without this bone gives the position of the animator's object instead. With no bones
    // at all, head and feet coincide and FillPercent returns 0.
    return (part ? *part : animator.GetSceneObject()).GetPosition();
}

Vec3 PointAhead(const Camera& camera) {
    return camera.GetSceneObject().GetPosition() + camera.GetSceneObject().GetForward() * 10.f;
}

}  // namespace

// Absent fields get the defaults given here; for the enums that is 0, which is none of the named
// flags. LevelCurrent isn't read and stays 0, so CanEvolve is false as long as LevelMax is above
// 0.
MetaData::MetaData(const Value& data)
    : ID(QZ::Dot::String("character_id", data, "")),
      FriendlyName(QZ::Dot::String("character_friendly", data, "")),
      eTeam(QZ::Dot::Enum("character_team", data, eCharacterTeam())),
      eClass(QZ::Dot::Enum("character_class", data, eCharacterRole())),
      eRarity(QZ::Dot::Enum("character_rarity", data, eCharacterRarity())),
      eCostume(QZ::Dot::Enum("character_costume", data, eCharacterCostume())),
      LevelMax(QZ::Dot::Integer("character_max_level", data, 0)),
      LevelStart(QZ::Dot::Integer("start_level", data, 0)) {}

std::string MetaData::ToString() const {
    return QZ::Debug::Format(
        "id : \t{0}\nfriendly : \t{1}\nteam : \t{2}\nclass : \t{3}\nrarity : \t{4}\ncostume : \t{5}\n", ID,
        FriendlyName, ToText(eTeam), ToText(eClass), ToText(eRarity), ToText(eCostume));
}

void Init() {
    if (state->isInitialized) return;
    // Set before loading, so a missing asset is reported once and not tried again.
    state->isInitialized = true;
    constexpr std::string_view path = "bundles/data/characters_db";
    const auto* asset = QZ::Assets::Exists(path) ? QZ::Assets::Load<TextAsset>(path) : nullptr;
    if (asset) Deserialize(asset->text);
    else QZ::Debug::LogError("Looks as if we're missing our character metadata");
}

bool Initialized() {
    return state->isInitialized;
}

void Deserialize(std::string_view text) {
    Value data;
    try {
        // Parsing comes before any change to the list, so a text that fails leaves the earlier
        // descriptions as they were.
        data = QZ::JSON::Parse(text);
    } catch (const engine::JsonError& error) {
        return QZ::Debug::LogError("The character metadata is no JSON, so no character is added: {0}", error.what());
    }
    const auto* list = data.As<List>();
    if (!list) return;
    for (const Value& entry : *list) {
        // Entries that aren't tables are skipped silently. New descriptions are appended, and an
        // id that is already present isn't replaced.
        if (entry.As<Table>()) state->characters.emplace_back(entry);
    }
}

const std::vector<MetaData>& Characters() {
    return state->characters;
}

const MetaData* GetCharacterDataByID(std::string_view id) {
    if (id.empty()) {
        QZ::Debug::LogWarning("ERROR -- GetCharacterDataByID() -- Invalid ID!");
        return nullptr;
    }
    // With duplicate ids, the first description wins. The comparison is case-sensitive.
    const auto found = std::ranges::find(state->characters, id, &MetaData::ID);
    if (found != state->characters.end()) return &*found;
    QZ::Debug::LogWarning("ERROR -- GetCharacterDataByID() -- Character of ID ({0}) does not exist!", id);
    return nullptr;
}

// Models

std::map<std::string, Ref<SceneObject>, std::less<>>& Registry() {
    return state->registry;
}

bool Available(std::string_view name) {
    if (state->registry.contains(name)) return QZ::Assets::Exists(ModelPath(name));
    QZ::Debug::Log("{0} wasn't evem in registry!!", name);
    return false;
}

int32_t AvailableCount() {
    // The result is kept, so the descriptions and the registry must be filled before the first
    // call; later additions don't change the number.
    if (!state->availableCount) {
        const auto isAvailable = [](const MetaData& character) { return Available(character.ID); };
        state->availableCount = static_cast<int32_t>(std::ranges::count_if(state->characters, isAvailable));
    }
    return *state->availableCount;
}

std::string GetFirstAvailableCharacterName() {
    if (AvailableCount() == 0) return "";
    for (const MetaData& character : state->characters) {
        if (Available(character.ID)) return character.ID;
    }
    return "";
}

std::vector<std::string> AvailableActors() {
    std::vector<std::string> names;
    // The map is sorted, so the names come out in its order and not in that of the descriptions.
    for (const auto& [name, object] : state->registry) {
        if (Available(name)) names.push_back(name);
    }
    return names;
}

void CharacterObject(const std::string& name, const ReadyCallback& onReady, const Value& clientReadyData) {
    const auto known = state->registry.find(name);
    if (known == state->registry.end()) return QZ::Debug::LogError("CHARACTERDB - no such character {0} exists", name);
    // A null model in the registry means that the name is known but not loaded.
    if (known->second) return onReady(known->second.Get(), clientReadyData);

    auto load = std::ranges::find(state->loads, name, &CharacterLoadingInfo::name);
    // Callers for the same name share one entry. Inserting at the end returns the new entry, so
    // load is valid either way.
    if (load == state->loads.end()) load = state->loads.insert(load, {name, {}});
    load->callbacks.emplace_back(onReady, clientReadyData);
}

void OnCharacterReady(std::string_view name, SceneObject* object) {
    const auto load = std::ranges::find(state->loads, name, &CharacterLoadingInfo::name);
    if (load == state->loads.end()) return;
    // The callbacks are moved out and the entry is erased before any of them runs. A callback may
    // call CharacterObject again, which can grow the list and invalidate the iterator. The model
    // isn't stored in the registry here; unless the loading code does that, later requests will
    // wait again.
    const auto callbacks = std::move(load->callbacks);
    state->loads.erase(load);
    for (const auto& [onReady, clientReadyData] : callbacks) onReady(object, clientReadyData);
}

// The list is taken by value, because a coroutine can outlive the caller's temporary.
Task CleanRegistry(std::vector<std::string> saveList) {
    for (auto& [name, object] : state->registry) {
        // The entry itself stays, so the name remains known and a later CharacterObject call waits
        // instead of logging an error.
        if (std::ranges::find(saveList, name) == saveList.end()) object = nullptr;
    }
    QZ::Debug::Log("CleanRegistry: Running cleanup task");
    co_await QZ::Assets::UnloadUnusedAssets();
}

void WarmupCharacterShader() {
    // The model arrives through the callback, and the reference in the state then keeps it.
    QZ::Assets::LoadAsync<SceneObject>(ModelPath(kWarmupCharacter),
                                       [](SceneObject* model) { state->fallbackDude = model; });
}

SceneObject* FallbackDude() {
    return state->fallbackDude.Get();
}

// Framing

float CharacterHeight(const SceneObject* actor) {
    const Animator* animator = AnimatorOf(actor);
    if (!animator) {
        QZ::Debug::LogWarning(
            "Character height was called on either a null actor reference or one that contained no Animator on the top "
            "level");
        return 2;
    }
    // This is a world coordinate, measured from y = 0 and not from the actor's feet.
    const float height = PositionOf(*animator, HumanBone::Head).y;
    QZ::Debug::Log("Returning height of {0} as {1}", actor->GetName(), height);
    return height;
}

ViewportExtents VP_Extents(const Animator& animator, const Camera& camera) {
    // The midpoint between the feet stands for the lower end, so a stride doesn't favour one leg.
    const Vec3 feet = (PositionOf(animator, HumanBone::LeftFoot) + PositionOf(animator, HumanBone::RightFoot)) / 2.f;
    return {camera.WorldToViewport(PositionOf(animator, HumanBone::Head)), camera.WorldToViewport(feet)};
}

float FillPercent(const SceneObject* actor, const Camera* camera) {
    const Animator* animator = AnimatorOf(actor);
    if (!animator || !camera) return 0.8f;
    const ViewportExtents extents = VP_Extents(*animator, *camera);
    return glm::distance(extents.top, extents.bottom);
}

Vec3 PointAt(const Camera& camera, const Vec3& anchor, float botBuffer) {
    const SceneObject& eye = camera.GetSceneObject();
    // Half the viewport less the buffer is the distance from the anchor up to the aim point. With
    // an upright camera, botBuffer 0.2 and an anchor at y = 0.4, the shift is 0.3 and the aim is
    // at 0.7; once that is the centre, the anchor lies 0.3 below it, at about 0.2.
    const Vec3 shift = eye.GetUp() * (0.5f - botBuffer);
    // The distance between a viewport point and a world position has no meaning, but stored cameras are tuned to this
    // depth.
    const float depth = glm::distance(anchor, eye.GetPosition());
    return camera.ViewportToWorld({anchor.x + shift.x, anchor.y + shift.y, depth});
}

Vec3 PointAt(const SceneObject* object, const Camera& camera, float botBuffer) {
    return object ? PointAt(camera, camera.WorldToViewport(object->GetPosition()), botBuffer) : PointAhead(camera);
}

Vec3 PointAtActor(const SceneObject* actor, const Camera& camera, float, float botBuffer) {
    const Animator* animator = AnimatorOf(actor);
    // Only the lower end of the extents is used as the anchor.
    return animator ? PointAt(camera, VP_Extents(*animator, camera).bottom, botBuffer) : PointAhead(camera);
}

}  // namespace CharacterDB

}  // namespace game
