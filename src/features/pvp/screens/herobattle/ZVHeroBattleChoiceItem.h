#pragma once

#include "engine/frame/Task.h"
#include "engine/scene/Component.h"
#include "features/pvp/herobattle/HeroBattleData.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

class ZVIconMaskHelper;

/// One slot of the hero grid. A tap selects the hero, or shows why that isn't possible.
class ZVHeroBattleChoiceItem : public Component {
    DESCRIBE(ZVHeroBattleChoiceItem, Component)
public:
    // Shown with and without a hero
    Ref<SceneObject> activeGO;
    Ref<SceneObject> disableGO;

    Ref<ZVIconMaskHelper> headIocnHelp;
    Ref<Label> spendLabel;
    Ref<Sprite> typeSpt;
    Ref<Sprite> ssrSpt;
    Ref<Sprite> qualityRoundSpt;
    Ref<Sprite> choiceLightSpt;
    Ref<Sprite> lockSpt;
    Ref<Sprite> forbidSpt;

    void SetData(const HeroCell& cell, bool isChoice, eChoiceState choiceState);
    bool IsChoice() const { return _isChoice; }
    void SetIsChoice(bool isChoice);
    /// Plays the flip animation.
    void StartFZ();

    void OnChoiceClick();
    void OnCreated() override;

private:
    void OnNotifyChangeChoiceHero(const HeroCell& cell) { SetIsChoice(cell && cell->heroTplID == _heroTplID); }
    Task Flip();

    int32_t _heroTplID = -1;
    bool _isChoice = false;
    /// The id of the text that explains why the hero can't be selected; empty if possible.
    std::string _strNoChoiceTips;
    TaskHandle flipping;
};

}  // namespace game
