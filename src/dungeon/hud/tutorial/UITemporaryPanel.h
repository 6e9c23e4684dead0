#pragma once

#include "engine/ui/widgets/Panel.h"

#include <map>

namespace game {

/// Draws parts of other screens above everything else while it exists, without moving them.
class UITemporaryPanel : public Panel {
    DESCRIBE(UITemporaryPanel, Panel)
public:
    /// Null while there is no UI.
    static UITemporaryPanel* CreateTemporaryPanel();

    /// Each object is drawn above the previous ones. Null is ignored.
    void AddChild(SceneObject* object);
    void RemoveChild(SceneObject* object);
    /// Gives all objects back, and destroys the panel at the end of the frame.
    void Dispose();

private:
    /// The original state of an object.
    struct ElementInfo {
        /// The panel that was added to the object; null if it already had one.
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
