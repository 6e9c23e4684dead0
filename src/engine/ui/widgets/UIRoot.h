#pragma once

#include "engine/base/Enum.h"
#include "engine/stage/contacts/Collider.h"

#include <vector>

namespace engine {

/// Whether the design's size fits the screen, or the screen's own pixels count within the limits.
ENUM(Scaling, Design, Pixels)

/// The top of a tree of widgets. It is scaled so that lengths below it are design units, whatever the screen's size.
///
/// In the world, the screen is two units high around the origin, with x to the right and y up. A point of the screen in
/// pixels counts from its bottom left corner.
class UIRoot : public ScreenTree {
    DESCRIBE(UIRoot, ScreenTree)
public:
    Scaling scaling = Scaling::Design;
    int manualWidth = 720;
    int manualHeight = 1280;
    /// Which of the two lengths fills the screen exactly; with both, all of the design is seen.
    bool fitWidth = false;
    bool fitHeight = true;
    /// The limits of the height for Scaling::Pixels.
    int minimumHeight = 320;
    int maximumHeight = 1536;

    /// The height of the screen in design units.
    float GetActiveHeight() const;
    /// The size of a pixel in design units.
    float GetPixelSizeAdjustment() const;
    /// The size of the screen in design units.
    Vec2 GetScreenSize() const;

    /// All active roots, the oldest first.
    static std::vector<UIRoot*> GetAll();

    static Vec3 ToWorld(const Vec2& pixels);
    static Vec2 ToPixels(const Vec3& worldPoint);

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void Scale();
};

}  // namespace engine
