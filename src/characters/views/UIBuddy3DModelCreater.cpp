/*
 * Loads one character at a time into a slot and copes with answers that arrive after the request
 * has changed. CreatCharacter copies the template fields into the fields of the current request
 * and asks the object pool for the variant, at once or asynchronously. Both ways end in
 * OnVariantArrived, which either places the model or gives it back. Two tasks then wait for the
 * model's partitions, one to set the outline's width and one to call back.
 */
#include "characters/views/UIBuddy3DModelCreater.h"

#include "characters/looks/CartoonHelp.h"
#include "characters/looks/CharacterVariant.h"
#include "characters/moves/MinerParts.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "shell/pools/ObjectManager.h"

#include <algorithm>

namespace game {

namespace Coroutines = QZ::Coroutines;
namespace Debug = QZ::Debug;

DESCRIBE_MEMBERS(UIBuddy3DModelCreater, modelScale, CharacterVariantTemplate, SyncLoad)

static constexpr float kMipMapBias = -2;

UIBuddy3DModelCreater::UIBuddy3DModelCreater() : CharacterSlot(kMipMapBias) {}

std::string UIBuddy3DModelCreater::variantPath() const {
    return CharacterVariant::PathOf(m_VariantName);
}

void UIBuddy3DModelCreater::CreatCharacter(const std::optional<Table>& partitions) {
    // Only the entries of the new table are compared. With head=a and body=b in use, a table with
    // just body=b keeps the model, while body=c destroys it, so that the call below loads again.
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
    // Loading counts as busy too, so a repeated request doesn't start a second load, and a
    // different one drops the first.
    if (!idle()) {
        const std::string prefix = SyncLoad ? caller : "";
        const bool isSame =
            m_VariantName == CharacterVariantTemplate && m_MinerId == MinerIdTemplate && m_PlayerId == PlayerIdTemplate;
        if (isSame) return Debug::Log("{0}already loaded variant {1}", prefix, CharacterVariantTemplate);
        Debug::Log("{0}destroy last instance {1}", prefix, m_VariantName);
        DestroyCharacter();
    }
    if (CharacterVariantTemplate.empty()) return;

    // Set before the request, since a synchronous load calls onArrived within this call and
    // FindRefusal turns down a slot that isn't loading.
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
    // A refused object goes back to the pool even if it is usable. m_Loading then stays as it is,
    // since it may belong to a newer request.
    if (variant) ObjectManager::DestroyManagedObject(variant);
    // After a failure the same request must be possible again.
    if (!refusal) slot->m_Loading = false;
}

// Requests for A, B and A again, made before anything has loaded, give three arrivals: the first A
// is placed, B doesn't match the name, and the second A finds the character set.
const char* UIBuddy3DModelCreater::FindRefusal(const std::string& name) const {
    if (name != m_VariantName) return "resource not match";
    if (character()) return "character set";
    return m_Loading ? nullptr : "load canceled";
}

void UIBuddy3DModelCreater::PlaceModel(CharacterVariant& variant) {
    // Cleared even if the variant turns out to have no body: the slot is then idle, and the same
    // request loads again.
    m_Loading = false;
    variant.SyncLoad = true;
    if (TakeVariant(variant, modelScale, m_Partitions)) InitCharOnLoaded();
    else Debug::LogError("The variant {0} has no body; the view stays empty", m_VariantName);
}

void UIBuddy3DModelCreater::InitCharOnLoaded() {
    if (auto* miner = character()->Get<IMinerEquipment>()) miner->ShowMiner(m_PlayerId, m_MinerId);
    // These go on while the slot is hidden.
    Coroutines::Stop(m_cAvater);
    m_cAvater = Coroutines::Run(ScaleOutLine());
    Coroutines::Stop(m_CallbackCor);
    m_CallbackCor = Coroutines::Run(OnModelLoaded());
}

Task UIBuddy3DModelCreater::ScaleOutLine() {
    while (IsDressing()) co_await NextFrame();
    if (character()) CartoonHelp::ScaleCartoonOutLine(*character(), 0.008f);
}

Task UIBuddy3DModelCreater::ScaleOutLineSync() {
    co_await NextFrame();
    if (character()) CartoonHelp::ScaleCartoonOutLine(*character(), 0.005f);
}

Task UIBuddy3DModelCreater::OnModelLoaded() {
    while (IsDressing()) co_await NextFrame();
    // The callback is taken out before it is called, so it may set another for the next model. If
    // the character is gone by now, the callback stays for the next one.
    if (character()) std::exchange(CreateCallback, {})();
}

void UIBuddy3DModelCreater::ShowCharacter(bool show) {
    if (!show) StopEffects();
    m_CharacterContainer->SetActive(show);
}

void UIBuddy3DModelCreater::DestroyCharacter() {
    ReturnVariant();
    // variantPath is built from m_VariantName, so the name is cleared after this. The empty name
    // also makes a late arrival fail the match in FindRefusal.
    if (!m_VariantName.empty()) ObjectManager::RemoveResource(variantPath(), false);
    m_VariantName.clear();
    m_Loading = false;
}

}  // namespace game
