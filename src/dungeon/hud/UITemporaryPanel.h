#pragma once

#include "engine/ui/Panel.h"

#include <map>

namespace game {

/// Draws parts of other screens above everything else for as long as it lives. They stay where they are in the scene.
class UITemporaryPanel : public Panel {
    DESCRIBE(UITemporaryPanel, Panel)
public:
    /// Null while there is no UI.
    static UITemporaryPanel* CreateTemporaryPanel();

    /// Each object lies over those before it. Null is ignored.
    void AddChild(SceneObject* object);
    void RemoveChild(SceneObject* object);
    /// Gives all objects back, and destroys the panel at the end of the frame.
    void Dispose();

private:
    /// What an object was like before.
    struct ElementInfo {
        /// The panel that the object was given, or null if it had one of its own.
        Ref<Panel> addedPanel;
        int previousDepth = 0;
        int previousSortingOrder = 0;
    };
    static void Restore(SceneObject& object, const ElementInfo& info);

    std::map<Ref<SceneObject>, ElementInfo> _elementToInfo;
    int currentDepth = 100;
    bool _isDestroyed = false;
};

}  // namespace game
