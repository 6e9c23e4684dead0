#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/maths/Maths.h"
#include "features/campaigns/mainline/MainLineDungeonMap.h"
#include "features/campaigns/maps/MapScreen.h"

#include <string>
#include <vector>

namespace engine {
class Label;
class ProgressBar;
class Sprite;
}  // namespace engine

namespace game {

class CampaignItemTemplate;
class ChapterDialogController;
struct OnCompleteMainLineNode;
struct OnGetStarReward;

ENUM(ChapterHudType, ShowDialog = 0, HideDialog)

/// "ZVChapterView": the map of a chapter. The parameter is the chapter's id. The screen is reopened after a battle.
class ChapterHudController : public NodeMapScreen {
    DESCRIBE(ChapterHudController, NodeMapScreen)
public:
    Ref<SceneObject> TopTran;
    Ref<SceneObject> BottomTran;
    Ref<ChapterDialogController> DialogController;
    Ref<SceneObject> LinkNodeContainerTran;
    Ref<SceneObject> LinkNodeObjInstance;
    Ref<Label> StarNumLabel;
    Ref<ProgressBar> StarBarSlider;
    Ref<Label> ParcentBarLabel;
    /// The parent of the boxes.
    Ref<Sprite> BackBarSprite;
    /// Each object has the children "Star/Label" and "Sprite".
    std::vector<Ref<SceneObject>> BoxList;
    /// If true, the back button opens the world map.
    bool needOpenBackPanel = false;

    /// The campaign that is selected automatically when the screen opens; 0 for none.
    static int32_t& sOpenCampaignID();

    ChapterHudType CurHudType() const { return curHudType; }
    void SetCurHudType(ChapterHudType type);

    void OnNodeClick(CampaignItemTemplate* item);
    void OnStarBoxClick(SceneObject* boxObj);
    /// Plays a story, but only once per user and device. The callback runs after the story, or immediately if it isn't
    /// played.
    void PlayStory(const std::string& storyId, const Delegate<void()>& callback = {});

    void SetMenuData(const Value& param) override;
    void OnCancelButtonClick() override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnCreated() override;

private:
    void InitUI();
    void InitNodes();
    void InitPlayerNode();
    void InitBoxes();
    void ShowBoxSprites();
    void ShowNumbers();
    void OpenRequestedCampaign();

    CampaignItemTemplate* FindItem(const std::string& nodeId) const;
    Vec2 GetHeroPos(const MainLineDungeonNode& node) const;
    void PutHeroAt(const Vec2& position);
    Task GoTo(Ref<MainLineDungeonNode> node);
    Task MoveMap(Vec2 target);
    Task MoveModel(Vec2 from, Vec2 to);
    void OnBuddyMoveToNode(MainLineDungeonNode& node);

    void OnCompleteNode(const OnCompleteMainLineNode& event);
    void OnGetStarRewardFunc(const OnGetStarReward&) { ShowBoxSprites(); }

    MainLineDungeonMap mainMap;
    /// True if the player hasn't reached a later chapter. Only then are moves sent to the server.
    bool isMaxChapter = false;
    ChapterHudType curHudType = ChapterHudType::HideDialog;
    TaskHandle walk;
};

}  // namespace game
