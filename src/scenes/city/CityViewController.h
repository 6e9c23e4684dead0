#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/base/Ref.h"
#include "scenes/UIControllerBase.h"
#include "scenes/city/CityBuildingData.h"
#include "service/Response.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace game {

class CityBuilding;
class CityCamera;
class FlyingComponent;

/// The root of the city's level: puts the buildings into their slots, keeps the selection, and sends the requests.
class CityViewController : public UIControllerBase {
    DESCRIBE(CityViewController, UIControllerBase)
public:
    using Data = std::shared_ptr<CityBuildingData>;
    using OnResponse = QZ::Action<QZ::Lumox::Response&>;

    /// A slot's id is its index here.
    std::vector<Ref<SceneObject>> slotList;
    Ref<CityCamera> cityCamera;

    /// Null, with an error, outside of the city.
    static CityViewController* Instance();
    /// The building tables come with the player's data; this reads them once.
    static void LoadTables();
    static int32_t GetResProductSpeed(const std::string& type, int32_t buildingId);
    /// Zeros for an unknown row.
    static CityBuildingLevelUpRequireData GetBuilidngLevelUpRequireData(int32_t nConfigID);
    /// Advances the data to the next row of the building table. Without such a row it keeps its looks.
    static void GetNextLevelData(CityBuildingData& buildingData);
    /// Null if the building produces nothing.
    static FlyingComponent* getFlyingCommponet(const std::string& type);
    /// Gives a model the look of an unbuilt building.
    static void SetBuildingDark(const SceneObject& buildingObj);
    static void RecoverBuildingDark(const SceneObject& buildingObj);

    void Init();
    void LoadBuildings();
    /// Puts a new model into each slot, without reading the data again.
    void CreateBuildingByCurData();
    void CreateBuilding(const std::string& buildingModelName, int32_t slotID);
    Task CreateBuildCoroutine(std::string buildingModelName, int32_t slotID);
    void CreateBuildingComplete(SceneObject& buildingObj, int32_t slotID);
    /// Null for an empty slot.
    CityBuilding* GetBuilding(int32_t slotID) const;

    SceneObject* CurSlectBuilding() const { return curSlectBuilding.Get(); }
    /// Selects and outlines a building; null removes the selection.
    void SetCurSlectBuilding(SceneObject* building);
    /// Null without a selection.
    Data GetCurSelectBuildingData() const;
    void EnterCurBuildingCameraMotion();
    void EnterDefaultCameraMotion();

    void RequestCollectRes(const Data& buildingData);
    void CurBuildingLevelUp(const OnResponse& callback);
    void RequestUpgradeBuilding(const Data& buildingData, const OnResponse& callback);
    // The port. Both call back with true if the server has accepted.
    static void RequestPvpEnemyList(const QZ::Action<bool>& callback);
    static void RequestPvpAttack(int32_t uid, const QZ::Action<bool>& callback);
    static List GetPvpEnemyList();

    void OnCreated() override;

private:
    /// Shows a building, or the overview for null, as soon as the camera is free. The latest call counts.
    void MoveCamera(SceneObject* target);
    Task FollowCameraWish(Ref<SceneObject> target);

    std::map<int32_t, Data> buildingDataList;
    Ref<SceneObject> curSlectBuilding;
    TaskHandle cameraMotion;
};

}  // namespace game
