/*
 * Connects the mine to code that must not include it. When the hub starts, the functions here are
 * put into the MineHooks and the guide's NodeMessageManager, which then call the mine through
 * them. They hold no data: each asks the managers at the moment of the call.
 */
#include "features/guide/nodes/NodeMessageManager.h"
#include "mining/account/JQSettingManager.h"
#include "mining/coins/JQDorinEvent.h"
#include "mining/coins/JQDorinLogic.h"
#include "mining/coins/JQUGoldLogic.h"
#include "mining/field/JQMineRoadDataManager.h"
#include "mining/miners/JQMinerDataManager.h"
#include "mining/scene/JQMinerDataLookup.h"
#include "mining/scene/JQMinerManagerForFilter.h"
#include "service/Hooks.h"
#include "service/Hub.h"
#include "shell/hooks/MineHooks.h"

namespace game {

// Implements the callbacks through which lower folders use the mine.

static std::string GetMusic() {
    // At the end of the program, scenes ask after the hub has gone.
    if (!QZ::Lumox::Hub::Exists()) return "";
    // The manager can be missing even while the hub exists; no music is named then.
    const auto* settings = QZ::Lumox::Hub::Instance().GetManager<JQSettingManager>();
    return settings ? settings->CurrentMusicEvent : "";
}

static void FillHooks(MineHooks& hooks) {
    hooks.getMusic = GetMusic;
    hooks.onMainLandCreated = [](SceneObject& land) { land.Add<JQMinerDataLookup>().Init(); };
    hooks.open = [] {
        JQDorinLogic::Instance().Open();
        JQUGoldLogic::Instance().Open();
    };
    hooks.showMiners = [](bool areShown) {
        auto& miners = JQMinerManagerForFilter::Instance();
        if (areShown) miners.BeginShowPlayer();
        else miners.StopShowPlayer();
    };
    hooks.visit = [](int64_t uid) { JQMineRoadDataManager::Instance().VisitPlayerMine(uid); };
}

/// Includes the places that miners have left, if others stand behind them.
static std::string CountPlacesOnRoads() {
    size_t count = 0;
    // A road with the places 5, 0 and 7 adds 3, although only two miners work there.
    for (const MineRoad& miners : JQMineRoadDataManager::Instance().GetAllRoadData()) count += miners.size();
    return ToText(count);
}

static void LinkGuide(NodeMessageManager& guide) {
    using enum eConditionMessage;
    guide.SetAnswer(PartnerLoadNum, [](const auto&) { return CountPlacesOnRoads(); });
    guide.SetAnswer(TotalMinerNum,
                    [](const auto&) { return ToText(JQMinerDataManager::Instance().GetAllMinerIdList().size()); });
    guide.SetAnswer(UnloadMinerNum,
                    [](const auto&) { return ToText(JQMinerDataManager::Instance().GetIdleMinerIdList().size()); });
    guide.showTestDorin = [](double amount) {
        const auto& views = JQDorinEvent::Get().ShowTestDorin;
        views(amount);
        // Tells the guide whether any view listens. This is read after the call, so a listener
        // that the call has added or removed already counts.
        return bool(views);
    };
}

// Nothing uses this object by name. Its constructor registers the function when the program loads,
// and the function runs later, at the start of the hub.
static const QZ::Lumox::HubStart link("MineLinks", [](const QZ::Lumox::Config&) {
    FillHooks(GetMineHooks());
    LinkGuide(NodeMessageManager::GetInstance());
});

}  // namespace game
