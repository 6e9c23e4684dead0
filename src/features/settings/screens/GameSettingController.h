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

class INodeData;

/// "SettingUIView": a tab with the player's profile, and a tab with the game's settings.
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
    /// Has a child "Icon_" + name for each possible hero.
    Ref<SceneObject> HeadRootNode;
    Ref<SceneObject> InputExchangeCodeBtn;
    Ref<SceneObject> ChangeRaceBtn;

    Ref<SceneObject> SettingPage;
    Ref<Label> SettingTabLabel;
    /// A button with the children "Label" and "CheckBox/Sprite".
    Ref<SceneObject> NotificationTemplate;
    Ref<SceneObject> NotificationGrid;
    Ref<Label> PlayerNumLabel;
    Ref<Slider> PlayerNumSlider;

    static std::string GetPlayerName();
    /// Empty if the player isn't in an alliance.
    static std::string GetAllianceName();
    void SetPlayerName(const std::string& name);
    /// Resets what is only shown once after a login: the sign-in view, activity notices and marks for new skills.
    static void Reset();
    static void OnDisconnected(const std::string& /*error*/) { Reset(); }

    void OnPlayerTab() { ShowTab(true); }
    void OnSettingTab();
    void OnChangeNicknameBtnClick();
    void OnLeaveAllianceBtnClick();
    void OnInputExchangeCodeBtnClick();
    void OnLogoutBtnClick();
    void OnChangeRaceBtnClick();
    void OnBoxCheck();
    void OnPlayerNumSlideValueChanged();

    bool ShowUIBlocker() const override { return true; }
    /// Also saves the settings on the device.
    void OnCancelButtonClick() override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;
    void OnFrame() override { RefreshVigor(); }
    /// The server may have refused a change.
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
    void OnAllianceMembersListener(const std::string&, INodeData&) {}

    bool IsRegisterListener = false;
    bool IsHaveRefreshSettingPanel = false;
    /// The check marks of the rows.
    std::vector<Ref<SceneObject>> checkMarks;
    /// Empty until the player moves the slider.
    std::optional<int32_t> chosenPlayerNum;
    float untouchedSliderValue = 0;
};

}  // namespace game
