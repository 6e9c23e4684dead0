#pragma once

#include "characters/input/JoystickController.h"
#include "core/Names.h"
#include "engine/base/Ref.h"
#include "shell/events/SocialEvents.h"
#include "ui/framework/stack/IBackKeyHandler.h"
#include "ui/framework/stack/UIController.h"

#include <vector>

namespace engine {
class TextWidget;
class TextureWidget;
class TweenPosition;
}  // namespace engine

namespace game {

class UI3DLobby;
class ZVSliderBtnList;
struct FriendApplyEvent;
struct FriendMessageEvent;

/// The part of the heroes' HUD with the joystick, the player's portrait, and lists of buttons that can be expanded.
class ZVMainMenuHudController : public UIController, public IMainMenuHud, public IBackKeyHandler {
    DESCRIBE(ZVMainMenuHudController, UIController)
public:
    Ref<TextWidget> PlayerLevel;
    Ref<SceneObject> FriendRedPoint;
    Ref<SceneObject> TaskRedPoint;
    Ref<ZVSliderBtnList> TopLeftSliderBtnList;
    Ref<ZVSliderBtnList> RightSliderBtnList;
    std::vector<Ref<SceneObject>> TopRightSliderBtnList;
    /// Moves the panel with the remaining buttons.
    Ref<TweenPosition> TopLeftTweenPos;
    Ref<SceneObject> TopLeftMoreBtn;
    Ref<SceneObject> RightArrow;
    Ref<TextureWidget> LobbyTexture;
    Ref<SceneObject> JoyObj;

    void UpdateRedPoint();
    /// Shows the level, and updates which buttons are available at this level.
    void UpdatePlayerLevel();
    void OpenCacheMenu();
    void LoadBuddy();

    void OnIconBtnClick();
    void OnMoreBtnClick();
    void OnRightBtnClick();

    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;
    bool OnBackKey() override;
    void OnStarted() override;

private:
    void OnFriendApplyListener(const FriendApplyEvent&);
    void OnFriendMessageListener(const FriendMessageEvent&);
    void OnScreenOpened(IStackableUI& screen);
    void Refresh();
    bool IsMorePanelOpen() const;
    void OpenMorePanel();
    void CloseMorePanel(void (ZVMainMenuHudController::*onClosed)());
    void OnRightListClose();
    void OnAllClose();

    bool leftListState = false;
    /// True if the panel with the remaining buttons is open.
    bool rightListState = false;
    bool rightSliderState = true;
    Ref<UI3DLobby> Lobby;
};

}  // namespace game
