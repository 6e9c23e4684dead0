#pragma once

#include "core/Names.h"
#include "engine/ui/controls/Slider.h"
#include "features/campaigns/maps/MapScreen.h"
#include "gamedata/templates/world/OrvikTemplates.h"

#include <string>
#include <vector>

namespace game {

class ZVDungeonMapHelper;
class ZVSliderBtnList;

/// "ZVDungeonView": the world map with the chapters of the selected land.
class DungeonHudController : public MapScreen {
    DESCRIBE(DungeonHudController, MapScreen)
public:
    Ref<ZVDungeonMapHelper> MapHelper;
    Ref<ZVSliderBtnList> Slider;
    Ref<SceneObject> ChapterObjInstance;
    Ref<SceneObject> LandObjInstance;

    /// The land of the chapter with the highest level limit that the player has entered.
    static std::string GetSeniorLandId();

    /// Selects the land at the touched position.
    void OnMapClick();
    void OnSwitchBtnClick(SceneObject* btn);
    void OnChallengeClick() {}

    Task OnAddToStack() override;
    void OnFocus() override;
    void StartBootFlash() override;

private:
    void InitLands();
    void SelectLand(SceneObject& landObj);
    void SetMapRange(const OrvikMainLandTemplate& land);

    std::vector<Ref<SceneObject>> chapterObjList;
    std::vector<Ref<SceneObject>> landObjList;
    bool mSliderBarOpened = false;
};

}  // namespace game
