/*
 * Keeps the level, red points, portrait and button lists of this part of the HUD in step with the
 * player's data, and runs the expanding lists. Joining the stack loads the portrait and refreshes
 * everything; later refreshes come from a regained focus and from screens that close. A click
 * handler flips its state flag first and then starts the animation, and callbacks at the end of
 * one animation start the next. One tween both opens and closes the extra panel, so its finish
 * handler has to be replaced each time.
 */
#include "features/hud/ZVMainMenuHudController.h"

#include "characters/views/UI3DLobby.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/TextWidget.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "features/alliance/AllianceEscortUtil.h"
#include "features/common/sliders/ZVSliderBtnList.h"
#include "features/friends/FriendManager.h"
#include "features/friends/duels/UIInvitesController.h"
#include "features/tasks/UITaskSystemController.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/progress/FuncTemplateManager.h"
#include "shell/events/EventManager.h"
#include "shell/events/SocialEvents.h"
#include "ui/framework/stack/IStackableUI.h"
#include "ui/framework/stack/UIStack.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVMainMenuHudController, PlayerLevel, FriendRedPoint, TaskRedPoint, TopLeftSliderBtnList,
                 RightSliderBtnList, TopRightSliderBtnList, TopLeftTweenPos, TopLeftMoreBtn, RightArrow, LobbyTexture,
                 JoyObj, OnIconBtnClick, OnMoreBtnClick, OnRightBtnClick)

// The function ids of the buttons in the three lists.
constexpr int32_t kTopLeftFunctions[] = {10054, 10050, 10019, 10049};
constexpr int32_t kTopRightFunctions[] = {10057, 10031, 10018, 10060};
constexpr int32_t kRightFunctions[] = {10052, 10050, 10036};

constexpr char kPortraitVariant[] = "P004-Variant";

// A function without a template counts as open; only a failing condition closes it.
static bool IsFunctionOpen(int32_t id) {
    const auto function = FuncTemplateManager::Instance().GetFunc(id);
    return !function || function->IsConditionOK();
}

// Ids and buttons are paired by position, so the constants must follow the order of the buttons.
// In the right list, 10052 decides about button 0 and 10036 about button 2. Entries beyond the
// shorter of the two are left as they are.
static void EnableButtons(ZVSliderBtnList& list, std::span<const int32_t> functions) {
    for (size_t i = 0; i < std::min(functions.size(), list.enableList.size()); ++i)
        list.enableList[i] = IsFunctionOpen(functions[i]);
}

// Adds to the current angle, so the calls must balance: -45 is undone by 45, and two turns of 180
// come full circle.
static void Turn(SceneObject& button, float degrees) {
    button.SetLocalAngles(button.GetLocalAngles() + Vec3(0, 0, degrees));
}

void ZVMainMenuHudController::OnStarted() {
    Super::OnStarted();
    EventManager::AddListener(this, &ZVMainMenuHudController::OnFriendApplyListener);
    EventManager::AddListener(this, &ZVMainMenuHudController::OnFriendMessageListener);
    // Needed because the other part of the HUD is above this one, and gets the focus when a screen closes.
    UIStack::Instance()->onBackstack.Add({this, [this](IStackableUI&) { Refresh(); }});
    UIStack::Instance()->onEnstack.Add(this, &ZVMainMenuHudController::OnScreenOpened);
}

Task ZVMainMenuHudController::OnAddToStack() {
    co_await Super::OnAddToStack();
    LoadBuddy();
    Refresh();
    // Comes after the refresh, which has filled in the list's enabled entries. rightSliderState
    // starts as true, so this list begins expanded.
    RightSliderBtnList->OnStateChange(rightSliderState);
    OpenCacheMenu();
}

Task ZVMainMenuHudController::OnRemoveFromStack() {
    if (Lobby) Destroy(&Lobby->GetSceneObject());
    Lobby = nullptr;
    DestroySelf();
    co_return;
}

void ZVMainMenuHudController::OnFocus() {
    Super::OnFocus();
    Refresh();
}

void ZVMainMenuHudController::Refresh() {
    // When the player logs out, screens are closed after the player's data has been cleared.
    if (GetPlayerData().Size() == 0) return;
    UpdatePlayerLevel();
    UpdateRedPoint();
    if (auto* invites = UIInvitesController::Instance()) invites->UpdateBtnState();
}

void ZVMainMenuHudController::UpdateRedPoint() {
    FriendRedPoint->SetActive(FriendManager::Instance().HasNews());
    TaskRedPoint->SetActive(UITaskSystemController::HasReward());
}

void ZVMainMenuHudController::OnFriendApplyListener(const FriendApplyEvent&) {
    // Shown at once without asking FriendManager; the next UpdateRedPoint computes it afresh.
    FriendRedPoint->SetActive(true);
}

void ZVMainMenuHudController::OnFriendMessageListener(const FriendMessageEvent&) {
    FriendRedPoint->SetActive(true);
}

