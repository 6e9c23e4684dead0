#include "features/guide/nodes/NodeMessageManager.h"
#include "mining/coins/JQDorinEvent.h"
#include "mining/coins/JQDorinLogic.h"
#include "mining/coins/JQUGoldLogic.h"
#include "mining/field/JQMineRoadDataManager.h"
#include "mining/miners/JQMinerDataManager.h"
#include "mining/scene/JQMinerDataLookup.h"
#include "mining/scene/JQMinerManagerForFilter.h"
#include "scenes/SceneLinks.h"
#include "service/Hooks.h"

namespace game {

// Implements the callbacks through which lower folders use the mine.

static void LinkScenes(SceneLinks& links) {
    links.onMainLandCreated = [](SceneObject& land) { land.Add<JQMinerDataLookup>().Init(); };
    links.openMine = [] {
        JQDorinLogic::Instance().Open();
        JQUGoldLogic::Instance().Open();
    };
    links.showMiners = [](bool areShown) {
        auto& miners = JQMinerManagerForFilter::Instance();
        if (areShown) miners.BeginShowPlayer();
        else miners.StopShowPlayer();
    };
    links.visitMine = [](int64_t uid) { JQMineRoadDataManager::Instance().VisitPlayerMine(uid); };
}

static std::string CountMinersOnRoads() {
    size_t count = 0;
    for (const MineRoad& miners : JQMineRoadDataManager::Instance().GetAllRoadData()) count += miners.size();
    return ToText(count);
}

static void LinkGuide(NodeMessageManager& guide) {
    using enum eConditionMessage;
    guide.SetAnswer(PartnerLoadNum, [](const auto&) { return CountMinersOnRoads(); });
    guide.SetAnswer(TotalMinerNum,
                    [](const auto&) { return ToText(JQMinerDataManager::Instance().GetAllMinerIdList().size()); });
    guide.SetAnswer(UnloadMinerNum,
                    [](const auto&) { return ToText(JQMinerDataManager::Instance().GetIdleMinerIdList().size()); });
    guide.showTestDorin = [](double amount) {
        const auto& views = JQDorinEvent::Get().ShowTestDorin;
        views(amount);
        return bool(views);
    };
}

static const QZ::Lumox::HubStart link("MineLinks", [](const QZ::Lumox::Config&) {
    LinkScenes(GetSceneLinks());
    LinkGuide(NodeMessageManager::GetInstance());
});

}  // namespace game
