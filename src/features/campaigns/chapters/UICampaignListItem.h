#pragma once

#include "core/Names.h"
#include "features/campaigns/chapters/UISecondList.h"
#include "playerdata/widgets/DataLookup.h"

#include <string>

namespace engine {
class Label;
class Widget;
}  // namespace engine

namespace game {

class CampaignStarController;
class CampaignTextureCmp;
class UIChapterList;

/// A campaign in the list of an open chapter. Its object must also have a UICampaignItemDataLookup.
class UICampaignListItem : public UISecondListItem {
    DESCRIBE(UICampaignListItem, UISecondListItem)
public:
    Ref<Label> m_CampaignName;
    Ref<CampaignTextureCmp> m_Icon;
    Ref<SceneObject> m_HeroIcon;
    /// Optional.
    Ref<Widget> m_OutLight;

    bool IsThisCampaign(const std::string& name) const { return name == campaign_name; }
    void OnCampaignClick();
    void UpdateDataToUI() override;

private:
    UIChapterList& GetList() const;
    void ShowOutLight();

    std::string chapters_name;
    std::string campaign_name;
};

/// Shows a campaign's stars, whether it is locked, and the required level.
class UICampaignItemDataLookup : public DataLookup {
    DESCRIBE(UICampaignItemDataLookup, DataLookup)
public:
    Ref<CampaignStarController> m_StarController;
    /// Covers the campaign while it is locked.
    Ref<SceneObject> m_zheZhao;
    Ref<Label> m_LevelCondition;
    /// The text id of the label before the level.
    std::string m_LevelConditionStr;

    void SetCampaign(const std::string& dataID, int32_t levelLimit);
    bool IsFightable() const;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    void ShowLevelCondition();

    int32_t neededLevel = 0;
};

}  // namespace game
