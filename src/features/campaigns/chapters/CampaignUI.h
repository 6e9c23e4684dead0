#pragma once

#include "core/Names.h"
#include "gamedata/templates/world/CampaignTemplates.h"
#include "playerdata/widgets/DataLookup.h"
#include "service/Response.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace game {

class CampaignStarController;
class CampaignTextureCmp;
class UIServerRequest;
class UIShowItem;

/// One campaign of the chapter list: its rewards and costs, and buttons to fight it, to sweep it and to buy more
/// attempts.
class CampaignUI : public DataLookup {
    DESCRIBE(CampaignUI, DataLookup)
public:
    Ref<Label> m_LabelVigorValue;
    Ref<Label> m_LabelCampaignDesc;
    Ref<Label> m_LabelMultiBltzBtn;
    Ref<Label> m_LabelCampaignName;
    Ref<Label> m_LabelCampaignName2;
    Ref<Label> m_RestTimes;
    Ref<CampaignTextureCmp> m_IconCampaign;
    Ref<CampaignStarController> m_StarsController;
    /// The buttons for a single and a multiple sweep.
    std::vector<Ref<Button>> m_ButtonsBlzt;
    Ref<SceneObject> m_ButtonReset;
    Ref<UIServerRequest> m_BlitzRequest;
    Ref<UIServerRequest> m_ResetRequest;
    Ref<UIServerRequest> m_GetDataRequest;
    std::vector<Ref<UIShowItem>> m_DropList;
    std::string m_VigorDataID = "res.vigor.v";

    /// The name of the last campaign that was started.
    static std::string& m_FightCampaignName();
    /// Starts the campaign in m_FightCampaignName again.
    static void FightFastCampaign();
    static void Fight(const std::string& campaignName);

    void Show(const std::string& campaignPath, const std::string& campaignName, const std::string& chapterName,
              bool needCancelChapterList);
    bool NeedCancelChapterList() const { return m_NeedCancelChapterList; }

    void OnFightClick();
    void OnFightFastClick();
    void OnFightFastMultiClick();
    void OnResetChallangeTimes();
    void OnSetBuddysClick();

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    static bool NeedRefreshData();
    void GetCampaignsStaticData(const std::string& chapterName);
    void ShowCampaignData();
    void ShowDropList();
    void AddDataID();
    void EnableButtons();

    int32_t GetProgress(std::string_view member) const;
    int64_t GetRestTimes() const;
    /// The number of fights for which the player has enough vigor.
    int32_t GetVigorTimes() const;
    int32_t GetBlitzTimes() const;
    void Blitz(int32_t times);
    void DoRestTimesLessAction();

    void OnRequestData(QZ::Lumox::Response& response);
    void OnFightFast(QZ::Lumox::Response& response);

    std::string m_CampaignTargetDataID;
    std::string m_CampaginName;
    bool m_NeedCancelChapterList = false;
    /// Copies of the templates. If one of them is missing, both have default values.
    CampaignTemplate campaign;
    ChapterTemplate chapter;
};

}  // namespace game
