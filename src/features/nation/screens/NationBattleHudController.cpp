/*
 * Shows the battle for one territory and lets the player join it. After EnterField, each change of
 * the battle data runs OnBattleInfoListener, which turns a changed cell into a battle flag or a
 * marching fighter and then updates the territory's HP. A cell points to its own flag and fighter,
 * so repeated updates don't create them twice. Leave ends the visit with ExitField and opens the
 * result screen if the territory has fallen.
 */
#include "features/nation/screens/NationBattleHudController.h"

#include "characters/looks/CharacterVariant.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "shell/pools/ObjectManager.h"
#include "shell/util/objects/GameUtils.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/progress/GetShare.h"
#include "ui/common/util/ZVUIUtil.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NationBattleHudController, TargetTerritoryIconSprite, TargetTerritoryNameLabel, TargetTerritoryHPBar,
                 TargetTerritoryHPLabel, RedColor, GreenColor, RightTerritoryRoot, OperationButton, OperationLabel,
                 PathTabGrid, ScoreBoardCtrl, UpPathPositionList, MiddlePathPositionList, DownPathPositionList,
                 FullPathDuration, FighterTemplate, BattleFlagTemplate, OnOperationBtnClick, OnPathBtnClick,
                 OnEmbattleBtnClick, OnCallUpBtnClick)

static constexpr char kViewName[] = "ZVNationBattleHudUI";
/// Needed when the screen opens again after a change of scene, since it has no parameter then.
static Global<std::optional<TerritoryData>> lastTerritory(Lifetime::Account);

void NationBattleHudController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    // A missing parameter, or one of another type, keeps the territory of the last visit.
    if (const auto* given = param.As<TerritoryData>()) *lastTerritory = *given;
}

Task NationBattleHudController::OnAddToStack() {
    co_await Super::OnAddToStack();
    if (!*lastTerritory) {
        Debug::LogError("mTerritoryData=null");
        co_return Close();
    }
    territory = **lastTerritory;
    const auto seconds = float(FullPathDuration);
    paths = {PathEntry(UpPathPositionList, seconds), PathEntry(MiddlePathPositionList, seconds),
             PathEntry(DownPathPositionList, seconds)};
    SetTerritoryMainUI();

    // Pushed before the server answers, so a refused entry has to take it back before closing.
    GlobalMenuManager::PushCache(kViewName);
    const auto onEntered = [this](bool success) {
        isEntered = success;
        if (success) return;
        GlobalMenuManager::RemoveCache(kViewName);
        Close();
    };
    Nation().EnterField(territory.Index, {this, onEntered});
    // Frees the operation button again, which DisableOperation(true) greyed when the player's team
    // set out.
    Nation().onMyOver.Add(this, [this] { DisableOperation(false); });
    listeners.Add(NationManager::BattleDataId, this, &Self::OnBattleInfoListener);
}

Task NationBattleHudController::OnRemoveFromStack() {
    // The fighters give their models back before the resources behind those models are removed.
    for (auto* fighter : GetSceneObject().GetAllBelow<NationBattleModelHelper>(Search::All)) fighter->Dismiss();
    // The exchange empties the set, so that no path is released a second time.
    for (const std::string& path : std::exchange(resourceList, {})) ObjectManager::RemoveResource(path, false);
    co_await Super::OnRemoveFromStack();
}

void NationBattleHudController::SetTerritoryMainUI() {
    DisableOperation(false);
    ScoreBoardCtrl->territoryIndex = territory.Index;
    // The score board is on the right for an attacker and on the left for a defender.
    ScoreBoardCtrl->SetDirection(!IsAttack());
    for (SceneObject* kind : RightTerritoryRoot->GetChildren())
        kind->SetActive(kind->GetName() == ToText(territory.Type));
    ShowOwnerFlags(*RightTerritoryRoot, territory.Owner);
    TargetTerritoryIconSprite->SetSpriteName(NationUtil::NationIcon(territory.Owner));
    TargetTerritoryNameLabel->SetText(NationUtil::LocalizeNationName(territory.Owner));
    TargetTerritoryHPBar->foreground->SetColour(IsAttack() ? RedColor : GreenColor);
}

void NationBattleHudController::UpdateHP(int32_t hp, int32_t max_hp) {
    // Only logged; the label still shows the numbers as they came.
    if (hp > max_hp) Debug::LogError("hpPercent > 1");
    TargetTerritoryHPLabel->SetText(Format("{0}/{1}", hp, max_hp));
    TargetTerritoryHPBar->SetValue(GetShare(hp, max_hp));
}

