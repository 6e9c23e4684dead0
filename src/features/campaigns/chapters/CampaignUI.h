#pragma once

#include "core/Names.h"
#include "gamedata/templates/CampaignTemplates.h"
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

/// One campaign of the chapter list: what it drops and costs, and the buttons to fight it, sweep it and buy more
/// fights.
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
    /// The single and the multiple sweep.
    std::vector<Ref<Button>> m_ButtonsBlzt;
    Ref<SceneObject> m_ButtonReset;
    Ref<UIServerRequest> m_BlitzRequest;
    Ref<UIServerRequest> m_ResetRequest;
    Ref<UIServerRequest> m_GetDataRequest;
    std::vector<Ref<UIShowItem>> m_DropList;
    std::string m_VigorDataID = "res.vigor.v";

    /// The campaign that was fought last.
    static std::string& m_FightCampaignName();
    /// Fights that one again.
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
    /// The fights that the vigor pays for.
    int32_t GetVigorTimes() const;
    int32_t GetBlitzTimes() const;
    void Blitz(int32_t times);
    void DoRestTimesLessAction();

    void OnRequestData(QZ::Lumox::Response& response);
    void OnFightFast(QZ::Lumox::Response& response);

    std::string m_CampaignTargetDataID;
    std::string m_CampaginName;
    bool m_NeedCancelChapterList = false;
    /// Copies, with defaults while the tables lack one of the two.
    CampaignTemplate campaign;
    ChapterTemplate chapter;
};

}  // namespace game
