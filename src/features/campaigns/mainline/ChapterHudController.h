#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/Maths.h"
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
class MainLineDungeonNode;
struct OnCompleteMainLineNode;
struct OnGetStarReward;

ENUM(ChapterHudType, ShowDialog = 0, HideDialog)

/// "ZVChapterView": the map of the chapter whose id is the parameter. It comes back after a battle.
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
    /// The boxes are its children.
    Ref<Sprite> BackBarSprite;
    /// Each has the children "Star/Label" and "Sprite".
    std::vector<Ref<SceneObject>> BoxList;
    /// Whether the back button leads to the world map.
    bool needOpenBackPanel = false;

    /// The campaign that the next showing taps by itself; below 1 for none.
    static int32_t& sOpenCampaignID();

    ChapterHudType CurHudType() const { return curHudType; }
    void SetCurHudType(ChapterHudType type);

    void OnNodeClick(CampaignItemTemplate* item);
    void OnStarBoxClick(SceneObject* boxObj);
    /// Plays a story once for each user on this device. The callback runs at its end, or at once if it isn't played.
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
    /// Moves are reported to the server only in the player's furthest chapter.
    bool isMaxChapter = false;
    ChapterHudType curHudType = ChapterHudType::HideDialog;
    TaskHandle walk;
};

}  // namespace game