void NationBattleHudController::OnBattleInfoListener() {
    NationBattleSyncData& battle = *Nation().BattleSyncData;
    for (const auto& cell : battle.TakeChangedCells()) {
        if (cell->state == eBattleCellState::Battling) ShowFight(*cell);
        else ShowMarch(cell);
    }
    // Until the battle has a maximum of its own, the territory's is used, which also keeps
    // GetShare from getting a zero divisor from the battle data.
    if (battle.MaxHP < 1) battle.MaxHP = territory.MaxHP;
    UpdateHP(battle.HP, battle.MaxHP);
}

void NationBattleHudController::ShowFight(BattleCellData& cell) {
    // Dismiss also clears modelTrans, so that ShowMarch creates a new fighter if the cell marches
    // again.
    if (cell.modelTrans) cell.modelTrans->Get<NationBattleModelHelper>()->Dismiss();
    if (cell.battleFlagTrans) return;
    const PathEntry& path = paths[cell.GetPath()];
    SceneObject& flag =
        GameUtils::InstantiateEx(*BattleFlagTemplate, BattleFlagTemplate->GetParent(), ToText(cell.direction));
    flag.SetActive(true);
    // A cell whose marching time is past the end of the path has no position any more; its flag
    // then stands at the end for its side.
    flag.SetLocalPosition(
        path.GetPosition(cell.moveTime(), cell.IsAttacker()).value_or(path.GetEnd(cell.IsAttacker())));
    cell.battleFlagTrans = &flag;
}

void NationBattleHudController::ShowMarch(const std::shared_ptr<BattleCellData>& cell) {
    Destroy(cell->battleFlagTrans.Get());
    cell->battleFlagTrans = nullptr;
    // An existing fighter moves by itself on each frame and isn't placed again by an update.
    if (cell->modelTrans) return;
    auto& fighter = GameUtils::InstantiateEx(*FighterTemplate, FighterTemplate->GetSceneObject().GetParent(),
                                             "Fighter" + ToText(cell->uid));
    fighter.GetSceneObject().SetActive(true);
    for (Sprite* base : fighter.GetSceneObject().GetAllBelow<Sprite>())
        base->SetColour(cell->IsAttacker() ? RedColor : GreenColor);
    // Must be the path that SetData loads. Since this is a set, ten fighters with the same model
    // still lead to one release.
    resourceList.insert(CharacterVariant::PathOf(cell->model + "-I"));
    // Comes last, because SetData destroys the fighter at once if its march is already over.
    fighter.SetData(cell, paths[cell->GetPath()]);
}

void NationBattleHudController::DisableOperation(bool isTrue) {
    if (isTrue) PathTabGrid->SetActive(false);
    // For example, an attacker whose team is marching gets ID_NATION_ATTACK_BUSY, and a defender
    // who is free to act gets ID_NATION_DEFEND.
    const std::string textId = IsAttack() ? "ID_NATION_ATTACK" : "ID_NATION_DEFEND";
    OperationLabel->SetText(Localizer::GetString(isTrue ? textId + "_BUSY" : textId));
    ZVUIUtil::SetGreyButtonEnable(*OperationButton, !isTrue);
}

void NationBattleHudController::OnPathBtnClick(int32_t path) {
    OpenView("ZVNationBattleSelectTeamUI", Table{{"path", path}, {"isAttack", IsAttack()}});
}

void NationBattleHudController::OnCallUpBtnClick() {
    Nation().Call([](bool success) {
        if (success) ShowTip("ID_NATION_CALLED_UP");
    });
}

void NationBattleHudController::OnCancelButtonClick() {
    GlobalMenuManager::RemoveCache(kViewName);
    // Without a march the player leaves at once. Otherwise a confirmation is needed, and its text
    // depends on the side.
    if (!std::exchange(Nation().IsMarching, false)) return Leave();
    AskToConfirm(IsAttack() ? "ID_NATION_LEAVE_ATTACK" : "ID_NATION_LEAVE_DEFENCE", {this, &Self::Leave});
}

void NationBattleHudController::Leave() {
    // Read before ExitField ends the battle. Without a successful entry the HP says nothing about
    // this territory, so it isn't taken as conquered.
    const bool isConquered = isEntered && Nation().BattleSyncData->HP <= 0;
    Nation().ExitField();
    Close();
    if (isConquered) OpenView("ZVNationBattleResultUI");
}

}  // namespace game
