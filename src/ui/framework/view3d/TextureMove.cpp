/*
 * Shifts a widget's UV rectangle by elapsed time, so the pace doesn't depend on the frame rate.
 */
#include "ui/framework/view3d/TextureMove.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/widgets/TextureWidget.h"

namespace game {

DESCRIBE_MEMBERS(TextureMove, speed)

void TextureMove::OnFrame() {
    auto* picture = GetSceneObject().Get<TextureWidget>();
    if (!picture) return;
    Rect part = picture->GetUVRect();
    part.x += GetClock().delta * speed;
    // Keeps x from growing without end: 1.02 becomes 0.02.
    if (part.x > 1) part.x -= 1;
    picture->SetUVRect(part);
}

}  // namespace game
