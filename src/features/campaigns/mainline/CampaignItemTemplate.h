#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <map>
#include <string>
#include <vector>

namespace engine {
class Label;
class Sprite;
class TableLayout;
}  // namespace engine

namespace game {

class MainLineDungeonNode;

/// A node on the chapter map, with the dots towards its child nodes.
class CampaignItemTemplate : public Component {
    DESCRIBE(CampaignItemTemplate, Component)
public:
    Ref<Sprite> StateSprite;
    Ref<Sprite> UnknownSprite;
    Ref<TableLayout> StarContainer;
    std::vector<Ref<SceneObject>> StarList;
    Ref<Label> NameLabel;

    /// The dots, by the child node's id.
    std::map<std::string, std::vector<Ref<SceneObject>>> linkNodeObjDic;

    MainLineDungeonNode* MainNode() const;
    void SetCampaignData(MainLineDungeonNode* node);
    void SetAllLinkNode();
    void SetLinkNode(const std::string& targetNodeId);

private:
    Ref<MainLineDungeonNode> mainNode;
};

}  // namespace game
