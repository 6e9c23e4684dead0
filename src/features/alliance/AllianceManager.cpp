#include "features/alliance/AllianceManager.h"

#include "characters/control/SceneHooks.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "features/alliance/AllianceEscortUtil.h"
#include "features/alliance/AllianceUtil.h"
#include "features/alliance/InvitesManager.h"
#include "gamedata/templates/progress/FuncTemplateManager.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(AllianceManager)
DESCRIBE_MEMBERS(AlliancesManager)

static constexpr double kDetailLifeSeconds = 300;
/// The delay after a timeout, so that the server has also ended the escort.
static constexpr float kDartRecheckSeconds = 5;

template <class Visit>
void AllianceManager::ForEachNode(const Visit& visit) {
    visit(accountDataId, Account);
    visit(accountAppliesDataId, AccountApplies);
    visit(detailDataId, Detail);
    visit(detailAppliesDataId, DetailApplies);
    visit(detailMembersDataId, DetailMembers);
    visit(listDataId, Alliances);
    visit(configDataId, Config);
    visit(skillDataId, Skills);
    visit(battleConfigId, BattleConfig);
    visit(battleMembersDataId, BattleMembers);
    visit(battleInfoDataId, BattleInfo);
    visit(battleAwardInfoId, BattleAwards);
    visit(battleForwardSelectionId, ForwardSelectionMembers);
    visit(battleFinalsId, FinalsMembers);
    visit(copyInfoDataId, CopyInfo);
    visit(inventoryDataId, InventoryInfo);
    visit(copyRankDataId, CopyRankMembers);
    visit(messageDataID, TotalMessage);
    visit(dartConfigDataId, DartConfig);
    visit(dartDataId, DartData);
    visit(transferDartDataId, TransferDartInfo);
    visit(robDartDataId, RobDartInfo);
    visit(applyHelpDataId, ApplyHelpInfo);
    visit(helpApplyDataId, HelpApplyInfo);
}

void AllianceManager::Initialize(const Lumox::Config&) {
    Api = std::make_unique<AllianceAPI>();
    ForEachNode([]<class Node>(const char* path, std::shared_ptr<Node>& node) {
        node = GameDataLumoxManager::Instance().Register<Node>(path);
    });
    mDataMetas = {{accountDataId},
                  {accountAppliesDataId},
                  {detailDataId, &AllianceManager::RequestAllianceDetail, kDetailLifeSeconds},
                  {detailAppliesDataId, &AllianceManager::RequestAllianceApplyList},
                  {detailMembersDataId, &AllianceManager::RequestAllianceMemberList, kDetailLifeSeconds},
                  {listDataId, &AllianceManager::RequestAllianceList}};

    FuncHooks& hooks = FuncTemplateManager::GetHooks();
    hooks.openAlliance = [] { AllianceUtil::OpenHud(); };
    hooks.isInAlliance = AllianceUtil::IsJoinedAlliance;
    hooks.getRobArenaRankLimit = {this, [this] { return DartConfig->RobArenaRankLimit; }};
    GetSceneHooks().isPlayerInDart = AllianceUtil::IsInTransferDart;
}

void AllianceManager::OnLoggedIn() {
    if (!Lumox::LoginManager::Instance().LoginData().Remove("alliance"))
        return Debug::LogWarning("AllianceManager.OnLoggedIn: alliance not found in LoginData");
    CopyInfo->InitData();
    MarkAllDirty();
}

void AllianceManager::Connect() {
    SubSystem::Connect();
    auto* invites = Lumox::Hub::Instance().GetManager<Lumox::InvitesManager>();
    if (!invites) return;
    invites->OnAcceptListener.Add(this, &AllianceManager::OnAccept);
    invites->OnRejectListener.Add(this, &AllianceManager::OnReject);
    invites->OnRemoveListener.Add(this, &AllianceManager::OnRemove);
    invites->OnRequestListener.Add(this, &AllianceManager::OnRequest);
    invites->OnRemoveTargetListener.Add(this, &AllianceManager::OnRemoveTarget);
}

void AllianceManager::Disconnect(bool) {
    if (auto* invites = Lumox::Hub::Instance().GetManager<Lumox::InvitesManager>()) {
        invites->OnAcceptListener.Remove(this, &AllianceManager::OnAccept);
        invites->OnRejectListener.Remove(this, &AllianceManager::OnReject);
        invites->OnRemoveListener.Remove(this, &AllianceManager::OnRemove);
        invites->OnRequestListener.Remove(this, &AllianceManager::OnRequest);
        invites->OnRemoveTargetListener.Remove(this, &AllianceManager::OnRemoveTarget);
    }
    delayedRefresh.Stop();
    // CleanUp would keep the membership and the alliance's details, which the next player must not see.
    ForEachNode([]<class Node>(const char*, std::shared_ptr<Node>& node) { *node = Node(); });
    State = Lumox::SubSystemState::Disconnected;
}

void AllianceManager::Update() {
    DataUpdateCheck();
    UpdateDartState();
}

AllianceManager::AllianceDataMeta& AllianceManager::GetMeta(std::string_view path) {
    const auto meta = std::ranges::find(mDataMetas, path, &AllianceDataMeta::DataPath);
    if (meta == mDataMetas.end()) throw std::logic_error("the alliance manager doesn't refetch " + std::string(path));
    return *meta;
}

void AllianceManager::MarkDirty(std::string_view flag) {
    AllianceDataMeta& meta = GetMeta(flag);
    meta.Dirty = true;
    meta.LifeTime = 0;
}

void AllianceManager::ClearDirty(std::string_view flag) {
    AllianceDataMeta& meta = GetMeta(flag);
    meta.Dirty = false;
    if (meta.LifeDuration > 0) meta.LifeTime = Time::realtimeSinceStartup() + meta.LifeDuration;
}

void AllianceManager::MarkAllDirty() {
    for (const AllianceDataMeta& meta : mDataMetas) MarkDirty(meta.DataPath);
}

void AllianceManager::ClearAllDirty() {
    for (AllianceDataMeta& meta : mDataMetas) {
        meta.Dirty = false;
        meta.LifeTime = 0;
    }
}

void AllianceManager::DataUpdateCheck() {
    for (const AllianceDataMeta& meta : mDataMetas) {
        if (meta.LifeTime > 0 && Time::realtimeSinceStartup() > meta.LifeTime) MarkDirty(meta.DataPath);
        if (!meta.Dirty || !GameDataLumoxManager::Instance().HasListener(meta.DataPath)) continue;
        ClearDirty(meta.DataPath);
        if (meta.Updater) (this->*meta.Updater)();
    }
}

void AllianceManager::UpdateDartState() {
    if (TransferDartInfo->NextRefreshTs < 1 || !AllianceUtil::IsInTransferDart()) return;
    if (TransferDartInfo->TransferEndTs > Time::Now()) return;

    if (const auto cart = TransferDartInfo->GetCurrentDart()) {
        cart->State = eAllianceTransferState::Fail;
        delayedRefresh = StartTask(DelayRefreshDartState(cart->Id));
    } else {
        Debug::LogError("GetCurrentDartId fail");
    }
    DartData->State = eAllianceDartCurrentState::None;
    GameDataLumoxManager::Instance().SetDirty(transferDartDataId);
    AllianceEscortUtil::OpenEscortResultHud(eDartResultType::TransferFailByTimeout);
}

Task AllianceManager::DelayRefreshDartState(std::string dartId) {
    co_await Seconds(kDartRecheckSeconds);
    Api->RefreshTransferTaskList(dartId, Fetch());
}

}  // namespace game
