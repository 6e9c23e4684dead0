/*
 * Shows a character's name in a colour that tells its side. The team is looked at first; the role
 * then decides for those outside the player's team, and the red-name flag and player type for
 * those within it.
 */
#include "scenes/players/PlayerHeadBarHud.h"

#include "characters/stats/CombatTypes.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/TextWidget.h"
#include "playerdata/widgets/DataLocalizationLookup.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(PlayerHeadBarHud, m_Obj, m_DisplayName, m_LocalColor, m_OtherColor, m_NpcColor, m_EnemyColor)
DESCRIBE_MEMBERS(PlayerHeadBarHudController)

constexpr std::string_view kEnemyRoles[] = {"hanted", "ghost", "m_enemy", "a_enemy", "c_enemy", "w_boss", "a_boss"};

Colour PlayerHeadBarHud::ChooseColour(const Value& data) const {
    // Data without a "TeamType" counts as the enemy team, but still gets the NPC colour unless its
    // role is listed.
    if (Dot::Enum("TeamType", data, eTeamId::Enemy) != eTeamId::Player)
        return std::ranges::count(kEnemyRoles, Dot::String("Role", data, "")) > 0 ? m_EnemyColor : m_NpcColor;
    const ePlayerType player = Dot::Enum("PlayerType", data, ePlayerType::None);
    // Tested before the local player, whose name therefore turns to the enemy colour as well when
    // flagged.
    if (Dot::Bool("RedName", data, false) || player == ePlayerType::EnemyPlayer) return m_EnemyColor;
    return player == ePlayerType::LocalPlayer ? m_LocalColor : m_OtherColor;
}

void PlayerHeadBarHud::SetBarState(const Value& data, bool state) {
    m_Obj->SetActive(state);
    if (!state) return;
    const std::string name = DataLocalizationLookup::Localize(Dot::String("Name", data, ""));
    m_DisplayName->SetColour(ChooseColour(data));
    // An empty name keeps the text already shown: PlayerStateDataLookup sends its data without a
    // name to refresh the colour.
    if (!name.empty()) m_DisplayName->SetText(name);
    GetSceneObject().SetLocalScale(Vec3(1));
}

}  // namespace game
