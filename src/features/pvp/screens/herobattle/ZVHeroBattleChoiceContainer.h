#pragma once

#include "engine/ui/controls/CenterOnChild.h"
#include "features/pvp/screens/herobattle/ZVHeroBattleChoiceItem.h"

namespace engine {
class Sprite;
}

namespace game {

class ZVHeroBattleChoicePage : public Component {
    DESCRIBE(ZVHeroBattleChoicePage, Component)
public:
    std::vector<Ref<ZVHeroBattleChoiceItem>> listItem;
    // Optional: the parents of the page while it is active, and while it isn't
    Ref<SceneObject> activeParent;
    Ref<SceneObject> disableParent;

    bool IsActive() const { return _isActive; }
    void SetIsActive(bool isActive);

private:
    bool _isActive = false;
};

/// The dot that represents a page.
class HBPageLightItem : public Component {
    DESCRIBE(HBPageLightItem, Component)
public:
    Ref<Sprite> lightSprite;
};

/// The heroes that can be banned or picked: a tab for each element, with pages of slots.
class ZVHeroBattleChoiceContainer : public Component {
    DESCRIBE(ZVHeroBattleChoiceContainer, Component)
public:
    // The first entry of both lists is copied for further pages.
    std::vector<Ref<ZVHeroBattleChoicePage>> listPage;
    std::vector<Ref<HBPageLightItem>> listLightItem;
    Ref<CenterOnChild> centerOnChild;
    // The highlights of the tabs
    Ref<SceneObject> waterLight;
    Ref<SceneObject> fireLight;
    Ref<SceneObject> windLight;

    /// Shows the heroes of the selected element, starting with the first page.
    void SetData(const HeroBattleChoiceData& data);

    void OnWaterClick();
    void OnFireClick();
    void OnWindClick();
    void OnCreated() override;

private:
    void OnChangeHeroType(eRoleAttr type);
    void SetPageNums(size_t count);
    void LightDot(const SceneObject& page);
};

}  // namespace game
