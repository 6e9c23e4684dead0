#include "engine/assets/Scaffold.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Toggle.h"
#include "playerdata/widgets/items/UIImageDataLookup.h"
#include "playerdata/widgets/items/UIItemLvlDataLookup.h"
#include "playerdata/widgets/labels/UILabelDataLookup.h"
#include "playerdata/widgets/states/UIButtonDataLookup.h"
#include "playerdata/widgets/states/UIToggleDataLookup.h"

namespace game {

/// Puts a control of the toolkit beside the widget that works with it.
template <class Control>
static void AddControl(Component& widget, std::string_view label) {
    ScaffoldRule::Find(Control::StaticClass())->Apply(widget.GetSceneObject().GetOrAdd<Control>(), label);
}

static const ScaffoldRule labels([](UILabelDataLookup& widget, std::string_view label) {
    AddControl<Label>(widget, label);
});
static const ScaffoldRule toggles([](UIToggleDataLookup& widget, std::string_view label) {
    AddControl<Toggle>(widget, label);
});
static const ScaffoldRule icons([](UIImageDataLookup& widget, std::string_view label) {
    AddControl<Sprite>(widget, label);
});
static const ScaffoldRule namedPictures([](UIImageOnlyDataLookup& widget, std::string_view label) {
    AddControl<Sprite>(widget, label);
});
static const ScaffoldRule chosenPictures([](UIImageAdvancedDataLookup& widget, std::string_view label) {
    AddControl<Sprite>(widget, label);
});
static const ScaffoldRule borders([](UIItemLvlDataLookup& widget, std::string_view label) {
    AddControl<Sprite>(widget, label);
});
static const ScaffoldRule names([](UINameDataLookup& widget, std::string_view label) {
    AddControl<Label>(widget, label);
});
static const ScaffoldRule buttons([](UIButtonDataLookup& widget, std::string_view label) {
    AddControl<Button>(widget, label);
});

}  // namespace game
