#pragma once

#include "core/Names.h"
#include "engine/base/maths/Colour.h"
#include "engine/scene/SceneObject.h"
#include "ui/framework/lists/UICarousel.h"

namespace engine {
class Label;
class Material;
class Sprite;
}  // namespace engine

namespace game {

class DungeonModel;
class UICorvaneWidgetContainer;
class UITextureAsync;

struct DungeonCarouselPanelModel : CarouselPanelModel {
    explicit DungeonCarouselPanelModel(DungeonModel* dungeon) : dungeonModel(dungeon) {}
    Ref<DungeonModel> dungeonModel;
};

/// Base of carousel panels with a touch animation: the panel in the middle shrinks a little when pressed, and a click
/// selects it.
class SelectableCarouselPanel : public Component, public ICarouselPanel {
    DESCRIBE(SelectableCarouselPanel, Component)
public:
    void OnPanelClick();
    void OnPanelHover();
    void OnPanelHoverOut();

protected:
    /// The panel's screen; null if there is none.
    virtual SceneObject* GetSelector() const { return nullptr; }
    virtual void Select() {}
    void SetData(const std::shared_ptr<CarouselPanelModel>&) override {}

private:
    UICarousel* GetCarousel() const;
};

/// Shows a dungeon: as a page of the dungeon selector, and as the summary on other screens.
class DungeonCarouselPanel : public SelectableCarouselPanel {
    DESCRIBE(DungeonCarouselPanel, SelectableCarouselPanel)
public:
    Ref<Label> staminaLabel;
    Ref<Label> zonesLabel;
    Ref<Label> dungeonNameLabel;
    /// The dungeon's element.
    Ref<Sprite> dungeonTypeImage;
    /// The number of its visible children shows the difficulty.
    Ref<UICorvaneWidgetContainer> difficultyLevel;
    Ref<Label> statusText;
    Ref<Sprite> lockImage;
    Colour lockTextColor = Colour::white;
    Ref<Sprite> isCompletedCheckmark;
    Colour completedTextColor = Colour::white;
    Ref<Sprite> isUnlockedCheckmark;
    Colour unlockedTextColor = Colour::white;
    Ref<Sprite> unknownDungeonImage;
    Ref<UITextureAsync> dungeonArt;
    Ref<SceneObject> waitingForHost;

    /// The dungeon that is shown, or null.
    game::DungeonModel* DungeonModel() const { return _dungeonModel.Get(); }
    /// Takes a DungeonCarouselPanelModel, or null for an empty page.
    void SetData(const std::shared_ptr<CarouselPanelModel>& data) override;
    /// Red if the current character has too little stamina for the dungeon.
    void UpdateStaminaColor();
    void ShowWaitingForHost(bool shouldShow);

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    SceneObject* GetSelector() const override;
    void Select() override;

private:
    void ShowEmptyPage();
    void ShowDungeon(const game::DungeonModel& dungeon);
    void ShowStatus(bool isUnlocked, bool isCompleted);
    void ShowDifficulty(int pips);

    Ref<Material> _desaturationMaterial;
    Ref<game::DungeonModel> _dungeonModel;
};

}  // namespace game
