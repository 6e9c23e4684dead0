/*
 * Runs a screen of two halves, a partner list and a cultivation panel, around one selected
 * partner. The opening of the screen, a change of tab and the arrows all select by raising
 * OnPartnerSelect; OnSelected hands the id to the list and the partner to SetCurSelectPartner,
 * which redraws what depends on it. The events for successful training and for a gained partner
 * rebuild the list. slideTarget is the half that is wanted and curHudType the one last settled on,
 * so the two differ while a slide is under way.
 */
#include "features/partners/screens/ZVPartnerHudController.h"

#include "characters/views/UI3DLobby.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "features/partners/AttributesManager.h"
#include "features/partners/PartnerEvents.h"
#include "features/partners/ZVPartnerConfig.h"
#include "features/partners/ZVPartnerDataManager.h"
#include "features/partners/screens/ZVPartnerCultivateController.h"
#include "features/partners/screens/ZVPartnerListTableScroll.h"
#include "shell/events/EventManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVPartnerHudController, TableScroll, TypeBtnList, FlagSprite, NameLabel, FightLabel, LobbyTexture,
                 SwitchTran, EquipBtn, CultivateBtn, SummonBtn, SwitchRightBtn, SwitchLeftBtn, PartnerQualitySprite,
                 LeaderSprite, ListHalf, CultivateController, TweenPos, LeftPos, RightPos, OnPartnerTypeBtnClick,
                 OnCultivateBtnClick, OnEquipBtnClick, OnSummonBtnClick, OnSwitchLeftBtnClick, OnSwitchRightBtnClick,
                 OnSlideFinished)

static constexpr int32_t kLeaderStatId = 10041;

// The OnPartnerSelect listener has to be in place before OnAddToStack, because SelectFirst only
// raises the event and relies on OnSelected to store the partner.
void ZVPartnerHudController::OnCreated() {
    Super::OnCreated();
    TweenPos->SetEnabled(false);
    EventManager::AddListener(this, &ZVPartnerHudController::OnSelected);
    EventManager::AddListener<OnPartnerLevelUpSucc>({this, [this](auto&) { OnCultivated(); }});
    EventManager::AddListener<OnPartnerUpGradeSucc>({this, [this](auto&) { OnCultivated(); }});
    EventManager::AddListener<OnPartnerStarUpSucc>({this, [this](auto&) { OnCultivated(); }});
    EventManager::AddListener<PartnerGainedEvent>({this, [this](auto&) { OnGained(); }});
}

void ZVPartnerHudController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    // Any value other than RIGHT leaves the halves as they are.
    if (param != Value(HudType::RIGHT)) return;
    // An open screen slides at once. Otherwise only the target is stored, and OnAddToStack starts
    // the slide.
    if (IsOpen()) OnCultivateBtnClick();
    else slideTarget = HudType::RIGHT;
}

Task ZVPartnerHudController::OnAddToStack() {
    co_await Super::OnAddToStack();
    // Fills partnerDataList, from which SelectFirst takes its partner, so this has to come first.
    SetCurPartnerGrade(PartnerGrade::ALL);
    // A new screen settles on the list first. If SetMenuData asked for RIGHT, the next line then
    // sees LEFT against RIGHT and slides over; with the default target nothing moves.
    if (curHudType == HudType::EMPTY) SetCurHudType(HudType::LEFT);
    if (slideTarget != curHudType) SlideTo(slideTarget);
    SelectFirst();
}

Task ZVPartnerHudController::OnRemoveFromStack() {
    // ShowModel may still be waiting for a model to load, so it is stopped before the lobby gives
    // up its character.
    StopTasks();
    if (Lobby) Lobby->ReleaseCharacter();
    DestroySelf();
    co_return;
}

void ZVPartnerHudController::OnFocus() {
    Super::OnFocus();
    // The player may have raised a skill on the screen that was just closed.
    CultivateController->InitCultivateInfo(curSelectPartner);
}

// The two halves

