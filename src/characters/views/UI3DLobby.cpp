/*
 * Shows a named character in one of several slots and controls its moves, effects and camera.
 * SetVariantName leads to CreateCharacter, which adjusts the pool, chooses a slot, hides the
 * previous one and passes the public settings on to the new one, so they must be set before the
 * name. The pool list is kept in order of use, with the latest slot at the back. A move that is to
 * end in the idle is watched from OnFrame.
 */
#include "characters/views/UI3DLobby.h"

#include "characters/looks/CharacterVariant.h"
#include "characters/looks/lookups/PlayerEquipmentDataLookup.h"
#include "characters/looks/lookups/PlayerLooks.h"
#include "characters/moves/Move.h"
#include "characters/moves/effects/MoveUtils.h"
#include "core/runtime/Debug.h"
#include "core/util/ObjectTrees.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "engine/stage/looks/Light.h"
#include "render/particles/PSPoolManager.h"
#include "shell/pools/ObjectManager.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(UI3DLobby, characterCreator, minerIconHelper, CharacterPoolSize, ForceTransitionToAlternateIdle)

static Global<Ref<SceneObject>> UI3DLight;

UI3DLobby* UI3DLobby::Create(TextureWidget& connectorTexture) {
    auto* prefab = LoadAsset<SceneObject>("UI3DLobby");
    auto* lobby = prefab ? Clone(*prefab, &connectorTexture.GetSceneObject()).Get<UI3DLobby>() : nullptr;
    if (lobby) lobby->SetConnectorTexture(&connectorTexture);
    return lobby;
}

void UI3DLobby::Preload(const std::string& variantName) {
    // The suffix must match the one in CreateCharacter, or the preloaded asset would not be the
    // one that is shown.
    ObjectManager::PreloadAsync(CharacterVariant::PathOf(variantName + "-I"));
}

SceneObject& UI3DLobby::GetUI3DLight() {
    // The reference is null before the first call and after the light was destroyed; in both cases
    // a new light is made.
    if (*UI3DLight) return **UI3DLight;
    SceneObject& object = SceneObject::Create("UI3DLight");
    object.KeepAcrossLevels();
    object.SetAngles({50, -30, 0});
    auto& light = object.Add<Light>();
    light.intensity = 0.7f;
    light.castsShadows = true;
    light.cullingMask = GetLayerMask({"UI3D"});
    *UI3DLight = &object;
    return object;
}

void UI3DLobby::OnEnabled() {
    GetUI3DLight();
    Super::OnEnabled();
}

Vec2 UI3DLobby::GetPictureSize() const {
    return Vec2(ConnectorTexture()->GetWidth(), ConnectorTexture()->GetHeight());
}

void UI3DLobby::SetVariantName(const std::string& name) {
    mVariantName = name;
    // A repeated name is not skipped, so that changed partitions, ids or callbacks reach the slot.
    if (!name.empty()) CreateCharacter();
}

void UI3DLobby::CreateCharacter() {
    ResizePool();
    const std::string templateName = mVariantName + "-I";
    UIBuddy3DModelCreater& slot = ChooseSlot(templateName);
    if (mCurrent && mCurrent != &slot) mCurrent->ShowCharacter(false);
    mCurrent = &slot;
    mScaled = false;
    // A pending return belongs to the previous model's move and must not cut into a move of the
    // new one.
    returningMoveStart.reset();

    slot.ShowCharacter(true);
    slot.CharacterVariantTemplate = templateName;
    slot.MinerIdTemplate = MinerId;
    slot.PlayerIdTemplate = PlayerId > 0 ? PlayerId : PlayerLooks::GetLocalUserId();
    slot.CreateCallback = CreateCallback;
    slot.CreatCharacter(VariantPartitions);
}

void UI3DLobby::ResizePool() {
    // A negative pool size counts as 0, which leaves characterCreator as the single slot.
    const auto size = static_cast<size_t>(std::max(0, CharacterPoolSize));
    if (mCharacterPool.size() < size) {
        // A model in the template would be copied into every slot.
        characterCreator->DestroyCharacter();
        // A name that was copied along would make ChooseSlot take an empty copy for a loaded
        // model.
        characterCreator->CharacterVariantTemplate.clear();
        characterCreator->ShowCharacter(false);
    }
    while (mCharacterPool.size() < size) {
        const SceneObject& original = characterCreator->GetSceneObject();
        SceneObject& copy = Clone(original, original.GetParent());
        copy.SetLocalScale(Vec3(1));
        mCharacterPool.push_back(copy.Get<UIBuddy3DModelCreater>());
    }
    while (mCharacterPool.size() > size) {
        mCharacterPool.back()->DestroyCharacter();
        Destroy(&mCharacterPool.back()->GetSceneObject());
        mCharacterPool.pop_back();
    }
}

