#pragma once

#include "characters/views/CharacterSlot.h"

namespace game {

/// One slot of a 3D view: loads a character by its variant's name into a container, and returns it to its pool.
/// Requesting the current character does nothing.
class UIBuddy3DModelCreater : public CharacterSlot {
    DESCRIBE(UIBuddy3DModelCreater, CharacterSlot)
public:
    UIBuddy3DModelCreater();

    Vec3 modelScale{1};

    // The variant for the next CreatCharacter.
    std::string CharacterVariantTemplate;
    int32_t MinerIdTemplate = 0;
    int64_t PlayerIdTemplate = 0;
    /// Loads synchronously.
    bool SyncLoad = false;
    /// Called once, when all partitions of the next model have loaded.
    Delegate<void()> CreateCallback;

    bool loading() const { return m_Loading; }
    bool idle() const { return !m_Loading && !character(); }
    const std::string& variantName() const { return m_VariantName; }
    int32_t minerId() const { return m_MinerId; }
    std::string variantPath() const;

    /// The table has asset names by partition. A model with other assets is rebuilt.
    void CreatCharacter(const std::optional<Table>& partitions);
    /// The same with the partitions of the last call.
    void CreatCharacter();
    /// Hiding stops the model's effects.
    void ShowCharacter(bool show);
    void DestroyCharacter();

    /// Sets the outline's width when all partitions are there, or a thinner one in the next frame.
    Task ScaleOutLine();
    Task ScaleOutLineSync();

private:
    static void OnVariantArrived(const Ref<UIBuddy3DModelCreater>& slot, const std::string& name,
                                 const std::string& caller, SceneObject* variant);
    /// The reason why a loaded variant isn't needed any more; null if it is needed.
    const char* FindRefusal(const std::string& name) const;
    void PlaceModel(CharacterVariant& variant);
    void InitCharOnLoaded();
    Task OnModelLoaded();
    bool IsDressing() const { return Avatar() && Avatar()->GetToLoadCount() > 0; }

    bool m_Loading = false;
    std::string m_VariantName;
    int32_t m_MinerId = 0;
    int64_t m_PlayerId = 0;
    TaskHandle m_cAvater;
    TaskHandle m_CallbackCor;
    std::optional<Table> m_Partitions;
};

}  // namespace game
