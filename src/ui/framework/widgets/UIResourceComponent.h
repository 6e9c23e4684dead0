#pragma once

#include "core/Names.h"
#include "engine/ui/widgets/Widget.h"

#include <string>

namespace game {

/// Tells at a tap on a resource where it comes from.
class UIResourceComponent : public Component {
    DESCRIBE(UIResourceComponent, Component)
public:
    Ref<Widget> m_ClickTarget;
    /// Where the tooltip appears.
    Ref<SceneObject> m_Anchor;
    std::string m_ResID;

    void OnCreated() override;

private:
    void OnTap();
};

}  // namespace game
