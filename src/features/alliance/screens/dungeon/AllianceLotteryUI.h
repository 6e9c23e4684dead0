#pragma once

#include "engine/ui/Ease.h"
#include "features/alliance/screens/AllianceScreen.h"
#include "features/alliance/screens/dungeon/Buffs.h"
#include "features/common/items/UIShowItem.h"

namespace game {

/// A wheel that the player spins and stops, and that always lands on the prize. Its parameter holds the eight
/// "itemDatas", the prize's "gotIndex", "isBuff" if they are buff ids and not ShowItemData, and maybe an "endAction".
class AllianceLotteryUI : public AllianceScreen {
    DESCRIBE(AllianceLotteryUI, AllianceScreen)
public:
    static constexpr int GRID_NUM = 8;
    static constexpr float PER_CIRCLE = 360;
    static constexpr float PerGridAngle = PER_CIRCLE / GRID_NUM;

    /// Pops open.
    Ref<SceneObject> Frame;
    Ref<SceneObject> ArrowTrans;
    Ref<SceneObject> SelectedEffect;
    Ref<Label> SpinLabel;
    Ref<UIShowItem> GamShowItem;
    Ref<BuffItem> BuffShowItem;
    /// Clockwise from where the arrow points at first.
    std::vector<Ref<SceneObject>> PoolTrans;
    Ease TweenType = Ease::OutCirc;
    /// Extra turns while stopping; the upper end is excluded.
    int RandomCircleMin = 4;
    int RandomCircleMax = 7;
    /// Degrees a second while it spins freely, and on average while it stops.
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
