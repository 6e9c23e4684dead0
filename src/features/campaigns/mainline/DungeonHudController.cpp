/*
 * Shows the world map, where the player picks a land and sees its chapters. Opening the screen
 * creates an object for each land, scrolls to the one from GetSeniorLandId and selects it, and a
 * tap can select another. SelectLand replaces the chapter entries, so only one land shows its
 * chapters at a time. Lands and entries are named after their template ids, and selecting or
 * refreshing them reads the id back from the name, so the names must not be changed.
 */
#include "features/campaigns/mainline/DungeonHudController.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Maths.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/motion/Tween.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/Widget.h"
#include "features/campaigns/mainline/ChapterItemTemplate.h"
#include "features/campaigns/mainline/MainLineDungeonMap.h"
#include "features/campaigns/maps/DungeonHudConfig.h"
#include "features/campaigns/maps/DungeonMapTouchLogic.h"
#include "features/campaigns/maps/ZVDungeonMapHelper.h"
#include "features/common/sliders/ZVSliderBtnList.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "ui/common/util/Copies.h"

#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(DungeonHudController, MapHelper, Slider, ChapterObjInstance, LandObjInstance, OnMapClick,
                 OnSwitchBtnClick, OnChallengeClick)

Task DungeonHudController::OnAddToStack() {
    TouchLogic->InitMap(DungeonHudConfig::WorldMapName);
    InitLands();
    co_await Super::OnAddToStack();
    // Leaves the flag true, but tells the slider only if it was closed before.
    if (!std::exchange(mSliderBarOpened, true)) Slider->OnStateChange(true);
}

void DungeonHudController::OnFocus() {
    Super::OnFocus();
    // Update the chapters, because the player may have earned stars or unlocked a chapter in the chapter screen.
    for (const Ref<SceneObject>& entry : chapterObjList)
        entry->Get<ChapterItemTemplate>()->SetChapterData(entry->GetName());
}

void DungeonHudController::StartBootFlash() {
    RestartTweens(GetSceneObject());
}

// Limits of 5, 15 and 10 give the land of the second chapter. On a tie the first one found wins,
// and without any progress the result is land "1".
std::string DungeonHudController::GetSeniorLandId() {
    std::string landId = "1";
    int32_t highestLimit = 0;
    for (const auto& [id, progress] : Dot::Object(MainLineDungeonMap::kChaptersPath, GetPlayerData())) {
        // The same object also holds plain values such as curPoint, which aren't chapters.
        if (!progress.As<Table>()) continue;
        const auto chapter = SceneTemplateManager::Instance().GetOrvikMainChatpterTplById(id);
        if (!chapter || chapter->LevelLimit <= highestLimit) continue;
        highestLimit = chapter->LevelLimit;
        landId = chapter->LandId;
    }
    return landId;
}

void DungeonHudController::InitLands() {
    const auto& scenes = SceneTemplateManager::Instance();
    const auto senior = scenes.GetOrvikMainLandTplById(GetSeniorLandId());
    if (!senior) return;
    TouchLogic->MoveToNode(senior->LandPos);

    DestroyAll(landObjList);
    for (const auto& land : scenes.GetOrvikMainLand().GetAll()) {
        SceneObject& object = AddCopyAt(*LandObjInstance, *MapTran, land->Id, land->LandPos);
        object.Get<Widget>()->SetSize(int(land->LandSize.x), int(land->LandSize.y));
        if (auto* name = object.GetBelow<Label>(Search::All)) name->SetText(land->Name);
        landObjList.push_back(&object);
        if (land == senior) SelectLand(object);
    }
}

void DungeonHudController::SelectLand(SceneObject& landObj) {
    const auto& scenes = SceneTemplateManager::Instance();
    const auto land = scenes.GetOrvikMainLandTplById(landObj.GetName());
    if (!land) return;
    SetMapRange(*land);

    DestroyAll(chapterObjList);
    for (const std::string& id : land->ChapterList) {
        const auto chapter = scenes.GetOrvikMainChatpterTplById(id);
        if (!chapter) continue;
        // The entries are children of the land's object, so ChapterPos is relative to the land,
        // not to the map.
        SceneObject& entry = AddCopyAt(*ChapterObjInstance, landObj, id, chapter->ChapterPos);
        entry.Get<ChapterItemTemplate>()->SetChapterData(id);
        chapterObjList.push_back(&entry);
    }
}

// Turns the land's rectangle into fractions of the map for the helper, in the order min x, max x,
// min y, max y. LandPos is measured from the map's centre, so half the size is added. On a 2000 x
// 1000 map, a 400 x 200 land at (-500, 0) has its centre at (500, 500) and gives 0.15, 0.35, 0.4,
// 0.6.
void DungeonHudController::SetMapRange(const OrvikMainLandTemplate& land) {
    // At least 1 in each direction, to avoid a division by zero.
    const Vec2 size = glm::max(MapTran->Get<Widget>()->GetSize(), Vec2(1));
    const Vec2 centre = land.LandPos + glm::trunc(size / 2.f);
    const Vec2 from = (centre - land.LandSize / 2.f) / size, to = (centre + land.LandSize / 2.f) / size;
    MapHelper->Range = {from.x, to.x, from.y, to.y};
    MapHelper->MixTextureName = land.LineName;
    MapHelper->SetTextureName(DungeonHudConfig::WorldMapName);
}

void DungeonHudController::OnMapClick() {
    const Vec2 point = MapTran->ToLocal(UIRoot::ToWorld(UIEvents::LastPosition()));
    SceneObject* tapped = nullptr;
    for (const Ref<SceneObject>& land : landObjList) {
        const Vec2 distance = glm::abs(point - Vec2(land->GetLocalPosition()));
        const Vec2 reach = land->Get<Widget>()->GetSize() / 2.f;
        // A land of width 400 at x = 100 takes touches between -100 and 300, without the edges.
        // The loop doesn't stop at a hit, so where lands overlap the last one in the list wins. A
        // touch outside all lands keeps the selection.
        if (distance.x < reach.x && distance.y < reach.y) tapped = land.Get();
    }
    if (tapped) SelectLand(*tapped);
}

void DungeonHudController::OnSwitchBtnClick(SceneObject* btn) {
    mSliderBarOpened = !mSliderBarOpened;
    // The turn is relative, so opening and closing must alternate for the button to return to its
    // first angle.
    btn->SetLocalAngles(btn->GetLocalAngles() + Vec3(0, 0, mSliderBarOpened ? -45 : 45));
    Slider->OnStateChange(mSliderBarOpened);
}

}  // namespace game
