#pragma once

#include "core/Names.h"
#include "engine/ui/widgets/Widget.h"

namespace game {

class PlayerController;

/// Marks the controller of the main HUD, which the joystick is a part of.
class IMainMenuHud {
public:
    virtual ~IMainMenuHud() = default;
};

/// The touch area of the on-screen joystick (layout "Joystick"). The joystick appears where the player drags in this
/// area, and moves the local player.
class JoystickController : public Component {
    DESCRIBE(JoystickController, Component)
public:
    /// The knob, and the base that carries it.
    Ref<SceneObject> MoveNavObject;
    Ref<SceneObject> EntiretyObject;
    std::vector<Ref<Widget>> BGSprites;
    std::vector<Ref<Widget>> DirectionNavSprites;
    /// The maximum distance of the knob from its centre.
    int RadiusSize = 260;
    /// The distance by which the base is moved back from the finger's first movement.
    float OffsetLength = 3;

    /// Null while there is none.
    static JoystickController* Instance();
    /// True if the last touch is in the joystick's area, and the HUD is visible.
    static bool IsTouchEnable();
    bool InTouched() const;
    bool IsPressed() const { return _IsPress; }

    /// In pixels.
    void StartDrag(const Vec2& screenPosition, const Vec2& deltaPosition);
    void EndDrag();

    void OnCreated() override;
    void OnDragStart() override;
    void OnDragEnd() override { EndDrag(); }
    void OnFrame() override;
    void OnDisabled() override { EndDrag(); }

private:
    void ShowSprites(bool shown) const;

    bool _IsPress = false;
    Ref<PlayerController> _PlayerCtrl;
    Vec2 _OriginalPos{0};
    /// In pixels.
    Vec2 _CenterPos{0};
};

}  // namespace game
