#pragma once

#include "combat/events/ReactionEvents.h"
#include "combat/hud/WidgetPool.h"
#include "combat/hud/overlays/CombatTipsHUD.h"
#include "core/runtime/Collections.h"

namespace game {

struct CombatAttributesEvent;
struct CombatExitEvent;
struct CombatTipsEvent;

/// Shows tips above a fighter's head for everything except damage. Each fighter's tips are shown one after the other.
class CombatTipsHUDController : public Component {
    DESCRIBE(CombatTipsHUDController, Component)
public:
    static constexpr int MAX_NUM_COMBATANTS = 8;

    // In both kinds of settings, Text is a text's id.
    struct AttributeSettings {
        DESCRIBE_RECORD(AttributeSettings)
        eCombatantAttribute Attribute{};
        float MotionDuration = 1;
        std::string Text;
    };
    struct TipsSettings {
        DESCRIBE_RECORD(TipsSettings)
        eTipsEffectType TipType{};
        float MotionDuration = 1;
        std::string Text;
    };
    struct TipsEntity {
        eMotionStyle MotionStyle;
        float MotionDuration;
        std::string Text;
        Vec3 Position;
    };

    Ref<CombatTipsHUD> tipTemplate;
    /// Attributes without an entry show no tip.
    std::vector<AttributeSettings> attributeSettings;
    std::vector<TipsSettings> tipsSettings;

    /// Queues a tip for the fighter.
    void ServiceNext(const CombatantIndex& index, TipsEntity entity);
    void Show(eMotionStyle motionStyle, const std::string& text, const Vec3& position, float duration);

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnAttributesListener(const CombatAttributesEvent& event);
    void OnTipsListener(const CombatTipsEvent& event);
    void OnCombatExit(const CombatExitEvent&) { ClearTips(); }
    void ClearTips();
    Task ShowQueue(CombatantIndex index);

    /// A fighter has an entry while its tips are being shown.
    std::map<CombatantIndex, QZ::Collections::Queue<TipsEntity>> queues;
    WidgetPool<CombatTipsHUD> pool;
};

}  // namespace game
