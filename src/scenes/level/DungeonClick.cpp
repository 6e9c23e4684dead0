/*
 * Answers a click on a campaign's mesh with a message box, whose title and text are looked up
 * under the campaign's name.
 */
#include "scenes/level/DungeonClick.h"

#include "engine/base/Describe.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "ui/common/dialogs/MessageDialog.h"

namespace game {

DESCRIBE_MEMBERS(DungeonClick, m_DungeonName)

void DungeonClick::OnMeshClick(SceneObject& go) {
    MeshClick::OnMeshClick(go);
    if (m_DungeonName.empty()) return;
    Message message{.ok = "Enter", .cancel = "Cancel", .hideCloseButton = true, .alignment = Alignment::Center};
    // For Campaign_Test the title is looked up as campaigns[Campaign_Test].display_name.
    const std::string campaign = "campaigns[" + m_DungeonName + "]";
    DataLookupsCache::Instance().SearchDataByID(campaign + ".display_name", message.title);
    DataLookupsCache::Instance().SearchDataByID(campaign + ".description", message.content);
    MessageDialog::Show(message);
}

}  // namespace game
