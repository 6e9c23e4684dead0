/*
 * Runs the ban-and-pick screen: it draws both players' sides, offers the actions of the current
 * phase and passes the player's choices to ZVHeroBattleEvent. Match data enters through
 * SetChoiceData, from an event or when the screen opens. The selected hero sets labels and buttons
 * at once, while its model follows in OnFrame, which compares the wanted names with those in the
 * duel view. The turn and the start of the battle each have a count-down task, whose handle is
 * stopped before a new one starts.
 */
#include "features/pvp/screens/herobattle/ZVHeroBattleHudController.h"

#include "characters/views/UI3DVsLobby.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/events/EventListener.h"
#include "engine/ui/motion/Motion.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "features/pvp/herobattle/ZVHeroBattleEvent.h"
#include "features/pvp/herobattle/ZVHeroBattleModel.h"
#include "scenes/SceneLogic.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(HeroBattleSide, nameLabel, levelLabel, lessPoint, turnGO, idleGO, listUseItem, forbidHeroItem,
                 heroNameLabel, heroTypeSpt)
DESCRIBE_MEMBERS(ZVHeroBattleHudController, self, other, vsTexture, choiceStateTipsLabel, timeLabel, startTimeLabel,
                 choice, confirmParentGO, choicSuitParentGO, confirmBtn, confirmBanBtn, confirmGrayBtn, leaveBtn,
                 suitBtns, suitIconSpts, suitLights, suitInfoView, OnConfirmClick, OnConfirmBanClick, OnSuitClick,
                 OnLeaveClick)

static const char* GetHeroAttributeSptName(eRoleAttr type) {
    switch (type) {
        case eRoleAttr::Feng: return "Ty_Attribute_Feng";
        case eRoleAttr::Shui: return "Ty_Attribute_Shui";
        case eRoleAttr::Huo: return "Ty_Attribute_Huo";
        default: return "";
    }
}

void HeroBattleSide::SetData(const SidePlayerInfoData& player, const HeroCells& bans, const HeroCells& picks,
                             int32_t points, bool hasTurn) {
    nameLabel->SetText(player.name);
    levelLabel->SetText(player.level);
    lessPoint->SetText(points);
    turnGO->SetActive(hasTurn);
    idleGO->SetActive(!hasTurn);
    // Slots beyond the picks get nullptr, so a refresh with fewer picks leaves no old hero behind:
    // with two picks, the third slot is passed nullptr.
    for (size_t i = 0; i < listUseItem.size(); ++i) listUseItem[i]->SetData(i < picks.size() ? picks[i] : nullptr);
    // Only the latest ban is shown. Without one, the item is left as it is.
    if (!bans.empty()) forbidHeroItem->SetData(bans.back());
}

void HeroBattleSide::SetHero(const HeroCell& hero) {
    // Only the name is stored here; ShowModels passes it to the duel view in a later frame. An
    // empty name stands for no hero.
    modelName = hero ? hero->modelName : "";
    heroNameLabel->SetText(hero ? hero->heroName : "");
    heroTypeSpt->SetSpriteName(hero ? GetHeroAttributeSptName(hero->type) : "");
}

// The screen

void ZVHeroBattleHudController::OnCreated() {
    Super::OnCreated();
    // The index is captured by value, so each listener keeps the number of its own slot after the
    // loop has moved on.
    for (int32_t i = 0; i < std::ssize(suitBtns); ++i)
        EventListener::Get(*suitBtns[i]).onPress = {
            this, [this, i](SceneObject&, bool isPressed) { OnSuitPress(i, isPressed); }};
    ZVHeroBattleEvent& events = ZVHeroBattleEvent::Get();
    events.NotifyRefreshChoiceState.Add(this, &ZVHeroBattleHudController::SetChoiceData);
    events.NotifyChangeChoiceHero.Add(this, &ZVHeroBattleHudController::OnNotifyChangeChoiceHero);
    events.NotifyHeroBattleHudFinish.Add(this, &ZVHeroBattleHudController::OnNotifyHeroBattleFinish);
    events.ShowSuitTips.Add(this, &ZVHeroBattleHudController::OnShowSuitTips);
}