void ZVPartnerHudController::SetCurHudType(HudType half) {
    // Set before ShowButtons, which reads it. The half that isn't current is hidden here, after
    // SlideTo has shown both.
    curHudType = half;
    const bool isList = half == HudType::LEFT;
    SetShown(ListHalf, isList);
    ShowButtons();
    SetShown(CultivateController, half == HudType::RIGHT);
    SetShown(SwitchTran, half == HudType::RIGHT);
}

// Summoning depends on both the half and the partner, so this runs when either changes. It goes by
// curHudType, so starting a slide doesn't change the buttons yet.
void ZVPartnerHudController::ShowButtons() {
    const bool isList = curHudType == HudType::LEFT;
    const bool canSummon = curSelectPartner && ZVPartnerDataManager::Instance().IsCanSummon(curSelectPartner->StatId);
    SetShown(EquipBtn, isList);
    SetShown(CultivateBtn, isList);
    SetShown(SummonBtn, isList && canSummon);
}

// Both halves must be visible while they move together; OnSlideFinished then hides the one that
// was left. With the default positions, going to RIGHT moves x from 0 to -1275, and going to LEFT
// moves it back.
void ZVPartnerHudController::SlideTo(HudType half) {
    slideTarget = half;
    SetShown(ListHalf, true);
    SetShown(CultivateController, true);
    TweenPos->from = half == HudType::RIGHT ? LeftPos : RightPos;
    TweenPos->to = half == HudType::RIGHT ? RightPos : LeftPos;
    RestartTweens(TweenPos->GetSceneObject());
}

void ZVPartnerHudController::OnCultivateBtnClick() {
    // Tests the target, not the settled half, so a second click during the slide doesn't restart
    // it.
    if (slideTarget == HudType::LEFT) SlideTo(HudType::RIGHT);
}

// From the panel, cancel only goes back to the list. The base class handles it once the list is
// the target.
void ZVPartnerHudController::OnCancelButtonClick() {
    if (slideTarget == HudType::RIGHT) SlideTo(HudType::LEFT);
    else Super::OnCancelButtonClick();
}

void ZVPartnerHudController::OnEquipBtnClick() {
    GlobalMenuManager::Instance()->Open("InventoryAllView");
}

void ZVPartnerHudController::OnSummonBtnClick() {
    // No callback is passed: this screen redraws in OnGained, when PartnerGainedEvent arrives.
    if (curSelectPartner) ZVPartnerDataManager::Instance().SummonBuddy(curSelectPartner->InfoId, {});
}

// The list

void ZVPartnerHudController::SetCurPartnerGrade(PartnerGrade grade) {
    curPartnerGrade = grade;
    RebuildList();
    SceneObject& flag = FlagSprite->GetSceneObject();
    const SceneObject& tab = TypeBtnList.at(static_cast<size_t>(grade))->GetSceneObject();
    // The flag keeps its own x and takes the tab's y. Local positions can be mixed like this only
    // because both have the same parent.
    flag.SetLocalPosition({flag.GetLocalPosition().x, tab.GetLocalPosition().y, 0});
}

// The table and partnerDataList get the same entries, so the arrows step through the partners in
// the order handed to the table.
void ZVPartnerHudController::RebuildList() {
    partnerDataList = ZVPartnerDataManager::Instance().GetPartnerListByGrade(static_cast<int32_t>(curPartnerGrade));
    TableScroll->SetItemDatas(partnerDataList);
}

void ZVPartnerHudController::OnPartnerTypeBtnClick(int32_t grade) {
    // Without this, a click on the current tab would throw the selection back to the first
    // partner.
    if (static_cast<PartnerGrade>(grade) == curPartnerGrade) return;
    SetCurPartnerGrade(static_cast<PartnerGrade>(grade));
    SelectFirst();
}

void ZVPartnerHudController::OnCultivated() {
    RebuildList();
    ShowFightRating();
    AttributesManager::UpdateAttributes();
}

void ZVPartnerHudController::OnGained() {
    RebuildList();
    // The selection is the same, but its summon button, rating and arrows may not be. The model
    // isn't loaded again, as its name still equals ModelName.
    SetCurSelectPartner(curSelectPartner);
}

