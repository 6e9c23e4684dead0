/*
 * Declares the screen for wings, which joins a list of items, the details of the selected one and
 * a character that wears it. Two sets of the same labels show attributes, one for the selected
 * wing and one for the whole list. Most public members are widgets that the screen is given, while
 * the private ones carry results from one step to the next.
 */
#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"
#include "features/common/items/UIShowItem.h"
#include "features/equipment/wings/WingItem.h"
#include "features/partners/view3d/InventoryView3DCharacterSpawner.h"
#include "gamedata/templates/heroes/CombatAttributes.h"
#include "playerdata/typed/INodeData.h"
#include "ui/framework/stack/UIController.h"

namespace game {

/// "WingUI": the player's wings. The optional parameter is a table with "OnClose", a callback.
class WingController : public UIController {
    DESCRIBE(WingController, UIController)
public:
    struct AttrStruct {
        DESCRIBE_RECORD(AttrStruct)
        Ref<Label> TextLabel, NumLabel;
    };
    /// The labels of the nine attributes that wings can improve.
    struct AttrLabel {
        DESCRIBE_RECORD(AttrLabel)
        AttrStruct MaxHp, Speed, PATK, Critical, PDEF, CriticalHit, MATK, Stun, MDEF;

        void SetTextLocalizer() const;
        void ShowUI(const CombatAttributes& attributes) const;
        // Default attributes stand for zero, so no separate code is needed to clear the nine
        // lines.
        void SetZero() const { ShowUI({}); }
    };

    Ref<Button> AcquireBtn, EquipBtn, UninstallBtn, TrainBtn;
    Ref<Label> WingInfoLabel, MaterialNumLabel, ExpProgressLabel;
    Ref<ProgressBar> ExpProgress;
    Ref<SceneObject> MaxLevelSprite;
    Ref<UIShowItem> ShowItem;
    // Item i shows wing i of the list, so the order here decides which wing is the first choice
    // when none is worn.
    std::vector<Ref<WingItem>> WingItems;
    // May be null, in which case the screen works without a character.
    Ref<InventoryView3DCharacterSpawner> Buddy;
    AttrLabel CurrentAttrLabels, AllAttrLabels;
    Ref<SceneObject> LevelUpFx, FxParent;
    // Null until the first wings arrive. Once set, its Data isn't null, because
    // OnWingItemSelectClick turns away items without data.
    Ref<WingItem> CurrentSelected;

    void InitState();
    void OnWingItemSelectClick(WingItem* item);
    void OnEquipBtnClick();
    void OnUninstallBtnClick();
    void OnTrainBtnClick();
    void OnAcquireBtnClick();

    bool IsFullscreen() const override { return true; }
    void SetLocalization() override;
    void OnCancelButtonClick() override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;

private:
    void OnWingsChanged(const std::string& path, INodeData& data);
    void ShowMainInfo();
    void ShowMaterialInfo();
    void ShowWingModel();
    bool CheckTrainCondition() const;
    void OnTrained(bool hasRisen);
    Task LoadHero();
    Task PlayLevelUp();

    // The owned amount of the selected wing's material, as of the last call of ShowMaterialInfo.
    int32_t MaterialNum = 0;
    Ref<SceneObject> FxInstance;
    // Kept so that the next level-up can stop an effect that is still playing.
    TaskHandle levelUpEffect;
};

}  // namespace game
