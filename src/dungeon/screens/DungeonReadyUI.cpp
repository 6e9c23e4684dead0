/*
 * Fills the ready screen from a dungeon, keeps its spirit slots in step with the player's
 * inventory and decides whether the run may start. SetDungeonModel does the whole set-up and
 * creates the slot icons before SetSpiritSets draws them; inventory events and the arrow buttons
 * go through SetSpiritSets too. OnEnterDungeon and OnReady both begin with MayEnter, which shows a
 * window when stamina or spirit space is lacking. A start then passes through the loading screen
 * to the static EnterEvent. The components found in OnCreated may be null, so the code that uses
 * them checks first.
 */
#include "dungeon/screens/DungeonReadyUI.h"

#include "characters/control/CombatController.h"
#include "characters/control/PlayerManager.h"
#include "characters/data/AutoAttackSetModel.h"
#include "characters/data/GlobalBalanceData.h"
#include "content/texts/Localizer.h"
#include "dungeon/abilities/AbilityComponent.h"
#include "dungeon/hud/modal/UIModalModel.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/overworld/MultiplayerSession.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/records/DungeonGroupModel.h"
#include "dungeon/screens/DungeonCarouselPanel.h"
#include "dungeon/screens/DungeonParts.h"
#include "dungeon/social/PartyData.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "shell/events/CorvaneTelemetry.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "shell/util/objects/GameUtils.h"
#include "shell/util/text/GlobalStringData.h"
#include "ui/framework/stack/UIStack.h"
#include "ui/framework/widgets/UITextureAsync.h"

