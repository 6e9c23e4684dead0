#pragma once

#include "playerdata/tree/IDataLookup.h"
#include "ui/framework/stack/UIController.h"

#include <optional>

namespace engine {
class Button;
class Label;
class ProgressBar;
class Slider;
class Sprite;
}  // namespace engine

namespace game {

/// The view "SettingUIView": the player's card on one tab, the game's switches on the other.
class GameSettingController : public UIController, public IDataLookup {
    DESCRIBE(GameSettingController, UIController)
public:
    Ref<SceneObject> PlayerPage;
    Ref<Label> PlayerTabLabel;
    Ref<Label> NicknameLabel;
    Ref<Label> LevelLabel;
    Ref<Label> ExpProgressLabel;
    Ref<ProgressBar> ExpProgressBar;
    Ref<Label> BuddyLevelLimitLabel;
    Ref<Label> AllianceNameLabel;
    Ref<Button> LeaveAllianceBtn;
    Ref<Label> VigorLabel;
    Ref<Label> VigorRecoverOneLabel;
    Ref<Label> VigorRecoverAllLabel;
    Ref<Label> AccountIdLabel;
    Ref<Sprite> RaceSprite;
    /// Has a child "Icon_" + name for each look of the hero.
    Ref<SceneObject> HeadRootNode;
    Ref<SceneObject> InputExchangeCodeBtn;

    Ref<SceneObject> SettingPage;
    Ref<Label> SettingTabLabel;
    /// A button with the children "Label" and "CheckBox/Sprite".
    Ref<SceneObject> NotificationTemplate;
    Ref<SceneObject> NotificationGrid;
    Ref<Label> PlayerNumLabel;
    Ref<Slider> PlayerNumSlider;

    static std::string GetPlayerName();
    /// Empty outside of an alliance.
    static std::string GetAllianceName();
    void SetPlayerName(const std::string& name);
    /// Lets the game greet the player again as after a login: with the sign-in view, activity notices and new-skill
    /// marks.
    static void Reset();
    static void OnDisconnected(const std::string& /*error*/) { Reset(); }

    void OnPlayerTab() { ShowTab(true); }
    void OnSettingTab();
    void OnChangeNicknameBtnClick();
    void OnLeaveAllianceBtnClick();
    void OnInputExchangeCodeBtnClick();
    void OnLogoutBtnClick();
    void OnChangeRaceBtnClick() {}
    void OnBoxCheck();
    void OnPlayerNumSlideValueChanged();

    bool ShowUIBlocker() const override { return true; }
    /// Also writes the settings to the device.
    void OnCancelButtonClick() override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;
    void OnFrame() override { RefreshVigor(); }
    /// The server may have refused a switch.
    void OnLookupUpdate(const std::string&, const Value&) override { RefreshCheckMarks(); }

private:
    void ShowTab(bool isPlayerPress);
    void RefreshPlayerPanel();
    void SetHeroShow(const std::string& heroName);
    void SetAllianceName(const std::string& name);
    void SetExchangecodeVisible();
    void RefreshVigor();
    void RefreshSettingPanel();
    void RefreshCheckMarks();
    void LeaveAlliance();

    bool IsHaveRefreshSettingPanel = false;
    /// One for each switch.
    std::vector<Ref<SceneObject>> checkMarks;
    /// None until the player has moved the slider.
    std::optional<int32_t> chosenPlayerNum;
    float untouchedSliderValue = 0;
};

}  // namespace game
