/*
 * Plays a character's states in layers and poses its body from their clips. Play and CrossFade
 * only leave a request in a layer; Advance takes the requests up, moves the current and the next
 * state of each layer, then shows the clips, tells onMoved and calls the events last. Layers and
 * parameters are built by Rebind when they are first needed, so whatever reads or writes them goes
 * through GetLayers first. States and parameters are identified by hashes, and the texts behind
 * the hashes are needed again to find clips by name.
 */
#include "engine/stage/animation/Animator.h"

#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"

#include <unordered_map>

namespace engine {

DESCRIBE_MEMBERS(Animator, graph, clips, speed, culling)

// Hashes are kept in constants, which outlive every reset, and so do their texts.
static std::unordered_map<int32_t, std::string>& Texts() {
    // Built at the first use, so that constants of other files can make hashes before main, and
    // never destroyed.
    static auto* texts = new std::unordered_map<int32_t, std::string>{{0, ""}};
    return *texts;
}

// 32-bit FNV-1a. Empty text stays 0, which stands for no state wherever a path is tested. If two
// texts had the same hash, the first would remain its text.
AnimatorHash::AnimatorHash(std::string_view text) : hash(0) {
    if (text.empty()) return;
    uint32_t sum = 2166136261;
    for (const char letter : text) sum = (sum ^ uint8_t(letter)) * 16777619;
    hash = static_cast<int32_t>(sum);
    if (!Texts().contains(hash)) Texts().emplace(hash, text);
}

const std::string& AnimatorHash::GetText() const {
    auto text = Texts().find(hash);
    // The entry for 0 is there from the start, so an unknown hash yields a reference to a lasting
    // "".
    return text == Texts().end() ? Texts()[0] : text->second;
}

std::vector<Animator::Layer>& Animator::GetLayers() {
    if (layers.empty()) Rebind();
    return layers;
}

// Drops running states, waiting requests and changed layer weights too. It leaves at least one
// layer behind, so GetLayers doesn't come here again until something clears them.
void Animator::Rebind() {
    layers.clear();
    parameters.clear();
    driven.clear();
    bones.clear();
    if (graph) {
        for (const auto& [name, value] : graph->parameters) parameters[AnimatorHash(name)] = value;
        for (const AnimatorGraph::Layer& layer : graph->layers) {
            const std::string first = layer.states.empty() ? "" : layer.name + "." + layer.states[0].name;
            layers.push_back({.name = layer.name, .weight = layer.weight, .current = Enter(first, 0)});
        }
    }
    if (layers.empty()) layers.push_back({.name = "Base Layer", .current = Enter("Base Layer.Idle", 0)});
}

// Hashes the full path of each state until one matches. The result points into the graph.
const AnimatorGraph::State* Animator::FindState(AnimatorHash path) const {
    if (!graph) return nullptr;
    for (const AnimatorGraph::Layer& layer : graph->layers) {
        for (const AnimatorGraph::State& state : layer.states) {
            if (AnimatorHash(layer.name + "." + state.name) == path) return &state;
        }
    }
    return nullptr;
}

// Looks for a clip in three places: the graph's state, then the Animator's clips, then the clip
// folder. The last two go by the part after the last dot, "Slash" for "Base Layer.Moves.Slash".
// Without a clip the state still runs, with a length of 1 second.
Animator::Playing Animator::Enter(AnimatorHash path, float normalizedTime) const {
    Playing playing{.state = {.path = path, .normalizedTime = normalizedTime, .length = 1}};
    if (const AnimatorGraph::State* state = FindState(path)) {
        playing.clip = state->clip;
        playing.speed = state->speed;
    }
    const std::string& text = path.GetText();
    const std::string name = text.substr(text.rfind('.') + 1);
    for (size_t i = 0; !playing.clip && i < clips.size(); ++i) {
        if (clips[i] && clips[i]->GetName() == name) playing.clip = clips[i];
    }
    if (!playing.clip && graph && !graph->clipFolder.empty())
        playing.clip = LoadAsset<AnimationClip>(graph->clipFolder + name);
    if (playing.clip) {
        playing.state.length = playing.clip->length;
        playing.state.loops = playing.clip->loops;
        // A looping clip of 2 seconds entered at 2.25 starts at 0.5 seconds, while normalizedTime
        // keeps the 2.25.
        playing.clipTime = (playing.clip->loops ? Repeat(normalizedTime, 1) : normalizedTime) * playing.clip->length;
    }
    return playing;
}

void Animator::Play(AnimatorHash state, int layer, float normalizedTime) {
    CrossFade(state, 0, layer, normalizedTime);
}

// A second request before the next Advance replaces the first. A layer that doesn't exist throws,
// by way of at().
void Animator::CrossFade(AnimatorHash state, float blend, int layer, float normalizedTime) {
    GetLayer(layer).request = {state, blend, normalizedTime};
}

void Animator::TakeUpRequest(Layer& layer) const {
    const Request request = std::exchange(layer.request, {});
    if (!request.path) return;
    // A blend of 0.5 from a state of 2 seconds takes 1 second.
    layer.blendLeft = request.blend * layer.current.state.length;
    layer.blendLength = layer.blendLeft;
    (layer.blendLeft > 0 ? layer.next : layer.current) = Enter(request.path, request.normalizedTime);
    // Taking over at once also ends a transition under way; otherwise its next state would still
    // replace the new one.
    if (layer.blendLeft <= 0) layer.next = {};
}

// In its first frame a state neither moves nor passes events. After that it moves by its own
// speed: 0.25 seconds at speed 2 and length 1 add 0.5 to normalizedTime.
std::vector<AnimationEvent> Animator::MoveOn(Playing& playing, float seconds) {
    if (std::exchange(playing.isNew, false) || !playing.state.path) return {};
    seconds *= playing.speed;
    if (playing.state.length > 0) playing.state.normalizedTime += seconds / playing.state.length;
    return playing.clip ? playing.clip->Advance(playing.clipTime, seconds) : std::vector<AnimationEvent>();
}

void Animator::Advance(float seconds) {
    seconds *= speed;
    // Root motion that nobody applied is dropped here, not added up.
    rootStep = Vec4(0);
    std::vector<AnimationEvent> events;
    for (Layer& layer : GetLayers()) {
        TakeUpRequest(layer);
        // Asked before MoveOn, which clears isNew: the frame that enters the next state must not
        // shorten the blend.
        const bool isBlending = layer.next.state.path && !layer.next.isNew;
        for (Playing* playing : {&layer.current, &layer.next}) {
            const float before = playing->state.normalizedTime;
            const auto passed = MoveOn(*playing, seconds);
            // Only the first layer moves the root. In a transition the next state comes second
            // and, if it has a clip, replaces the step of the current one.
            if (&layer == &layers.front() && playing->clip)
                rootStep = playing->clip->GetRootStep(before, playing->state.normalizedTime);
            events.insert(events.end(), passed.begin(), passed.end());
        }
        if (isBlending && (layer.blendLeft -= seconds) <= 0) layer.current = std::exchange(layer.next, {});
    }
    ShowClips();
    onMoved();
    // Events run last because they can hide the character, and then Rebind clears the layers. The
    // listener is copied since an event may change eventListener.
    const Ref<SceneObject> listener = eventListener;
    AnimationClip::Call(events, GetSceneObject());
    if (listener) AnimationClip::Call(events, *listener);
}

void Animator::ShowClips() {
    // Zeroed before the clips write, so a parameter that is still driven gets its new value below
    // and the others stay 0.
    for (const int32_t parameter : std::exchange(driven, {})) parameters[parameter] = 0.0f;
    for (const Layer& layer : layers) {
        PoseBones(layer.current, layer.weight);
        // The weight rises from 0 to the layer's own: with 0.25 of 0.5 seconds left it is half of
        // it. Outside a transition next has no clip, and PoseBones returns before using the
        // weight.
        PoseBones(layer.next, layer.weight * InverseLerp(layer.blendLength, 0, layer.blendLeft));
        for (const Playing* playing : {&layer.current, &layer.next}) {
            if (!playing->clip) continue;
            playing->clip->Show(playing->clipTime, GetSceneObject());
            for (const AnimationCurve& curve : playing->clip->curves) {
                // A curve without a component drives a parameter. It isn't blended: if several
                // clips drive the same one, the last counts.
                if (!curve.component.empty()) continue;
                driven.push_back(AnimatorHash(curve.property));
                parameters[driven.back()] = curve.curve.Evaluate(playing->clipTime);
            }
        }
    }
}

void Animator::PoseBones(const Playing& playing, float weight) {
    if (!playing.clip) return;
    for (const BoneTrack& track : playing.clip->tracks) {
        Ref<SceneObject>& bone = bones[track.bone];
        // A bone that isn't found is skipped and looked for again the next time.
        if (!bone) bone = GetSceneObject().FindName(track.bone);
        if (bone) track.Apply(playing.clipTime, weight, *bone);
    }
}

std::string Animator::GetTransitionName(int layer) {
    if (!IsInTransition(layer)) return "";
    return GetCurrentState(layer).path.GetText() + " -> " + GetNextState(layer).path.GetText();
}

const std::map<int32_t, Value>& Animator::GetParameters() {
    GetLayers();
    return parameters;
}

int Animator::GetInteger(AnimatorHash name) {
    return static_cast<int>(GetFloat(name));
}

float Animator::GetFloat(AnimatorHash name) {
    auto parameter = GetParameters().find(name);
    return parameter == parameters.end() ? 0 : static_cast<float>(parameter->second.ToNumber());
}

bool Animator::GetBool(AnimatorHash name) {
    auto parameter = GetParameters().find(name);
    return parameter != parameters.end() && parameter->second == Value(true);
}

void Animator::SetInteger(AnimatorHash name, int value) {
    // Compared before the new value is stored. Setting "State" to the number it already has must
    // not start the state again.
    const bool hasChanged = GetInteger(name) != value;
    parameters[name] = value;
    if (hasChanged && name == AnimatorHash("State")) EnterNumber(value);
}

void Animator::EnterNumber(int number) {
    for (size_t i = 0; graph && i < graph->layers.size(); ++i) {
        const AnimatorGraph::Layer& layer = graph->layers[i];
        for (const AnimatorGraph::State& state : layer.states) {
            if (state.number == number) CrossFade(layer.name + "." + state.name, state.blend, static_cast<int>(i));
        }
    }
}

void Animator::SetFloat(AnimatorHash name, float value) {
    // Without this, the first Rebind would come later and wipe the value.
    GetLayers();
    parameters[name] = value;
}

void Animator::SetFloat(AnimatorHash name, float value, float dampingTime, float seconds) {
    const float present = GetFloat(name);
    // Independent of the frame rate: two steps of half the time leave the same rest as one whole
    // step. From 0 to 1 with both times 0.1, the result is 0.632.
    const float next = dampingTime > 0 ? value + (present - value) * std::exp(-seconds / dampingTime) : value;
    // The exponential alone would only come near the value, so the last 0.0001 is skipped.
    SetFloat(name, std::abs(value - next) < 1e-4f ? value : next);
}

void Animator::SetBool(AnimatorHash name, bool value) {
    GetLayers();
    parameters[name] = value;
}

Vec3 Animator::GetRootPosition() const {
    return GetSceneObject().ToWorld(Vec3(rootStep));
}

Quat Animator::GetRootRotation() const {
    return GetSceneObject().GetRotation() * AngleAxis(rootStep.w, worldUp);
}

void Animator::ApplyRootMotion() {
    if (rootStep == Vec4(0)) return;
    // The position comes first, because the step is meant in the direction that the object had
    // before it turns. Clearing the step keeps a second call from moving it twice.
    GetSceneObject().SetPosition(GetRootPosition());
    GetSceneObject().SetRotation(GetRootRotation());
    rootStep = Vec4(0);
}

SceneObject* Animator::GetBone(HumanBone bone) const {
    return GetSceneObject().FindName(ToText(bone));
}

void Animator::OnDisabled() {
    Super::OnDisabled();
    // A hidden character begins anew when it is shown again; one whose Animator is only switched off goes on.
    if (!GetSceneObject().IsActiveInTree()) Rebind();
}

}  // namespace engine