// The chosen partner

void ZVPartnerHudController::SelectFirst() {
    // An empty list is announced as id 0, so the event is raised in either case.
    EventManager::Raise(OnPartnerSelect{.statId = partnerDataList.empty() ? 0 : partnerDataList.front()->StatId});
}

PartnerPtr ZVPartnerHudController::GetNeighbour(int step) const {
    const auto chosen = std::ranges::find(partnerDataList, curSelectPartner);
    // A partner that isn't in the list counts as index -1: step 1 then gives 0, the first entry,
    // and step -1 gives -2, hence null. In a list of three, step 1 from index 2 gives 3, also
    // null.
    const ptrdiff_t index = (chosen == partnerDataList.end() ? -1 : chosen - partnerDataList.begin()) + step;
    return index >= 0 && index < std::ssize(partnerDataList) ? partnerDataList[index] : nullptr;
}

void ZVPartnerHudController::SelectNeighbour(int step) {
    if (const PartnerPtr partner = GetNeighbour(step)) EventManager::Raise(OnPartnerSelect{.statId = partner->StatId});
}

void ZVPartnerHudController::OnSelected(const OnPartnerSelect& event) {
    // Visible cells hear the event themselves; the stored id is for those filled later.
    TableScroll->selectedStatId = event.statId;
    SetCurSelectPartner(ZVPartnerDataManager::Instance().GetPartnerByStatId(event.statId));
}

void ZVPartnerHudController::SetCurSelectPartner(const PartnerPtr& partner) {
    curSelectPartner = partner;
    // Null clears the selection and ends here, since everything below reads the partner's data.
    if (!partner) return;
    const HeroInfoTemplate& hero = *partner->HeroInfo;
    if (!hero.model_name.empty() && hero.model_name != ModelName) {
        // An earlier ShowModel may still be waiting. Left running, it would also set the entry
        // state on the shared lobby.
        modelEntrance.Stop();
        modelEntrance = StartTask(ShowModel(hero.model_name));
    }
    NameLabel->SetText(hero.name);
    ShowFightRating();
    ShowButtons();
    CultivateController->InitCultivateInfo(partner);
    // GetNeighbour searches for curSelectPartner, so that must already be the new one. At either
    // end of the list the arrow pointing outwards is hidden.
    SetShown(SwitchLeftBtn, GetNeighbour(-1) != nullptr);
    SetShown(SwitchRightBtn, GetNeighbour(1) != nullptr);
    PartnerQualitySprite->SetSpriteName(ZVPartnerConfig::PARTNER_GRADE_SPRITE_NAME_DIC[hero.role_grade]);
    SetShown(LeaderSprite, partner->StatId == kLeaderStatId);
}

/// Without the rating, training would seem to have no effect.
void ZVPartnerHudController::ShowFightRating() {
    const int32_t heroId = curSelectPartner ? curSelectPartner->HeroId : 0;
    // Without a hero id there is nothing to rate, so the label's parent is hidden with all it
    // contains.
    FightLabel->GetSceneObject().GetParent()->SetActive(heroId > 0);
    if (heroId > 0) FightLabel->SetText(AttributesManager::CalcOneFight(Format("heroStats.{0}", heroId), false, -1));
}

Task ZVPartnerHudController::ShowModel(std::string modelName) {
    // Stored before the first wait, so that selecting the same model again while it loads doesn't
    // restart the task.
    ModelName = modelName;
    if (!Lobby) Lobby = UI3DLobby::Create(*LobbyTexture);
    if (!Lobby) co_return;
    Lobby->CharacterPoolSize = CharacterPoolSize;
    Lobby->SetVariantName(modelName);
    co_await NextFrame();
    while (Lobby->IsLoading()) co_await NextFrame();
    // Reached only after loading has ended, so the entry state is set on the new model.
    Lobby->SetCharMoveState(CombatantMoveState::kEntry, true);
}

}  // namespace game
