/*
 * Makes animation clips for figures out of a name alone. FindMotion picks a motion by the words in
 * the name, as a few poses at fractions of its length; GetAngles turns each pose into bone angles,
 * and MakeFigureClip writes these as keys. The order of tests in FindMotion and its helpers
 * matters, because many names contain several of the words. Two asset rules offer the result: one
 * for single clips, one for the animator graph whose clip folder leads back to them.
 */
#include "engine/standins/FigureClips.h"

#include "engine/assets/AssetRule.h"
#include "engine/base/text/Text.h"
#include "engine/stage/animation/AnimatorGraph.h"
#include "engine/standins/Palette.h"
#include "engine/standins/Skeleton.h"

namespace engine {

namespace {

/// All angles are in degrees.
struct Arm {
    /// 90 points ahead, 180 straight up.
    float raised = 0;
    /// Away from the body.
    float spread = 10;
    // Bends the forearm forward; 0 is a straight arm.
    float elbow = 20;
    /// Tilts what the hand holds in line with the arm.
    float wrist = 0;
};

// A positive `raised` swings the thigh forward, a positive `knee` folds the shin back. With 8 and
// 16 the shin ends up 8 degrees behind the vertical, which keeps the foot about under the hip.
struct Leg {
    float raised = 0;
    float knee = 0;
};

struct Pose {
    /// Moves the hips, and so all of the figure.
    Vec3 shift{0};
    /// Turns all of the figure; a positive x tips it forward.
    Vec3 hips{0};
    Vec3 spine{0};
    // Positive looks down. Poses that lean forward often have a negative nod to keep the face up,
    // as kDash does with -22 against hips at 28.
    float nod = 0;
    Arm left;
    Arm right{.raised = 5, .elbow = 40};
    Leg leftLeg;
    Leg rightLeg;
};

// What a name is turned into before any bones are involved. The length in seconds is only a
// default, as MakeFigureClip can be given another one; the keys are fractions, so they stretch
// with it. They must be in ascending order.
struct Motion {
    float seconds;
    bool loops;
    /// Poses at parts of the length, from 0 to 1.
    std::vector<std::pair<float, Pose>> keys;
};

// clang-format off
//                     shift               hips         spine        nod  left arm       right arm          legs
const Pose kStand     {};
const Pose kBreathe   {{0, -0.02f, 0},     {},          {3, 0, 0},   -4, {0, 15, 28},   {8, 15, 46},       {8, 16},   {8, 16}};
const Pose kGuard     {{0, -0.04f, 0},     {0, 15, 0},  {8, -8, 0},  -6, {25, 20, 65},  {20, 22, 60, 20},  {28, 28},  {-10, 22}};
const Pose kGuardLow  {{0, -0.09f, 0},     {0, 15, 0},  {12, -8, 0}, -9, {30, 24, 70},  {24, 26, 66, 20},  {40, 52},  {2, 46}};
// Arm and leg of one side swing in opposite directions: here the left leg is 48 ahead and the left
// arm 45 behind. kStepRight has the same legs exchanged.
const Pose kStepLeft  {{0, -0.03f, 0},     {8, 0, 0},   {0, -10, 0}, -6, {-45, 12, 40}, {35, 12, 55},      {48, 15},  {-32, 45}};
const Pose kStepRight {{0, -0.03f, 0},     {8, 0, 0},   {0, 10, 0},  -6, {45, 12, 55},  {-30, 12, 55},     {-32, 45}, {48, 15}};
const Pose kDash      {{0, 0.08f, 0},      {28, 0, 0},  {},         -22, {-55, 25, 20}, {-40, 25, 30},     {65, 70},  {-25, 45}};
const Pose kRetreat   {{0, 0.15f, 0},      {-14, 0, 0}, {12, 0, 0},   6, {45, 30, 40},  {40, 30, 40},      {35, 45},  {15, 55}};
const Pose kCrouch    {{0, -0.2f, 0},      {14, 0, 0},  {14, 0, 0}, -12, {-25, 25, 30}, {-15, 25, 45},     {70, 105}, {70, 105}};
const Pose kWindUp    {{0, 0.04f, -0.12f}, {-8, 25, 0}, {-12, 15, 0}, 8, {50, 25, 40},  {165, 35, 20, 40}, {25, 25},  {-15, 15}};
const Pose kChop      {{0, -0.12f, 0.35f}, {14, -20, 0},{18, -15, 0},-22,{-45, 30, 20}, {100, 5, 0, 70},   {-25, 20}, {65, 55}};
const Pose kDrawBack  {{0, -0.08f, -0.2f}, {0, 45, 0},  {0, 20, 0},   0, {70, 15, 30},  {-35, 25, 95, 60}, {30, 35},  {-5, 40}};
const Pose kThrust    {{0, -0.12f, 0.45f}, {12, -25, 0},{8, -15, 0},-14, {-55, 30, 15}, {105, 25, 0, 85},  {-35, 10}, {70, 60}};
// This pose and the next two are one turn of the hips, from 70 through -75 to -130 degrees.
// Changing the sign in one of them would break the swing.
const Pose kCoil      {{0, -0.12f, 0},     {0, 70, 0},  {10, 20, 0},  0, {50, 20, 60},  {0, 75, 10, 70},   {35, 55},  {20, 55}};
const Pose kSweep     {{0, 0.1f, 0.3f},    {0, -75, 0}, {0, -10, 0},  0, {0, 70, 10},   {0, 88, 0, 85},    {20, 50},  {10, 20}};
const Pose kSwept     {{0, -0.06f, 0.3f},  {0, -130, 0},{8, -10, 0},  0, {0, 60, 10},   {20, 70, 0, 85},   {30, 40},  {10, 40}};
const Pose kLeap      {{0, 0.7f, 0.15f},   {-15, 0, 0}, {-12, 0, 0},  8, {150, 30, 25}, {165, 25, 35},     {30, 90},  {-10, 80}};
const Pose kFlinch    {{0, -0.03f, -0.22f},{-16, 0, 0}, {-18, 0, 6},-18, {55, 50, 30},  {45, 55, 30},      {25, 15},  {-20, 30}};
const Pose kDoubled   {{0, -0.06f, -0.2f}, {18, 0, 0},  {24, 0, 0},  14, {85, 20, 10},  {80, 20, 10},      {60, 20},  {50, 30}};
const Pose kAirborne  {{0, 0.1f, -0.15f},  {-62, 0, 0}, {-12, 0, 0},-10, {70, 65, 20},  {70, 65, 20},      {25, 45},  {0, 30}};
const Pose kLying     {{0, -0.34f, -0.35f},{-84, 0, 0}, {},           6, {0, 75, 10},   {0, 70, 5, 80},    {4, 8},    {14, 25}};
const Pose kJolted    {{0, -0.22f, -0.35f},{-80, 0, 0}, {18, 0, 0},  15, {50, 60, 20},  {50, 60, 20, 60},  {40, 25},  {50, 35}};
const Pose kCheer     {{0, 0.38f, 0},      {},          {-8, 0, 0}, -14, {180, 38, 5}, {180, 38, 0, 70}, {15, 60},  {-5, 50}};
const Pose kGather    {{0, -0.05f, 0},     {},          {-10, 0, 0},-12, {25, 60, 50},  {170, 25, 0, 75}, {20, 25},  {-5, 25}};
const Pose kPickUp    {{0, 0, -0.04f},     {-5, 0, 0},  {-14, 0, 0},  5, {140, 12, 35}, {150, 20, 35},     {18, 12},  {-14, 8}};
const Pose kPickDown  {{0, -0.1f, 0.04f},  {16, 0, 0},  {26, 0, 0}, -18, {75, -25, 10}, {75, -18, 5, 60},  {48, 45},  {14, 40}};
const Pose kSwayLeft  {{-0.08f, 0, 0},     {0, -20, 8}, {0, 0, 8},   -5, {0, 115, 10},  {20, 35, 60},      {0, 5},    {35, 60}};
const Pose kSwayRight {{0.08f, 0, 0},      {0, 20, -8}, {0, 0, -8},  -5, {20, 35, 60},  {0, 115, 10},      {35, 60},  {0, 5}};
// The right arm is written out because an empty {} there would give an Arm's own defaults, 0
// raised and an elbow of 20, and not the 5 and 40 that Pose sets for a right arm. The empty legs
// are fine, as theirs do not differ.
const Pose kWaveOut   {{},                 {},          {0, 0, -6},  -6, {0, 95, 10} ,  {5, 10, 40},       {},        {}};
const Pose kWaveIn    {{0, 0.02f, 0},      {},          {0, 0, -9},  -6, {0, 135, 10},  {5, 10, 40},       {},        {}};
// clang-format on

Pose Lifted(Pose pose, float height) {
    // The pose came by value, so the shared constant is not changed. The height adds to the pose's
    // own shift: kGather at -0.05, lifted by 0.2, ends at 0.15.
    pose.shift.y += height;
    return pose;
}

Motion Loop(float seconds, const Pose& first, const Pose& second) {
    // Ends on the pose it began with, so there is no jump when the clip starts over.
    return {seconds, true, {{0, first}, {0.5f, second}, {1, first}}};
}

/// The figure bobs twice in each pair of steps, so the hips need keys of their own between them.
Motion Walk() {
    // The figure stands on the nearly straight left leg while the right one swings through with
    // its knee at 85. The hips are 0.05 up here and 0.03 down in the steps, which makes the bob.
    const Pose passLeft{{0, 0.05f, 0}, {8, 0, 0}, {}, -6, {0, 12, 45}, {0, 12, 55}, {5, 10}, {25, 85}};
    Pose passRight = passLeft;
    // Only the legs change sides; the arms hang almost alike in passing.
    std::swap(passRight.leftLeg, passRight.rightLeg);
    return {0.6f, true, {{0, kStepLeft}, {0.25f, passLeft}, {0.5f, kStepRight}, {0.75f, passRight}, {1, kStepLeft}}};
}

Motion Strike(std::string_view name) {
    const auto strike = [](const Pose& before, const Pose& blow, const Pose& after) {
        // Starts and ends on guard, so that strikes can follow each other without a jump. The blow
        // falls at kFigureHitTime, which has to lie between 0.36 and 0.7 to keep the keys in
        // order.
        return Motion{1, false, {{0, kGuard}, {0.36f, before}, {kFigureHitTime, blow}, {0.7f, after}, {1, kGuard}}};
    };
    if (Mentions(name, {"heal", "cast", "buff", "shield"})) return strike(kCrouch, Lifted(kGather, 0.2f), kGather);
    if (Mentions(name, {"shot", "bolt", "arrow", "throw", "ball"})) return strike(kDrawBack, kThrust, kThrust);
    // The seed gives a name the same strike each time, while names with "default" are fixed to the
    // chop.
    switch (Mentions(name, {"default"}) ? 0 : SeedOf(name) % 4) {
        case 0: return strike(kWindUp, kChop, kChop);
        case 1: return strike(kDrawBack, kThrust, kThrust);
        case 2: return strike(kCoil, kSweep, kSwept);
        default: return strike(kLeap, kChop, kChop);
    }
}

std::optional<Motion> FindReaction(std::string_view name) {
    // Whole names are compared before parts of names. "FlowHit" and "LieHit" also contain "hit"
    // and would otherwise end up as the flinch of a standing figure.
    const auto is = [&](std::string_view other) { return EqualsIgnoringCase(name, other); };
    if (is("Back"))
        return {{1, false, {{0, kFlinch}, {0.15f, kDoubled}, {0.5f, kDoubled}, {0.7f, kCrouch}, {1, kGuard}}}};
    // A fighter that is struck in the air is put back on the ground, so these two clips carry the height themselves.
    const Pose high = Lifted(kAirborne, 1.1f);
    // Hit again in the air: the shift goes from 1.2 up to 1.68, which is 1.9 less the 0.22 of
    // kJolted, and then down to the ground.
    if (is("FlowHit")) return {{0.55f, false, {{0, high}, {0.3f, Lifted(kJolted, 1.9f)}, {0.6f, high}, {1, kLying}}}};
    if (is("Fall")) return {{0.45f, false, {{0, high}, {0.35f, kLying}, {0.6f, kJolted}, {1, kLying}}}};
    if (is("Down") || is("Flow")) {
        // "Flow" stays in the air longer: it lands after 0.84 of the 1.4 seconds, "Down" after
        // 0.42. Both must land before the key at 0.7, from where they get up alike.
        const float landing = is("Flow") ? 0.6f : 0.3f;
        return {{1.4f,
                 false,
                 {{0, kFlinch}, {0.15f, kAirborne}, {landing, kLying}, {0.7f, kLying}, {0.87f, kCrouch}, {1, kGuard}}}};
    }
    if (is("LieHit")) return {{0.4f, false, {{0, kLying}, {0.3f, kJolted}, {1, kLying}}}};
    if (Mentions(name, {"hit", "block", "interrupt"}))
        return {{0.5f, false, {{0, kGuard}, {0.15f, kFlinch}, {0.45f, kFlinch}, {1, kGuard}}}};
    // Ends lying and not on guard, unlike most reactions: the body bounces once at 0.62 and then
    // stays down.
    if (Mentions(name, {"death", "dead"}))
        return {{1.2f, false, {{0, kFlinch}, {0.25f, kAirborne}, {0.5f, kLying}, {0.62f, kJolted}, {0.8f, kLying}}}};
    if (Mentions(name, {"revive"})) return {{1.2f, false, {{0, kLying}, {0.4f, kCrouch}, {0.7f, kCheer}, {1, kGuard}}}};
    return {};
}

Motion Dig() {
    // The last key repeats the first pose at 0.8, so the pick rests at the bottom for the final
    // fifth before the next swing.
    return {0.9f, true, {{0, kPickDown}, {0.6f, kPickUp}, {0.8f, kPickDown}}};
}

/// What miners do counts among their skills, but is no strike.
std::optional<Motion> FindChore(std::string_view name) {
    if (Mentions(name, {"walk"})) return Walk();
    if (Mentions(name, {"_dug"})) return Dig();
    if (Mentions(name, {"_unload"})) return Loop(1, kGuard, kDoubled);
    if (Mentions(name, {"_lazy"})) return Loop(2, kLying, Lifted(kLying, 0.03f));
    if (Mentions(name, {"_scare"})) return Loop(0.5f, kFlinch, kCheer);
    return {};
}

Motion FindMotion(std::string_view name) {
    // Chores come first, then strikes, then reactions. So "skill_dug" digs although it mentions a
    // skill, and "skill_block" strikes although "block" alone would be a flinch.
    if (const auto chore = FindChore(name)) return *chore;
    if (Mentions(name, {"skill", "attack", "combo"})) return Strike(name);
    if (const auto reaction = FindReaction(name)) return *reaction;
    if (Mentions(name, {"dig", "mining"})) return Dig();
    // Tested before "lobby" further down, so "LobbyIdle" stands and breathes instead of waving.
    if (Mentions(name, {"idle", "stand", "loop"})) return Loop(2, kStand, kBreathe);
    // The short "locom" also finds "Locomation", as the graph's state is spelt.
    if (Mentions(name, {"locom", "run"})) return Walk();
    if (Mentions(name, {"ready"})) return Loop(1, kGuard, kGuardLow);
    if (Mentions(name, {"victory"})) return Loop(0.8f, kCrouch, kCheer);
    if (Mentions(name, {"dance"})) return Loop(1, kSwayLeft, kSwayRight);
    if (Mentions(name, {"launch"})) return Loop(1, kGather, Lifted(kGather, 0.06f));
    if (Mentions(name, {"forward"})) return {0.4f, false, {{0, kGuard}, {0.25f, kDash}, {0.8f, kDash}, {1, kGuard}}};
    if (Mentions(name, {"backward"})) return {0.4f, false, {{0, kGuard}, {0.4f, kRetreat}, {1, kGuard}}};
    if (Mentions(name, {"entry", "spawn"}))
        return {1, false, {{0, Lifted(kLeap, 0.8f)}, {0.35f, kCrouch}, {0.55f, kCrouch}, {1, kGuard}}};
    if (Mentions(name, {"changed", "special"}))
        return {1.2f, false, {{0, kStand}, {0.25f, kCrouch}, {0.5f, kCheer}, {0.75f, kCrouch}, {1, kStand}}};
    if (Mentions(name, {"lobby", "interact", "wave"})) {
        return {1.6f,
                false,
                {{0, kStand}, {0.2f, kWaveIn}, {0.35f, kWaveOut}, {0.5f, kWaveIn}, {0.65f, kWaveOut}, {1, kStand}}};
    }
    // Unknown names get a strike too, so there is a motion for every name.
    return Strike(name);
}

/// The local angles of all bones that clips turn. Every clip sets each of them, so nothing stays from the last clip.
std::vector<std::pair<std::string, Vec3>> GetAngles(const Pose& pose) {
    // The order of bones is the same for every pose, and MakeFigureClip relies on it to match
    // angles with tracks by index.
    std::vector<std::pair<std::string, Vec3>> angles{
        {"Hips", pose.hips}, {"Spine", pose.spine}, {"Head", {pose.nod, 0, 0}}};
    const auto addSide = [&](const std::string& side, float outwards, const Arm& arm, const Leg& leg) {
        // Limbs hang down at rest, so a negative x lifts them forward: 90 raised becomes -90.
        // `outwards` mirrors the sides, and a spread of 10 is -10 on the left and 10 on the right.
        angles.emplace_back(side + "UpperArm", Vec3(-arm.raised, 0, arm.spread * outwards));
        angles.emplace_back(side + "LowerArm", Vec3(-arm.elbow, 0, 0));
        angles.emplace_back(side + "Hand", Vec3(arm.wrist, 0, 0));
        angles.emplace_back(side + "UpperLeg", Vec3(-leg.raised, 0, 3 * outwards));
        angles.emplace_back(side + "LowerLeg", Vec3(leg.knee, 0, 0));
    };
    addSide("Left", -1, pose.left, pose.leftLeg);
    addSide("Right", 1, pose.right, pose.rightLeg);
    return angles;
}

const AssetRule clips("StandIns/Clips/*", [](const std::string& path) { return MakeFigureClip(NameInPath(path)); });

const AssetRule graph("StandIns/Figure", [](const std::string&) {
    AnimatorGraph::Layer layer{.name = "Base Layer"};
    // A state's number is its place in this list, from "Idle" as 0 to "Backward" as 12. Add new
    // states at the end, as one in between would renumber those after it.
    for (const char* state : {"Idle", "Locomation", "Moves.SKILL_Default", "Moves.HitReaction", "Death", "Victory",
                              "Revive", "Entry", "Lobby.LobbyIdle", "Ready", "Launch", "Forward", "Backward"})
        layer.states.push_back({.name = state, .number = int(layer.states.size()), .blend = 0.08f});
    auto graph = std::make_unique<AnimatorGraph>();
    graph->layers = {layer};
    graph->parameters = Table{{"State", 0}};
    graph->clipFolder = "StandIns/Clips/";
    return graph;
});

}  // namespace

std::unique_ptr<AnimationClip> MakeFigureClip(std::string_view name, float length) {
    const Motion motion = FindMotion(name);
    auto clip = std::make_unique<AnimationClip>();
    clip->SetName(std::string(name));
    // A length of 0 or less means the motion's own. Otherwise the whole motion is stretched: a
    // strike of 2 seconds has its first key after the guard at 0.72 instead of 0.36.
    clip->length = length > 0 ? length : motion.seconds;
    clip->loops = motion.loops;
    // Only the names of the bones are wanted here, so any pose would do. The angles come with the
    // keys below.
    for (const auto& [bone, angles] : GetAngles(kStand)) clip->tracks.push_back({.bone = bone});
    // This track must stay the last one: the loop below reaches it with back(), and the angle
    // tracks before it by index.
    clip->tracks.push_back({.bone = "Hips", .isPosition = true});
    for (const auto& [part, pose] : motion.keys) {
        const float time = part * clip->length;
        const auto angles = GetAngles(pose);
        for (size_t i = 0; i < angles.size(); ++i) clip->tracks[i].keys.push_back({time, angles[i].second});
        // Tracks hold places, not offsets, so the shift is added to where the hips rest. Without a
        // shift they stay exactly there.
        clip->tracks.back().keys.push_back({time, GetRestingPlace("Hips") + pose.shift});
    }
    return clip;
}

}  // namespace engine
