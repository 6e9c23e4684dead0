#pragma once

#include "features/inventory/team/BuddyViews.h"
#include "features/inventory/team/TeamPositions.h"

namespace engine {
class Label;
}

namespace game {

/// The tiles of the team's positions. Stores the path of the selected position in the player's data, to which the
/// equipment slots are bound.
class BuddyController : public Component {
    DESCRIBE(BuddyController, Component)
public:
    std::string m_BuddyPosTarget = TeamPositions::kSelected;
    /// One tile for each position. The optional child "Star" has the stars, and "Icon" the hero's picture.
    std::vector<Ref<UIBuddyBG>> tiles;
    /// The object with the label "Name/Label".
    Ref<SceneObject> m_TargeInfo;
    /// Indexed by element.
    std::vector<Colour> m_Colors;
    // All of these are optional.
    Ref<SceneObject> m_BtnSkill;
    Ref<SceneObject> m_BtnGift;
    Ref<Label> m_PassiveSkillTitleLabel;
    Ref<UIInventoryViewBuddyBG> m_InventoryViewBG;
    Ref<BuddyAttributeImageDataLookup> elementLogo;
    /// The objects with the ISkillPanel and the ICharacterRotator.
    Ref<SceneObject> m_SkillGrid;
    Ref<SceneObject> m_CharacterRotator;

    void OnPosClick(int32_t position);
    void OnBuddySwitch(const BuddySwitchEvent& event) { OnPosClick(event.buddyPos); }
    void InitAttributeTypeBGs();
    /// Updates a tile, and returns the element of its hero. If the position is empty, hides the tile and returns -1.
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
