#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"
#include "engine/scene/Component.h"
#include "gamedata/templates/heroes/CharacterTemplates.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

class ZVIconMaskHelper;

/// A partner's card, with icon, frame, level and stars. In layouts, its name is BuddyCard.
class UIBuddyShowItem : public Component {
    DESCRIBE(UIBuddyShowItem, Component)
public:
    Ref<ZVIconMaskHelper> TextureCmp;
    Ref<Sprite> QuantityLevelSprite;
    /// Optional.
    Ref<Sprite> QuantityLevelExtraSprite;
    Ref<Label> LevelLabel;
    Ref<Sprite> LevelBGSprite;
    std::vector<Ref<SceneObject>> StarList;

    /// The parameter is an entry of "heroStats". If the hero isn't in the tables, only the level and the stars are
    /// shown.
    void ShowUI(const Table& heroStatData);

    static std::string AttrToLevelBG(eRoleAttr attr);
    static std::string AttrToLogo(eRoleAttr attr);
};

}  // namespace game