Task ZVHeroBattleHudController::OnAddToStack() {
    co_await Super::OnAddToStack();
    // The duel view is kept in _vsLobby, so adding the screen again reuses it, and a failed
    // creation is tried again.
    if (!_vsLobby) CreateVsLobby();
    // The match may have changed while the screen was opening.
    SetChoiceData(ZVHeroBattleModel::GetInstance().choiceData);
}

Task ZVHeroBattleHudController::OnRemoveFromStack() {
    // The countdown is over with this screen, so a pushed battle no longer has to wait.
    eSceneState& state = SceneLogic::SceneState();
    if (state == eSceneState::DelayCombatTransition) state = eSceneState::RequestingCombatTransition;
    co_await Super::OnRemoveFromStack();
}

void ZVHeroBattleHudController::OnLeaveClick() {
    eSceneState& state = SceneLogic::SceneState();
    // This has to happen before Close: OnRemoveFromStack would turn a state that is still
    // DelayCombatTransition into a request for the battle that the player is leaving.
    if (state == eSceneState::DelayCombatTransition || state == eSceneState::RequestingCombatTransition)
        state = eSceneState::SceneLoop;
    GlobalMenuManager::Instance()->CloseMenu("ZVMatchSuccessUI");
    Close();
    OpenView("ZVHeroBattleMatch");
}

void ZVHeroBattleHudController::OnFrame() {
    constexpr double kHoldSeconds = 1;
    Super::OnFrame();
    ShowModels();
    if (!pressedSuit || GetClock().RealTime() - pressTime <= kHoldSeconds) return;
    // Clearing pressedSuit makes one hold ask for the tips only once. A press at 10.0 s asks in
    // the first frame after 11.0 s, unless the release has cleared it before.
    ZVHeroBattleEvent::Get().TouchSuitIndexTips(*std::exchange(pressedSuit, std::nullopt));
}

void ZVHeroBattleHudController::SetChoiceData(const HeroBattleChoiceData& data) {
    if (!IsOpen()) return;
    // Set before OnNotifyChangeChoiceHero runs below, because that method picks the confirm and
    // suit buttons by the phase.
    _choiceState = data.choiceState;
    const bool isRunning = _choiceState != eChoiceState::Idle;
    self->SetData(data.selfInfo, data.selfBans, data.selfChoices, data.lessPoint, data.IsOwnTurn());
    other->SetData(data.otherInfo, data.otherBans, data.otherChoices, data.otherLessPoint, !data.IsOwnTurn());
    other->SetHero(data.GetLatestOther());
    OnNotifyChangeChoiceHero(data.choiceHeroCellData);

    const bool mayAct = isRunning && data.IsOwnTurn();
    SetShown(choice, mayAct);
    confirmParentGO->SetActive(mayAct);
    choicSuitParentGO->SetActive(mayAct);
    // startCountdown also covers the wait after the visible count-down, so a refresh in that time
    // keeps the button hidden until ShowStartTime shows it.
    leaveBtn->SetActive(!isRunning && !startCountdown.IsRunning());
    choice->SetData(data);
    LightSuit(data.choiceSuitIndex);
    if (isRunning)
        choiceStateTipsLabel->SetText(Localizer::GetString(
            _choiceState == eChoiceState::Ban ? "ID_HEROBATTLE_BAN_TITLE" : "ID_HEROBATTLE_PICK_TITLE"));

    // The old task has to end first, or two count-downs would write different numbers to
    // timeLabel.
    turnCountdown.Stop();
    turnCountdown = StartTask(CountDown(timeLabel, Time::After(data.nextTs)));
}

// The duel view

void ZVHeroBattleHudController::CreateVsLobby() {
    const auto* prefab = LoadAsset<SceneObject>("UI3DVsLobby");
    _vsLobby = prefab ? Clone(*prefab, &GetSceneObject()).Get<UI3DVsLobby>() : nullptr;
    // Without the view the screen still works: ShowModels returns early, and the labels and
    // buttons don't depend on it.
    if (!_vsLobby) return Debug::LogError("CreateVsLobby false ");
    _vsLobby->GetSceneObject().SetPosition({10000, 0, 0});
    _vsLobby->SetConnectorTexture(vsTexture.Get());
}

void ZVHeroBattleHudController::ShowModels() {
    // A side rejects a new name while it loads a model, so this repeats until the names match.
    if (!_vsLobby) return;
    if (_vsLobby->VariantName() != self->GetModelName()) _vsLobby->SetVariantName(self->GetModelName());
    if (_vsLobby->OtherVariantName() != other->GetModelName()) _vsLobby->SetOtherVariantName(other->GetModelName());
}

