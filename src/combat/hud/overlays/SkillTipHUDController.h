#pragma once

#include "combat/hud/WidgetPool.h"
#include "combat/hud/overlays/SkillTipHUD.h"
#include "engine/base/maths/Curve.h"

namespace game {

struct CombatExitEvent;
struct CombatSkillActionEvent;

/// Slides a banner in from a fighter's side of the screen for each named skill. A side's banners stack upwards, and
/// leave oldest first: after a pause, when the other side acts, or when there are too many.
class SkillTipHUDController : public Component {
    DESCRIBE(SkillTipHUDController, Component)
public:
    static constexpr int MAX_ESTABLISHED_COUNT = 3;
    static constexpr int MAX_NUM_COMBATANTS = 4;
    static constexpr float CONTENT_WIDTH = 400;

    /// The parents of the banners of the player's and the opponent's side, and their templates.
    Ref<SceneObject> leftSide, rightSide;
    Ref<SkillTipHUD> ChallengerSkillTipHUD, DefenderSkillTipHUD;
    /// In seconds: the two slides, the time between two banners that leave, and the pause after which all do.
    float appearDuration = 1;
    float disappearDuration = 1;
    float disappearDelay = 0.5f;
    float disappearTimer = 3;
    Curve appearCurve, disappearCurve;
    float padding = 50;
    /// Stops the timer of the pause until the next skill.
    bool Pause = false;

    static SkillTipHUDController* Instance();
    /// The newest banner, or null.
    SkillTipHUD* Last() const { return banners.empty() ? nullptr : banners.back().Get(); }

    void DeactiveAll();
    void DeactiveTop();

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void OnSkillActionListener(const CombatSkillActionEvent& event);
    void OnCombatExitEventListener(const CombatExitEvent&) { GetSceneObject().SetActive(false); }
    void Fill(SkillTipHUD& banner, const SkillTemplate& skill, const std::string& portrait) const;

    void ActiveHUD(SkillTipHUD& hud);
    void ScrollUpAll();
    void ScrollUpHUD(SkillTipHUD& hud, int distance);
    void DeactiveHUD(SkillTipHUD& hud);
    Task DeactiveLoop(int32_t team_index);
    SkillTipHUD* FindOldest(int32_t team) const;
    bool IsLeft(const SkillTipHUD& hud) const { return hud.GetSceneObject().GetParent() == leftSide.Get(); }
    void PutHUDInPool(SkillTipHUD& hud);

    /// The banners that are shown, of both sides, the oldest first.
    std::vector<Ref<SkillTipHUD>> banners;
    int32_t actingTeam = -1;
    std::optional<double> disappearTime;
    WidgetPool<SkillTipHUD> leftPool, rightPool;
};

}  // namespace game
