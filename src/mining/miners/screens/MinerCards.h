#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextureWidget.h"
#include "mining/miners/JQMinerData.h"
#include "ui/framework/lists/DynamicTableScroll.h"

namespace game {

/// A miner's portrait, level and computing power in the frame of its title.
class JQMinerBaseDataView : public Component {
    DESCRIBE(JQMinerBaseDataView, Component)
public:
    Ref<TextureWidget> IconTex;
    /// Stands in for the portrait until that is there.
    Ref<SceneObject> placeholder;
    Ref<Label> LevelLabel;
    Ref<Label> SuanliLabel;
    Ref<Sprite> GradeSprite;

    /// Without a miner the view is hidden.
    void SetBaseData(const std::optional<JQMinerData>& miner);

    void OnDestroyed() override;

private:
    void ShowPortrait(Texture* portrait);

    int32_t shownId = 0;
};

/// A position of the road that the miner screen shows: taken, free, or locked by the mine's level.
class JQMinerTakeTheFieldWorkMinerTemplate : public Component {
    DESCRIBE(JQMinerTakeTheFieldWorkMinerTemplate, Component)
public:
    Ref<JQMinerBaseDataView> BaseDataView;
    Ref<SceneObject> EmptyTran;
    Ref<SceneObject> UnlockTran;
    Ref<Label> LockLabel;
    /// There is something to do: room for a miner, or cash for its next step.
    Ref<SceneObject> Point;

    void Show(int32_t roadNum, int32_t position);
    void Select();

private:
    /// 0 unless a miner is shown.
    int32_t minerId = 0;
    int32_t minerPos = -1;
};

/// An idle miner in the miner screen's list.
class JQMinerTakeTheFieldDynamicCellController : public DynamicCellController<JQMinerData> {
    DESCRIBE(JQMinerTakeTheFieldDynamicCellController, DynamicCellController<JQMinerData>)
public:
    Ref<JQMinerBaseDataView> MinerBaseDataView;

    void Fill(const JQMinerData& miner) override;
    void Clean() override;
    void Select();

private:
    int32_t minerId = 0;
};

class JQMinerTakeTheFieldRowController : public DynamicRowController<JQMinerTakeTheFieldDynamicCellController> {
    DESCRIBE(JQMinerTakeTheFieldRowController, DynamicRowController<JQMinerTakeTheFieldDynamicCellController>)
};

class JQMinerTakeTheFieldScroll : public DynamicTableScroll<JQMinerTakeTheFieldRowController> {
    DESCRIBE(JQMinerTakeTheFieldScroll, DynamicTableScroll<JQMinerTakeTheFieldRowController>)
};

}  // namespace game
