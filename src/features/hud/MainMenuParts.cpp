#include "features/hud/MainMenuParts.h"

#include "core/runtime/Debug.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/motion/PlayTween.h"
#include "engine/ui/placement/TableLayout.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/common/sliders/SliderBarV1.h"
#include "features/legion/war/ZVLegionWarManager.h"
#include "shell/events/EventManager.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(MainMenuButton, Load, OnOpenQualifyWar, LegionWar, OnOpenNationCombat, OnOpenStore, OnOpenGoldInstance,
                 OnOpenExpInstance)
DESCRIBE_MEMBERS(MainHudLeftFollowController, m_Task, m_Team, OnTaskClick, OnTeamClick)
DESCRIBE_MEMBERS(TaskFollowSliderController, m_toggle, m_SliderBar, OnChange, Close)
DESCRIBE_MEMBERS(LeftBottomNotificationsController, PkNoticationGo, ActivityNoticationGo, OnlyPkNoticationPosY,
                 OnlyActivityNoticationPosY, PkNoticationPosY, ActivityNoticationPosY)
DESCRIBE_MEMBERS(ConditionVisbleBtnController, FirstChargeBtn, OnlineGiftBtn, OnlineCountdownLabel, Table)

void MainMenuButton::Load() {
    if (auto* cheats = GlobalMenuManager::Instance()->GetMenu("ZVTestVQView")) cheats->Close();
    Destroy(sc.Get());
    const auto* animation = LoadAsset<SceneObject>("Prefabs/Anim");
    if (!animation) return Debug::LogWarning("MainMenuButton: there is no story animation Prefabs/Anim to play");
    sc = &Clone(*animation, SceneObject::FindInScene("StoryPrefab"));
}

void MainMenuButton::OnOpenQualifyWar() {
    ZVLegionWarManager::Instance().OnOpenQualifyWar();
}

void MainMenuButton::LegionWar() {
    OpenGuarded("ZVLegionWarJoinView");
}

void MainMenuButton::OnOpenNationCombat() {
    GlobalMenuManager::Instance()->Open("ZVNationHudUI");
}

void MainMenuButton::OnOpenStore() {
    GlobalMenuManager::Instance()->Open("ZVStoreUI");
}

void MainMenuButton::OnOpenGoldInstance() {
    GlobalMenuManager::Instance()->Open("ZVResourseInstanceUI", "Gold");
}

void MainMenuButton::OnOpenExpInstance() {
    GlobalMenuManager::Instance()->Open("ZVResourseInstanceUI", "Exp");
}

void MainHudLeftFollowController::ShowTasks(bool showsTasks) {
    state = showsTasks;
    if (m_Task) m_Task->SetActive(state);
    if (m_Team) m_Team->SetActive(!state);
}

void TaskFollowSliderController::Close() {
    m_toggle->SetValue(false);
    auto& tweens = m_toggle->GetSceneObject().GetOrAdd<PlayTween>();
    tweens.direction = PlayDirection::Forward;
    tweens.Play(false);
    tweens.direction = PlayDirection::Toggle;
}

static void SetHeight(SceneObject& notice, int y) {
    notice.SetLocalPosition(Vec3(notice.GetLocalPosition().x, y, 0));
}

void LeftBottomNotificationsController::OnFrame() {
    const bool showsDuel = PkNoticationGo->IsActive();
    const bool showsActivity = ActivityNoticationGo->IsActive();
    if (showsDuel) SetHeight(*PkNoticationGo, showsActivity ? PkNoticationPosY : OnlyPkNoticationPosY);
    if (showsActivity)
        SetHeight(*ActivityNoticationGo, showsDuel ? ActivityNoticationPosY : OnlyActivityNoticationPosY);
}

void ConditionVisbleBtnController::OnEnabled() {
    EventManager::AddListener(this, &ConditionVisbleBtnController::OnVisbleListener);
}

void ConditionVisbleBtnController::OnDisabled() {
    EventManager::RemoveListener(this, &ConditionVisbleBtnController::OnVisbleListener);
}

void ConditionVisbleBtnController::OnVisbleListener(const VisbleBtnEvent& event) {
    if (event.BtnType == VisbleBtnEvent::eBtnType::FirstChargeBtn) FirstChargeBtn->SetActive(event.Visbled);
    if (event.BtnType == VisbleBtnEvent::eBtnType::OnlineGiftBtn) OnlineGiftBtn->SetActive(event.Visbled);
    Table->Reposition();
}

}  // namespace game