UIBuddy3DModelCreater& UI3DLobby::ChooseSlot(const std::string& templateName) {
    if (mCharacterPool.empty()) return *characterCreator;
    // Prefers a slot that was given this variant before, then an idle one, then the front, which
    // is the least recently used.
    auto chosen = std::ranges::find_if(
        mCharacterPool, [&](const auto& slot) { return slot->CharacterVariantTemplate == templateName; });
    if (chosen == mCharacterPool.end())
        chosen = std::ranges::find_if(mCharacterPool, [](const auto& slot) { return slot->idle(); });
    if (chosen == mCharacterPool.end()) chosen = mCharacterPool.begin();
    // Moves the chosen slot to the back and keeps the order of the others: with B chosen, A B C
    // becomes A C B.
    std::rotate(chosen, chosen + 1, mCharacterPool.end());
    return *mCharacterPool.back();
}

void UI3DLobby::ReleaseCharacter() {
    auto slots = mCharacterPool;
    // The original is not in the pool list, but it holds the model of a lobby without a pool.
    slots.push_back(characterCreator);
    for (const auto& slot : slots) {
        slot->ShowCharacter(false);
        slot->DestroyCharacter();
    }
    mScaled = true;
    mCurrent = nullptr;
}

void UI3DLobby::SetCharMoveState(CombatantMoveState moveState, bool needToTransitionToIdle) {
    // Without a move controller nothing starts, and an earlier pending return stays as it was.
    if (!PlayMoveState(CurrentCharacter(), moveState)) return;
    returningMoveStart = needToTransitionToIdle ? std::optional(GetClock().frame) : std::nullopt;
}

void UI3DLobby::OnFrame() {
    Super::OnFrame();
    // Until the animator has started the move, its time is still that of the previous one.
    if (returningMoveStart && GetClock().frame > *returningMoveStart + 1) ReturnToIdleWhenDone();
}

void UI3DLobby::ReturnToIdleWhenDone() {
    auto* moves = CurrentCharacter() ? CurrentCharacter()->Get<MoveController>() : nullptr;
    // The normalized time reaches 1 when the move has played through once. Until then the request
    // stays and is checked again in the next frame.
    if (!moves || moves->GetCurrentStateInfo().normalizedTime < 1) return;
    returningMoveStart.reset();
    moves->TransitionTo(CombatantMoveState::kIdle);
    // Without a move named Idle, the state change and the cross-fade still take place.
    if (MoveEditor::Move* idle = moves->GetMoveIfExists("Idle")) {
        moves->m_lobby_hash = "Lobby." + idle->GetName();
        moves->SetMove(*idle);
    }
    moves->CrossFade(MoveController::m_idle_hash, 0.2f, 0, 0);
}

static PlayerEquipmentDataLookup* FindIdles(const SceneObject* character) {
    // Null when the character has no lookup, as SetNeedToTransitionToIdle adds none without a
    // lobby move; the two methods below then do nothing.
    return character ? character->Get<PlayerEquipmentDataLookup>() : nullptr;
}

void UI3DLobby::ForceTransitionToAlternateIdle() {
    if (auto* idles = FindIdles(CurrentCharacter())) idles->ForceTransitionToAlternateIdle();
}

void UI3DLobby::TransitionToTargetMove(std::string_view name) {
    if (auto* idles = FindIdles(CurrentCharacter())) idles->TransitionToMoveByName(name);
}

void UI3DLobby::PlayFx(std::string_view fxName) {
    auto* pools = PSPoolManager::Instance();
    ParticleSystem* effect = pools && mCurrent && !fxName.empty() ? pools->Use(fxName) : nullptr;
    if (!effect) return;
    const SceneObject& container = *mCurrent->m_CharacterContainer;
    effect->GetSceneObject().SetPosition(container.GetPosition());
    // The effect gets the layer of the model's container, so that a camera that draws that layer
    // shows both.
    QZ::Util::SetLayerRecursive(&effect->GetSceneObject(), container.GetLayer());
    MoveEditor::MoveUtils::StartParticle(*effect);
}

void UI3DLobby::SetCameraSize(float size) {
    if (lobbyCamera->isOrthographic) lobbyCamera->orthographicSize = size;
}

void UI3DLobby::GetCameraRenderTexture(const Delegate<void(Texture*)>& callback) {
    if (minerIconHelper) return minerIconHelper->GetLobbyCameraImg(callback);
    QZ::Debug::LogError("{0} has no helper that takes its picture", GetName());
    // Runs within this call, so that the caller gets an answer even without a helper.
    callback(nullptr);
}

}  // namespace game
