#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "shell/events/GameEvent.h"

#include <optional>
#include <string>

namespace engine {
class TextWidget;
}

namespace game {

class UIBackTimeComponent;

/// The fallen player has tapped the boss before the time to revive is over.
struct BossReviveEvent : GameEvent {};
/// The boss's HUD was shown or hidden.
struct WorldBossShownEvent : GameEvent {};

namespace WorldBossUtil {
/// The land in which the boss stands.
inline constexpr char kScene[] = "HuoShan";
bool IsLive();
/// The windows of an activity's "start_end_time"; empty if that is no JSON array.
std::optional<List> ParseWindows(const std::string& text);
}  // namespace WorldBossUtil

/// The HUD of the world boss, which follows today's window: the boss comes, the fight opens, the fight ends.
class UIWorldBoss : public Component {
    DESCRIBE(UIWorldBoss, Component)
public:
    int32_t m_ActivityId = 0;
    // Shown during the window
    Ref<SceneObject> m_BloodObject;
    Ref<SceneObject> m_WorldBossInfomationObject;
    Ref<UIBackTimeComponent> m_BackTime;
    Ref<TextWidget> m_BackTimePrefix;

    /// Null while there is none.
    static UIWorldBoss* Instance();
    /// The activity of the last HUD, which the battle's view still needs.
    static int32_t Id();

    bool IsShown() const { return isShowBossUI; }
    bool IsWorldBossStart() const;
    bool IsWorldBossNeedForbiddenPlayerIntact() const { return isInBossScene && IsWorldBossStart(); }
    /// Does nothing if the player's level is too low for the activity.
    void ShowWorldBossUI();
    void HideWorldBossUI() { SetShown(false); }
    void OnBackTimeOver();

    void OnCreated() override;
    void OnEnabled() override;

private:
    void OnBossRevive(const BossReviveEvent&);
    void ReadWindow();
    bool IsInWindow() const;
    void SetShown(bool isShown);
    void ShowCountdown();
    Task Watch();

    // Today's window in server seconds; 0 without one.
    int32_t born = 0;
    int32_t start = 0;
    int32_t end = 0;
    int32_t needLevel = 0;
    bool isInBossScene = false;
    bool isShowBossUI = false;
};

}  // namespace game
