/*
 * Declares the hero cards and the selection made with them. The choice is kept twice: as a path
 * stored under m_BuddyPosTarget in the player's data, and as curSelectIndex, which the screen
 * reads for its red points.
 */
#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/equipment/Blacksmith.h"
#include "render/atlas/DynamicUISprite.h"

namespace game {

/// The card of a hero in the team.
class EnchantBuddySelectItem : public Component {
    DESCRIBE(EnchantBuddySelectItem, Component)
public:
    Ref<Label> m_BuddyName, m_BuddyLevel;
    Ref<DynamicUISprite> m_Icon;
    Ref<Sprite> m_Race;
    Ref<SceneObject> selectedMark;
};

/// Selects the hero whose equipment the blacksmith shows.
class EquipEnchantBuddyController : public Component {
    DESCRIBE(EquipEnchantBuddyController, Component)
public:
    // The index is the position in the team and must match m_UIBuddyBGs, whose cards can't
    // outnumber these paths.
    std::vector<std::string> m_PosDataPaths{"buddyinventory.pos0", "buddyinventory.pos1", "buddyinventory.pos2",
                                            "buddyinventory.pos3"};
    std::string m_BuddyPosTarget = Blacksmith::kSelectedPosition;
    std::vector<Ref<EnchantBuddySelectItem>> m_UIBuddyBGs;
    // May be null, in which case the cards aren't laid out again.
    Ref<Grid> m_Table;

    int CurSelectIndex() const { return curSelectIndex; }
    void OnPosClick(int position);
    void Refresh();

    void OnStarted() override;

private:
    static void InitAttributeTypeBGByPos(const std::string& position, EnchantBuddySelectItem& card, size_t index);

    int curSelectIndex = 0;
};

}  // namespace game
