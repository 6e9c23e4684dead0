#pragma once

#include "engine/ui/motion/Ease.h"
#include "features/alliance/AllianceScreen.h"
#include "features/alliance/screens/dungeon/Buffs.h"
#include "features/common/items/UIShowItem.h"

namespace game {

/// A wheel that the player starts and stops, and that always stops at the prize. The parameter is a table with
/// "itemDatas", a list of eight ShowItemData; "gotIndex", the prize's index in it; "isBuff", true if the list has buff
/// ids instead; and optionally "endAction", a function to call at the end.
class AllianceLotteryUI : public AllianceScreen {
    DESCRIBE(AllianceLotteryUI, AllianceScreen)
public:
    static constexpr int GRID_NUM = 8;
    static constexpr float PER_CIRCLE = 360;
    static constexpr float PerGridAngle = PER_CIRCLE / GRID_NUM;

    /// Scales up when the screen opens.
    Ref<SceneObject> Frame;
    Ref<SceneObject> ArrowTrans;
    Ref<SceneObject> SelectedEffect;
    Ref<Label> SpinLabel;
    Ref<UIShowItem> GamShowItem;
    Ref<BuffItem> BuffShowItem;
    /// Clockwise, starting at the arrow's initial direction.
    std::vector<Ref<SceneObject>> PoolTrans;
    Ease TweenType = Ease::OutCirc;
    /// The number of extra turns while stopping. The maximum is exclusive.
    int RandomCircleMin = 4;
    int RandomCircleMax = 7;
    /// In degrees per second: the speed until the player stops the wheel, and the average speed while it stops.
    float StartSpeed = 300;
    float RotateSpeed = 300;
    Vec3 ItemScaleStartVector{1.3f};
    Vec3 ItemScaleEndVector{1};
    float ItemScaleTime = 0.6f;
    Ease ItemScaleTweenType = Ease::OutBack;

    /// The first tap starts the wheel, the second stops it.
    void OnScreenClick();

    Task OnAddToStack() override;
    void OnCancelButtonClick() override { OnScreenClick(); }
    void OnFrame() override;
    void OnDestroyed() override;

protected:
    bool IsForMembersOnly() const override { return false; }

private:
    enum class Spin { Idle, Free, Stopping };

    bool IsBuff() const;
    void FillSlot(int index, const Value& prize);
    void TurnArrow(float clockwiseDegrees);
    Task StopOnPrize();
    void AnnouncePrize() const;

    Spin spin = Spin::Idle;
    float arrowAngle = 0;
    int LocationIndex = 0;
};

}  // namespace game
