/*
 * Drives the screen on which the player selects, wears and trains wings. Opening it resets the
 * widgets, connects the items and starts listening to the wing list. Each change of the list
 * refills the items and the totals, and selects a wing if none is selected yet; a selection then
 * redraws the details and the model on the character. Equipping, removing and training go through
 * WingManager, and the reply to training also refreshes the material and may start the level-up
 * effect. CurrentSelected and MaterialNum are the state that these steps share.
 */
#include "features/equipment/wings/WingController.h"

#include "characters/looks/lookups/PlayerWingDataLookup.h"
#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/scene/SetShown.h"
#include "features/common/GameItemUtil.h"
#include "features/common/items/UIGameItem.h"
#include "features/equipment/Blacksmith.h"
#include "features/equipment/EquipmentEffects.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/heroes/CharacterConstants.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "playerdata/wings/WingList.h"
#include "playerdata/wings/WingManager.h"
#include "ui/common/progress/GetShare.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(WingController::AttrStruct, TextLabel, NumLabel)
DESCRIBE_MEMBERS(WingController::AttrLabel, MaxHp, Speed, PATK, Critical, PDEF, CriticalHit, MATK, Stun, MDEF)
DESCRIBE_MEMBERS(WingController, AcquireBtn, EquipBtn, UninstallBtn, TrainBtn, WingInfoLabel, MaterialNumLabel,
                 ExpProgressLabel, ExpProgress, MaxLevelSprite, ShowItem, WingItems, Buddy, CurrentAttrLabels,
                 AllAttrLabels, LevelUpFx, FxParent, OnEquipBtnClick, OnUninstallBtnClick, OnTrainBtnClick,
                 OnAcquireBtnClick)

namespace {

constexpr int32_t kTrainedMessage = 902193;
constexpr int32_t kCriticalTrainingMessage = 902194;

using Lines = WingController::AttrLabel;
using enum CharacterConstants::eCombatAttribute;
// Ties each line of labels to its attribute, so that the names and the numbers are filled from the
// same table. Pointers to members let one table serve both CurrentAttrLabels and AllAttrLabels. A
// line that is added to AttrLabel but not here would never get a text.
constexpr std::pair<WingController::AttrStruct Lines::*, CharacterConstants::eCombatAttribute> kLines[] = {
    {&Lines::MaxHp, MaxHp},       {&Lines::Speed, Speed},       {&Lines::PATK, PhysicAttack},
    {&Lines::Critical, Critical}, {&Lines::PDEF, PhysicDefend}, {&Lines::CriticalHit, CriticalFactor},
    {&Lines::MATK, MagicAttack},  {&Lines::Stun, Stun},         {&Lines::MDEF, MagicDefend}};

}  // namespace

void WingController::AttrLabel::SetTextLocalizer() const {
    // Each attribute in kLines needs an entry in AllAttributesName, because the result of Find is
    // dereferenced.
    for (const auto& [line, attribute] : kLines)
        (this->*line).TextLabel->SetText(Localizer::GetString(*CharacterConstants::AllAttributesName.Find(attribute)));
}

void WingController::AttrLabel::ShowUI(const CombatAttributes& attributes) const {
    for (const auto& [line, attribute] : kLines)
        (this->*line).NumLabel->SetText("+" + ToText(attributes.Get(attribute)));
}

void WingController::SetLocalization() {
    CurrentAttrLabels.SetTextLocalizer();
    AllAttrLabels.SetTextLocalizer();
}

// Sets the state before any wings are known. With CurrentSelected null, the next OnWingsChanged
// selects a wing by itself, and training isn't possible until then.
void WingController::InitState() {
    CurrentSelected = nullptr;
    CurrentAttrLabels.SetZero();
    AllAttrLabels.SetZero();
    for (const auto& item : WingItems) item->ClearState();
    for (const auto& button : {AcquireBtn, EquipBtn, UninstallBtn}) SetShown(button, false);
    for (const auto& label : {WingInfoLabel, MaterialNumLabel, ExpProgressLabel}) label->SetText("");
    TrainBtn->SetClickable(false);
    ExpProgress->SetValue(0);
    MaxLevelSprite->SetActive(false);
}

