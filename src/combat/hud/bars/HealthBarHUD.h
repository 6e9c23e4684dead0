#pragma once

#include "combat/sync/CombatSyncEvents.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"

namespace game {

struct BuffIconItem {
    DESCRIBE_RECORD(BuffIconItem)
    Ref<Sprite> IconSprite;
    Ref<Label> LeftTurnLabel;

    SceneObject& RootNode() const { return IconSprite->GetSceneObject(); }
};

/// The widget over a fighter's head: health, element, buffs, the cooldown of an opponent's special skill, and the
/// markers for aiming. A HealthBar2D borrows it, places it and feeds it.
class HealthBarHUD : public Component {
    DESCRIBE(HealthBarHUD, Component)
public:
    using BuffData = CombatCharacterSyncData::BuffData;
    static constexpr const char* RestrainSpriteName = "Combat_Arrow_2";
    static constexpr const char* BeRestrainSpriteName = "Combat_Arrow_3";
    static constexpr const char* NoRestrainSpriteName = "Combat_Arrow_4";
    static constexpr const char* GainSpriteName = "Combat_Arrow_4";

    Ref<SceneObject> container;
    Ref<ProgressBar> healthProgressBarRenderer;
    Ref<Sprite> healthBarHpColorRenderer;
    Ref<Sprite> huoAttrRenderer, shuiAttrRenderer, fengAttrRenderer;
    Ref<Label> nameRenderer;
    Ref<Label> hpRenderer;
    Ref<SceneObject> threatenFlag, convergeFlag;
    Ref<Sprite> restrainFlag;
    /// The parent of the buff effects on the bar.
    Ref<SceneObject> buffAnchor;
    std::vector<BuffIconItem> BuffIconItems;
    /// The first segment of the energy row, whose object has a Grid.
    Ref<SceneObject> EnergyBarTemplate;

    int32_t MaxHp = 0;
    /// The animated value of the bar, which approaches Hp.
    int32_t TransitionHp = 0;
    /// No part of the widget shows these two.
    int32_t Shield = 0;
    int32_t TransitionShield = 0;
    /// Returns the widget to its pool; empty while it is there.
    Delegate<void()> recycleCallback;

    int32_t Hp() const { return hp; }
    void SetHp(int32_t value);
    /// Skips the rest of the bar's animation.
    void EndTransition();
    eRoleAttr Attr() const { return attr; }
    void SetAttr(eRoleAttr value);
    void ShowAttrFlag(eRoleAttr element);
    /// Green for the player's side, red for opponents and blue for allies; other colours change nothing.
    void SetHpColor(const Colour& colour);

    bool Visible() const { return isVisible; }
    /// True if that changed anything.
    bool Show(bool show);
    /// Clears all data of the last fighter.
    void Reset();
    void Recycle() { std::exchange(recycleCallback, {})(); }

    /// Marks the fighter that auto mode aims at. The mark is hidden with the bar, and comes back with it.
    bool Converge() const { return isConverged; }
    void SetConverge(bool marked);

    /// Shows the newest four buffs, alternating with the four before them.
    void UpdateBuff(const std::vector<BuffData>& buffDatas);

    /// A total below 1 leaves the row empty.
    void InitEnergyBar(int32_t init_num, int32_t total_num);
    void UpdateEnergyBar(int32_t cd_num);
    int32_t TotalCountdownNum() const { return totalCountdown; }

    /// Shows how the acting fighter's element does against this one's: water beats fire, fire wind, and wind water.
    void SetRestrainFlag(eRoleAttr opponent_attr);
    void SetGainFlag() { ShowMarker(GainSpriteName); }
    void HideRestrainFlag() { restrainFlag->GetSceneObject().SetActive(false); }

    void OnFrame() override;

private:
    struct Transition {
        int32_t from;
        int32_t to;
        float time = 0;
    };

    void AdvanceTransition();
    void ShowMarker(const char* spriteName);
    Task AlternateBuffPages();
    void RefreshBuffIcons();

    int32_t hp = 0;
    eRoleAttr attr = eRoleAttr::None;
    bool isVisible = true;
    bool isConverged = false;
    std::optional<Transition> transition;
    int32_t totalCountdown = 0;
    std::vector<BuffData> buffs;
    size_t buffPage = 0;
    TaskHandle buffPaging;
};

}  // namespace game
