/*
 * Lists the dungeons of a group in a carousel and opens the ready screen for the one the player
 * selects. SetDungeon fills the carousel that OnCreated has found and starts a task that centres
 * the chosen panel a frame later. SelectDungeon works from the carousel's current panel and hands
 * its dungeon to a newly placed DungeonReadyUI. The party caption and the invite list come from
 * DungeonParts.
 */
#include "dungeon/screens/DungeonSelectorUI.h"

#include "dungeon/overworld/MultiplayerSession.h"
#include "dungeon/records/DungeonGroupModel.h"
#include "dungeon/screens/DungeonCarouselPanel.h"
#include "dungeon/screens/DungeonParts.h"
#include "dungeon/screens/DungeonReadyUI.h"
#include "dungeon/social/PartyData.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/ui/widgets/Label.h"
#include "shell/hierarchy/UIHierarchyHelper.h"

namespace game {

DESCRIBE_MEMBERS(DungeonSelectorUI, backButton, invitePartyButton, invitePartyButtonLabel, friendListPrefab,
                 OnManageParty)

static Global<Ref<DungeonSelectorUI>> selector;

DungeonSelectorUI* DungeonSelectorUI::instance() {
    return selector->Get();
}

QZ::Action<SceneObject&>& DungeonSelectorUI::WillShowEvent() {
    static Global<QZ::Action<SceneObject&>> event;
    return *event;
}

void DungeonSelectorUI::OnCreated() {
    Super::OnCreated();
    *selector = this;
    _carousel = GetSceneObject().Get<UICarousel>();
    if (invitePartyButton) invitePartyButton->SetActive(false);
}

void DungeonSelectorUI::OnFocus() {
    Super::OnFocus();
    WillShowEvent()(GetSceneObject());
}

// Stops at the first locked dungeon and returns the one before it, so the order of the list
// matters. If A and B are unlocked and C is locked, B is chosen even when a later one is open. A
// group without dungeons yields null.
DungeonModel* DungeonSelectorUI::ChooseDungeon(const DungeonGroupModel& group) {
    DungeonModel* last = nullptr;
    for (const Ref<DungeonModel>& dungeon : group.dungeons) {
        if (!dungeon) continue;
        // The first one is shown even if it is locked.
        if (!dungeon->IsUnlocked()) return last ? last : dungeon.Get();
        last = dungeon.Get();
    }
    return last;
}

void DungeonSelectorUI::SetDungeon(DungeonGroupModel* model, DungeonModel* centeredDungeon) {
    ShowGroup(model);
    DungeonParts::ShowPartyCaption(invitePartyButtonLabel.Get(), PartyHandler::PartyMembers());
    if (!model || !_carousel) return;

    if (!centeredDungeon) centeredDungeon = ChooseDungeon(*model);
    SceneObject* centred = nullptr;
    for (const Ref<DungeonModel>& dungeon : model->dungeons) {
        if (!dungeon) continue;
        SceneObject& panel = _carousel->AddPanel(std::make_shared<DungeonCarouselPanelModel>(dungeon.Get()));
        if (dungeon == centeredDungeon) centred = &panel;
    }
    // A dungeon that isn't in the group has no panel, and then no centring is started.
    if (centred) StartTask(CenterOn(centred));
}

Task DungeonSelectorUI::CenterOn(Ref<SceneObject> panel) {
    // The carousel starts in its first frame.
    co_await NextFrame();
    // The objects may have gone during the wait, so the references are checked again.
    if (panel && _carousel && _carousel->centerOnChild) _carousel->centerOnChild->CenterOn(*panel);
}

void DungeonSelectorUI::SelectDungeon() {
    const auto* panel = _carousel ? dynamic_cast<DungeonCarouselPanel*>(_carousel->GetCurrentPanel()) : nullptr;
    DungeonModel* dungeon = panel ? panel->DungeonModel() : nullptr;
    if (!dungeon || !dungeon->IsUnlocked()) return;
    // A party that is too big stops here, before a screen is placed: 3 members with a limit of 2
    // go no further.
    if (std::ssize(PartyHandler::PartyMembers()) > dungeon->maxCharacters) return;

    auto* ui = UIHierarchyHelper::Instance();
    const SceneObject* placed = ui ? ui->LoadAndPlace(DungeonReadyUI::TemplatePath, eUIType::None) : nullptr;
    auto* ready = placed ? placed->Get<DungeonReadyUI>() : nullptr;
    if (!ready) return;
    ready->SetDungeonModel(dungeon);
    ready->SetMode(DungeonReadyUI::eMode::SinglePlayer);
    // Comes last, so the session is told only of a dungeon whose ready screen was opened.
    MultiplayerSession::UpdateDungeon(dungeon);
}

void DungeonSelectorUI::OnManageParty() {
    DungeonParts::OpenInviteList(friendListPrefab.Get());
}

void DungeonSelectorUI::OnPartyInfoUpdated(QZ::Lumox::Id /*leader*/, const PartyHandler::Members& members,
                                           const PartyHandler::Invitees& /*invitees*/) {
    DungeonParts::ShowPartyCaption(invitePartyButtonLabel.Get(), members);
}

}  // namespace game
