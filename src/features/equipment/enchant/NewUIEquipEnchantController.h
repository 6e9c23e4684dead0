#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "features/equipment/enchant/Enchantment.h"
#include "playerdata/widgets/DataLookup.h"
#include "service/Response.h"

namespace game {

/// The enchant panel of one slot. Its first data path is that of the piece. The button raises the level without sending
/// it to the server.
class NewUIEquipEnchantController : public DataLookup {
    DESCRIBE(NewUIEquipEnchantController, DataLookup)
public:
    Ref<Label> m_CurrentLevel, m_NextLevel, m_CurrentAttr, m_NextAttr, m_EnchatCost;
    Ref<SceneObject> m_RedPoint;
    Ref<SceneObject> whileWorn, whileEmpty;
    Ref<SceneObject> m_EquipSucessFx, successEffect;
    float m_effectdelt = 0.6f;
    std::string m_SucessSound = "UI/Enchant/Success";
    Colour NormalColor = Colour::white;
    Colour BurstColor{1, 0, 0, 1};
    /// The message about missing gold is open. The button ignores presses, which repeat while it is held.
    bool IsHaveShowMsg = false;

    static int32_t CalcEnchantCost(int32_t level) { return Enchantment::CalcEnchantCost(level); }
    int32_t GetInventoryId() const;
    void GetEquipAttribute();
    void ShowAttribute();
    void Reset();
    void OnEnchantBtnClick();
    void PlaySuccessFx();
    void PlaySuccessSound() const;
    /// No request calls it yet: the screen saves all levels together when the player leaves.
    void OnEnchantResponse(const QZ::Lumox::Response& response);
    void ResultShowed();

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    std::string GetPiece() const;
    Task PlayEnchantSuccessVFX();

    Enchantment enchantment;
    int32_t baseAttrValue = 0;
    bool m_sucessFxState = false;
    Ref<SceneObject> fx_sucessinstance;
};

/// For testing layouts without a server: sets sample data. No screen has it yet.
class EnchantUIAttributesDataLookup : public DataLookup {
    DESCRIBE(EnchantUIAttributesDataLookup, DataLookup)
public:
    std::string StorePath;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
