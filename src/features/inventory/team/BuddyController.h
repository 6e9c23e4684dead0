#pragma once

#include "features/inventory/team/BuddyViews.h"
#include "features/inventory/team/TeamPositions.h"

namespace engine {
class Label;
}

namespace game {

/// The tiles of the team's positions. It writes the selected position's path into the player's data, and the equipment
/// slots follow that.
class BuddyController : public Component {
    DESCRIBE(BuddyController, Component)
public:
    std::string m_BuddyPosTarget = TeamPositions::kSelected;
    /// One for each position. A child "Star" holds the stars, and a child "Icon" the hero's picture.
    std::vector<Ref<UIBuddyBG>> tiles;
    /// Has the label "Name/Label".
    Ref<SceneObject> m_TargeInfo;
    /// By element.
    std::vector<Colour> m_Colors;
    // All of these are optional.
    Ref<SceneObject> m_BtnSkill;
    Ref<SceneObject> m_BtnGift;
    Ref<Label> m_PassiveSkillTitleLabel;
    Ref<UIInventoryViewBuddyBG> m_InventoryViewBG;
    /// With an ISkillPanel and an ICharacterRotator.
    Ref<SceneObject> m_SkillGrid;
    Ref<SceneObject> m_CharacterRotator;

    void OnPosClick(int32_t position);
    void OnBuddySwitch(const BuddySwitchEvent& event) { OnPosClick(event.buddyPos); }
    void InitAttributeTypeBGs();
    /// Draws a tile and returns its hero's element; an empty position is hidden and gives -1.
    int32_t InitAttributeTypeByPos(const std::string& path, UIBuddyBG& tile);
    Colour InitAttributeTypeBGByPos(const std::string& path, UIBuddyBG& tile);
    Colour GetColorByType(int32_t element) const;
    void UpdateRoleInfo(const std::string& path, int32_t position);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::array<int32_t, 4> m_PosType{};
};

}  // namespace game