// The selection

void ZVHeroBattleHudController::OnNotifyChangeChoiceHero(const HeroCell& cell) {
    self->SetHero(cell);
    ShowConfirm(cell != nullptr);
    // Suits belong to a pick, so their buttons stay hidden during a ban, even with a hero
    // selected.
    for (const auto& slot : suitBtns) slot->SetActive(cell && _choiceState == eChoiceState::Pick);
}

// At most one of the three buttons is shown. With a hero selected in the Idle phase, none is.
void ZVHeroBattleHudController::ShowConfirm(bool hasHero) {
    confirmBanBtn->SetActive(hasHero && _choiceState == eChoiceState::Ban);
    confirmBtn->SetActive(hasHero && _choiceState == eChoiceState::Pick);
    confirmGrayBtn->SetActive(!hasHero);
}

void ZVHeroBattleHudController::OnConfirmClick() {
    // The grey button takes over before the request goes out, so a second tap can't confirm again.
    // The next change of the selection or refresh of the data decides anew which button is shown.
    ShowConfirm(false);
    ZVHeroBattleEvent::Get().ConfirmChoiceHero();
}

void ZVHeroBattleHudController::OnConfirmBanClick() {
    ShowConfirm(false);
    ZVHeroBattleEvent::Get().ConfirmBanHero();
}

// Suits

void ZVHeroBattleHudController::LightSuit(int32_t index) {
    // An index that matches no slot turns all the lights off.
    for (int32_t i = 0; i < std::ssize(suitLights); ++i) suitLights[i]->SetActive(i == index);
}

void ZVHeroBattleHudController::OnSuitClick(int32_t index) {
    LightSuit(index);
    ZVHeroBattleEvent::Get().ChoiceSuitIndex(index);
}

void ZVHeroBattleHudController::OnSuitPress(int32_t index, bool isPressed) {
    // A release forgets the slot, whichever one it was, and a new press restarts the hold time.
    pressedSuit = isPressed ? std::optional(index) : std::nullopt;
    pressTime = GetClock().RealTime();
}

void ZVHeroBattleHudController::OnShowSuitTips(int32_t index, const std::string& text) {
    // The index must be a valid slot, since at() throws otherwise. The icon supplies both the
    // place of the info view and the picture in it.
    const Sprite& icon = *suitIconSpts.at(index);
    SetShown(suitInfoView, true);
    suitInfoView->follow->SetPosition(icon.GetSceneObject().GetPosition());
    suitInfoView->SetData(icon.GetSpriteName(), text);
}

// Count-downs

Task ZVHeroBattleHudController::CountDown(Ref<Label> label, int32_t seconds) {
    SceneObject& object = label->GetSceneObject();
    // A count-down that was stopped in mid-animation may have left the label between half and full
    // size.
    StopMotions(object);
    object.SetLocalScale(Vec3(1));
    label->SetText(seconds);
    // Each tick is one second after the previous tick, not after the frame that handled it, so
    // late frames don't add up. Three seconds started at 50.0 show 2, 1 and 0 at 51, 52 and 53;
    // after a long frame, the loop catches up without waiting. With zero or less, only the first
    // text is set.
    for (double tick = GetClock().RealTime() + 1; seconds > 0; ++tick) {
        while (GetClock().RealTime() < tick) co_await NextFrame();
        label->SetText(--seconds);
        object.SetLocalScale(Vec3(0.5f));
        ScaleTo(object, Vec3(1), {.seconds = 0.4f});
    }
}

void ZVHeroBattleHudController::OnNotifyHeroBattleFinish() {
    if (!IsOpen()) return;
    startCountdown.Stop();
    startCountdown = StartTask(ShowStartTime());
}

Task ZVHeroBattleHudController::ShowStartTime() {
    SetShown(startTimeLabel, true);
    // Awaiting the count-down inside this task keeps startCountdown running for the three seconds
    // and the five after them, about eight in all.
    co_await CountDown(startTimeLabel, 3);
    SetShown(startTimeLabel, false);
    // The transition to the battle closes this screen. If it doesn't come, let the player leave.
    co_await Seconds(5);
    // Shown directly, since no further refresh may come to do it.
    leaveBtn->SetActive(true);
}

}  // namespace game
