/*
 * Gives a scaffolded screen the Panel it needs, and a paper background too unless it is
 * full-screen and has no blocker.
 */
#include "ui/framework/stack/StackableScreen.h"

#include "engine/assets/Scaffold.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Panel.h"
#include "ui/framework/stack/ScaffoldPaper.h"

namespace game {

DESCRIBE_MEMBERS(StackableScreen)

/// The stack places screens by their panels.
static const ScaffoldRule scaffold([](StackableScreen& screen, std::string_view) {
    screen.GetSceneObject().GetOrAdd<Panel>();
    if (!screen.IsFullscreen() || screen.ShowUIBlocker()) AddScaffoldPaper(screen.GetSceneObject());
});

}  // namespace game
