#include "characters/views/UIBuddy3DModelCreater.h"

#include "characters/looks/CartoonHelp.h"
#include "characters/looks/CharacterVariant.h"
#include "characters/looks/lookups/PlayerEquipmentDataLookup.h"
#include "characters/moves/effects/FXHelper.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/scene/Layers.h"
#include "render/particles/PSPoolManager.h"
#include "shell/pools/ObjectManager.h"

#include <algorithm>

namespace game {

namespace Coroutines = QZ::Coroutines;
namespace Debug = QZ::Debug;

DESCRIBE_MEMBERS(UIBuddy3DModelCreater, m_CharacterContainer, modelScale, CharacterVariantTemplate, SyncLoad)

/// Keeps the textures of the small close-up sharp.
static constexpr float kMipMapBias = -2;

std::string UIBuddy3DModelCreater::variantPath() const {
    return CharacterVariant::PathOf(m_VariantName);
}

void UIBuddy3DModelCreater::CreatCharacter(const std::optional<Table>& partitions) {
    const auto differs = [&](const Table::Entry& entry) {
        const auto& [name, asset] = entry;
        return !m_Partitions->Contains(name) || (*m_Partitions)[name] != asset;
    };
    if (partitions && m_Partitions && std::ranges::any_of(*partitions, differs)) DestroyCharacter();
    // A copy, since a screen may edit its table and call again: the table would be compared with itself.
    std::optional<Table> copy;
    if (partitions) {
        copy.emplace();
        for (const auto& [name, asset] : *partitions) copy->Set(name, asset);
    }
    m_Partitions = copy;
    CreatCharacter();
}

void UIBuddy3DModelCreater::CreatCharacter() {
    const std::string caller =
        SyncLoad ? "UIBuddy3DModelCreater.CreatCharacterSync: " : "UIBuddy3DModelCreater.CreatCharacter: ";
    if (!idle()) {
        const std::string prefix = SyncLoad ? caller : "";
        const bool isSame =
            m_VariantName == CharacterVariantTemplate && m_MinerId == MinerIdTemplate && m_PlayerId == PlayerIdTemplate;
        if (isSame) return Debug::Log("{0}already loaded variant {1}", prefix, CharacterVariantTemplate);
        Debug::Log("{0}destroy last instance {1}", prefix, m_VariantName);
        DestroyCharacter();
    }
    if (CharacterVariantTemplate.empty()) return;

    m_Loading = true;
    m_VariantName = CharacterVariantTemplate;
    m_MinerId = MinerIdTemplate;
    m_PlayerId = PlayerIdTemplate;
    const auto onArrived = [slot = Ref(this), name = m_VariantName, caller](SceneObject* variant) {
        OnVariantArrived(slot, name, caller, variant);
    };
    if (SyncLoad) onArrived(ObjectManager::GetNext(variantPath()));
    else ObjectManager::GetNextAsync(variantPath(), Vec3(0), Quat(1, 0, 0, 0), onArrived);
}

void UIBuddy3DModelCreater::OnVariantArrived(const Ref<UIBuddy3DModelCreater>& slot, const std::string& name,
                                             const std::string& caller, SceneObject* variant) {
    const char* refusal = slot ? slot->FindRefusal(name) : "creator already destroyed";
    auto* recipe = variant ? variant->Get<CharacterVariant>() : nullptr;
    if (recipe && !refusal) return slot->PlaceModel(*recipe);

    if (recipe) Debug::LogWarning("{0}{1}", caller, refusal);
    else Debug::LogError("{0}No Resources for {1}", caller, CharacterVariant::PathOf(name));
    if (variant) ObjectManager::DestroyManagedObject(variant);
    // After a failure the same request must be possible again.
    if (!refusal) slot->m_Loading = false;
}

const char* UIBuddy3DModelCreater::FindRefusal(const std::string& name) const {
    if (name != m_VariantName) return "resource not match";
    if (m_Character) return "character set";
    return m_Loading ? nullptr : "load canceled";
}

void UIBuddy3DModelCreater::PlaceModel(CharacterVariant& variant) {
    m_Loading = false;
    m_Variant = &variant;
    variant.GetSceneObject().SetParent(m_CharacterContainer.Get());
    variant.SyncLoad = true;
    if (m_Partitions) variant.InstantiateCharacter(*m_Partitions);
    else variant.InstantiateCharacter();

    m_Character = variant.CharacterInstance();
    if (!m_Character) return Debug::LogError("The variant {0} has no body; the view stays empty", m_VariantName);
    m_Character->SetParent(m_CharacterContainer.Get());
    m_Character->SetLocalScale(modelScale);
    m_Character->SetLocalAngles(Vec3(0));
    m_Character->SetLocalPosition(Vec3(0));
    SetObjLayer(m_Character.Get(), m_CharacterContainer->GetLayer());
    m_ShouldSetMipMapBias = true;
    SetNeedToTransitionToIdle(m_Character.Get(), true);
    InitCharOnLoaded();
}

void UIBuddy3DModelCreater::InitCharOnLoaded() {
    if (auto* miner = m_Character->Get<IMinerEquipment>()) miner->ShowMiner(m_PlayerId, m_MinerId);
    // These go on while the slot is hidden.
    Coroutines::Stop(m_cAvater);
    m_cAvater = Coroutines::Run(ScaleOutLine());
    Coroutines::Stop(m_CallbackCor);
    m_CallbackCor = Coroutines::Run(OnModelLoaded());
}

Task UIBuddy3DModelCreater::ScaleOutLine() {
    while (IsDressing()) co_await NextFrame();
    if (m_Character) CartoonHelp::ScaleCartoonOutLine(*m_Character, 0.008f);
}

Task UIBuddy3DModelCreater::ScaleOutLineSync() {
    co_await NextFrame();
    if (m_Character) CartoonHelp::ScaleCartoonOutLine(*m_Character, 0.005f);
}

Task UIBuddy3DModelCreater::OnModelLoaded() {
    while (IsDressing()) co_await NextFrame();
    if (m_Character) std::exchange(CreateCallback, {})();
}

void UIBuddy3DModelCreater::OnFrame() {
    if (!m_ShouldSetMipMapBias || !Avatar() || !Avatar()->Ready()) return;
    UpdateMipMapBias(kMipMapBias);
    m_ShouldSetMipMapBias = false;
}

void UIBuddy3DModelCreater::UpdateMipMapBias(float bias) {
    if (!Avatar()) return;
    for (const auto& partition : Avatar()->Partitions()) partition->UpdateMipMapBias(bias);
}

void UIBuddy3DModelCreater::StopEffects() {
    auto* effects = m_Character ? m_Character->Get<MoveEditor::FXHelper>() : nullptr;
    if (!effects) return;
    effects->StopAll(true);
    if (auto* pools = PSPoolManager::Instance()) pools->Update();
}

void UIBuddy3DModelCreater::ShowCharacter(bool show) {
    if (!show) StopEffects();
    m_CharacterContainer->SetActive(show);
}

void UIBuddy3DModelCreater::DestroyCharacter() {
    if (!m_ShouldSetMipMapBias) UpdateMipMapBias(0);
    StopEffects();
    SetObjLayer(m_Character.Get(), FindLayer("Default"));
    if (m_Variant) {
        m_Variant->Recycle();
        ObjectManager::DestroyManagedObject(&m_Variant->GetSceneObject());
    }
    m_Variant = nullptr;
    m_Character = nullptr;
    if (!m_VariantName.empty()) ObjectManager::RemoveResource(variantPath(), false);
    m_VariantName.clear();
    m_Loading = false;
}

void UIBuddy3DModelCreater::SetObjLayer(SceneObject* object, int layer) {
    if (!object) return;
    object->SetLayer(layer);
    for (Renderer* renderer : object->GetAllBelow<Renderer>(Search::All)) renderer->GetSceneObject().SetLayer(layer);
}

void UIBuddy3DModelCreater::SetNeedToTransitionToIdle(SceneObject* character, bool flag) {
    if (!character) return;
    auto* lookup = character->Get<PlayerEquipmentDataLookup>();
    auto* moves = character->Get<MoveController>();
    if (!lookup && moves && moves->GetMoveByState(CombatantMoveState::kLobby)) {
        moves->Initialize();
        lookup = &character->Add<PlayerEquipmentDataLookup>();
    }
    if (lookup) lookup->needToTransitionToIdle = flag;
}

}  // namespace game