Task WingController::OnAddToStack() {
    InitState();
    for (const auto& item : WingItems) item->onClick = {this, &WingController::OnWingItemSelectClick};
    co_await Super::OnAddToStack();
    // The listener is registered after InitState, so the reset can't wipe out wings that have
    // already been shown.
    GameDataLumoxManager::Instance().RegisterListener(WingManager::WingListDataId,
                                                      {this, &WingController::OnWingsChanged});
    // Loading runs as a task of its own, so the screen doesn't wait for the character.
    if (Buddy) StartTask(LoadHero());
}

Task WingController::LoadHero() {
    co_await NextFrame();
    co_await Buddy->InitCharacterAsync();
    SetShown(Buddy->m_CharacterContainer, true);
    // A wing may have been selected while the character was still loading, when there was no look
    // to put it on, so the model is installed now.
    ShowWingModel();
}

void WingController::OnFocus() {
    Super::OnFocus();
    // The amount of material may have changed while another screen was in front.
    ShowMaterialInfo();
}

Task WingController::OnRemoveFromStack() {
    // The listener has to go before DestroySelf, or later changes of the list would still be sent
    // to this screen.
    GameDataLumoxManager::Instance().UnRegisterListener(WingManager::WingListDataId,
                                                        {this, &WingController::OnWingsChanged});
    if (Buddy) Buddy->DestroyCharacter();
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

void WingController::OnCancelButtonClick() {
    // The callback is fetched before the base class handles the cancel and is called afterwards,
    // so it no longer depends on mParam by then.
    const Value onClose = Dot::Find("OnClose", mParam);
    Super::OnCancelButtonClick();
    if (const auto* callback = onClose.As<Delegate<void()>>()) (*callback)();
}

void WingController::OnWingsChanged(const std::string&, INodeData& data) {
    const auto* wings = dynamic_cast<const WingList*>(&data);
    if (!wings || wings->List.empty() || WingItems.empty()) return;
    // Items and wings are matched by position up to the shorter list. With 5 items and 3 wings,
    // items 0 to 2 are filled and the other two keep their state.
    for (size_t i = 0; i < std::min(WingItems.size(), wings->List.size()); ++i) WingItems[i]->ShowUI(wings->List[i]);
    AllAttrLabels.ShowUI(wings->GetAllAttrValue());
    // An existing selection is kept and only its details are redrawn, so an update after training
    // doesn't jump back to the worn wing.
    if (CurrentSelected) return ShowMainInfo();

    // Without a selection, the worn wing is chosen, or the first item if none is worn. Items
    // beyond the end of the list may have no data, hence the check.
    const auto worn = std::ranges::find_if(
        WingItems, [](const auto& item) { return item->Data && item->Data->State == WingEquipState::HaveEquip; });
    OnWingItemSelectClick((worn == WingItems.end() ? WingItems.front() : *worn).Get());
}

void WingController::OnWingItemSelectClick(WingItem* item) {
    // Refusing items without data is what allows the other methods to use CurrentSelected->Data
    // after checking only CurrentSelected.
    if (CurrentSelected == item || !item->Data) return;
    if (CurrentSelected) CurrentSelected->SetSelected(false);
    CurrentSelected = item;
    item->SetSelected(true);
    ShowMainInfo();
    ShowWingModel();
}

void WingController::ShowMainInfo() {
    const WingData& wing = *CurrentSelected->Data;
    WingInfoLabel->SetText(Format("{0} {1}{2}", wing.Name(), Localizer::GetString("ID_LEVEL"), wing.Level));
    SetShown(ExpProgress, !wing.IsTopLevel());
    MaxLevelSprite->SetActive(wing.IsTopLevel());
    ExpProgress->SetValue(GetShare(wing.Exp, wing.NeedExp()));
    ExpProgressLabel->SetText(Format("{0}/{1}", wing.Exp, wing.NeedExp()));
    // A wing that isn't owned is shown with default attributes, the same ones that SetZero uses.
    CurrentAttrLabels.ShowUI(wing.IsOwned() ? wing.Info().Attributes : CombatAttributes());
    SetShown(AcquireBtn, !wing.IsOwned());
    // Got stands for a wing that is owned but not worn and HaveEquip for the worn one, so these
    // two buttons are never shown together.
    SetShown(EquipBtn, wing.State == WingEquipState::Got);
    SetShown(UninstallBtn, wing.State == WingEquipState::HaveEquip);
    ShowMaterialInfo();
}

void WingController::ShowMaterialInfo() {
    if (!CurrentSelected) return;
    const WingData& wing = *CurrentSelected->Data;
    const int32_t material = wing.LevelUpNeedId();
    // CheckTrainCondition compares this stored amount, so it must be updated before the last line
    // of this method. Owning 3 of 5 colours the number red and disables training; owning 5 does
    // neither.
    MaterialNum = GameItemUtil::GetInventoryItemNum(material);
    MaterialNumLabel->SetText(MaterialNum);
    MaterialNumLabel->SetColour(MaterialNum < wing.LevelUpNeedNum() ? GameColorValue::Red_Color
                                                                    : GameColorValue::Write_Color);
    // There may be no material for the highest level.
    SetShown(ShowItem, material != 0);
    SetShown(MaterialNumLabel, material != 0);
    if (material != 0) ShowItem->SetItemData({UIGameItem::TYPE_GAMINVENTORY, ToText(material), double(MaterialNum)});
    TrainBtn->SetClickable(CheckTrainCondition());
}

void WingController::ShowWingModel() {
    // The look is searched for anew each time, because it may not exist before the character has
    // loaded.
    auto* look = Buddy ? Buddy->GetSceneObject().GetBelow<PlayerWingDataLookup>() : nullptr;
    if (look && CurrentSelected) look->Install(CurrentSelected->Data->ModelName());
}

bool WingController::CheckTrainCondition() const {
    if (!CurrentSelected) return false;
    const WingData& wing = *CurrentSelected->Data;
    return wing.IsOwned() && !wing.IsTopLevel() && MaterialNum >= wing.LevelUpNeedNum();
}

void WingController::OnEquipBtnClick() {
    if (CurrentSelected) WingManager::Instance().Equip(CurrentSelected->Data->ModelId, {});
}

void WingController::OnUninstallBtnClick() {
    if (CurrentSelected) WingManager::Instance().Uninstall(CurrentSelected->Data->ModelId, {});
}

void WingController::OnAcquireBtnClick() {
    Blacksmith::OpenStore();
}

void WingController::OnTrainBtnClick() {
    if (!CheckTrainCondition()) return;
    // Remember the wing, because the player may select another one before the reply arrives.
    const WingPtr wing = CurrentSelected->Data;
    // The level is captured before the request, so the reply can tell whether it rose: 4 captured
    // and 5 at the reply gives OnTrained(true). A critical of 1 shows the normal message, and a
    // higher one shows the critical message. The Ref is tested because the screen may be gone by
    // then, while the messages appear regardless.
    const auto onTrained = [screen = Ref(this), wing, level = wing->Level](int32_t critical) {
        if (critical == 1) ShowMessage(kTrainedMessage, {{"0", critical}});
        if (critical > 1) ShowMessage(kCriticalTrainingMessage, {{"0", critical}, {"1", critical}});
        if (screen) screen->OnTrained(wing->Level > level);
    };
    WingManager::Instance().Train(wing->ModelId, onTrained);
}

void WingController::OnTrained(bool hasRisen) {
    // Update the material here too, because OnWingsChanged is called before it has been subtracted from the bag.
    ShowMaterialInfo();
    if (!hasRisen) return;
    // An effect that is still running must be stopped first, because its own wait would hide the
    // new one too early. With level-ups at 0 and 3 seconds, the first task would hide FxParent at
    // 4 seconds, only one second into the second effect.
    levelUpEffect.Stop();
    levelUpEffect = StartTask(PlayLevelUp());
}

Task WingController::PlayLevelUp() {
    EquipmentEffects::Restart(*FxParent, LevelUpFx.Get(), FxInstance);
    co_await Seconds(4);
    FxParent->SetActive(false);
}

}  // namespace game
