#include "dungeon/screens/DungeonGroupSelectorUI.h"

#include "content/texts/Localizer.h"
#include "dungeon/records/DungeonGroupModel.h"
#include "dungeon/screens/DungeonParts.h"
#include "dungeon/screens/DungeonSelectorUI.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/ui/widgets/Label.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "ui/framework/stack/UIStack.h"
#include "ui/framework/widgets/UITextureAsync.h"

namespace game {

DESCRIBE_MEMBERS(DungeonGroupCarouselPanel, titleLabel, subtitleLabel, dateLabel, backgroundImageTex)
DESCRIBE_MEMBERS(DungeonGroupSelectorUI, invitePartyButton, invitePartyButtonLabel, _friendListPrefab, OnManageParty)

// A group

SceneObject* DungeonGroupCarouselPanel::GetSelector() const {
    auto* selector = DungeonGroupSelectorUI::instance();
    return selector ? &selector->GetSceneObject() : nullptr;
}

void DungeonGroupCarouselPanel::Select() {
    if (auto* selector = DungeonGroupSelectorUI::instance()) selector->SelectGroup(DungeonGroupModel());
}

void DungeonGroupCarouselPanel::SetData(const std::shared_ptr<CarouselPanelModel>& data) {
    const auto* model = data ? &dynamic_cast<const DungeonGroupCarouselPanelModel&>(*data) : nullptr;
    _dungeonGroupModel = model ? model->dungeonGroupModel.Get() : nullptr;
    titleLabel->SetText(_dungeonGroupModel ? _dungeonGroupModel->displayName : "");
    subtitleLabel->SetText("");
    dateLabel->SetText("");
    if (!_dungeonGroupModel) return backgroundImageTex->GetSceneObject().SetActive(false);
    for (const auto& entry : model->eventData) {
        if (entry.GetDataInt("dungeonGroup", 0) == _dungeonGroupModel->GetId()) ShowEvent(entry);
    }
}

/// "2x Gold" or "1/4 XP"; empty without a modifier.
static std::string DescribeModifier(const QZ::Lumox::DynamicEventEntryData& entry) {
    static constexpr std::pair<std::string_view, const char*> kWords[] = {{"gold", "ID_DUNGEON_MODIFIER_GOLD"},
                                                                          {"xp", "ID_DUNGEON_MODIFIER_XP"},
                                                                          {"stamina", "ID_DUNGEON_MODIFIER_STAMINA"},
                                                                          {"gear", "ID_DUNGEON_MODIFIER_GEAR"},
                                                                          {"spirits", "ID_DUNGEON_MODIFIER_SPIRITS"}};
    const float amount = entry.GetDataFloat("modAmount", 0);
    const std::string type = entry.GetDataString("modType", "");
    // Written this way, since the comparison is also false for NaN.
    if (!(amount > 0) || type.empty()) return "";
    std::string text = amount > 1 ? ToText(amount) + "x " : "1/" + ToText(1 / amount) + " ";
    for (const auto& [name, id] : kWords) {
        if (type == name) text += QZ::Localizer::GetString(id);
    }
    return text;
}

static void ShowUnlessEmpty(const Ref<Label>& label, const std::string& text) {
    if (!text.empty()) label->SetText(text);
}

void DungeonGroupCarouselPanel::ShowEvent(const QZ::Lumox::DynamicEventEntryData& entry) {
    ShowUnlessEmpty(titleLabel, entry.GetDataString("displayName", ""));
    ShowUnlessEmpty(dateLabel, entry.GetDataString("msgTitle", ""));
    ShowUnlessEmpty(subtitleLabel, entry.GetDataString("msgDesc", ""));
    if (const std::string picture = entry.GetDataString("backgroundImage", ""); !picture.empty()) {
        backgroundImageTex->GetSceneObject().SetActive(true);
        backgroundImageTex->LoadMainTexture(entry.Cdn + "/" + picture);
    }
    const std::string modifier = DescribeModifier(entry);
    if (modifier.empty()) return;
    const std::string& date = dateLabel->GetText();
    dateLabel->SetText(date.empty() ? modifier : date + " " + modifier);
}

// The screen

static Global<Ref<DungeonGroupSelectorUI>> selector;

DungeonGroupSelectorUI* DungeonGroupSelectorUI::instance() {
    return selector->Get();
}

QZ::Action<SceneObject&>& DungeonGroupSelectorUI::WillShowEvent() {
    static Global<QZ::Action<SceneObject&>> event;
    return *event;
}

void DungeonGroupSelectorUI::OnCreated() {
    Super::OnCreated();
    *selector = this;
    if (invitePartyButton) invitePartyButton->SetActive(false);
}

void DungeonGroupSelectorUI::OnFocus() {
    Super::OnFocus();
    WillShowEvent()(GetSceneObject());
}

void DungeonGroupSelectorUI::SelectGroup(DungeonGroupModel* dungeonGroup) {
    auto* ui = UIHierarchyHelper::Instance();
    const SceneObject* placed = ui ? ui->LoadAndPlace(DungeonSelectorUI::TemplatePath, eUIType::None) : nullptr;
    auto* dungeons = placed ? placed->Get<DungeonSelectorUI>() : nullptr;
    if (dungeons) dungeons->SetDungeon(dungeonGroup, nullptr);
}

void DungeonGroupSelectorUI::OnManageParty() {
    DungeonParts::OpenInviteList(_friendListPrefab.Get());
}

void DungeonGroupSelectorUI::OnExitButtonClicked() {
    UIStack::Instance()->ExitStack(true);
}

void DungeonGroupSelectorUI::OnPartyInfoUpdated(QZ::Lumox::Id /*leader*/, const PartyHandler::Members& members,
                                                const PartyHandler::Invitees& /*invitees*/) {
    DungeonParts::ShowPartyCaption(invitePartyButtonLabel.Get(), members);
}

}  // namespace game