// The click handlers call this before they move a list, so that it expands with the buttons that
// are available now.
void ZVMainMenuHudController::UpdatePlayerLevel() {
    PlayerLevel->SetText(ToText(BalanceResourceUtil::GetUserLevel()));
    EnableButtons(*TopLeftSliderBtnList, kTopLeftFunctions);
    EnableButtons(*RightSliderBtnList, kRightFunctions);
    for (size_t i = 0; i < std::min(std::size(kTopRightFunctions), TopRightSliderBtnList.size()); ++i)
        TopRightSliderBtnList[i]->SetActive(IsFunctionOpen(kTopRightFunctions[i]));
}

void ZVMainMenuHudController::OpenCacheMenu() {
    AllianceEscortUtil::OpenPendingResult();
}

void ZVMainMenuHudController::LoadBuddy() {
    // The camera is set up once, on creation. If creation fails, Lobby stays null and the portrait
    // is left out.
    if (!Lobby) {
        UI3DLobby::Preload(kPortraitVariant);
        Lobby = UI3DLobby::Create(*LobbyTexture);
        if (!Lobby) return;
        // Shows the head and shoulders of the stand-in figure, which is at z = 3. For real models, the position is
        // (-0.2, 1.18, 1.6), the rotation (13.8, 11.15, 0) and the field of view 8 degrees.
        Lobby->SetCameraPos(-0.2f, 1.86f, 1.6f);
        Lobby->SetCameraRot(10, 8, 0);
        Lobby->SetCameraMode(30, false);
    }
    Lobby->SetVariantName(kPortraitVariant);
}

// While the extra panel is off, the list simply toggles. Otherwise the two move in sequence, since
// the panel may only be out while the list is expanded: collapsing slides the panel back first and
// then the list, and expanding does the reverse. rightListState stays true throughout, so a panel
// that was open before the list collapsed comes back with it.
void ZVMainMenuHudController::OnIconBtnClick() {
    UpdatePlayerLevel();
    leftListState = !leftListState;
    if (!rightListState) TopLeftSliderBtnList->OnStateChange(leftListState);
    else if (leftListState) TopLeftSliderBtnList->OnStateChange(true, {this, &ZVMainMenuHudController::OpenMorePanel});
    else CloseMorePanel(&ZVMainMenuHudController::OnAllClose);
}

void ZVMainMenuHudController::OnMoreBtnClick() {
    UpdatePlayerLevel();
    rightListState = !rightListState;
    Turn(*TopLeftMoreBtn, rightListState ? -45 : 45);
    if (rightListState) OpenMorePanel();
    else CloseMorePanel(&ZVMainMenuHudController::OnRightListClose);
}

void ZVMainMenuHudController::OnRightBtnClick() {
    UpdatePlayerLevel();
    rightSliderState = !rightSliderState;
    Turn(*RightArrow, 180);
    RightSliderBtnList->OnStateChange(rightSliderState);
}

bool ZVMainMenuHudController::IsMorePanelOpen() const {
    // While the left list is collapsed, the panel is hidden, even if rightListState is true.
    return rightListState && TopLeftTweenPos->GetSceneObject().IsActive();
}

bool ZVMainMenuHudController::OnBackKey() {
    if (!IsMorePanelOpen()) return false;
    // Goes through the button's handler so that the flag and the button's angle change together
    // with the panel.
    OnMoreBtnClick();
    return true;
}

void ZVMainMenuHudController::OnScreenOpened(IStackableUI& screen) {
    // Ignore UI that the player can't close, such as the loading spinner and the other part of the HUD. Otherwise the
    // panel would close while the player uses it.
    if (screen.CanAutoBackstack() && IsMorePanelOpen()) OnMoreBtnClick();
}

void ZVMainMenuHudController::OpenMorePanel() {
    TopLeftTweenPos->GetSceneObject().SetActive(true);
    // Drops the handler of a close that is still running. Otherwise the panel would be hidden as
    // soon as it had finished opening.
    TopLeftTweenPos->onFinished.Clear();
    TopLeftTweenPos->PlayForward();
}

void ZVMainMenuHudController::CloseMorePanel(void (ZVMainMenuHudController::*onClosed)()) {
    // Without this, the handlers of earlier closes would run again too.
    TopLeftTweenPos->onFinished.Clear();
    TopLeftTweenPos->onFinished.Add(this, onClosed);
    TopLeftTweenPos->PlayReverse();
}

void ZVMainMenuHudController::OnRightListClose() {
    TopLeftTweenPos->GetSceneObject().SetActive(false);
}

// leftListState is read when the panel has closed, not at the click, so a tap in between is taken
// into account.
void ZVMainMenuHudController::OnAllClose() {
    OnRightListClose();
    TopLeftSliderBtnList->OnStateChange(leftListState);
}

}  // namespace game
