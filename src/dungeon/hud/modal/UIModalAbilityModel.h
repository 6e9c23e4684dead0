#pragma once

#include "dungeon/hud/modal/UIModalModel.h"
#include "dungeon/hud/modal/UIModalWindow.h"
#include "dungeon/hud/tutorial/GlobalUIData.h"
#include "shell/util/text/StringUtils.h"

namespace engine {
class Material;
class Sprite;
}  // namespace engine

namespace game {

class UITextureAsync;

/// The lesson for the gesture of a new ability.
class UIModalAbilityModel : public UIModalModel {
public:
    UIModalAbilityModel() { visualStyle = eModalVisualStyle::Ability; }

    /// The ability's icon.
    std::string iconPath;

    eSlotNumber Slot() const { return _slot; }
    /// Also sets the texts and contents for the slot and the character's class.
    void SetSlot(eSlotNumber slot);

    // Empty and null if the class has no lesson for the slot.
    std::string AbilityText() const { return GetText(&GestureUIData::ClassPrefabData::modalGestureText); }
    std::string ButtonText() const { return GetText(&GestureUIData::ClassPrefabData::modalButtonText); }
    SceneObject* GesturePrefab() const { return _gestureData ? _gestureData->Prefab() : nullptr; }
    std::string GestureSpriteName() const { return eSlotNumberUIExtensions::GetAssociatedSprite(_slot); }

private:
    std::string GetText(std::string GestureUIData::ClassPrefabData::* text) const {
        return _gestureData ? StringUtils::GetLocalized((*_gestureData).*text) : "";
    }

    std::optional<GestureUIData::ClassPrefabData> _gestureData;
    eSlotNumber _slot{};
};

/// The window of a UIModalAbilityModel: a hand shows the gesture, and the ultimate's button charges repeatedly.
class UIModalAbilityWindow : public UIModalWindow {
    DESCRIBE(UIModalAbilityWindow, UIModalWindow)
public:
    Ref<Sprite> gestureSprite;
    Ref<UITextureAsync> abilityIcon;
    Ref<SceneObject> prefabContainer;
    Ref<SceneObject> abilityContainer;
    Ref<SceneObject> normalBG;
    Ref<SceneObject> ultimateBG;
    Ref<SceneObject> handAnimTarget;
    Ref<Label> abilityText;
    Ref<Label> buttonText;
    Ref<Label> centerText;
    Ref<SceneObject> ultimateProgress;
    Ref<Sprite> progressBar;

    /// Takes a UIModalAbilityModel.
    void SetModel(const UIModalModel& model) override;

    void OnStarted() override;
    void OnFrame() override;

private:
    void SetUpUltimate();
    void ShowGlow(bool shown);

    Ref<SceneObject> _contents;
    bool _isUltimate = false;
    Ref<Material> _desaturationMaterial;
    float _time = 0;
    Ref<SceneObject> _ultimateFx;
    Ref<SceneObject> _fxPrefab;
};

}  // namespace game
