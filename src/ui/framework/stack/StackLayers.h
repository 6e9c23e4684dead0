#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "ui/framework/stack/IStackableUI.h"

#include <memory>
#include <optional>
#include <vector>

namespace engine {
class Panel;
class SceneObject;
}  // namespace engine

namespace game {

/// A screen or effect on the stack, with its range of sorting orders and render queues.
struct StackedItem {
    int firstRenderQueue = 0;
    /// Only effects end theirs.
    int lastRenderQueue = 0;
    int firstSortingOrder = 0;
    int lastSortingOrder = 0;
    bool isEffect = false;
};

struct StackedScreen : StackedItem {
    Ref<IStackableUI> stackable;
    /// Where its panels begin; none for a screen that was opened at a depth of its own.
    std::optional<int> firstStackDepth;
    /// The object that dims the screens behind it, if it asked for that.
    Ref<SceneObject> inputBlocker;
    /// A full-screen screen hides it, and whether there was anything to hide.
    bool isCovered = false;
    bool wasVisible = false;
    /// It still comes in, and has this ticket for the focus.
    bool isEntering = true;
    int ticket = 0;
};

/// Draws each screen and effect over all that came before it. What is drawn first inside a screen stays first there.
class StackLayers {
public:
    /// Gives a screen its place on top: from a depth of its own, or else from the first free one.
    void Push(const std::shared_ptr<StackedScreen>& screen, std::optional<int> depth);
    /// Gives a panel its place in a screen that has one already.
    static void Lift(Panel& panel, const StackedScreen& screen);
    /// Puts an effect on top. One without a material isn't kept.
    void PushEffect(SceneObject& effect);
    /// Removes the top screen and the effects above it. The next screen gets the same depths.
    void Pop(const StackedScreen& screen);
    /// Removes a screen below others, which keep their depths.
    void Remove(const StackedScreen& screen);

    /// The first free sorting order above everything on the stack, and the same for the render queue.
    int GetHighestSortingOrder() const;
    /// Without an effect on top it follows from the panel that is given.
    int GetHighestRenderQueue(const Panel* panel = nullptr) const;

private:
    /// Returns the depth of the screen's highest panel.
    int PlacePanels(StackedScreen& screen, int depth, int& lowestSortingOrder) const;

    /// The top comes last.
    std::vector<std::shared_ptr<const StackedItem>> items;
    int nextStackDepth = 10;
};

}  // namespace game
