#pragma once

#include "features/pvp/screens/PvpScreen.h"
#include "features/pvp/screens/herobattle/HeroBattleWidgets.h"
#include "features/pvp/screens/herobattle/ZVHeroBattleChoiceContainer.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
}  // namespace engine

namespace game {

class UI3DVsLobby;

/// The half of the ban-and-pick screen that shows one player.
class HeroBattleSide : public Component {
    DESCRIBE(HeroBattleSide, Component)
public:
    Ref<Label> nameLabel;
    Ref<Label> levelLabel;
    Ref<Label> lessPoint;
    // One of these is shown, depending on whose turn it is.
    Ref<SceneObject> turnGO;
    Ref<SceneObject> idleGO;
    std::vector<Ref<HBUseHeroItem>> listUseItem;
    Ref<HBForbidHeroItem> forbidHeroItem;
    // The player's hero in the duel view
    Ref<Label> heroNameLabel;
    Ref<Sprite> heroTypeSpt;

    void SetData(const SidePlayerInfoData& player, const HeroCells& bans, const HeroCells& picks, int32_t points,
                 bool hasTurn);
    void SetHero(const HeroCell& hero);
    const std::string& GetModelName() const { return modelName; }

private:
    std::string modelName;
};

/// "ZVHeroBattleMenu": the two players ban and pick in turns, until the battle begins.
class ZVHeroBattleHudController : public PvpScreen {
    DESCRIBE(ZVHeroBattleHudController, PvpScreen)
public:
    Ref<HeroBattleSide> self;
    Ref<HeroBattleSide> other;
    Ref<TextureWidget> vsTexture;
    Ref<Label> choiceStateTipsLabel;
    Ref<Label> timeLabel;
    Ref<Label> startTimeLabel;

    // Only shown during the player's own turn
    Ref<ZVHeroBattleChoiceContainer> choice;
    Ref<SceneObject> confirmParentGO;
    Ref<SceneObject> choicSuitParentGO;

    Ref<SceneObject> confirmBtn;
    Ref<SceneObject> confirmBanBtn;
    /// Shown instead of these two buttons while there is nothing to confirm.
    Ref<SceneObject> confirmGrayBtn;
    /// Shown if the match has ended without a battle.
    Ref<SceneObject> leaveBtn;

    // Indexed by slot
    std::vector<Ref<SceneObject>> suitBtns;
    std::vector<Ref<Sprite>> suitIconSpts;
    std::vector<Ref<SceneObject>> suitLights;
    Ref<ZVHeroBattleSuitInfoView> suitInfoView;

    void SetChoiceData(const HeroBattleChoiceData& data);
    bool IsHudOpen() const { return bool(_vsLobby); }

    bool IsFullscreen() const override { return true; }
    void OnCreated() override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFrame() override;

    void OnConfirmClick();
    void OnConfirmBanClick();
    void OnSuitClick(int32_t index);
    void OnLeaveClick();

private:
    void CreateVsLobby();
    void ShowModels();
    void OnNotifyChangeChoiceHero(const HeroCell& cell);
    void ShowConfirm(bool hasHero);
    void LightSuit(int32_t index);
    void OnSuitPress(int32_t index, bool isPressed);
    void OnShowSuitTips(int32_t index, const std::string& text);
    void OnNotifyHeroBattleFinish();
    Task ShowStartTime();
    Task CountDown(Ref<Label> label, int32_t seconds);

    Ref<UI3DVsLobby> _vsLobby;
    eChoiceState _choiceState = eChoiceState::Idle;
    std::optional<int32_t> pressedSuit;
    double pressTime = 0;
    TaskHandle turnCountdown;
    TaskHandle startCountdown;
};

}  // namespace game
