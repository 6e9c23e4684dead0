#pragma once

#include "core/Names.h"
#include "engine/ui/widgets/TextureWidget.h"

namespace game {

/// Imitates the vignette of the look in force with an overlay, on devices that can't afford the real one.
class PostfxFakeRendersetting : public Component {
    DESCRIBE(PostfxFakeRendersetting, Component)
public:
    Ref<TextureWidget> m_Tex;

    void OnFrame() override;
};

}  // namespace game
