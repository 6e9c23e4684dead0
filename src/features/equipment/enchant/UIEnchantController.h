#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/equipment/enchant/LuckstoneWidgets.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/UIServerRequest.h"

namespace game {

/// Enchants the piece at "enchant.target", with a success rate that a luckstone increases. Its data paths are the
/// piece, the selected luckstone and the server's result.
class UIEnchantController : public DataLookup {
    DESCRIBE(UIEnchantController, DataLookup)
public:
    Ref<SceneObject> LuckstonePanel, MaxLevelPanel, SuccessRateLabel;
    Ref<Label> ResultLabel;
    /// The result is visible until this tween has finished.
    Ref<TweenAlpha> ResultTweenAlpha;
    Ref<Button> EnchantBtn;
    Ref<UIServerRequest> request;
    Ref<EnchantLuckstoneSelector> LuckstoneSelector;
    /// The luckstones by level.
    std::vector<Ref<SceneObject>> LuckstoneList;
    Ref<Sprite> ConnectionLineSprite;
    Ref<SceneObject> effectHost, successEffect;
    /// Shown while a piece and a luckstone that the player owns are selected.
    Ref<SceneObject> SelectedItemVFX, SelectedStoneVFX;
    Ref<Label> costLabel;
    int MaxLevel = 0;
    /// A luckstone's economy id is this text and its level.
    std::string LuckstoneEconomyId;
    std::string EnchantCostDataID = "{enchant.target}.enchantments.nextLevel.cost";
    std::string ResourcesBalanceDataID = "res.gold.v";
    std::string EnchantFailedSound = "UI/Enchant/Failure";
    std::string EnchantSuccessSound = "UI/Enchant/Success";
    std::string EnchantMaxLvlSound = "UI/Enchant/SuccessMax";
    std::string SwapEquipmentSound = "UI/Enchant/Swap";
    std::string SelectEquipmentSound = "UI/Enchant/Select";
    std::string UnselectEquipmentSound = "UI/Enchant/Unselect";
    std::string ButtonClickSound = "UI/General/ButtonClick";

    void OnEnchantBtnClick();

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnStarted() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    Table MakeLuckstone(int level) const;
    void UpdateCacheData() const;
    Task CenterOnFirstOwned();
    void UpdateLuckstonePanel();
    bool HasEnoughGold() const;
    void UpdateSelectLuckstone() const;
    void EnchantResultDisplay(bool hasHeld);
    void ResultShowed();

    bool isMaxEnchantment = false;
    std::string m_lastselecteditem;
    Ref<SceneObject> effectInstance;
};

}  // namespace game