namespace game {

DESCRIBE_MEMBERS(DungeonReadySpiritUI, abilityIcon, lockIcon)
DESCRIBE_MEMBERS(DungeonReadyUI, dungeonPanel, dungeonObjectiveTitle, dungeonObjectiveDescription, invitePartyButton,
                 invitePartyButtonLabel, enterDungeonButton, readyButton, readyButtonLabel, backButton,
                 dungeonReadySpiritIconPrefab, _friendListPrefab, spiritTargets, _levelRequiementsLabel,
                 _emptySpiritIcon, setsIconContrainer, setIndexLabel, waitingMessage, inventoryButton, spiritsButton,
                 relicsButton, OnEnterDungeon, OnReady, OnLeftArrowClick, OnRightArrowClick, OnInviteFriends,
                 OnInventoryClick, OnSpiritsClick, OnRelicsClick)

static std::string GetGlobalText(const char* key) {
    return GlobalStringData::Instance().GetString(key);
}

static CharacterRecord* GetHero() {
    return CharacterManager::Instance().CurrentCharacter();
}

// A spirit slot

void DungeonReadySpiritUI::SetSpiritAndAbility(const std::shared_ptr<SpiritInstance>& /*spirit*/,
                                               const std::string& texturePath) {
    // An empty path hides the icon's object and leaves its texture alone. The lock is cleared on
    // each call, so SetLockIcon has to come afterwards for a slot that is locked.
    if (!texturePath.empty()) abilityIcon->LoadMainTexture(texturePath);
    abilityIcon->GetSceneObject().SetActive(!texturePath.empty());
    SetShown(lockIcon, false);
}

void DungeonReadySpiritUI::SetLockIcon() {
    SetShown(lockIcon, true);
}

// Opening and closing

QZ::Action<SceneObject&>& DungeonReadyUI::WillShowEvent() {
    static Global<QZ::Action<SceneObject&>> event;
    return *event;
}

QZ::Action<DungeonModel*>& DungeonReadyUI::EnterEvent() {
    static Global<QZ::Action<DungeonModel*>> event;
    return *event;
}

void DungeonReadyUI::OnCreated() {
    Super::OnCreated();
    // Looked up once. Without a local player all three stay null, and SetSpiritSets then leaves
    // the slots as they are.
    if (const SceneObject* player = PlayerManager::LocalPlayerGameObject()) {
        _inventory = player->Get<InventoryComponent>();
        _ability = player->Get<AbilityComponent>();
        _combat = player->Get<CombatController>();
    }
    if (_inventory) {
        // Both events redraw all slots from the inventory, so their arguments aren't needed and a
        // change in one slot can't leave another out of date.
        _inventory->SpiritActivatedEvent.Add({this, [this](const auto&, eSlotNumber) { SetSpiritSets(); }});
        _inventory->SpiritDeactivatedEvent.Add({this, [this](eSlotNumber) { SetSpiritSets(); }});
    }
}

void DungeonReadyUI::OnEnabled() {
    // From here until OnDisabled, party changes update the caption. SetDungeonModel reads the
    // current members itself, so the first caption doesn't depend on an event.
    PartyHandler::Instance().PartyInfoUpdatedEvent.Add(this, &DungeonReadyUI::OnPartyInfoUpdated);
}

void DungeonReadyUI::OnDisabled() {
    PartyHandler::Instance().PartyInfoUpdatedEvent.Remove(this, &DungeonReadyUI::OnPartyInfoUpdated);
}

void DungeonReadyUI::OnFocus() {
    Super::OnFocus();
    WillShowEvent()(GetSceneObject());
}

void DungeonReadyUI::OnExitButtonClicked() {
    UIStack::Instance()->ExitStack(true);
}

void DungeonReadyUI::OpenScreen(const char* path) {
    if (auto* ui = UIHierarchyHelper::Instance()) ui->LoadAndPlace(path, eUIType::None);
}

void DungeonReadyUI::OnInviteFriends() {
    DungeonParts::OpenInviteList(_friendListPrefab.Get());
}

void DungeonReadyUI::OnPartyInfoUpdated(QZ::Lumox::Id /*leader*/, const PartyHandler::Members& members,
                                        const PartyHandler::Invitees& /*invitees*/) {
    DungeonParts::ShowPartyCaption(invitePartyButtonLabel.Get(), members);
}

// What it shows

void DungeonReadyUI::SetMode(eMode mode) {
    if (std::exchange(_mode, mode) != mode) ConfigureForMode();
}

void DungeonReadyUI::ConfigureForMode() {
    SetShown(invitePartyButton, _mode == eMode::MultiplayerHost);
    SetShown(enterDungeonButton, _mode != eMode::MultiplayerJoin);
    SetShown(readyButton, _mode == eMode::MultiplayerJoin);
    SetShown(backButton, _mode != eMode::MultiplayerJoin);
}

void DungeonReadyUI::ShowWaitingForHost(bool shouldShow) {
    dungeonPanel->ShowWaitingForHost(shouldShow);
}

void DungeonReadyUI::SetDungeonModel(DungeonModel* model) {
    _dungeon = model;
    _staminaCost = model ? model->GetCurrentStaminaCost() : 0;
    dungeonPanel->SetData(model ? std::make_shared<DungeonCarouselPanelModel>(model) : nullptr);
    ShowGroup(model ? model->group.Get() : nullptr);
    if (model) {
        dungeonObjectiveTitle->SetText(model->objectiveTitle);
        dungeonObjectiveDescription->SetText(model->objectiveDescription);
    }
    // The icons are created once and reused for later dungeons. They must exist before
    // SetSpiritSets runs, as it only walks through this list.
    if (_spiritIcons.empty()) CreateSpiritIcons();
    DungeonParts::ShowPartyCaption(invitePartyButtonLabel.Get(), PartyHandler::PartyMembers());
    if (auto* invite = invitePartyButton ? invitePartyButton->Get<ImageButton>() : nullptr)
        invite->SetClickable(model && model->maxCharacters > 1);
    SetSpiritSets();
    // SetMode does nothing when the mode stays the same, so a screen left in its initial
    // SinglePlayer mode gets its buttons arranged here.
    ConfigureForMode();
}

void DungeonReadyUI::CreateSpiritIcons() {
    if (!dungeonReadySpiritIconPrefab) return;
    // The smaller count wins: with 4 slots and 3 targets, 3 icons are made. Later loops therefore
    // run over _spiritIcons and not over the number of slots.
    const size_t slots = SecureCharacterRecordEntrySpirits::NumSpiritSlots();
    for (size_t slot = 0; slot < std::min(slots, spiritTargets.size()); ++slot) {
        SceneObject& icon = Clone(*dungeonReadySpiritIconPrefab, spiritTargets[slot].Get());
        icon.SetActive(true);
        _spiritIcons.emplace_back(icon.Get<DungeonReadySpiritUI>());
    }
}

bool DungeonReadyUI::CheckIfHasSpirit(int setIndex) const {
    for (int slot = 0; slot < SecureCharacterRecordEntrySpirits::NumSpiritSlots(); ++slot) {
        if (_inventory && _inventory->GetSpirit(slot, setIndex)) return true;
    }
    return false;
}

void DungeonReadyUI::SetSpiritSets() {
    if (!_inventory) return;
    const SpiritList& spirits = _inventory->GetActiveSpirits();
    for (size_t slot = 0; slot < _spiritIcons.size(); ++slot)
        _spiritIcons[slot]->SetSpiritAndAbility(slot < spirits.size() ? spirits[slot] : nullptr, GetIconPath(slot));
    ShowSetIndex();
    // Must follow the loop above, which hides the locks: this puts them back on the slots that the
    // hero hasn't unlocked.
    SetLevelRestriction();
}

std::string DungeonReadyUI::GetIconPath(size_t slot) const {
    // Slot 0 shows the attack set, so the abilities are shifted by one: slot 1 reads abilities[0].
    // With 3 abilities, slot 3 reads abilities[2], while slot 4 fails the bound and yields an
    // empty path.
    if (slot == 0) return _combat && _combat->AttackSet() ? _combat->AttackSet()->IconPath() : "";
    if (!_ability) return "";
    const auto abilities = _ability->ActiveAbilities();
    const AbilityModel* ability = slot <= abilities.size() ? abilities[slot - 1] : nullptr;
    return ability ? ability->BackgroundIconPath() : "";
}

void DungeonReadyUI::ShowSetIndex() {
    setIndexLabel->SetText(QZ::Localizer::Format("ID_DUNGEON_SPIRIT_SET", _inventory->CurrentSpiritSet() + 1));
}

void DungeonReadyUI::SetLevelRestriction() {
    const CharacterRecord* hero = GetHero();
    if (!hero) return;
    const std::vector<int>& levels = GlobalBalanceData::Instance().spiritSlotLevelUnlocks;
    for (size_t slot = 0; slot < _spiritIcons.size(); ++slot) {
        const bool isUnlocked = hero->SpiritsRecord.IsSlotUnlocked(static_cast<int>(slot));
        if (!isUnlocked) _spiritIcons[slot]->SetLockIcon();
        // The widget lists and the level table may be shorter than the list of icons, so each is
        // checked on its own. A locked slot without a level in the table still shows its label,
        // with the text it had.
        if (slot < _emptySpiritIcon.size()) _emptySpiritIcon[slot]->SetEnabled(isUnlocked);
        if (slot >= _levelRequiementsLabel.size()) continue;
        Label& requirement = *_levelRequiementsLabel[slot];
        requirement.SetEnabled(!isUnlocked);
        if (!isUnlocked && slot < levels.size())
            requirement.SetText(QZ::Localizer::Format("ID_DUNGEON_SLOT_LEVEL", levels[slot]));
    }
}

/// Slides an object horizontally between two positions.
static void Slide(SceneObject& object, float from, float to) {
    // An object that slid before already has the tween, so it is rewound before it plays. Both
    // ends have y and z at 0, so the object must rest at that height in its parent.
    auto& slide = object.GetOrAdd<TweenPosition>();
    slide.from = {from, 0, 0};
    slide.to = {to, 0, 0};
    slide.ResetToBeginning();
    slide.PlayForward();
}

void DungeonReadyUI::OnArrowClick(bool isLeft) {
    constexpr float kWay = 800;
    constexpr float kSecondsUntilGone = 3;
    const CharacterRecord* hero = GetHero();
    const int sets = hero ? hero->SpiritsRecord.NumSpiritSets : 0;
    // A count of 0 must not get past here, as the new index is taken modulo the number of sets.
    if (!_inventory || sets < 1) return;

    // The copy is taken before the set changes, so it still shows the old spirits while it slides
    // out.
    SceneObject& former = Clone(*setsIconContrainer, setsIconContrainer->GetParent());
    // Going left adds sets - 1 instead of subtracting 1, which keeps the index from turning
    // negative. With 3 sets, left from 0 gives (0 + 2) % 3 = 2, and right from 2 gives (2 + 1) % 3
    // = 0.
    const int step = isLeft ? sets - 1 : 1;
    _inventory->SetCurrentSpiritSet((_inventory->CurrentSpiritSet() + step) % sets);
    _inventory->UpdateSpiritInSetFlags();
    SetSpiritSets();

    // Left brings the new set in from -800 to 0 while the copy leaves from 0 to 800; right mirrors
    // this.
    Slide(*setsIconContrainer, isLeft ? -kWay : kWay, 0);
    Slide(former, 0, isLeft ? kWay : -kWay);
    Destroy(&former, kSecondsUntilGone);
}

// Entering the dungeon

/// A window that closes with any answer.
static UIModalModel MakeWindow(eModalVisualStyle style, std::string body) {
    UIModalModel model;
    model.visualStyle = style;
    model.textBody = std::move(body);
    model.action = [](eModalButtons) { UIStack::Instance()->BackStack(); };
    return model;
}

// Checks stamina first, so a player who fails both checks sees only that window. Stamina equal to
// the cost is enough: at a cost of 20, 20 passes and 19 is refused. Without character data it
// refuses and shows no window.
bool DungeonReadyUI::MayEnter() {
    const CharacterRecord* hero = GetHero();
    if (!hero || !hero->LumoxCharacterData) return false;
    if (hero->LumoxCharacterData->Stamina() < _staminaCost) {
        ShowStaminaWarning(hero->LumoxCharacterData->MaxStamina);
        return false;
    }
    if (_inventory && _inventory->AreSpiritsOverflowing()) {
        ShowSpiritWarning();
        return false;
    }
    return true;
}

void DungeonReadyUI::ShowStaminaWarning(int maxStamina) {
    // A cost above the maximum can't be met even with full stamina, so that window has a single
    // button. With a maximum of 25, a cost of 30 comes here and a cost of 25 goes to the other
    // branch.
    if (_staminaCost > maxStamina) {
        UIModalModel model =
            MakeWindow(eModalVisualStyle::GeneralConfirmation, GetGlobalText("UI_Modal_TooLittleStaminaTotal_Dungeon"));
        model.buttons = {{eModalButtons::Accept, QZ::Localizer::GetString("ID_DUNGEON_OK")}};
        model.CreateAndShow();
    } else {
        UIModalModel model =
            MakeWindow(eModalVisualStyle::GeneralDialogue, GetGlobalText("UI_Modal_NotEnoughStamina_Dungeon"));
        model.buttons = {{eModalButtons::Accept, QZ::Localizer::GetString("ID_DUNGEON_FILL")},
                         {eModalButtons::Decline, QZ::Localizer::GetString("ID_DUNGEON_CANCEL")}};
        model.CreateAndShow();
    }
    TrackDungeonGate();
}

void DungeonReadyUI::ShowSpiritWarning() {
    UIModalModel model =
        MakeWindow(eModalVisualStyle::GeneralConfirmation, GetGlobalText("UI_Modal_SpiritsFull_Dungeon"));
    model.buttons = {{eModalButtons::Accept, GetGlobalText("UI_Modal_SpiritsFull_AcceptButton")}};
    // Added rather than assigned, which would drop the handler from MakeWindow that closes this
    // window.
    model.action.Add([](eModalButtons pressed) {
        if (pressed == eModalButtons::Accept) OpenScreen("UI/UI_ManageSpirits");
    });
    model.CreateAndShow();
    TrackDungeonGate();
}

void DungeonReadyUI::TrackDungeonGate() const {
    // Needs a hero with character data; the callers run only after MayEnter has checked both.
    const CharacterRecord* hero = GetHero();
    Table gate{{"stamina", hero->LumoxCharacterData->Stamina()},
               {"stamina_max", hero->LumoxCharacterData->MaxStamina},
               {"stamina_required", _staminaCost},
               {"spirit_count", _inventory ? _inventory->SpiritCount() : 0},
               {"spirit_max", _inventory ? _inventory->MaxSpirits() : 0}};
    if (_dungeon && _dungeon->group) {
        gate.Set("dungeon_id", _dungeon->GetId());
        gate.Set("dungeon_name", _dungeon->displayName);
        gate.Set("dungeon_group_id", _dungeon->group->GetId());
    }
    CorvaneTelemetry::PostEvent(CorvaneTelemetry::eTelemetryEvents::DUNGEON_GATES, 1, gate);
}

void DungeonReadyUI::OnEnterDungeon() {
    if (!MayEnter()) return;
    GetHero()->SpiritsRecord.Update();
    // A joined player goes no further than updating the spirits; single players and hosts share
    // the path below.
    if (_mode == eMode::MultiplayerJoin) return;
    if (MultiplayerSession::AllPlayersReady()) return StartDungeon(_dungeon);
    AskToStartWithoutOthers(MultiplayerSession::NumberOfPlayersInGame() -
                            MultiplayerSession::NumberOfReadyPlayersInGame());
}

void DungeonReadyUI::AskToStartWithoutOthers(int missingPlayers) {
    const bool isOne = missingPlayers == 1;
    UIModalModel model = MakeWindow(eModalVisualStyle::GeneralDialogue,
                                    isOne ? QZ::Localizer::GetString("ID_DUNGEON_PLAYER_NOT_READY_BODY")
                                          : QZ::Localizer::Format("ID_DUNGEON_PLAYERS_NOT_READY_BODY", missingPlayers));
    model.textTitle = QZ::Localizer::GetString(isOne ? "ID_DUNGEON_PLAYER_NOT_READY" : "ID_DUNGEON_PLAYERS_NOT_READY");
    model.buttons = {{eModalButtons::Accept, QZ::Localizer::GetString("ID_DUNGEON_START")},
                     {eModalButtons::Decline, QZ::Localizer::GetString("ID_DUNGEON_WAIT")}};
    // The answer comes later, so the handler holds its own reference to the dungeon and calls a
    // static method; it needs nothing from this screen.
    model.action.Add([dungeon = _dungeon](eModalButtons pressed) {
        if (pressed == eModalButtons::Accept) StartDungeon(dungeon);
    });
    model.CreateAndShow();
}

void DungeonReadyUI::StartDungeon(Ref<DungeonModel> dungeon) {
    UIStack::Instance()->ShowLoadingScreen([dungeon] { EnterEvent()(dungeon.Get()); }, true, false, false);
}

void DungeonReadyUI::OnReady() {
    if (!MayEnter()) return;
    GetHero()->SpiritsRecord.Update();
    if (_mode != eMode::MultiplayerJoin) return;
    // Holds the state being entered, the opposite of the current one. The colour, the text and the
    // locked buttons below all follow it.
    const bool isReady = MultiplayerSession::GetPlayerReadyState() != eReadyState::Ready;
    MultiplayerSession::UpdatePlayerReadyState(isReady ? eReadyState::Ready : eReadyState::NotReady);
    GameUtils::UpdateImageButtonSprite(*readyButton, isReady ? "Green" : "Blue");
    readyButtonLabel->SetText(GetGlobalText(isReady ? "UI_DungeonReady_Waiting" : "UI_DungeonReady_Ready"));
    SetShown(waitingMessage, isReady);
    // While ready, the player can't open these three screens from here, so what was checked above
    // isn't changed that way after the ready state was sent.
    for (const Ref<ImageButton>& button : {inventoryButton, spiritsButton, relicsButton}) {
        if (button) button->SetClickable(!isReady);
    }
}

}  // namespace game
