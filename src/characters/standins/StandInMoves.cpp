#include "characters/standins/StandInMoves.h"

#include "characters/moves/MoveController.h"
#include "characters/moves/effects/ProjectileMono.h"
#include "engine/assets/AssetRule.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "engine/stage/looks/Material.h"
#include "engine/standins/FigureClips.h"
#include "engine/standins/Palette.h"
#include "engine/standins/Sculptor.h"
#include "render/particles/PSPoolManager.h"
#include "render/trails/TrailRendererInstance.h"

namespace game {

using namespace MoveEditor;
using enum CombatantMoveState;

DESCRIBE_MEMBERS(StandInMoves)

namespace {

// The particle and hit events refer to effects by these bare names, and OnEnabled registers the
// prefabs under "StandIns/Effects/" with the same names, so both sides have to use the constants.
constexpr const char* kHitEffect = "fx_standin_hit";
constexpr const char* kSpellEffect = "fx_standin_spell";
constexpr const char* kVanishEffect = "fx_standin_vanish";
constexpr const char* kReviveEffect = "fx_standin_revive";
constexpr const char* kTrail = "StandIns/WeaponTrail";
constexpr const char* kProjectile = "StandIns/Projectile";
/// The fractions of a strike's length at which the weapon starts to swing, and between two hits.
constexpr float kSwingTime = 0.3f;
// Added once for each further hit: with a first hit at 0.5, a skill of three hits lands them at
// 0.5, 0.6 and 0.7.
constexpr float kHitInterval = 0.1f;

const AssetRule trail(kTrail, [](const std::string& path) {
    SceneObject& root = SceneObject::CreateTemplate(NameInPath(path));
    auto& material = NewAsset<Material>("WeaponTrail");
    material.shaderName = "Particles/Additive";
    auto& instance = root.Add<TrailRendererInstance>();
    // The ribbon spans the two points, from 0.35 to 0.95 along the local z axis. Both are children
    // of the root, so they follow the weapon that the trail is attached to.
    instance._Point1 = &SceneObject::Create("Tip", &root);
    instance._Point1->SetLocalPosition({0, 0, 0.95f});
    instance._Point2 = &SceneObject::Create("Hilt", &root);
    instance._Point2->SetLocalPosition({0, 0, 0.35f});
    instance._Material = &material;
    instance._WidthCurve = Curve::Linear(0, 1, 1, 1);
    instance._TrailTime = 0.25f;
    instance._FadeStartTime = 0.25f;
    instance._FadeDuration = 0.15f;
    return std::make_unique<ObjectTemplate>(root);
});

const AssetRule missile("StandIns/Missile", [](const std::string& path) {
    SceneObject& root = SceneObject::CreateTemplate(NameInPath(path));
    Sculptor sculptor;
    sculptor.Ball(Vec3(0), 0.3f, Rgb(0xFFE27A));
    // The tail runs along negative z, behind the ball, and tapers from 0.24 to 0.
    sculptor.Rod(Vec3(0), {0, 0, -1.4f}, 0.24f, 0, Rgb(0xFF7A2A));
    auto& renderer = root.Add<MeshRenderer>();
    renderer.mesh = &sculptor.Finish("Missile");
    renderer.sharedMaterials = {&NewSculptedMaterial("Missile")};
    return std::make_unique<ObjectTemplate>(root);
});

const AssetRule projectile(kProjectile, [](const std::string& path) {
    SceneObject& root = SceneObject::CreateTemplate(NameInPath(path));
    auto& flight = root.Add<ProjectileMono>();
    flight.effectPrefab = LoadAsset<SceneObject>("StandIns/Missile");
    flight.isTarget = true;
    flight.isLookAtTarget = true;
    flight.motionCurve = Curve{{0, 0, -0.2f, -0.2f}, {1, 0, 0.2f, 0.2f}};
    return std::make_unique<ObjectTemplate>(root);
});

// Needs the MoveController and the "Moves" object on the body. The name serves twice, for the
// move's object and for its clip in "StandIns/Clips/", so it must be spelled like the clip. The
// controller's list holds a plain pointer; the move itself belongs to its scene object.
Move& AddMove(SceneObject& body, const std::string& name, CombatantMoveState state) {
    auto& move = SceneObject::Create(name, body.FindPath("Moves")).Add<Move>();
    move._moveState = state;
    move._animationClip = LoadAsset<AnimationClip>("StandIns/Clips/" + name);
    body.Get<MoveController>()->m_Moves.push_back(&move);
    return move;
}

/// A curve over a move's frames, from values at parts of its length.
Curve OverFrames(const Move& move, std::vector<Curve::Key> keys) {
    // Turns fractions into frames: in a move of 40 frames, a key at 0.45 lands on frame 18. The
    // clip must be set before, as the frame count depends on the move.
    for (Curve::Key& key : keys) key.time *= move.NumFrames();
    return Curve(std::move(keys));
}

// Appends an event to one of the move's lists and places it at a fraction of the length. The
// returned reference is good only until the next event is added to the same list, because the
// vector may then move its elements.
template <class Kind>
Kind& AddEvent(const Move& move, std::vector<Kind>& events, float time) {
    Kind& event = events.emplace_back();
    event._frame = time * move.NumFrames();
    return event;
}

void Mark(Move& move, CombatEventType type, float time) {
    AddEvent(move, move._combatEvents, time).eventType = type;
}

void AddReactions(SceneObject& body) {
    using enum CombatEventType;
    for (const char* name : {"HitReaction", "Block", "FlowHit", "Fall", "LieHit"}) AddMove(body, name, kHitReaction);

    Move& back = AddMove(body, "Back", kHitReaction);
    // The marks below repeat the times of this curve's keys: the figure is farthest back, at -2,
    // when the collision starts at 0.45, and sets off for home from -1.7 at 0.7. Change the keys
    // and the marks together.
    back._zOffsetCurve = OverFrames(back, {{0, 0}, {0.1f, -0.1f}, {0.45f, -2}, {0.7f, -1.7f}, {1, 0}});
    Mark(back, BackStart, 0.1f);
    Mark(back, BackCollideStart, 0.45f);
    Mark(back, BackReturnStart, 0.7f);

    Move& flow = AddMove(body, "Flow", kHitReaction);
    // The same pairing holds here: the rise begins at 0.05, the highest point of 1.5 is at 0.32,
    // where the way down starts, and the landing is at 0.6.
    flow._yOffsetCurve = OverFrames(flow, {{0, 0}, {0.05f, 0}, {0.32f, 1.5f}, {0.6f, 0}});
    Mark(flow, FlowUpStart, 0.05f);
    Mark(flow, FlowDownStart, 0.32f);
    Mark(flow, FlowLandStart, 0.6f);

    Move& down = AddMove(body, "Down", kHitReaction);
    Mark(down, DownLieStart, 0.3f);
    Mark(down, DownStandUpStart, 0.7f);
}

/// Hides the moment at which a fallen fighter leaves the stage or returns.
void AddFlash(Move& move, const char* effect, float time) {
    ParticleEventInfo& flash = AddEvent(move, move._particleEvents, time);
    flash._playOnce = true;
    flash._particleProperties.ParticleName = effect;
    flash._particleProperties._bodyPart = BodyPart::ChestNub;
    // The death's flash starts at 0.95 of the move, so it has to outlast the move to be seen in
    // full.
    flash._particleProperties._stopOnExit = false;
}

// Adds one to three hits, each as a pair at the same time: a hit event with the effect, and a
// combat event that makes the target react. Three hits reach 0.2 beyond firstTime, so firstTime
// must stay below 0.8 for all of them to fall within the move.
void AddHits(Move& skill, const char* effect, float firstTime) {
    int count = Mentions(skill.GetName(), {"double", "combo"}) ? 2 : 1;
    // Tested second, so that a name with both "combo" and "triple" gets three hits.
    if (Mentions(skill.GetName(), {"triple", "flurry"})) count = 3;
    for (int i = 0; i < count; ++i) {
        const float time = firstTime + kHitInterval * static_cast<float>(i);
        HitEventInfo& hit = AddEvent(skill, skill._hitEvents, time);
        hit._particleProperties.ParticleName = effect;
        hit._particleProperties._bodyPart = BodyPart::ChestNub;
        Mark(skill, CombatEventType::PlayTargetHitReaction, time);
    }
}

void AddSwing(Move& skill) {
    auto& swing = AddEvent(skill, skill._trailRendererEvents, kSwingTime)._trailRendererProperties;
    // Normal and critical strikes share one trail.
    swing._trailRenderer = swing._trailRendererCrit = LoadAsset<SceneObject>(kTrail);
    swing._attachment = BodyPart::RightProp;
    swing._parent = true;
    AddHits(skill, kHitEffect, kFigureHitTime);
}

void AddShot(Move& skill) {
    constexpr float kFlight = 0.25f;
    auto& shot = AddEvent(skill, skill._projectileEvents, kFigureHitTime)._projectileProperties;
    shot._prefab = LoadAsset<SceneObject>(kProjectile);
    // The flight takes the same share of the move as the delay of the first hit below, so the
    // projectile arrives as the hit lands. A move of length 2 gives a flight of 0.5.
    shot._flyTime = kFlight * skill.Length();
    shot._initialVelocity = 20;
    shot._spawnAttachment = BodyPart::RightHand;
    shot._reattachment = BodyPart::ChestNub;
    AddHits(skill, kHitEffect, kFigureHitTime + kFlight);
}

// Makes a move for the name and chooses its positions and events by the words in it. The positions
// set first hold for shots and spells; the two striking branches replace them. A clip that loops
// returns early and gets no events, so such a skill hits nobody.
Move& AddSkill(SceneObject& body, const std::string& name) {
    Move& skill = AddMove(body, name, kAttackTarget);
    skill._actionPosition = eSkillActionPositionType::ORIGINAL;
    skill._targetPosition = eSkillTargetPositionType::SELECT_TARGET_OR_FIRST_TARGET;
    // Miners have walks among their skills.
    if (skill._animationClip->loops) return skill;

    // The order of the tests matters, as the first match wins. "ball" contains "all", so
    // projectiles have to be ruled out before the strikes at the whole field.
    if (Mentions(name, {"shot", "bolt", "arrow", "throw", "ball"})) {
        AddShot(skill);
    } else if (Mentions(name, {"heal", "cast", "buff", "revive", "shield"})) {
        AddHits(skill, kSpellEffect, kFigureHitTime);
    } else if (Mentions(name, {"all", "storm", "quake"})) {
        skill._actionPosition = eSkillActionPositionType::MIDPOINT;
        skill._targetPosition = eSkillTargetPositionType::TARGETS;
        AddSwing(skill);
    } else {
        skill._actionPosition = eSkillActionPositionType::TARGET;
        skill._attackRadius = 1;
        AddSwing(skill);
    }
    return skill;
}

}  // namespace

// The controller and the "Moves" object come first because AddMove looks both up on the body. The
// death and revive moves must be in the controller before AddFlash can fetch them by state.
void StandInMoves::AddTo(SceneObject& body) {
    body.Add<MoveController>();
    body.Add<StandInMoves>();
    SceneObject::Create("Moves", &body);

    const std::pair<const char*, CombatantMoveState> plainMoves[] = {
        {"Idle", kIdle},     {"Locomation", kLocomotion}, {"Death", kDeath}, {"Victory", kVictoryDance},
        {"Revive", kRevive}, {"Entry", kEntry},           {"Ready", kReady}, {"Launch", kLaunch}};
    for (const auto& [name, state] : plainMoves) AddMove(body, name, state);
    for (const char* name : {"LobbyIdle", "LobbyWave", "LobbyDance", "LobbyAlternateIdle"}) AddMove(body, name, kLobby);
    // Both walks have the same curve, which grows evenly from 0 at the first frame to 1 at the
    // end.
    for (Move* walk : {&AddMove(body, "Forward", kForward), &AddMove(body, "Backward", kBackward)})
        walk->_zOffsetCurve = OverFrames(*walk, {{0, 0}, {1, 1}});
    AddReactions(body);
    AddFlash(*body.Get<MoveController>()->GetMoveByState(kDeath), kVanishEffect, 0.95f);
    AddFlash(*body.Get<MoveController>()->GetMoveByState(kRevive), kReviveEffect, 0.02f);
    // This skill is part of the template; others are added to a single character when they are
    // asked for.
    AddSkill(body, "SKILL_Default");
}

void StandInMoves::OnCreated() {
    // The callback is bound to this component, so each character gets its skills on its own scene
    // object. It is set here and not in AddTo, which only sees the template.
    GetSceneObject().Get<MoveController>()->makeMissingMove = {this, &StandInMoves::MakeSkill};
}

void StandInMoves::OnEnabled() {
    auto* particles = PSPoolManager::Instance();
    auto* trails = GenericPoolSingleton::Instance();
    // A scene without these pools is allowed; the effects are then simply not registered.
    if (!particles || !trails) return;
    for (const std::string effect : {kHitEffect, kSpellEffect, kVanishEffect, kReviveEffect})
        particles->Register(*LoadAsset<SceneObject>("StandIns/Effects/" + effect), 1, Persistence::Always);
    trails->GetTrailPool().Register(*LoadAsset<SceneObject>(kTrail), 4, Persistence::Always);
}

// Returns null for a name that is no skill. Only the prefix test ignores case: "attack_combo"
// passes, and the move and its clip keep the spelling that was asked for.
Move* StandInMoves::MakeSkill(std::string_view name) {
    const std::string upper = ToUpper(name);
    if (!upper.starts_with("SKILL") && !upper.starts_with("ATTACK")) return nullptr;
    Move& skill = AddSkill(GetSceneObject(), std::string(name));
    // Compiling reads the events that AddSkill has put into the separate lists, so it must come
    // after it.
    skill._animationEvents = skill.CompileEvents();
    return &skill;
}

}  // namespace game
