/*
 * Draws one map node and the dotted links to its children. SetCampaignData binds the node and must
 * come before the link methods, which find the children through the node's map. The links depend
 * on the state of the child, not of this node, so they can be refreshed one at a time.
 */
#include "features/campaigns/mainline/CampaignItemTemplate.h"

#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/placement/TableLayout.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/campaigns/mainline/MainLineDungeonMap.h"
#include "features/campaigns/maps/DungeonHudConfig.h"

namespace game {

DESCRIBE_MEMBERS(CampaignItemTemplate, StateSprite, UnknownSprite, StarContainer, StarList, NameLabel)

MainLineDungeonNode* CampaignItemTemplate::MainNode() const {
    return mainNode.Get();
}

void CampaignItemTemplate::SetCampaignData(MainLineDungeonNode* node) {
    // A null node leaves the previous node and its look in place.
    if (!node) return;
    mainNode = node;
    const bool isKnown = node->GetNodeState() != DungeonState::Unknown;
    StateSprite->SetSpriteName(isKnown ? DungeonHudConfig::KnownSpriteName : DungeonHudConfig::UnKnownSpriteName);
    SetShown(UnknownSprite, !isKnown);
    NameLabel->SetText(node->CampaignsTpl().Name);
    ShowFirst(StarList, node->GetStarNum());
    // Runs after the number of visible stars has changed, so that the layout fits them.
    StarContainer->Reposition();
}

void CampaignItemTemplate::SetAllLinkNode() {
    for (const auto& [childId, dots] : linkNodeObjDic) SetLinkNode(childId);
}

// Does nothing before a node is bound or if there are no dots for the id. A child that the map
// can't find is drawn as known.
void CampaignItemTemplate::SetLinkNode(const std::string& targetNodeId) {
    const auto link = linkNodeObjDic.find(targetNodeId);
    if (!mainNode || link == linkNodeObjDic.end()) return;
    const MainLineDungeonNode* child = mainNode->MainMap().GetNodeById(targetNodeId);
    const bool isKnown = !child || child->GetNodeState() != DungeonState::Unknown;
    for (const Ref<SceneObject>& dot : link->second)
        dot->Get<Sprite>()->SetSpriteName(isKnown ? DungeonHudConfig::KnownLinkNodeName
                                                  : DungeonHudConfig::UnKnownLinkNodeName);
}

}  // namespace game
