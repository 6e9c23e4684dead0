#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"
#include "gamedata/templates/progress/EventTemplates.h"
#include "ui/framework/stack/UIController.h"

#include <memory>
#include <vector>

namespace engine {
class Label;
class ProgressBar;
class Sprite;
}  // namespace engine

namespace game {

class DynamicUISprite;
class ZVIconMaskHelper;

/// One difficulty of a resource instance.
class ZVResourseInstanceLevelItem : public Component {
    DESCRIBE(ZVResourseInstanceLevelItem, Component)
public:
    Ref<Label> m_NameLabel;
    Ref<Sprite> m_Icon;
    Ref<Sprite> m_BG;
    Ref<SceneObject> m_Active;
    Ref<SceneObject> m_Selected;
    Ref<Label> m_AwardMultiple;
    Ref<SceneObject> m_Locked;
    Ref<Label> m_UnlockLevel;

    void UpdateItem(const SpecialActivityLevelTemplate& level, bool selected);
};

/// "ZVResourseInstanceUI": the gold or the experience instance. The parameter is "Gold" or "Exp".
class ZVResourseInstanceController : public UIController {
    DESCRIBE(ZVResourseInstanceController, UIController)
public:
    std::vector<Ref<ZVResourseInstanceLevelItem>> m_LevelItems;
    Ref<ProgressBar> m_ProgerssBar;
    Ref<Label> m_ScoreLabel;
    Ref<Label> m_ChallengeTimeLabel;
    Ref<Label> m_TitleLabel;
    Ref<Label> m_RecommendTitleLabel;
    /// The parent of each icon is its frame.
    std::vector<Ref<DynamicUISprite>> m_RecommendPartners;
    Ref<ZVIconMaskHelper> m_BG;
    Ref<Sprite> m_ProgressBarSprite;

    void OnItemClick(int item);
    void OnLeftButtonClick() { ShowThreeItems(m_Head - int(m_LevelItems.size())); }
    void OnRightButtonClick() { ShowThreeItems(m_Head + int(m_LevelItems.size())); }
    void OnBattleBtnClick();
    void OnInfoButtonClick();

    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnCancelButtonClick() override;

private:
    void UpdateUI();
    /// Shows the levels from the given index on. The index is limited so that all items are filled.
    void ShowThreeItems(int head);
    void SetProgressBar();
    void SetRecommendPartners();
    int32_t GetLeftTimes() const;

    SpecialActivityTemplate m_ActivityTbl;
    std::vector<std::shared_ptr<const SpecialActivityLevelTemplate>> m_levelsTbl;
    /// Null while no level is unlocked.
    std::shared_ptr<const SpecialActivityLevelTemplate> m_ChooseLevel;
    int m_Head = 0;
};

}  // namespace game
