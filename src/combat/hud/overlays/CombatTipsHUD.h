#pragma once

#include "core/Names.h"
#include "engine/base/maths/Curve.h"
#include "engine/ui/widgets/Label.h"

namespace game {

ENUM(eMotionStyle, Up, Down, Stay)

/// A few words that float over a fighter's head.
class CombatTipsHUD : public Component {
    DESCRIBE(CombatTipsHUD, Component)
public:
    struct StyleSettings {
        DESCRIBE_RECORD(StyleSettings)
        eMotionStyle style = eMotionStyle::Up;
        Colour top = Colour::white;
        Colour bottom = Colour::white;
    };

    Ref<Label> label;
    Curve positionCurve = Curve::Linear(0, 0, 1, 1);
    Curve alphaCurve = Curve::Linear(0, 0, 1, 1);
    Curve scaleCurve = Curve::Linear(0, 0, 1, 1);
    /// Half of the way that a tip rises or falls.
    float motionHalfHeight = 15;
    std::vector<StyleSettings> styleSettings;

    /// The position is a point of the stage.
    void Show(eMotionStyle motionStyle, const std::string& text, const Vec3& position, float duration,
              const Delegate<void()>& onComplete);

private:
    Task Move(Vec3 from, Vec3 to, float duration, Delegate<void()> onComplete);
};

}  // namespace game
