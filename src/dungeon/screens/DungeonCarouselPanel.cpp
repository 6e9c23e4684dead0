#include "dungeon/screens/DungeonCarouselPanel.h"

#include "content/assets/Assets.h"
#include "content/texts/Localizer.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/records/DungeonModel.h"
#include "dungeon/screens/DungeonParts.h"
#include "dungeon/screens/DungeonSelectorUI.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/stage/looks/Material.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "ui/framework/lists/UICorvaneWidgetContainer.h"
#include "ui/framework/widgets/UITextureAsync.h"

namespace game {

DESCRIBE_MEMBERS(SelectableCarouselPanel, OnPanelClick, OnPanelHover, OnPanelHoverOut)
DESCRIBE_MEMBERS(DungeonCarouselPanel, staminaLabel, zonesLabel, dungeonNameLabel, dungeonTypeImage, difficultyLevel,
                 statusText, lockImage, lockTextColor, isCompletedCheckmark, completedTextColor, isUnlockedCheckmark,
                 unlockedTextColor, unknownDungeonImage, dungeonArt, waitingForHost)

// Touches

/// The carousel shows all panels but the middle one smaller than this.
constexpr float kFullSize = 1;
constexpr float kPressedSize = 0.95f;

UICarousel* SelectableCarouselPanel::GetCarousel() const {
    const SceneObject* selector = GetSelector();
    return selector ? selector->Get<UICarousel>() : nullptr;
}

void SelectableCarouselPanel::OnPanelHover() {
    UICarousel* carousel = GetCarousel();
    if (!carousel || GetSceneObject().GetLocalScale().x < kFullSize) return;
    carousel->isPressing = true;
    GetSceneObject().SetLocalScale({kPressedSize, kPressedSize, GetSceneObject().GetLocalScale().z});
}

void SelectableCarouselPanel::OnPanelHoverOut() {
    if (UICarousel* carousel = GetCarousel()) carousel->isPressing = false;
}

void SelectableCarouselPanel::OnPanelClick() {
    if (GetSceneObject().GetLocalScale().x >= kPressedSize) Select();
}

SceneObject* DungeonCarouselPanel::GetSelector() const {
    auto* selector = DungeonSelectorUI::instance();
    return selector ? &selector->GetSceneObject() : nullptr;
}

void DungeonCarouselPanel::Select() {
    if (auto* selector = DungeonSelectorUI::instance()) selector->SelectDungeon();
}

// What it shows

void DungeonCarouselPanel::OnCreated() {
    _desaturationMaterial = QZ::Assets::Load<Material>("UI/DesaturationTextureMaterial");
}

void DungeonCarouselPanel::OnEnabled() {
    CharacterManager::Instance().OnStaminaRefilled.Add(this, &DungeonCarouselPanel::UpdateStaminaColor);
}

void DungeonCarouselPanel::OnDisabled() {
    CharacterManager::Instance().OnStaminaRefilled.Remove(this, &DungeonCarouselPanel::UpdateStaminaColor);
}

void DungeonCarouselPanel::SetData(const std::shared_ptr<CarouselPanelModel>& data) {
    const auto* model = data ? &dynamic_cast<const DungeonCarouselPanelModel&>(*data) : nullptr;
    _dungeonModel = model ? model->dungeonModel.Get() : nullptr;
    if (_dungeonModel) ShowDungeon(*_dungeonModel);
    else ShowEmptyPage();
    if (difficultyLevel) difficultyLevel->Center();
}

void DungeonCarouselPanel::ShowEmptyPage() {
    staminaLabel->SetColour(Colour::white);
    for (const Ref<Label>& label : {staminaLabel, zonesLabel, dungeonNameLabel}) label->SetText("");
    SetShown(lockImage, false);
    SetShown(isCompletedCheckmark, false);
    SetShown(unknownDungeonImage, true);
    ShowDifficulty(0);
}

void DungeonCarouselPanel::ShowDungeon(const game::DungeonModel& dungeon) {
    const bool isUnlocked = dungeon.IsUnlocked();
    const bool isCompleted = dungeon.IsCompleted();
    staminaLabel->SetText(QZ::Localizer::Format("ID_DUNGEON_STAMINA", dungeon.GetCurrentStaminaCost()));
    UpdateStaminaColor();
    zonesLabel->SetText(QZ::Localizer::Format("ID_DUNGEON_LENGTH", dungeon.length));
    dungeonNameLabel->SetText(dungeon.displayName);
    if (dungeonTypeImage) dungeonTypeImage->SetSpriteName(DamageTypeEnumExtensions::GetIconName(dungeon.element));
    SetShown(lockImage, !isUnlocked);
    SetShown(isCompletedCheckmark, isCompleted);
    SetShown(isUnlockedCheckmark, isUnlocked && !isCompleted);
    SetShown(unknownDungeonImage, false);
    ShowStatus(isUnlocked, isCompleted);

    if (!dungeonArt) return QZ::Debug::LogError("DungeonArt is NULL!");
    dungeonArt->SetMaterial(isUnlocked ? nullptr : _desaturationMaterial.Get());
    const std::string& art =
        isCompleted ? dungeon.DungeonCompletedTexturePath() : dungeon.DungeonAvailableTexturePath();
    DungeonParts::ShowPicture(dungeonArt.Get(), art);
    ShowDifficulty(static_cast<int>(dungeon.difficulty));
}

void DungeonCarouselPanel::ShowStatus(bool isUnlocked, bool isCompleted) {
    if (!statusText) return;
    const char* text = isCompleted ? "ID_DUNGEON_COMPLETE" : "ID_DUNGEON_NEW";
    statusText->SetText(QZ::Localizer::GetString(isUnlocked ? text : "ID_DUNGEON_LOCKED"));
    if (!isUnlocked) statusText->SetColour(lockTextColor);
    else statusText->SetColour(isCompleted ? completedTextColor : unlockedTextColor);
}

void DungeonCarouselPanel::ShowDifficulty(int pips) {
    if (!difficultyLevel) return;
    int index = 0;
    for (SceneObject* pip : difficultyLevel->GetSceneObject().GetChildren()) pip->SetActive(index++ < pips);
}

void DungeonCarouselPanel::UpdateStaminaColor() {
    const CharacterRecord* hero = CharacterManager::Instance().CurrentCharacter();
    if (!hero || !hero->LumoxCharacterData || !_dungeonModel) return;
    const bool isTooTired = hero->LumoxCharacterData->Stamina() < _dungeonModel->staminaCost;
    staminaLabel->SetColour(isTooTired ? Colour::red : Colour::white);
}

void DungeonCarouselPanel::ShowWaitingForHost(bool shouldShow) {
    SetShown(waitingForHost, shouldShow);
}

}  // namespace game
