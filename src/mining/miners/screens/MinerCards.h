#pragma once

#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "mining/miners/JQMinerData.h"
#include "ui/framework/lists/DynamicTableScroll.h"

namespace game {

/// Shows a miner's portrait, level and computing power, in the frame for the miner's title.
class JQMinerBaseDataView : public Component {
    DESCRIBE(JQMinerBaseDataView, Component)
public:
    Ref<TextureWidget> IconTex;
    /// Shown until the portrait is loaded.
    Ref<SceneObject> placeholder;
    Ref<Label> LevelLabel;
    Ref<Label> SuanliLabel;
    Ref<Sprite> GradeSprite;

    /// Hides the view if there is no miner.
    void SetBaseData(const std::optional<JQMinerData>& miner);

    void OnDestroyed() override;

private:
    void ShowPortrait(Texture* portrait);

    int32_t shownId = 0;
};

/// A position on the selected road of the miner screen: taken, free, or locked by the mine's level.
class JQMinerTakeTheFieldWorkMinerTemplate : public Component {
    DESCRIBE(JQMinerTakeTheFieldWorkMinerTemplate, Component)
public:
    Ref<JQMinerBaseDataView> BaseDataView;
    Ref<SceneObject> EmptyTran;
    Ref<SceneObject> UnlockTran;
    Ref<Label> LockLabel;
    /// The red point. Shown if the position is free, or if the player can raise the miner's level or title.
    Ref<SceneObject> Point;

    void Show(int32_t roadNum, int32_t position);
    void Select();

private:
    /// 0 if the position has no miner.
    int32_t minerId = 0;
    int32_t minerPos = -1;
};

/// An idle miner in the list of the miner screen.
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
