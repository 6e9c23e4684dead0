/*
 * Loads the palette of hero colours at game start and serves colours from it by index. A start
 * step requests the asset, OnCreated stores the new object in instance, and Get does the range
 * check for the public getters.
 */
#include "characters/looks/HeroColorPresets.h"

#include "content/bundles/AssetManager.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "shell/boot/StateStep.h"

namespace game {

DESCRIBE_MEMBERS(HeroColorPresets, m_SkinColorPresets, m_HairColorPresets, m_EyeColorPresets, m_EquipmentColorPresets,
                 m_MaxPresetCount)

static Global<Ref<HeroColorPresets>> instance;

// Characters keep their own colours until the palette is there, so the start doesn't wait for it.
static const StateStep loadPalette(eGameState::Start, "HeroColorPresets", [](const QZ::Action<bool>& done) {
    // The new object registers itself.
    const auto keep = [](std::string, SceneObject*, bool) {};
    if (!*instance) VQ::AssetManager::GetAsset<SceneObject>("HeroColorPresets", keep);
    done(true);
});

HeroColorPresets* HeroColorPresets::Instance() {
    return instance->Get();
}

void HeroColorPresets::OnCreated() {
    *instance = this;
    // The palette is requested in the Start state, not per level, so it has to survive a level
    // change.
    GetSceneObject().KeepAcrossLevels();
}

Colour HeroColorPresets::Get(const std::vector<Colour>& presets, int index, std::string_view kind) const {
    // Both limits apply: with a maximum of 8, index 8 fails even in a list of ten.
    if (index >= 0 && index < m_MaxPresetCount && index < std::ssize(presets)) return presets[index];
    QZ::Debug::LogWarning("{0} color index is out of range!", kind);
    return Colour::white;
}

}  // namespace game
