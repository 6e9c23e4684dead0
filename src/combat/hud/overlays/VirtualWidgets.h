#pragma once

#include "core/Names.h"
#include "engine/base/maths/Curve.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"

namespace game {

/// Base of the widgets with a ghost: a copy that flies off the real one and vanishes.
class VirtualWidget : public Component {
    DESCRIBE(VirtualWidget, Component)
public:
    float virtualDuration = 0.25f;
    float virtualDelay = 0.25f;
    /// The ghost's travel, in its parent's space.
    Vec3 virtualOffset{0};
    Curve virtualCurve;

protected:
    void StartGhost(const Widget& real, Widget& ghost) const;
};

class VirtualUILabel : public VirtualWidget {
    DESCRIBE(VirtualUILabel, VirtualWidget)
public:
    Ref<Label> realityLabel;
    /// Optional.
    Ref<Label> virtualLabel;

    void SetText(const std::string& text);
};

class VirtualUISprite : public VirtualWidget {
    DESCRIBE(VirtualUISprite, VirtualWidget)
public:
    Ref<Sprite> realitySprite;
    /// Optional.
    Ref<Sprite> virtualSprite;

    void OnEnabled() override;
};

}  // namespace game
