/*
 * Builds the city from the player's data and the building tables, and carries the player's actions
 * to the server. Init reads the tables, makes one shared data object for each slot and puts a
 * model into it, which is handed the same object. Requests hold that object until the reply comes;
 * the reply goes into the cache first, and then the callback reads stock and level from the
 * player's data. Camera moves run as a single task that a newer move replaces.
 */
#include "scenes/city/CityViewController.h"

#include "characters/cameras/CityCamera.h"
#include "characters/headbars/HeadBars2D.h"
#include "content/bundles/AssetManager.h"
#include "core/json/Dot.h"
#include "core/runtime/Action.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/world/BuildingTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "render/settings/RenderSettingsManager.h"
#include "scenes/city/CityBuilding.h"
#include "scenes/city/CityBuildingData.h"
#include "scenes/city/FlyingComponent.h"
#include "service/EndPoint.h"
#include "service/Hub.h"
#include "service/PaidAPI.h"
#include "service/Request.h"
#include "service/Response.h"
#include "shell/boot/Outline.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include <map>

namespace game {

using namespace QZ;

using namespace CityBuildingDataRule;

DESCRIBE_MEMBERS(CityViewController, slotList, cityCamera)

static const std::map<std::string, std::string> BuildingType2CollectRequestDic{
    {BUILDING_TYPE_FARM, "/buildings/collectFood"},
    {BUILDING_TYPE_MINE, "/buildings/collectOre"},
    {BUILDING_TYPE_RESIDENCE, "/buildings/collectGold"},
};

static Global<Ref<CityViewController>> _instance;

CityViewController* CityViewController::Instance() {
    if (!*_instance) Debug::LogError("CityViewController Instance == null");
    return _instance->Get();
}

void CityViewController::OnCreated() {
    *_instance = this;
}

// The tables

void CityViewController::LoadTables() {
    // The flag lasts as long as the account and takes the result of the reading, so a call that
    // comes before the tables have arrived, or that fails to read them, leaves it false and the
    // next call tries again.
    static Global<bool> isLoaded(Lifetime::Account);
    const Value tables = Dot::Find("buildingTables", GetPlayerData());
    if (!*isLoaded && tables.As<Table>()) *isLoaded = BuildingTemplateManager::Instance().InitFromDataCache(tables);
}

int32_t CityViewController::GetResProductSpeed(const std::string& type, int32_t buildingId) {
    // Each type is looked up in its own table only. An unknown row falls through the other checks,
    // which don't match the type, and ends at 0, as do types that produce nothing.
    const BuildingTemplateManager& tables = BuildingTemplateManager::Instance();
    if (const auto farm = type == BUILDING_TYPE_FARM ? tables.GetFarm(buildingId) : nullptr)
        return farm->food_per_second;
    if (const auto mine = type == BUILDING_TYPE_MINE ? tables.GetMine(buildingId) : nullptr)
        return mine->ore_per_second;
    const auto residence = type == BUILDING_TYPE_RESIDENCE ? tables.GetResidence(buildingId) : nullptr;
    return residence ? residence->gold_per_second : 0;
}

CityBuildingLevelUpRequireData CityViewController::GetBuilidngLevelUpRequireData(int32_t nConfigID) {
    const auto row = BuildingTemplateManager::Instance().GetBuilding(nConfigID);
    if (!row) return {};
    return {row->required_player_level, row->required_hall_level, row->food_cost, row->ore_cost};
}

void CityViewController::GetNextLevelData(CityBuildingData& buildingData) {
    // The level rises even if no row follows. The next level is expected under the next id, and
    // the type tells whether that row still belongs to this building: if row 5 is the last of the
    // farm and row 6 is a mine, nConfigID stays 5.
    ++buildingData.nLevel;
    const auto row = BuildingTemplateManager::Instance().GetBuilding(buildingData.nConfigID + 1);
    // A building whose next level the tables lack goes on producing as before.
    if (!row || row->type != buildingData.strType) return;
    ++buildingData.nConfigID;
    buildingData.TakeLooks(*row);
}

// The buildings

void CityViewController::Init() {
    LoadBuildings();
    EnterDefaultCameraMotion();
}

void CityViewController::LoadBuildings() {
    LoadTables();
    buildingDataList.clear();
    for (const auto& row : BuildingTemplateManager::Instance().GetBuildings()) {
        // The levels of a building share its slot, so the first row met describes the slot and the
        // others are passed over.
        if (buildingDataList.contains(row->slot_id)) continue;
        const Value entry = Dot::Find(row->type, GetCityData());
        const auto data = std::make_shared<CityBuildingData>();
        data->nSlotID = row->slot_id;
        data->strType = row->type;
        // Without an entry in the player's data, both id and level become -1.
        data->nConfigID = Dot::Integer("id", entry, -1);
        data->nLevel = Dot::Integer("level", entry, -1);
        // The row of the slot is that of the lowest level: an upgraded building would lose its looks at each login.
        const auto current = BuildingTemplateManager::Instance().GetBuilding(data->nConfigID);
        // The type is compared as well, so that an id which leads to another building's row can't
        // lend its model and texts; the row of the slot serves instead.
        data->TakeLooks(current && current->type == row->type ? *current : *row);
        // Comes after strType and nConfigID are set, since it looks up the entry and the speed by
        // them.
        data->ReadProduction();
        buildingDataList[row->slot_id] = data;
    }
    CreateBuildingByCurData();
}

void CityViewController::CreateBuildingByCurData() {
    for (const auto& [slot, data] : buildingDataList) CreateBuilding(data->strModelName, slot);
}

void CityViewController::CreateBuilding(const std::string& buildingModelName, int32_t slotID) {
    // A row may name a slot that the level doesn't have, or no model at all. Such a building is
    // left out and the rest are still created.
    if (slotID < 0 || slotID >= std::ssize(slotList) || buildingModelName.empty()) return;
    if (auto* model = VQ::AssetManager::GetAssetSync<SceneObject>(buildingModelName))
        CreateBuildingComplete(*model, slotID);
}

Task CityViewController::CreateBuildCoroutine(std::string buildingModelName, int32_t slotID) {
    // The name is a parameter by value because the task goes on after the caller has returned. The
    // slot isn't checked here but after the wait, in CreateBuildingComplete.
    AssetLoader<SceneObject> loader(buildingModelName, &GetSceneObject(), true);
    co_await loader;
    if (loader.Success()) CreateBuildingComplete(*loader.Instance(), slotID);
}

void CityViewController::CreateBuildingComplete(SceneObject& buildingObj, int32_t slotID) {
    // The model is already in the scene when it gets here, so one without a slot or without data
    // has to be destroyed, or it would stand around unowned.
    if (slotID < 0 || slotID >= std::ssize(slotList) || !buildingDataList.contains(slotID))
        return Destroy(&buildingObj);
    // The former building must be found before the new model is hung into the slot: GetBuilding
    // searches below the slot and could otherwise return the new one, which would then be retired.
    if (CityBuilding* former = GetBuilding(slotID)) former->Retire();
    buildingObj.SetParent(slotList[slotID].Get(), false);
    // Position and scale are reset so that the slot alone decides where the building stands and
    // how large it is. The rotation isn't touched here.
    buildingObj.SetLocalPosition(Vec3(0));
    buildingObj.SetLocalScale(Vec3(1));
    buildingObj.GetOrAdd<HeadBars2D>();
    // A model may bring its own CityBuilding; a second one on the same object would make lookups
    // ambiguous.
    auto& building = buildingObj.GetOrAdd<CityBuilding>();
    building.SetBuildingData(buildingDataList[slotID]);
    building.SetLockState();
    auto& lock = buildingObj.Add<BuildingStateDataLookup>();
    lock.RegisterDataID("level");
    lock.RegisterDataID("buildings.town_hall.level", true);
}

CityBuilding* CityViewController::GetBuilding(int32_t slotID) const {
    return slotID >= 0 && slotID < std::ssize(slotList) ? slotList[slotID]->GetBelow<CityBuilding>() : nullptr;
}

static void SetColour(const SceneObject& model, const Colour& colour) {
    for (Renderer* renderer : model.GetAllBelow<Renderer>(Search::All)) {
        for (Material* material : renderer->GetMaterials()) material->SetColour(colour);
    }
}

void CityViewController::SetBuildingDark(const SceneObject& buildingObj) {
    // The colour replaces the one in the materials, and the former isn't stored anywhere.
    SetColour(buildingObj, Colour(0.2862f, 0.2392f, 0.2392f, 1));
}

void CityViewController::RecoverBuildingDark(const SceneObject& buildingObj) {
    // White is set instead of a remembered colour, so this restores models whose materials are
    // white to begin with.
    SetColour(buildingObj, Colour::white);
}

// The selection and the camera

void CityViewController::SetCurSlectBuilding(SceneObject* building) {
    curSlectBuilding = building;
    SetOutlineTarget(building, eOutlineColor::Building);
}

CityViewController::Data CityViewController::GetCurSelectBuildingData() const {
    // A selected object without a CityBuilding counts as no selection.
    const auto* building = curSlectBuilding ? curSlectBuilding->Get<CityBuilding>() : nullptr;
    return building ? building->buildingData() : nullptr;
}

void CityViewController::MoveCamera(SceneObject* target) {
    // The earlier wish may still be waiting for the camera. If it went on, both tasks would steer
    // it, and a building left in the meantime could be shown after the overview.
    cameraMotion.Stop();
    cameraMotion = StartTask(FollowCameraWish(target));
}

Task CityViewController::FollowCameraWish(Ref<SceneObject> target) {
    // The camera takes no new motion while it is on its way, and reaches a building only from the overview.
    using enum CityCamera::MotionState;
    while (cityCamera->GetMotionState() == Lerping) co_await NextFrame();
    // The way leads over the overview even from one building to another. The target is tested only
    // after both waits, since it may be gone by then; the camera then stays at the overview, just
    // as for a null target.
    cityCamera->EnterDefaultCameraMotion();
    while (cityCamera->GetMotionState() == LerpingBack) co_await NextFrame();
    if (target) cityCamera->EnterBuildingCameraMotion(target.Get());
}

void CityViewController::EnterCurBuildingCameraMotion() {
    const auto* building = curSlectBuilding ? curSlectBuilding->Get<CityBuilding>() : nullptr;
    if (!building) return;
    // A building without a camera target of its own is looked at directly.
    MoveCamera(building->cameraTarget ? building->cameraTarget.Get() : curSlectBuilding.Get());
    if (auto* settings = RenderSettingsManager::Instance()) settings->SetActiveRenderSettings(BUILDING_RENDER_SETTING);
    EventManager::Raise(HideMainMenu{});
}

void CityViewController::EnterDefaultCameraMotion() {
    MoveCamera(nullptr);
    if (auto* settings = RenderSettingsManager::Instance())
        settings->SetActiveRenderSettings(settings->defaultSettings);
    EventManager::Raise(ShowMainMenu{});
}

// Requests

/// Takes the reply's data, or tells the player of the failure, before it calls back.
static void Post(const std::string& path, const Table& fields, int retries,
                 const CityViewController::OnResponse& callback) {
    const auto payment = Lumox::Payment::Begin(path, fields);
    // If no payment can be begun, nothing is sent and the callback never runs.
    if (!payment) return;
    Lumox::EndPoint& server = Lumox::Hub::Instance().ApiEndPoint();
    const auto request = server.Post(path);
    request->AddData(fields);
    request->numRetries = retries;
    server.Service(request, [path, payment, callback](Lumox::Response& response) {
        // Ends the payment for every reply, also a dropped one, so it has to come before the
        // return below.
        payment->End();
        // A dropped reply is neither cached nor passed on, so callers can't rely on being called
        // back.
        if (response.dropped) return;
        // The data must be in the cache before the callback, because callbacks read the new stock
        // and level from there and not from the reply. Failed replies reach the callback too,
        // which therefore has to test for success.
        if (eResponseCodeUIExtensions::CheckAndShowModal(response))
            DataLookupsCache::Instance().CacheData(response.hashtable());
        else Debug::Log("{0} failed: {1}", path, response.error.ToText());
        callback(response);
    });
}

FlyingComponent* CityViewController::getFlyingCommponet(const std::string& type) {
    const CurrencyFlyingManager* flights = CurrencyFlyingManager::Instance();
    if (!flights) return nullptr;
    if (type == BUILDING_TYPE_RESIDENCE) return flights->m_Gold.Get();
    if (type == BUILDING_TYPE_FARM) return flights->m_Grain.Get();
    return type == BUILDING_TYPE_MINE ? flights->m_Ore.Get() : nullptr;
}

void CityViewController::RequestCollectRes(const Data& buildingData) {
    const auto path = BuildingType2CollectRequestDic.find(buildingData->strType);
    // Types without a path, such as the port and the market, have nothing to collect.
    if (path == BuildingType2CollectRequestDic.end()) return;
    const Ref<FlyingComponent> flight = getFlyingCommponet(buildingData->strType);
    // The flight is prepared before the request goes out but starts only once the server has
    // agreed. Without one, the collection works all the same.
    if (flight) flight->PrepareFlying();
    Post(path->second, {}, 5, [buildingData, flight](Lumox::Response& response) {
        if (!response.sucessful) return;
        buildingData->ReadProduction();
        if (flight) flight->StartFlying(true);
    });
}

void CityViewController::CurBuildingLevelUp(const OnResponse& callback) {
    // Without a selected building nothing is sent, and the callback doesn't run.
    if (const Data data = GetCurSelectBuildingData()) RequestUpgradeBuilding(data, callback);
}

void CityViewController::RequestUpgradeBuilding(const Data& buildingData, const OnResponse& callback) {
    const auto onReply = [this, buildingData, callback](Lumox::Response& response) {
        if (response.sucessful) {
            // The building is looked up by its slot when the reply arrives, since its model may
            // have been replaced in the meantime. nConfigID isn't read from the reply here, so
            // ReadProduction takes the speed of the row that the data holds after Upgrade.
            if (CityBuilding* building = GetBuilding(buildingData->nSlotID)) building->Upgrade();
            // For a farm the path is "farm.level" within the city's data. This value overrides
            // whatever level was counted locally.
            buildingData->nLevel = Dot::Integer(buildingData->strType + ".level", GetCityData(), -1);
            buildingData->ReadProduction();
        }
        callback(response);
    };
    Post("/buildings/upgrade", {{"buildingType", buildingData->strType}}, 0, {this, onReply});
}

void CityViewController::RequestPvpEnemyList(const Action<bool>& callback) {
    Post("/buildings/refreshPortPlayerList", {}, 1,
         [callback](Lumox::Response& response) { callback(response.sucessful); });
}

void CityViewController::RequestPvpAttack(int32_t uid, const Action<bool>& callback) {
    Post("/buildings/startChallenge", {{"opponentUid", uid}}, 1,
         [callback](Lumox::Response& response) { callback(response.sucessful); });
}

List CityViewController::GetPvpEnemyList() {
    // Sends nothing: it reads what the last successful RequestPvpEnemyList has put into the cache,
    // and gives an empty list if there is none.
    return Dot::Array("port.challenge_list", GetCityData(), List());
}

}  // namespace game
