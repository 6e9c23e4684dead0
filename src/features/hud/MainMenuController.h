#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "shell/events/ScreenEvents.h"
#include "shell/events/SocialEvents.h"
#include "ui/framework/stack/IBackKeyHandler.h"
#include "ui/framework/stack/UIController.h"

#include <string>
#include <vector>

namespace engine {
class BasicSprite;
class ProgressBar;
class TableLayout;
class TextWidget;
}  // namespace engine

namespace game {

class PlayerIdleTaskTip;
class SliderBarV1;
struct HideMainMenu;
struct ShowMainMenu;

/// The part of the heroes' HUD with the player's level, experience and rating, the function bar with its red points,
/// the gift buttons, and the invitation to alliance battles.
class MainMenuController : public UIController, public IBackKeyHandler {
    DESCRIBE(MainMenuController, UIController)
public:
    Ref<TextWidget> m_FightRating;
    Ref<TextWidget> m_LevelLabel;
    Ref<TextWidget> m_ExpLabel;
    Ref<TextWidget> m_MapName;
    Ref<ProgressBar> m_ExpBar;
    Ref<SliderBarV1> m_SilderBarV1;
    Ref<PlayerIdleTaskTip> m_PlayerIdleTaskTip;
    Ref<SceneObject> m_FirstChargeBtn;
    Ref<SceneObject> m_OnlineGiftBtn;
    Ref<BasicSprite> m_OnlineRadial;
    Ref<TextWidget> OnlineCountdownLabel;
    Ref<TableLayout> m_BtnLayoutTable;
    std::vector<Ref<SceneObject>> mainLandParts;
    std::vector<Ref<SceneObject>> cityParts;
    // Hidden while the world boss's HUD is shown.
    Ref<SceneObject> m_TaskObject;
    Ref<SceneObject> m_CurrencyObject;

    Ref<SceneObject> StrengthenRedPoint;
    Ref<SceneObject> LotteryRedPoint;
    Ref<SceneObject> TaskMainRedPoint;
    Ref<SceneObject> TaskRedPoint;
    Ref<SceneObject> SmallPartnerRedPoint;
    Ref<SceneObject> MailRedPoint;
    Ref<SceneObject> WelfareRedPoint;
    Ref<SceneObject> FirstChargeRedPoint;
    Ref<SceneObject> OnlineGiftRedPoint;
    Ref<SceneObject> ActivityRedPoint;
    Ref<SceneObject> FriendRedPoint;
    Ref<SceneObject> AllianceRedPoint;
    Ref<SceneObject> InventoryRedPoint;
    Ref<SceneObject> ArenaRedPoint;
    Ref<SceneObject> SliderRedPoint;
    /// If true, the function bar has a red point while it is collapsed.
    bool IsSliderHaveRedPoint = false;

    /// Logs an error and returns null if the HUD doesn't exist.
    static MainMenuController* Instance();

    // The conditions for the red points
    static bool IsHaveTaskReward();
    static bool GetIsHaveMailNoRead();
    static bool GetIsHaveWelfareAward();
    static bool GetIsHaveAllianceJoinApplyOrBattleApply();
    static bool GetIsArenaRankChanged();
    static bool GetIsHaveNewSkillCanLearn();

    void SetMapName(const std::string& name);
    void UpdateRedPoint();
    void UpdateBtnState();
    void UpdateExpBarOnly();
    void UpdateHeroRating();

    void OnEnchantClick();
    void OnVigorClick() {}
    void OnGoldClick() {}

    Task OnAddToStack() override;
    void OnFocus() override;
    void OnBlur() override;
    /// Handles the city's menus, which aren't on the UI stack.
    bool OnBackKey() override;
    void ExcuteGuideStep() override;
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    void HideMainMenuFunc(const HideMainMenu&) { Show(false); }
    void ShowMainMenuFunc(const ShowMainMenu&) { Show(true); }
    void ListenForRedPoints();
    void SliderPressListenter(bool isUnfolding);
    void ShowSceneParts();
    void ShowBars();
    void UpdateOnlineCountdown();
    void PopUpEvents();
    void ShowAllianceBattleNotification();
    void OnAllianceBattleAnswer(int32_t button);

    bool m_isInMainland = false;
    bool mSliderBarOpened = false;
    /// The time in seconds since the last check for an alliance battle.
    float AddTime = 0;
    bool IsCancelEnterAllianceBattle = false;
};

}  // namespace game
